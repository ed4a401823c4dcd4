import { defineBill } from '@/bill/define'
import { date, hidden, lines, number, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { states } from '@/util/states'
import { article, byContract, remark, sentOn } from '../common'
import { isStop, parties, required, withCeilings, withinContract } from '../order'
import { mutualValidate } from './mutualValidate'

const api = '/material/PmMaterialProcurement'
const STOPPED = '0'
const PURCHASE_CONTRACTS = ['2', '3']

export default defineBill({
  api,
  processDefKey: 'PmMiMrOrder',
  objOpt: {
    orderCode: shown('订单编号'),
    billDate: date('下单日期'),
    ...parties,
    remark,
    isStop: hidden,
    details: lines('采购明细', {
      ...article,
      number: number('采购数量'),
      requireInDate: date('用户要求进场日期'),
      remark,
      isStop,
      materialId: hidden,
    }),
  },
  list: {
    ...byContract,
    filterTypes: filteredBy('billStateId', 'contractTypeId'),
    stamp: (row) => (String(row.isStop) === STOPPED ? { name: 'closed', text: '已关闭' } : states[row.billStateId]),
  },
  form: {
    ...sentOn,
    adds: withCeilings(api, ({ contractTypeId }) => PURCHASE_CONTRACTS.includes(String(contractTypeId))),
    required: [...required, 'billDate'],
    rules: { details: { valid: ({ details }) => mutualValidate(details) } },
    lines: {
      details: {
        ...withinContract('number'),
        required: ['aspect', 'number', 'requireInDate'],
        shows: { isStop: (_, order) => order.isStop },
      },
    },
  },
})
