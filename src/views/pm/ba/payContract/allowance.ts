/** What a contract may cost: no more than its cost subject has left, no less than has been settled under it. */
import { getSubContractAmount, type Allowance } from '@/api/pmba/payContractChecks'
import type { At } from '@/bill/define'
import { EDITING, PROCESSING } from '@/util/states'
import { validatenull } from '@/util/validate'
import type { PmBaPayContract } from './terms'

type Contract = Pick<
  PmBaPayContract,
  'id' | 'billStateId' | 'projectId' | 'contractTempId' | 'contractTypeId' | 'money'
>

/** The contract costs more than its cost subject has left. */
export interface Marks {
  hasRed?: boolean
}

async function allowanceOf(contract: Contract): Promise<Allowance> {
  const { id, projectId, contractTempId: contractLibId, contractTypeId: contractType } = contract
  if (!projectId || !contractLibId || !contractType) return {}
  return getSubContractAmount({ id, projectId, contractLibId, contractType })
}
const exceeds = ({ money }: Contract, { state, contractAmount }: Allowance): boolean =>
  state === '2' && !validatenull(contractAmount) && Number(contractAmount) < Number(money)
const excess = ({ money }: Contract, { contractAmount }: Allowance): string =>
  `合同金额${money}大于合同隶属成本科目可发包金额${contractAmount}`

/** Marks a contract that costs too much, and tells whoever has to decide on it. */
export async function markExcess(contract: Contract, at: At): Promise<Marks> {
  if (!contract.id || ![EDITING, PROCESSING].includes(contract.billStateId)) return {}
  const allowance = await allowanceOf(contract).catch((): Allowance => ({}))
  const hasRed = allowance.planCostPrinciple === '1' && exceeds(contract, allowance)
  if (hasRed && at.query.nodeKey) void at.tell(excess(contract, allowance))
  return { hasRed }
}

/**
 * `measured` says whether the contract is held against what has been settled under it; `asks` is what its two
 * questions ask to go on with, where that is not the user's action.
 */
export const withinAllowance =
  (measured: (allowance: Allowance) => boolean = () => true, asks?: { excess: string; unplanned: string }) =>
  async (contract: Contract, at: At): Promise<boolean> => {
    const allowance = await allowanceOf(contract)
    const { grandSettleAmount: settled, planCostPrinciple, state } = allowance
    const { money } = contract
    if (!validatenull(settled) && measured(allowance) && Number(settled) > Number(money)) {
      await at.tell(`合同金额${money}小于合同预结金额${settled}，请重新录入.`)
      return false
    }
    if (exceeds(contract, allowance)) {
      if (planCostPrinciple === '1')
        return at.ask(`${excess(contract, allowance)}，是否继续${asks?.excess ?? `发起${at.action}`}?`)
      if (planCostPrinciple === '2') {
        await at.tell(`${excess(contract, allowance)}.`)
        return false
      }
    }
    return state !== '3' || at.ask(`当前项目不存在已完成的计划成本,是否继续${asks?.unplanned ?? at.action}?`)
  }
