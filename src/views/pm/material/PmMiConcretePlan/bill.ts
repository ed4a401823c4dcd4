import { defineBill } from '@/bill/define'
import { date, hidden, lines, long, number, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { article, byContract, count, remark, sentOn } from '../common'
import { isStop, parties, required, withCeilings, withinContract } from '../order'

const api = '/material/PmMiConcretePlan'

export default defineBill({
  api,
  objOpt: {
    orderCode: shown('订单编号'),
    orderDate: date('下单日期'),
    ...parties,
    remark,
    details: lines('浇筑明细', {
      ...article,
      pourPosition: '浇筑部位',
      pourDate: '浇筑时间',
      pourType: '浇筑方式',
      slump: number('塌落度'),
      orderNumber: count('采购数量'),
      specification: long('技术要求'),
      isStop,
      contractId: hidden,
      aspectFlag: hidden,
    }),
  },
  list: {
    ...byContract,
    smartNames: ['orderDate', 'projectName', 'contractName', 'createUser'],
    filterTypes: filteredBy('billStateId', 'contractTypeId'),
    tags: ['orderDate'],
  },
  form: {
    ...sentOn,
    adds: withCeilings(api),
    required: [...required, 'orderDate'],
    lines: {
      details: {
        ...withinContract('orderNumber'),
        required: ['aspect', 'pourPosition', 'pourDate', 'pourType', 'slump', 'orderNumber'],
        rules: { aspect: { required: ({ contractId, aspectFlag }) => !contractId || aspectFlag === '' } },
      },
    },
  },
})
