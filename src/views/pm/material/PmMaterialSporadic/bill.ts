import { defineBill } from '@/bill/define'
import { amount, code, date, fillable, percent, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { byContract, remark, sentOn } from '../common'

export default defineBill({
  api: '/material/PmMaterialSporadic',
  processDefKey: 'PmMiSporadic',
  objOpt: {
    billDate: date('入库日期'),
    projectName: shown('项目名称'),
    supplier: shown('供应商名称'),
    contractCode: shown('合同编号'),
    contractName: shown('合同名称'),
    billTypeId: code('发票类型', 'bill_type'),
    // Nothing keeps these three in agreement
    rateTax: fillable(percent('抵扣税率')),
    inStockMoney: fillable(amount('入库金额')),
    amountTax: fillable(amount('税额')),
    remark,
  },
  list: {
    ...byContract,
    smartNames: ['billDate', 'projectName', 'contractName', 'inStockMoney', 'createUser'],
    filterTypes: filteredBy('billStateId', 'billTypeId'),
    tags: ['billDate', 'inStockMoney'],
  },
  form: { ...sentOn, required: ['billDate', 'projectName', 'contractName', 'rateTax', 'inStockMoney', 'amountTax'] },
})
