import { code } from '@/bill/kinds'

/** How requests, plans and the payment book name the contract that is to be paid. */
export const payableContract = {
  contractName: '合同名称',
  contractTypeId: code('合同类型', 'pm_ba_supplier'),
  contractNatureId: code('支出合同属性', 'contract_nature'),
  supplier: '供方单位',
}
