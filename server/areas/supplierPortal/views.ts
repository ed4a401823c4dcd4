import { decimal, money, sum, taxIn } from '../../core/amounts'
import type { Context } from '../../core/context'
import { dayOf, isCompleted } from '../../core/documents'
import { pick, rowsOf, text, type Call, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { day, daysAfter } from '../../core/store'
import { FIRM, ofContract, portalOf } from './supplier'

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
const settlements = ['Subcontract', 'Macontract', 'Rencontract', 'Othercontract'].map(
  (kind) => `/pmba/PmBa${kind}Settle`,
)
const orders = '/material/PmMaterialProcurement'

/** The firm's own records, as far as they concern the supplier who asks. */
export function installViews(context: Context): void {
  const { route, table, refine } = context
  const { contracts, hisContracts, isHis, serve } = portalOf(context)

  const his = (base: string, call: Call): Row[] => table(base).rows.filter(isHis(call))

  for (const [entity, base] of Object.entries(documents))
    serve(entity, (call) => his(base, call).map((row) => ({ ...row, ownerName: FIRM })))

  route('GET /supplier/ContractAccount/allContractPage', ({ query, user }) =>
    page(selectRows(hisContracts(user?.creditCode ?? ''), query), query),
  )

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

  serve('PmMiMrOrder', (call) => {
    const own = hisContracts(call.user?.creditCode ?? '')
    return selectRows(table(orders).rows, { orderBy: 'createTime:desc' }).flatMap((order) => {
      const contract = own.find(({ id }) => id === order.contractId)
      if (!contract || !isCompleted(order)) return []
      return rowsOf(order.details).flatMap((line) => {
        const isRunning = order.isStop !== '0' && text(order.orderDate) > day(-30)
        const isDue = isRunning && decimal(line.addDeliveryNumber).lt(decimal(line.number))
        if (!isDue && text(call.query.allFlag) === 'false') return []
        return {
          requireInDate: daysAfter(order.orderDate, 4),
          ...line,
          ...ofContract(contract),
          ...pick(order, ['orderCode', 'orderDate', 'billStateId', 'createTime']),
          createEntName: FIRM,
          orderNumber: line.number,
          orderState: isDue ? '待送货' : '已送货',
        }
      })
    })
  })

  refine('/supplier/SupplierDelivery', (note, i) => {
    const contract: Row = contracts().find(({ id }) => id === note.contractId) ?? {}
    const details = rowsOf(note.details).map((line) => ({
      ...line,
      orderNumber: line.orderNumber ?? line.number,
      rateTax: contract.rateTax,
      amount: money(decimal(line.price).times(text(line.deliveryNumber))),
      amountNotTax: money(decimal(line.priceNotTax).times(text(line.deliveryNumber))),
    }))
    return {
      ...ofContract(contract),
      supplierManagerPhone: contract.supplierManagerPhone,
      createUser: contract.supplierManager,
      billCode: `${text(note.orderCode)}-${(i % 2) + 1}`,
      billStateId: '4',
      billDate: note.deliveryDate,
      amountTax: money(taxIn(sum(details, 'amount'), contract.rateTax)),
      batchFlag: '0',
      carCard: `江A·${7216 + i * 37}挂`,
      details,
    }
  })

  refine('/pmproject/PmRewardPunishment', (reward) => {
    const [{ projectId, supplier, supplierId, supplierManager }] = hisContracts()
    return reward.projectId === projectId ? { target: supplier, targetId: supplierId, supplierManager } : undefined
  })

  // Now and then his lorry cranes work for the site by the shift
  refine('/pmba/PmBaMechanicalVisa', (visa) => {
    const [contract] = hisContracts()
    const keys = ['projectId', 'projectName', 'supplierId', 'supplier', 'creditCode', 'supplierManager']
    return text(visa.visaContent).includes('汽车吊') ? pick(contract, keys) : undefined
  })
}
