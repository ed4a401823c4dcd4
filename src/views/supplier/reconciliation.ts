/** The supplier's side of a period's settlement. */
import { date, files, fillable, fixed, hidden, long } from '@/bill/kinds'
import { platform } from '@/config'
import { EDITING } from '@/util/states'
import { settlementLimit } from '@/views/pm/ba/settlement/limit'
import { cumulative, period, reconciled } from '@/views/pm/ba/settlement/periodic'
import { itemDate, valuationTypeId } from '@/views/pm/ba/settlement/underContract'

export const state = 'supplierBillStateId'

/** Whoever filled it in, it is his turn until he has completed his side. Tasks lead the firm's staff here, too. */
const isHisTurn = (settlement: { [state]?: string }): boolean =>
  platform === 'app_supplier' && settlement[state] === EDITING

export const onHisSide = { editable: isHisTurn, submit: isHisTurn, findsTask: true } as const

/** Stands before the firm's option table, so that the facts of the contract stay together. */
export const hisFacts = { ...period, valuationTypeId, itemDate }

/** What he may add to any settlement. */
export const hisWord = { remark: long('备注'), attachment: files('附件') }

/** Laid over the firm's option table of a purchase, lease or other contract. */
export const hisFields = {
  billDate: fixed(date('单据日期')),
  settleDate: fillable(period.settleDate),
  supplierManagerPhone: '供方责任人电话',
  ...cumulative('累计'),
  ...hisWord,
  supplierBillStateId: hidden,
}

export function hisForm(notice: Pick<Parameters<typeof settlementLimit>[0], 'tells' | 'atFirstNode'>) {
  const form = reconciled(settlementLimit({ ...notice, asks: ['累计对账金额', '合同金额'], state }))
  return { ...form, ...onHisSide, sections: { ...form.sections, 供方说明: 'remark' } as const }
}
