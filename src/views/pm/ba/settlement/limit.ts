/** The most that the periodic settlements of a contract may add up to: an excess is marked, told and confirmed. */
import { settleValid } from '@/api/pmba/payContractChecks'
import type { Amount, At } from '@/bill/define'
import { EDITING, PROCESSING, sameNode } from '@/util/states'
import { validatenull } from '@/util/validate'

export interface Settlement {
  id: string
  billStateId: string
  supplierBillStateId?: string
  contractId: string
  contractTypeId: string
  amountPrev: Amount
}
/** Nothing when it is not known. */
export interface Limit {
  maxNumber?: Amount | null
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

const exceeds = ({ amountPrev }: Settlement, { maxNumber }: Limit): boolean =>
  !validatenull(maxNumber) && Number(amountPrev) > Number(maxNumber)
const excess = ([amount, limit]: Names, { amountPrev }: Settlement, { maxNumber }: Limit): string =>
  `${amount}${amountPrev}大于${limit}${maxNumber}`

const limitOf = async ({ id, contractId, contractTypeId: contractType }: Settlement): Promise<Limit> => ({
  maxNumber: (await settleValid({ id, contractId, contractType })).money,
})

/** For a form's `beside`, the rule of `amountPrev`, and what it asks before every save. */
export const settlementLimit = ({ tells, atFirstNode, asks, afresh, state = 'billStateId' }: Wording) => ({
  async beside(this: void, settlement: Settlement, at: At): Promise<Limit> {
    const isOpen = [EDITING, PROCESSING].includes(settlement[state] ?? '')
    if (!isOpen || !settlement.contractId || !settlement.contractTypeId) return {}
    const limit = await limitOf(settlement).catch(() => ({}))
    const { nodeKey } = at.query
    if (exceeds(settlement, limit) && nodeKey && (atFirstNode || !sameNode(nodeKey, 'userTask1')))
      void at.tell(excess(tells, settlement, limit))
    return limit
  },
  rule: { marked: (settlement: Settlement, { page }: At<Limit>): boolean => exceeds(settlement, page) },
  async check(this: void, settlement: Settlement, { page, action, ask }: At<Limit>): Promise<boolean> {
    const limit = afresh ? await limitOf(settlement) : page
    return !exceeds(settlement, limit) || ask(`${excess(asks, settlement, limit)}，是否继续发起${action}?`)
  },
})
