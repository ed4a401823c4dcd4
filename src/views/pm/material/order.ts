/** What purchase orders and concrete plans share: both order goods under a contract, and no more than it holds. */
import { get } from '@/api/client'
import type { Query } from '@/bill/define'
import { code, fixed, shown } from '@/bill/kinds'
import { capped, lineByLine, taking, withCaps } from './caps'

export const parties = {
  projectName: shown('项目名称'),
  contractCode: shown('合同编号'),
  contractName: shown('合同名称'),
  contractTypeId: fixed(code('合同类型', 'order_contract_type', 'contractType')),
  supplier: shown('供应商'),
  supplierManager: '供应商联系人',
  supplierManagerPhone: '联系电话',
}
export const required = ['details', 'projectName', 'contractName', 'supplierManager', 'supplierManagerPhone'] as const
export const isStop = code('状态', 'order_state')

/** Notes what the contract of each line still allows. */
export const withCeilings = (api: string, hasCeilings: (order: Query) => boolean = () => true) =>
  withCaps(
    lineByLine(({ contractId, materialId }, order) =>
      contractId && hasCeilings(order)
        ? get(`${api}/getOrderNum`, { id: order.id, contractId, materialId })
        : undefined,
    ),
    taking('allowOrderMaxNum'),
  )

export const withinContract = <K extends string>(of: K) =>
  capped(of, { allowOrderMaxNum: '请注意存在物资累计订单采购量大于合同采购量' })
