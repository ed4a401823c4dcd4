import { computed, reactive } from 'vue'
import { useProcessBar } from '@/components/process/useProcessBar'
import type { BillForm } from './useBillForm'

/** The approval of the document on a form; `offered` says whether the form has one for this user. */
export function useApproval(form: BillForm, offered = form.approves) {
  const { bill, dataForm, isAuthor, unsaved, start, advance, sendsOnBy } = form
  const processDefKey = bill.processDefKey || bill.api.slice(bill.api.lastIndexOf('/') + 1)
  const bar = reactive({ processDefKey, dataForm, start, advance, unsaved })
  const { advances, others, act } = useProcessBar(bar, isAuthor)
  const sendOn = () => act('advance')
  sendsOnBy(() => void sendOn())
  return {
    /** what the process bar is given */
    bar,
    advances: computed(() => offered.value && advances.value),
    /** whether the bar has entries besides "流转" */
    hasMore: computed(() => offered.value && others.value.length > 0),
    sendOn,
  }
}
