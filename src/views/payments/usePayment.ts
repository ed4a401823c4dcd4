import { computed, ref } from 'vue'
import { fetchList } from '@/api/admin/businessConfig'
import type { Amount } from '@/bill/define'
import { useSaving } from '@/components/form/useSaving'
import { bus } from '@/platform/bus'
import { toast, toastSuccess } from '@/platform/dialog'
import { keepThroughReload } from '@/platform/keepThroughReload'
import { leaveForGood } from '@/platform/pages'
import { onPageBack, usePage } from '@/platform/usePage'
import { createAttempt } from '@/router/attempt'
import { unlessLost } from '@/router/axios'
import { today } from '@/util/date'
import { isMore } from '@/util/money'
import { askToLeave, tellResumed } from '@/util/prompt'
import { periodOfPayment, yearMonth, type Period } from './accountingPeriod'

export interface Payment extends Period {
  payDate: string
  accountingPeriod: string
  amount: number
}
export interface Payable {
  /** what is still to be paid; without it any amount is taken */
  due?: string
  store: (payment: Payment) => Promise<unknown>
}

/** Equal payments of one day are common, so none is repeated without the user's word. */
const cannotTell = () => Promise.reject(new Error('payments are not read'))

/** One payment against something payable, booked in the accounting period of its date. */
export function usePayment({ due, store }: Payable) {
  const page = usePage()
  const { saving } = useSaving()
  /** Stays set once the payment is stored: the page takes a moment to leave. */
  let busy = false
  const inDoubt = (): boolean => busy || Boolean(attempt.unanswered.value)
  const attempt = createAttempt(keepThroughReload(inDoubt))
  const payDate = ref(today())
  const amount = ref<Amount>('')
  const typed = keepThroughReload(
    () =>
      amount.value !== '' || payDate.value !== today() ? { date: payDate.value, amount: amount.value } : undefined,
    'typed',
  )
  const closingDays = ref('')
  const period = computed(() => periodOfPayment(payDate.value, closingDays.value))
  const accountingPeriod = computed(() => yearMonth(period.value))

  const checked = ref(false)
  const errors = computed(() => ({
    payDate: checked.value && !payDate.value ? '付款日期不能为空' : '',
    amount: checked.value && amount.value === '' ? '付款金额不能为空' : '',
  }))

  async function readClosingDays(): Promise<void> {
    closingDays.value = String((await fetchList()).records[0]?.businessClosureDate || closingDays.value)
  }
  let reading: Promise<unknown> | undefined
  /** When the closing days cannot be read anew, those read before still serve. */
  function dateTimePicked(date: string): void {
    payDate.value = date
    reading = Promise.all([reading, readClosingDays().catch(() => {})])
  }
  dateTimePicked(typed?.date ?? payDate.value)
  if (typed) {
    amount.value = typed.amount
    tellResumed(false)
  }

  async function submitHandle(): Promise<void> {
    checked.value = true
    if (busy || errors.value.payDate || errors.value.amount) return
    if (due !== undefined && isMore(amount.value, due)) {
      amount.value = ''
      checked.value = false
      return toast('付款金额不能大于待支付金额.')
    }
    busy = true
    const stored = await saving(async () => {
      await reading
      if (!closingDays.value) await readClosingDays().catch(unlessLost)
      const payment = {
        payDate: payDate.value,
        ...period.value,
        accountingPeriod: accountingPeriod.value,
        amount: Number(amount.value),
      }
      await attempt.run(() => store(payment), cannotTell)
      return true
    })
    busy = Boolean(stored)
    if (!stored) return
    toastSuccess('付款登记成功')
    backToBook()
  }

  /** The page below still holds what was due before this payment. */
  function backToBook(): void {
    bus.emit('formBack')
    leaveForGood(page, 2)
  }
  // A payment without an answer may have been made; one that is on its way leaves the page by itself
  onPageBack(() => {
    if (!inDoubt()) return amount.value === '' || askToLeave()
    if (!busy) backToBook()
    return false
  })

  return { payDate, amount, accountingPeriod, errors, dateTimePicked, submitHandle }
}
