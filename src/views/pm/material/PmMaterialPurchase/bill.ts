import { defineBill } from '@/bill/define'
import { amount, code, date, fixed, hidden, lines, long, project, quantity, rate, shown } from '@/bill/kinds'
import { goods, prices, purchase } from '../receipt/goods'
import { received } from '../receipt/lines'
import { takeOnlyProject, underContract } from '../receipt/subject'
import { purchaseOrders } from '../receipt/sources'
import { today } from '@/util/date'

const api = '/material/PmMiMrInStock'

export default defineBill({
  api,
  processDefKey: 'PmMaterialPurchase',
  objOpt: {
    inStockCode: shown('单据编号'),
    inStockDate: date('入库日期'),
    projectName: project('项目名称', { projectCode: 'projectCode', itemDate: 'itemDate' }),
    contractName: purchase,
    contractCode: shown('合同编号'),
    contractTypeId: fixed(code('合同类型', 'order_contract_type')),
    supplier: shown('供应商'),
    supplierManager: '供应商联系人',
    supplierManagerPhone: '联系电话',
    billTypeId: code('发票类型', 'bill_type'),
    rateTax: rate('抵扣税率'),
    inStockMoney: fixed(amount('入库金额')),
    amountTax: fixed(amount('税额')),
    remark: long('备注'),
    details: lines('本次收货', { ...goods, number: quantity('数量'), ...prices }),
    isRevisePrice: hidden,
    maContractRelationInStock: hidden,
    amountSettle: hidden,
    amountPayableContract: hidden,
    amountPaid: hidden,
    maturedLiabilities: hidden,
  },
  list: {
    smartNames: ['inStockDate', 'projectName', 'contractName', 'inStockMoney', 'createUser'],
    filterTypes: { createTime: 20, billStateId: 30, contractTypeId: 30 },
    card: ['projectName', ['contractName', 'createUser']],
    tags: ['inStockDate', 'inStockMoney'],
    add: true,
  },
  form: {
    start: async (record, { tenant }) => {
      record.inStockDate = today()
      record.isRevisePrice = '-1'
      record.maContractRelationInStock = tenant.maContractRelationInStock
      await takeOnlyProject(record, 'macontract')
    },
    required: ['details', 'inStockDate', 'projectName', 'contractName', 'supplierManager', 'supplierManagerPhone'],
    rules: {
      supplierManagerPhone: {
        valid: ({ supplierManagerPhone }) => /^1[345789]\d{9}$/.test(supplierManagerPhone),
        message: '手机号格式不正确',
      },
    },
    changes: underContract('number', ['amountSettle', 'amountPayableContract', 'amountPaid', 'maturedLiabilities']),
    lines: {
      details: received({
        api,
        counted: 'number',
        count: (number) => ({ number }),
        orders: purchaseOrders,
        starts: 'ordered',
      }),
    },
    project: { projectId: 'sealed' },
  },
})
