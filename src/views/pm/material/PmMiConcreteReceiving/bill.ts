import { defineBill } from '@/bill/define'
import { amount, code, date, fixed, hidden, lines, long, project, quantity, rate, shown } from '@/bill/kinds'
import { today } from '@/util/date'
import { goods, prices, purchase } from '../receipt/goods'
import { received } from '../receipt/lines'
import { concretePlans } from '../receipt/sources'
import { takeOnlyProject, underContract } from '../receipt/subject'

const api = '/material/PmMiConcreteReceiving'

export default defineBill({
  api,
  objOpt: {
    inStockCode: shown('单据编号'),
    inStockDate: date('入库日期'),
    projectName: project('项目名称', { projectCode: 'projectCode', itemDate: 'itemDate' }),
    contractName: purchase,
    contractCode: shown('合同编号'),
    supplier: shown('供应商'),
    supplierManagerPhone: '联系电话',
    ognName: shown('收货单位'),
    billTypeId: code('发票类型', 'bill_type'),
    rateTax: rate('抵扣税率'),
    inStockMoney: fixed(amount('入库金额')),
    amountTax: fixed(amount('税额')),
    remark: long('备注'),
    details: lines('本次收货', { ...goods, inStockNumber: quantity('数量'), ...prices }),
    isRevisePrice: hidden,
    ognId: hidden,
  },
  list: {
    smartNames: ['inStockDate', 'projectName', 'contractName', 'inStockMoney', 'createUser'],
    filterTypes: { createTime: 20, billStateId: 30, contractTypeId: 30 },
    card: ['projectName', ['contractName', 'createUser']],
    tags: ['inStockDate', 'inStockMoney'],
    add: true,
  },
  form: {
    start: async (record, { post }) => {
      record.inStockDate = today()
      record.ognId = post.ognId
      record.ognName = post.ogn
      await takeOnlyProject(record)
    },
    required: ['details', 'inStockDate', 'projectName', 'contractName'],
    changes: underContract('inStockNumber'),
    lines: {
      details: received({
        api,
        counted: 'inStockNumber',
        count: (inStockNumber) => ({ inStockNumber }),
        orders: concretePlans,
        starts: 'open',
      }),
    },
    project: { projectId: 'sealed' },
  },
})
