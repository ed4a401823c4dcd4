import { defineBill } from '@/bill/define'
import { code, files, fixed, hidden, lines, quantity, shown } from '@/bill/kinds'
import { goods, heading, list, prices, sums } from '../receipt/goods'
import { received } from '../receipt/lines'
import { contactRules, dateToday, takeOnlyProject, underContract } from '../receipt/subject'
import { purchaseOrders } from '../receipt/sources'

const api = '/material/PmMiMrInStock'

export default defineBill({
  api,
  processDefKey: 'PmMaterialPurchase',
  objOpt: {
    ...heading,
    contractTypeId: fixed(code('合同类型', 'order_contract_type', 'contractType')),
    supplier: shown('供应商'),
    supplierManager: '供应商联系人',
    supplierManagerPhone: '联系电话',
    ...sums,
    details: lines('本次收货', { ...goods, number: quantity('数量'), ...prices }),
    maContractRelationInStock: hidden,
    amountSettle: hidden,
    amountPayableContract: hidden,
    amountPaid: hidden,
    maturedLiabilities: hidden,
    orderCode: hidden,
    isContractWarehousing: hidden,
    isExceedCollect: hidden,
    overchargeAmount: hidden,
    overchargeNum: hidden,
    attachment: files('附件'),
  },
  list,
  form: {
    returned: true,
    remove: 'delObjs',
    inUse: true,
    start: async (record, { tenant }) => {
      dateToday(record)
      record.valuationTypeId = '0'
      record.isRevisePrice = '-1'
      record.maContractRelationInStock = tenant.maContractRelationInStock
      await takeOnlyProject(record, 'macontract')
    },
    dated: false,
    required: ['details', 'inStockDate', 'projectName', 'contractName', 'supplierManager', 'supplierManagerPhone'],
    rules: contactRules,
    changes: underContract('number', [
      'contractType',
      'amountSettle',
      'amountPayableContract',
      'amountPaid',
      'maturedLiabilities',
    ]),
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
