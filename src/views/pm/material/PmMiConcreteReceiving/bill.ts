import { defineBill } from '@/bill/define'
import { files, hidden, lines, quantity, shown } from '@/bill/kinds'
import { validatenull } from '@/util/validate'
import { goods, heading, list, prices, sums } from '../receipt/goods'
import { received } from '../receipt/lines'
import { concretePlans } from '../receipt/sources'
import { dateToday, takeOnlyProject, underContract } from '../receipt/subject'

const api = '/material/PmMiConcreteReceiving'

export default defineBill({
  api,
  objOpt: {
    ...heading,
    supplier: shown('供应商'),
    supplierManagerPhone: '联系电话',
    ognName: shown('收货单位'),
    ...sums,
    details: lines('本次收货', { ...goods, inStockNumber: quantity('数量'), ...prices }),
    ognId: hidden,
    attachment: files('附件'),
  },
  list,
  form: {
    returned: true,
    remove: 'delObjs',
    inUse: true,
    start: async (record, { post }) => {
      dateToday(record)
      record.valuationTypeId = '0'
      record.ognId = post.ognId
      record.ognName = post.ogn
      await takeOnlyProject(record)
    },
    dated: false,
    required: ['details', 'inStockDate', 'projectName', 'contractName'],
    changes: underContract('inStockNumber'),
    lines: {
      details: received({
        api,
        counted: 'inStockNumber',
        count: (inStockNumber) => ({ inStockNumber }),
        orders: concretePlans,
        starts: 'open',
        marks: ({ price }) => ({ contractPrice: !validatenull(price) }),
      }),
    },
    project: { projectId: 'sealed' },
  },
})
