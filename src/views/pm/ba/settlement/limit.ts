/** The most that the periodic settlements of a contract may add up to. */
import { settleValid } from '@/api/pmba/payContractChecks'
import type { Amount } from '@/bill/define'
import { EDITING, PROCESSING, sameNode } from '@/util/states'
import { validatenull } from '@/util/validate'
import { watchExcess } from '@/views/contracts/excess'

export interface Settlement {
  id: string
  billStateId: string
  supplierBillStateId?: string
  contractId: string
  contractTypeId: string
  amountPrev: Amount
}

/** What a sentence calls the cumulative amount, and the limit. */
type Names = [amount: string, limit: string]
interface Wording {
  /** to whoever opens the settlement from his task */
  tells: Names
  /** also when that task is its author's */
  atFirstNode?: true
  /** before it is stored or sent on */
  asks: Names
  /** the limit is asked anew for that question */
  afresh?: true
  /** the side on which the settlement has to be open */
  state?: 'billStateId' | 'supplierBillStateId'
}

export function settlementLimit({ tells, atFirstNode, asks, afresh, state = 'billStateId' }: Wording) {
  const excess = ([amount, limit]: Names, { amountPrev }: Settlement, most: Amount): string =>
    `${amount}${amountPrev}大于${limit}${most}`
  return watchExcess<Settlement, Amount>({
    async ask({ id, contractId, contractTypeId: contractType }) {
      return (await settleValid({ id, contractId, contractType })).money ?? undefined
    },
    when: (settlement) =>
      [EDITING, PROCESSING].includes(settlement[state] ?? '') &&
      Boolean(settlement.contractId && settlement.contractTypeId),
    exceeds: ({ amountPrev }, most) => !validatenull(most) && Number(amountPrev) > Number(most),
    tells: (settlement, most, { query }) =>
      atFirstNode || !sameNode(query.nodeKey, 'userTask1') ? excess(tells, settlement, most) : undefined,
    asks: (settlement, most) => excess(asks, settlement, most),
    afresh,
  })
}
