import { defineBill } from '@/bill/define'
import { amount, code, date, percent } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { byContract, remark, sentOn } from '../common'

export default defineBill({
  api: '/material/PmMaterialSporadic',
  processDefKey: 'PmMiSporadic',
  objOpt: {
    billDate: date('入库日期'),
    projectName: '项目名称',
    supplier: '供应商名称',
    contractCode: '合同编号',
    contractName: '合同名称',
    billTypeId: code('发票类型', 'bill_type'),
    rateTax: percent('抵扣税率'),
    inStockMoney: amount('入库金额'),
    amountTax: amount('税额'),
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
