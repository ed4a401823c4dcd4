/** The month that a document about the contract covers. Its author chooses it; everybody reads it as one text. */
import { options, orStored, shown, year } from '@/bill/kinds'
import { whileEditable } from '@/bill/rules'
import { months } from '@/views/payments/accountingPeriod'

export const period = {
  accountingPeriod: shown('所属账期'),
  year: year('年度'),
  month: orStored(options('月份', async () => months)),
}

const chosen = { visible: whileEditable }
export const periodRules = { year: chosen, month: chosen }
