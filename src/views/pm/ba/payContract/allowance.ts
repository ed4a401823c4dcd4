/** What a contract may cost: no more than its cost subject has left, no less than has been settled under it. */
import { getSubContractAmount, type Allowance } from '@/api/pmba/payContractChecks'
import type { At } from '@/bill/define'
import { EDITING, PROCESSING } from '@/util/states'
import { validatenull } from '@/util/validate'
import { watchExcess } from '@/views/contracts/excess'
import type { PmBaPayContract } from './terms'

export type Contract = Pick<
  PmBaPayContract,
  'id' | 'billStateId' | 'projectId' | 'contractTempId' | 'contractTypeId' | 'money'
>

export async function askAllowance(contract: Contract): Promise<Allowance> {
  const { id, projectId, contractTempId: contractLibId, contractTypeId: contractType } = contract
  const allowance = await getSubContractAmount({ id, projectId, contractLibId, contractType })
  return { ...allowance, state: String(allowance.state), planCostPrinciple: String(allowance.planCostPrinciple) }
}
/** Only a contract with a project, a template and a type has one. */
export const allowanceOf = async (contract: Contract): Promise<Allowance> =>
  contract.projectId && contract.contractTempId && contract.contractTypeId ? askAllowance(contract) : {}

const exceeds = ({ money }: Contract, { state, contractAmount }: Allowance): boolean =>
  state === '2' && !validatenull(contractAmount) && Number(contractAmount) < Number(money)
const excess = ({ money }: Contract, { contractAmount }: Allowance): string =>
  `合同金额${money}大于合同隶属成本科目可发包金额${contractAmount}`

/** Marks a contract that costs too much, and tells whoever has to decide on it. */
export const watchAllowance = (ask = allowanceOf) =>
  watchExcess<Contract, Allowance>({
    ask,
    when: ({ id, billStateId }) => Boolean(id) && [EDITING, PROCESSING].includes(billStateId),
    exceeds: (contract, allowance) => allowance.planCostPrinciple === '1' && exceeds(contract, allowance),
    tells: excess,
  })
export const allowed = watchAllowance()

export async function coversSettled(
  { money }: Contract,
  { grandSettleAmount: settled }: Allowance,
  at: At,
): Promise<boolean> {
  const isShort = !validatenull(settled) && Number(settled) > Number(money)
  if (isShort) await at.tell(`合同金额${money}小于合同预结金额${settled}，请重新录入.`)
  return !isShort
}

/** `words` are what its two questions ask to go on with, and the end of its refusal. */
export async function fitsPlan(
  contract: Contract,
  allowance: Allowance,
  at: At,
  words = { excess: `发起${at.action}`, unplanned: `${at.action}`, end: '.' },
): Promise<boolean> {
  const { planCostPrinciple, state } = allowance
  if (exceeds(contract, allowance)) {
    if (planCostPrinciple === '1') return at.ask(`${excess(contract, allowance)}，是否继续${words.excess}?`)
    if (planCostPrinciple === '2') {
      await at.tell(excess(contract, allowance) + words.end)
      return false
    }
  }
  return state !== '3' || at.ask(`当前项目不存在已完成的计划成本,是否继续${words.unplanned}?`)
}

/** For `questions`. `measured` says whether the contract is held against what has been settled under it. */
export const withinAllowance =
  (measured: (allowance: Allowance) => boolean = () => true) =>
  async (contract: Contract, at: At): Promise<boolean> => {
    const allowance = await allowanceOf(contract)
    if (measured(allowance) && !(await coversSettled(contract, allowance, at))) return false
    return fitsPlan(contract, allowance, at)
  }
