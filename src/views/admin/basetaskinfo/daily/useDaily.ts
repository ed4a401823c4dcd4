/*
 * Holds one report while it is written or answered on a form. The rights found at the start decide
 * whether typing is allowed and which texts must be filled in. save checks those texts, hands the
 * report to the given store function and, once stored, makes the present values the new starting
 * point for typed.
 */
import { computed, ref, type Ref } from 'vue'
import { getFiles } from '@/api/admin/file'
import type { TaskDaily } from '@/api/admin/sysbasetaskinfo'
import { toAttachment } from '@/components/files/attachment'
import { useTyped } from '@/components/form/useTyped'
import { dailyRights, type DailyMode } from './daily'

export type Daily = ReturnType<typeof useDaily>

/** A report with the progress of its task. */
type Reported = TaskDaily & { progress: string | number }

/** One report on its form. */
export function useDaily(given: Reported, mode: DailyMode) {
  const daily: Ref<Reported> = ref(given)
  // Judged once from the report as given, so later edits cannot change what the user may write.
  const rights = dailyRights(given, mode)
  const typed = useTyped(daily, { part: 'daily', readonly: () => !rights.saves })

  // Stays false until the first attempt to save, so an untouched form shows no errors.
  const checked = ref(false)
  // Only a text the user is entitled to write can be missing; blanks alone count as empty.
  const missing = (own: boolean, text: string, says: string) => (checked.value && own && !text?.trim() ? says : '')
  const errors = computed(() => ({
    reportContent: missing(rights.report, daily.value.reportContent, '上报内容不能为空'),
    replyContent: missing(rights.reply, daily.value.replyContent, '批复内容不能为空'),
  }))

  /** True when it was stored. */
  async function save(store: (daily: TaskDaily, progress?: string | number) => Promise<unknown>): Promise<boolean> {
    checked.value = true
    if (errors.value.reportContent || errors.value.replyContent) return false
    const stored = await typed.saving(async () => {
      // Progress belongs to the task, so it is taken out of the report and handed over separately,
      // from the typed changes.
      const { progress: _, ...report } = daily.value
      // Failing to fetch the file list does not stop the save; attachmentUpload is then undefined.
      const files = await getFiles(report.attachment).catch(() => undefined)
      await store({ ...report, attachmentUpload: files?.map(toAttachment) }, typed.changes().progress)
      return true
    })
    if (stored) typed.begin(daily.value)
    return stored ?? false
  }
  return { daily, mode, rights, errors, follow: typed.follow, mayLeave: typed.mayLeave, save }
}
