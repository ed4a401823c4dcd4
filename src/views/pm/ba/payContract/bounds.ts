/** How much of an item a contract may hold: no more than the plan leaves, no less than has been settled. */
import { Big } from 'big.js'
import { connectMaContractMiPlan, grandSettleDetail } from '@/api/pmba/payContractChecks'
import type { At } from '@/bill/define'
import { unlessLost } from '@/router/axios'
import { inputNumber } from '@/util/money'
import { validatenull } from '@/util/validate'
import type { Line, PmBaPayContract } from './terms'

type Bound = Pick<Line, 'maxNumber' | 'minNumber' | 'minAmount'>
/** What the server has said of each material, by its id. */
export interface Bounds {
  bounds?: Map<string | undefined, Bound>
}
type Page = Pick<At<Bounds>, 'page'>
type Question = (materialId: string, contract: PmBaPayContract) => Promise<Bound>

export const planned: Question = async (materialId, { id, projectId }) => ({
  maxNumber: (await connectMaContractMiPlan({ projectId, materialId, id })).number,
})
export const settled: Question = async (billId, { contractId, contractTypeId: contractType }) => {
  const { minNumber, minAmount } = await grandSettleDetail({ contractId, contractType, billId })
  return { minNumber, minAmount }
}
export const bindsToPlan = ({ tenant }: At): boolean => tenant.matterBindingContract.split(',')[0] === '2'

/** A question that is refused leaves the bound as the line has it; without an answer all are asked once more. */
export async function boundsOf(contract: PmBaPayContract, questions: Question[]): Promise<Bounds> {
  const materials = new Set(contract.details.flatMap(({ materialId }) => materialId || []))
  const found = [...materials].map(async (id): Promise<[string, Bound]> => {
    const answers = await Promise.all(questions.map((ask) => ask(id, contract).catch(unlessLost)))
    return [id, Object.assign({}, ...answers)]
  })
  return { bounds: new Map(await Promise.all(found)) }
}

const bounded = (line: Line, { page }: Page): Line => ({ ...line, ...page.bounds?.get(line.materialId) })

/** The lines take their bounds to the server. */
export function keepBounds(contract: PmBaPayContract, at: Page): void {
  contract.details = contract.details.map((line) => bounded(line, at))
}

const totalOf = (lines: Line[]): Big => lines.reduce((sum, line) => sum.plus(inputNumber(line.number) || 0), new Big(0))

/** Refuses the line with which its item goes beyond the most. */
export const withinMost =
  (item: 'workId' | 'materialId') =>
  (line: Line, { details }: PmBaPayContract, at: Page): true | string => {
    const { maxNumber } = bounded(line, at)
    const soFar = details.slice(0, details.indexOf(line) + 1).filter((other) => other[item] === line[item])
    return validatenull(maxNumber) || totalOf(soFar).lte(maxNumber!) || `合计不得大于${maxNumber}`
  }

export function keepsSettled({ details }: PmBaPayContract, at: Page): true | string {
  const short = details
    .map((line) => bounded(line, at))
    .filter(({ minNumber }) => !validatenull(minNumber))
    .find(({ materialId, minNumber }) =>
      totalOf(details.filter((other) => other.materialId === materialId)).lt(minNumber!),
    )
  return !short || `${short.material}合计不得小于已结算的${short.minNumber}`
}
