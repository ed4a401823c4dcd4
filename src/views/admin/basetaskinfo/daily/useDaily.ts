import { computed, ref } from 'vue'
import { getFiles } from '@/api/admin/file'
import type { TaskDaily } from '@/api/admin/sysbasetaskinfo'
import { toAttachment } from '@/components/files/attachment'
import { useSaving } from '@/components/form/useSaving'
import { dailyRights, type DailyMode } from './daily'

export type Daily = ReturnType<typeof useDaily>

/** One report on its form. */
export function useDaily(given: TaskDaily, mode: DailyMode) {
  const daily = ref<TaskDaily>({ ...given })
  const rights = dailyRights(given, mode)
  const { saving, follow } = useSaving()

  const checked = ref(false)
  const missing = (typed: boolean, text: string, says: string) => (checked.value && typed && !text?.trim() ? says : '')
  const errors = computed(() => ({
    reportContent: missing(rights.report, daily.value.reportContent, '上报内容不能为空'),
    replyContent: missing(rights.reply, daily.value.replyContent, '批复内容不能为空'),
  }))

  /** True when it was stored. */
  async function save(store: (daily: TaskDaily) => Promise<unknown>): Promise<boolean> {
    checked.value = true
    if (errors.value.reportContent || errors.value.replyContent) return false
    const stored = await saving(async () => {
      const files = await getFiles(daily.value.attachment).catch(() => [])
      await store({ ...daily.value, attachmentUpload: files.map(toAttachment) })
      return true
    })
    return stored ?? false
  }
  return { daily, mode, rights, errors, follow, save }
}
