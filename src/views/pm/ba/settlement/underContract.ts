/** What the documents that settle and close an expenditure contract have in common. */
import { amount, anyRate, code, composed, date, fixed, hidden, long, shown } from '@/bill/kinds'

/** A sum that the server has worked out, or on which others hang. */
export const sum = (label: string) => fixed(amount(label))

export const subject = {
  projectName: shown('项目名称'),
  contractName: shown('合同名称'),
  contractId: hidden,
}
export const parties = {
  signCompany: shown('我方签约主体'),
  supplier: shown('供方单位'),
  supplierManager: '供方项目负责人',
  supplierManagerPhone: '供方负责人电话',
}
/** What the supplier writes on his side. */
export const fromSupplier = { remark: fixed(long('备注')) }
/** What they repeat of the contract. */
export const contractFacts = {
  contractCode: shown('合同编号'),
  contractTypeId: fixed(code('合同类型', 'pm_ba_supplier', 'contractType')),
  contractNatureId: fixed(code('支出合同属性', 'contract_nature')),
  taxTypeId: fixed(code('计税模式', 'pm_contract_tax_type')),
  billTypeId: fixed(code('发票类型', 'bill_type')),
  rateTax: fixed(anyRate('税率')),
}
export const itemDate = fixed(date('立项日期'))
export const currencyId = fixed(code('计价币种', 'currency_type'))
export const valuationTypeId = fixed(code('合同计价原则', 'valuation_type'))
export const yearMonth = composed(
  '所属账期',
  (show) => show('accountingPeriod') || [show('year'), show('month')].filter(Boolean).join('-'),
)
export const subcontractType = fixed(code('合同类型', 'subcontract_type'))

export const named = ['projectName', 'contractName', 'supplierManager', 'supplierManagerPhone'] as const

export const byContract: { pageSize: number; card: ['projectName', ['contractName', 'createUser']] } = {
  pageSize: 20,
  card: ['projectName', ['contractName', 'createUser']],
}

export const unlessSealed = { projectId: 'sealed' } as const
