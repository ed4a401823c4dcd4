import { computed } from 'vue'
import type { Rec } from '@/bill/form/draft'
import { useBillForm } from '@/bill/form/useBillForm'
import { isCreator } from '@/bill/rules'
import { pick } from '@/components/picker/pick'
import { toast } from '@/platform/dialog'
import { entry, participantsOf, type Entry } from './entry'

/** The form of a schedule entry: it has one button, which checks everything. */
export function useEntryForm() {
  const form = useBillForm(entry)
  const record = computed(() => form.dataForm.value as Rec & Entry)
  const isReversed = ({ start, end } = record.value): boolean => Boolean(start && end) && start > end

  /** A new entry ends when it starts until an end is chosen. */
  const isEndOpen = computed(() => !record.value.id && record.value.end === record.value.start)

  function dateTimePicked(key: 'start' | 'end', value: string): void {
    if (key === 'start' && isEndOpen.value) form.setValue('end', value)
    const refused = isReversed({ ...record.value, [key]: value })
    form.setValue(key, refused ? '' : value)
    if (refused) toast('日程结束时间不能早于日程开始时间')
  }

  async function chooseParticipants(): Promise<void> {
    const users = await pick(() => import('@/components/picker/SelectUsers.vue'), {
      selectData: record.value.details.map(({ personId }) => personId),
    })
    if (users) form.setValue('details', participantsOf(users))
  }

  async function save(): Promise<void> {
    if (isReversed()) return toast('开始时间不能大于结束时间请重新选择')
    if (!record.value.details.length) return toast('参与人不能为空.')
    if (!(await form.dataFormValid())) return toast('有必填字段未填写', 3000)
    await form.saveData(true)
  }

  return {
    form,
    record,
    isEndOpen,
    /** one's own, also when it is over and can be changed no longer */
    deletes: computed(() => Boolean(record.value.id) && isCreator(record.value, form.at())),
    dateTimePicked,
    chooseParticipants,
    removeParticipant: (index: number) =>
      form.setValue(
        'details',
        record.value.details.filter((_, place) => place !== index),
      ),
    save,
  }
}
