/*
 * Answers GET requests about the limits of contracts and settlements: what a project may still
 * spend on a type of contract, how much material it plans, and what has been settled or is left to
 * settle. Nothing is stored here; the answers are worked out from the contract, change and
 * settlement tables when a request comes. Completed settlements are found through ledgerOf, and
 * linesIn gathers the detail lines for one material or work.
 */
import dayjs from 'dayjs'
import { decimal, money, sum } from '../../core/amounts'
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { rowsOf, text, type Row } from '../../core/http'
import { contractEntities } from '../../services/masterData/data'
import { projectBase } from '../../services/masterData/index'
import { hash } from '../../services/samples/scene'
import { ledgerOf } from './ledger'

const checks = '/pmba/PmBaPayContract'

/** The part of a project's amount that may go into contracts of each type. */
const shares: Record<string, number> = { 0: 0.16, 1: 0.24, 2: 0.36, 3: 0.06, 4: 0.03, 5: 0.02, 6: 0.01 }

const linesIn = (rows: Row[], list: string, key: string, id: unknown): Row[] =>
  rows.flatMap((row) => rowsOf(row[list]).filter((line) => line[key] === id))

/** What contracts may cost and hold, and what may be settled under them. */
export function installChecks(context: Context): void {
  const { route, table } = context
  const { contractOf, settled } = ledgerOf(context)

  const isPlanned = (projectId: unknown) =>
    Boolean(table('/pmba/PmBaPlanCost').find((row) => row.projectId === projectId && isCompleted(row)))

  route(`GET ${checks}/getSubContractAmount`, ({ query: { id, projectId, contractType } }) => {
    const entity = contractEntities[text(contractType)]
    // Set where the id is that of a change order with a contract. That contract's settled amount
    // is then reported, and it is left out of the others below so that it doesn't use up its own
    // allowance.
    const changed = table(`/pmba/${entity}Adjust`).get(text(id))?.contractId
    const grandSettleAmount = changed ? money(sum(settled(changed, contractType), 'amount')) : null
    if (!isPlanned(projectId)) return { state: '3', planCostPrinciple: '', grandSettleAmount }
    const project = table(projectBase).get(text(projectId))
    const others = table(`/pmba/${entity}Final`).rows.filter(
      (row) => row.projectId === projectId && row.contractTypeId === contractType && row.id !== changed,
    )
    // For a project of 10,000,000, type 1 may take 2,400,000; other contracts of 1,500,000 leave
    // 900,000, or 45,000 near the end. A type without a share starts from zero.
    const left = decimal(project?.contractAmount)
      .times(shares[text(contractType)] ?? 0)
      .minus(sum(others, 'money'))
    // In its last months a project has next to nothing left to give out
    const isEnding = dayjs(text(project?.endDate)).diff(dayjs(), 'day') < 125
    return {
      state: '2',
      planCostPrinciple: hash(text(projectId)) % 3 ? '1' : '2',
      contractAmount: money(left.times(isEnding ? 0.05 : 1)),
      grandSettleAmount,
    }
  })
  /** Projects plan a tenth more than their contracts want to buy. */
  route(`GET ${checks}/connectMaContractMiPlan`, ({ query: { projectId, materialId } }) => {
    const contracts = ['/pmba/PmBaMacontract', '/pmba/PmBaMacontractFinal']
      .flatMap((base) => table(base).rows)
      .filter((row) => row.projectId === projectId)
    const wanted = linesIn(contracts, 'details', 'materialId', materialId)
    // A material in none of the contracts gives null instead of zero; 123 wanted gives 135.
    return { number: wanted.length ? sum(wanted, 'number').times(1.1).round(0).toString() : null }
  })
  route(`GET ${checks}/grandSettleDetail`, ({ query: { contractId, contractType, billId } }) => {
    // The billId of the request is matched against materialId.
    const lines = linesIn(settled(contractId, contractType), 'details', 'materialId', billId)
    return { minNumber: sum(lines, 'number').toString(), minAmount: money(sum(lines, 'amount')) }
  })

  route(`GET ${checks}/settleValid`, ({ query }) => ({ money: contractOf(query.contractId)?.money ?? null }))
  route(`GET ${checks}/finSettleValid`, ({ query: { contractId, contractType } }) => {
    const settlements = settled(contractId, contractType)
    // Null tells that nothing has been settled yet, as distinct from a sum of zero.
    return { money: settlements.length ? money(sum(settlements, 'amount')) : null }
  })
  /** What the contract has of a work, less what other settlements have used up. */
  route(`GET ${checks}/grandSubSettleDetail`, ({ query: { contractId, workId } }) => {
    const contract: Row = contractOf(contractId) ?? {}
    const agreed = linesIn([contract], 'details', 'workId', workId)
    // Settlements of subcontracts keep their lines under workDetails; the other kinds use details.
    const used = linesIn(settled(contractId, contract.contractTypeId), 'workDetails', 'workId', workId)
    return { maxNumber: agreed.length ? sum(agreed, 'number').minus(sum(used, 'number')).toString() : null }
  })
}
