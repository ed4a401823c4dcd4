/*
 * Shows a supplier the firm's own tables, cut down to the rows that name him. No copies are
 * stored: each call filters the source table again, so a change on the firm's side appears at the
 * next reading. `serve` from supplier.ts supplies the page and single-record calls, and this code
 * only decides which rows go in. The two `refine` calls at the end tie some rewards and visas to
 * the demo account's supplier, so that the filter finds them.
 */
import type { Context } from '../../core/context'
import { dayOf } from '../../core/documents'
import { pick, text, type Call, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { FIRM, portalOf } from './supplier'

/** The firm's documents by their name on the portal. */
const documents: Record<string, string> = {
  PmSubOrder: '/pmproject/PmSubOrder',
  PmSubVisa: '/pmproject/PmSubVisa',
  PmSubcontractShutdownNotice: '/pmproject/PmSubcontractShutdownNotice',
  PmRewardPunishment: '/pmproject/PmRewardPunishment',
  SupplierQualification: '/pmba/pmbaprequalification',
  SupplierBottomLine: '/pmba/pmbasupplierbottom',
  SupplierYearEvaluate: '/pmba/PmbaSupplierEvaluationDeatail',
  PmBaMechanicalVisa: '/pmba/PmBaMechanicalVisa',
  PmBaMechanicalSettlement: '/pmba/PmBaMechanicalSettlement',
  PmBaContractFinsettle: '/pmba/PmBaContractFinsettle',
  PmBaContractClaim: '/pmba/PmBaContractClaim',
  PmBaSubcontractWarranty: '/pmba/PmBaSubcontractWarranty',
}
/**
 * `Subcontract` becomes `/pmba/PmBaSubcontractSettle`, and the other kinds follow the same
 * pattern.
 */
const settlements = ['Subcontract', 'Macontract', 'Rencontract', 'Othercontract'].map(
  (kind) => `/pmba/PmBa${kind}Settle`,
)

/** The firm's own records, as far as they concern the supplier who asks. */
export function installViews(context: Context): void {
  const { route, table, refine } = context
  const { hisContracts, isHis, serve } = portalOf(context)

  // `isHis(call)` looks the supplier up once per call, and the function it returns then tests each
  // row.
  const his = (base: string, call: Call): Row[] => table(base).rows.filter(isHis(call))

  for (const [entity, base] of Object.entries(documents))
    serve(entity, (call) => his(base, call).map((row) => ({ ...row, ownerName: FIRM })))

  // The fallback matters: `undefined` would trigger the default of `hisContracts` and return the
  // demo account's contracts to a user without a credit code.
  route('GET /supplier/ContractAccount/allContractPage', ({ query, user }) =>
    page(selectRows(hisContracts(user?.creditCode ?? ''), query), query),
  )

  // Several tables become one list, without drafts and newest first. The prefixed id is made
  // inside this callback, so the single-record call must be given the prefixed id too.
  serve('SupplierApproval', (call) =>
    [...settlements, '/supplier/PmBaLiaison', '/pmba/PmBaSubcontractorAuth']
      .flatMap((base) => his(base, call))
      .filter(({ billStateId }) => billStateId !== '0')
      .sort((a, b) => text(b.createTime).localeCompare(text(a.createTime)))
      .map((row) => ({
        ...pick(row, ['projectName', 'billCode', 'billStateId', 'createUser', 'createTime']),
        id: `approval-${text(row.id)}`,
        createEntName: FIRM,
        startDate: dayOf(row),
        approvalState: row.billStateId,
      })),
  )

  // Only rewards in the project of his first contract are given to him. `targetId` is one of the
  // fields by which `isHis` knows a row.
  refine('/pmproject/PmRewardPunishment', (reward) => {
    const [{ projectId, supplier, supplierId, supplierManager }] = hisContracts()
    return reward.projectId === projectId ? { target: supplier, targetId: supplierId, supplierManager } : undefined
  })

  // Now and then his lorry cranes work for the site by the shift
  refine('/pmba/PmBaMechanicalVisa', (visa) => {
    const [contract] = hisContracts()
    // `creditCode` must stay among the keys, because `isHis` looks at it before any other field.
    const keys = ['projectId', 'projectName', 'supplierId', 'supplier', 'creditCode', 'supplierManager']
    return text(visa.visaContent).includes('汽车吊') ? pick(contract, keys) : undefined
  })
}
