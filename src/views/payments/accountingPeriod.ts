import dayjs from 'dayjs'
import { entityClient } from '@/api/client'
import type { Query } from '@/bill/define'
import { composed, hidden, shown } from '@/bill/kinds'

export interface Period {
  year: string
  month: string
}

/** The months of a year as documents about an owner's contract store them: "3". */
export const months = Array.from({ length: 12 }, (_, i) => ({ value: `${i + 1}`, label: `${i + 1}` }))
/** The same as an accounting period has them, and with it reconciliations and the office's collections: "03". */
export const periodMonths = months.map(({ label }) => ({ value: label.padStart(2, '0'), label }))

/** Year and month as they are stored; nothing unless both are there. */
export const yearMonth = ({ year, month }: Partial<Period>): string => (year && month ? `${year}-${month}` : '')

/** The fields of a document that belongs to one accounting period. */
export const period = { accountingPeriod: shown('所属账期'), year: hidden, month: hidden }
/** The same for a document that keeps only year and month. */
export const periodText = composed('所属账期', (show) => yearMonth({ year: show('year'), month: show('month') }))

/** The text follows year and month once both are there. Until then it stays, as it may have come alone. */
const writePeriod = (record: Period & { accountingPeriod: string }): void => {
  const month = record.month && record.month.padStart(2, '0')
  record.accountingPeriod = yearMonth({ ...record, month }) || record.accountingPeriod
}
/** For `changes`. */
export const periodChanges = { year: { after: writePeriod }, month: { after: writePeriod } }
/** For `defaults`: approvers read the text alone. */
export const fillPeriod: typeof writePeriod = (record) => void (record.accountingPeriod || writePeriod(record))

/** For `beside`: a record without the text of its period shows year and month. */
export const showPeriod = (record: Period & { accountingPeriod: string }) => ({
  accountingPeriod: record.accountingPeriod || yearMonth(record),
})

/** For `getObj`: what is worked out on reading is no change of the user's, and goes out with his next one. */
export const readWith =
  <R>(api: string, workOut: (record: R) => Query) =>
  async (id: string): Promise<R | null> => {
    const record = await entityClient<R | null>(api).getObj(id)
    return record && { ...record, ...workOut(record) }
  }
export const readWithPeriod = (api: string) =>
  readWith(api, (record: Period) => ({ accountingPeriod: yearMonth(record) }))

/**
 * After its month's closing day a payment belongs to the next month. `closingDays` names the day of ordinary months,
 * of June and of December: "25,28,26"; a month whose day it leaves out never closes early.
 */
export function periodOfPayment(payDate: string, closingDays: string): Period {
  if (!payDate || !closingDays) return { year: '', month: '' }
  const [ordinary, june, december] = closingDays.split(',')
  const paid = dayjs(payDate)
  const month = paid.format('MM')
  const closing = month === '06' ? june : month === '12' ? december : ordinary
  const booked = paid.date() > Number(closing) ? paid.add(1, 'month') : paid
  return { year: booked.format('YYYY'), month: booked.format('MM') }
}
