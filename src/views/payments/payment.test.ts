/*
 * Checks in which month a payment is booked and how `usePayment` guards against paying wrongly or
 * twice. The period functions are called directly; the rest runs the composable inside a page,
 * with a mock for `store` that shows what would be paid. The closing days come from the test
 * backend, whose answers single tests delay, fail or drop. Such faults are used up in the order of
 * the requests, so they are set before the step that reads.
 */
import { afterEach, beforeAll, expect, it, vi } from 'vitest'
import { answer, closeForms, inPage, signIn } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import { RequestError } from '@/router/axios'
import { useClient } from '../../../tests/client'
import { periodOfPayment, yearMonth } from './accountingPeriod'
import { usePayment, type Payment } from './usePayment'

const client = useClient()
beforeAll(() => signIn('sunqian'))
afterEach(closeForms)

// The closing day itself still counts: May 25 stays, May 26 moves to June. June and December go by
// their own days, and December 27 moves into the next year. January 31 lands in February, as
// adding a month stops at its last day. With "25" alone June has no day and stays; with no days at
// all there is no period.
it.each([
  ['25,28,26', '2024-05-25', '2024-05'],
  ['25,28,26', '2024-05-26', '2024-06'],
  ['25,28,26', '2024-06-28', '2024-06'],
  ['25,28,26', '2024-06-29', '2024-07'],
  ['25,28,26', '2024-01-31', '2024-02'],
  ['25,28,26', '2024-12-26', '2024-12'],
  ['25,28,26', '2024-12-27', '2025-01'],
  ['25', '2024-06-30', '2024-06'],
  [',28,26', '2024-03-01', '2024-04'],
  ['', '2024-03-01', ''],
])('with the closing days "%s" books %s in "%s"', (closingDays, date, expected) => {
  expect(yearMonth(periodOfPayment(date, closingDays))).toBe(expected)
})

it('joins year and month as they are stored, and only when both are', () => {
  expect([{ year: '2024', month: '3' }, { year: '2024', month: '' }, { month: '3' }].map(yearMonth)).toEqual([
    '2024-3',
    '',
    '',
  ])
})

/**
 * Without `due` nothing limits the amount. The mock resolves unless a test makes it reject.
 */
function open(due?: string) {
  const store = vi.fn<(payment: Payment) => Promise<void>>(async () => {})
  return { store, ...inPage('/views/payment', {}, () => usePayment({ due, store })) }
}
const configuration = 'GET /admin/SysBusinessConfig/page'

it.each([
  ['all that is due', '1000.10', 1000.1, true],
  ['one cent more', '1000.10', 1000.11, false],
  ['any amount when nothing limits it', undefined, 9e9, true],
  ['no amount', '1000.10', '', false],
])('%s', async (_, due, amount, isStored) => {
  const payment = open(due)
  payment.amount.value = amount
  await payment.submitHandle()
  expect(payment.store).toHaveBeenCalledTimes(Number(isStored))
  expect(payment.amount.value).toBe(isStored ? amount : '')
  // An amount above what is due is cleared, yet not reported as empty: `checked` is reset along
  // with it and only the toast speaks.
  expect(payment.errors.value.amount).toBe(amount === '' ? '付款金额不能为空' : '')
  if (amount && !isStored) expect(overlays.toast).toContain('付款金额不能大于待支付金额.')
})

it('waits for the period of the date that is shown, and pays once however often it is tapped', async () => {
  const payment = open('10')
  payment.amount.value = 1
  payment.dateTimePicked('2024-03-01')
  payment.dateTimePicked('2024-05-26')
  // The first call sets `busy` before it waits for anything, so the second returns at once. The
  // later one returns too, as `busy` stays set after success.
  await Promise.all([payment.submitHandle(), payment.submitHandle()])
  await payment.submitHandle()
  expect(payment.store.mock.calls).toEqual([
    [{ payDate: '2024-05-26', year: '2024', month: '06', accountingPeriod: '2024-06', amount: 1 }],
  ])
})

it('books a new date by the closing days read before, when they cannot be read again', async () => {
  const payment = open('10')
  // The first reading must have arrived before the fault is set, or there would be no earlier
  // closing days to fall back on.
  await expect.poll(() => payment.accountingPeriod.value).not.toBe('')
  client.backend.fault({ match: configuration, status: 500, msg: '' })
  payment.amount.value = 1
  payment.dateTimePicked('2024-05-26')
  await payment.submitHandle()
  expect(payment.store.mock.calls[0]?.[0].accountingPeriod).toBe('2024-06')
})

it('waits for a slow first read of the closing days when the second one fails', async () => {
  client.backend.fault({ match: configuration, times: 1, delay: 100 })
  client.backend.fault({ match: configuration, times: 1, status: 500, msg: '' })
  // Opening starts the slow reading and picking a date the failing one. Both are chained in
  // `reading`, so submitting waits for the slow one as well.
  const payment = open('10')
  payment.amount.value = 1
  payment.dateTimePicked('2024-05-26')
  await payment.submitHandle()
  expect(payment.store.mock.calls[0]?.[0].accountingPeriod).toBe('2024-06')
})

it('books no payment while its period is not known for want of an answer', async () => {
  // One fault for the reading on opening, one for the new try within the first submit. The second
  // submit finds the backend answering again.
  client.backend.fault({ match: configuration, times: 2, drop: true })
  const payment = open('10')
  payment.amount.value = 1
  await payment.submitHandle()
  expect(payment.store).not.toHaveBeenCalled()
  await payment.submitHandle()
  expect(payment.store.mock.calls[0]?.[0].accountingPeriod).toMatch(/^\d{4}-\d\d$/)
})

it('keeps what was typed when the payment is not stored, and can try again', async () => {
  const payment = open('10')
  // A refusal is an answer: the payment was surely not made, so the second try goes out without a
  // question.
  payment.store.mockRejectedValueOnce(new RequestError('账期已关闭', 200))
  payment.amount.value = 5
  await payment.submitHandle()
  await payment.submitHandle()
  expect(payment.store.mock.calls.map(([{ amount }]) => amount)).toEqual([5, 5])
})

it("repeats a payment that got no answer only at the user's word", async () => {
  const payment = open('10')
  payment.amount.value = 1
  payment.store.mockRejectedValueOnce(new RequestError('no answer', 0, true))
  await payment.submitHandle()
  for (const agreed of [false, true]) {
    // Not awaited yet: it waits for the dialog that `answer` replies to. A refusal leaves the
    // doubt in place, so the next round asks again.
    const again = payment.submitHandle()
    expect(await answer(agreed)).toContain('重复')
    await again
    expect(payment.store).toHaveBeenCalledTimes(agreed ? 2 : 1)
  }
})
