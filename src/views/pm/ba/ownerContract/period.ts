/** The month that a document about the contract covers. Its author chooses it; everybody reads it as one text. */
import { options, orStored, shown, year } from '@/bill/kinds'
import { whileEditable } from '@/bill/rules'
import { yearMonth, type Period } from '@/views/payments/accountingPeriod'

const months = Array.from({ length: 12 }, (_, i) => ({ value: `${i + 1}`, label: `${i + 1}` }))

export const period = {
  accountingPeriod: shown('所属账期'),
  year: year('年度'),
  month: orStored(options('月份', async () => months)),
}

const chosen = { visible: whileEditable }
export const periodRules = { year: chosen, month: chosen }

const after = (record: Period & { accountingPeriod: string }): void => {
  record.accountingPeriod = yearMonth({ ...record, month: record.month && record.month.padStart(2, '0') })
}
export const periodChanges = { year: { after }, month: { after } }
