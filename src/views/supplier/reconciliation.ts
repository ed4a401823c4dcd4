/** The supplier's side of a period's reconciliation under a purchase, lease or other contract. */
import type { At } from '@/bill/define'
import { date, files, fixed, hidden, long } from '@/bill/kinds'
import { EDITING } from '@/util/states'
import { validatenull } from '@/util/validate'
import { settlementLimit, type Limit, type Settlement } from '@/views/pm/ba/settlement/limit'
import { cumulative, limitedBy } from '@/views/pm/ba/settlement/periodic'

export const state = 'supplierBillStateId'

/** Laid over the firm's option table. */
export const hisFields = {
  billDate: fixed(date('单据日期')),
  supplierManagerPhone: '供方责任人电话',
  ...cumulative('累计'),
  remark: long('备注'),
  attachment: files('附件'),
  supplierBillStateId: hidden,
}

/** Who filled it in does not matter: it is the supplier's turn until he has completed his side. */
const isOpen = ({ supplierBillStateId }: Settlement): boolean => supplierBillStateId === EDITING

const firmFields = ['settleDate', 'rateTax', 'amountDeduct'] as const
type Period = Settlement & Record<(typeof firmFields)[number], unknown>
type Page = Limit & { leftOpen: string[] }

/** What the firm has settled stays as it is. Where it has left that out, he could else never complete his side. */
const unlessSettled = (key: string) => ({
  editable: (_: object, { editable, page }: At<Page>): boolean => editable && page.leftOpen.includes(key),
})

export function hisForm(notice: Pick<Parameters<typeof settlementLimit>[0], 'tells' | 'atFirstNode'>) {
  const form = limitedBy(settlementLimit({ ...notice, asks: ['累计对账金额', '合同金额'], state }))
  return {
    ...form,
    beside: async (period: Period, at: At): Promise<Page> => ({
      ...(await form.beside(period, at)),
      leftOpen: firmFields.filter((key) => validatenull(period[key])),
    }),
    editable: isOpen,
    submit: isOpen,
    sections: { ...form.sections, 供方说明: 'remark' } as const,
    rules: { ...form.rules, ...Object.fromEntries(firmFields.map((key) => [key, unlessSettled(key)])) },
  }
}
