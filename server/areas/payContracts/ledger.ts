import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { pick, text, type Row } from '../../core/http'
import type { Stored } from '../../core/store'
import { contractEntities, contractFamilies, contracts } from '../../services/masterData/data'

export const modelsOf = (entity: string) => contracts.filter(({ kind }) => contractEntities[kind] === entity)

/** So many contracts of a kind, the first in its ledger, are changed and settled. */
const busyCount = (entity: string): number => Math.min(5, modelsOf(entity).length)

/** How often each of them has been changed: the kind's completed change orders are shared among them. */
export const changesOf = (entity: string): number => Math.ceil(8 / busyCount(entity))

/** The periodic settlements of each kind of contract. */
export const settlementBases: Record<string, string> = {
  PmBaSubcontract: '/pmba/PmBaSubcontractSettle',
  PmBaMacontract: '/pmba/PmBaMacontractSettle',
  PmBaRentcontract: '/pmba/PmBaRencontractSettle',
  PmBaOthercontract: '/pmba/PmBaOthercontractSettle',
}

const repeated =
  'projectId projectName parentProjectId itemDate contractName contractCode contractTypeId contractType contractNatureId signCompany supplierId supplier creditCode supplierManager supplierManagerPhone rateTax taxTypeId valuationTypeId billTypeId'.split(
    ' ',
  )
/** What a document repeats of its contract. */
export const under = (contract: Row): Row => ({ ...pick(contract, repeated), contractId: contract.id })

export const ledgerOf = ({ table }: Pick<Context, 'table'>) => ({
  busy: (entity: string): Stored[] => table(`/pmba/${entity}Final`).rows.slice(0, busyCount(entity)),
  contractOf: (id: unknown): Stored | undefined =>
    contractFamilies.map((entity) => table(`/pmba/${entity}Final`).get(text(id))).find(Boolean),
  /** The completed periodic settlements of a contract. */
  settled: (contractId: unknown, contractType: unknown): Stored[] => {
    const base = settlementBases[contractEntities[text(contractType)]]
    return base ? table(base).rows.filter((row) => row.contractId === contractId && isCompleted(row)) : []
  },
})
