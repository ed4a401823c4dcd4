import { postRows } from '@/api/client'
import { defineBill } from '@/bill/define'
import { amount, code, date, fixed, lines, long, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { capped, capShown, joinedBy, taking, withCaps } from '../caps'
import { article, count, remark, sentOn } from '../common'

const api = '/material/PmMiMrReturnStock'

const askReturnable = joinedBy('outStockDetailId', (details, { id: mainId, projectId }) =>
  postRows(`${api}/getAllowReturnStockNum`, { details, mainId, projectId }),
)

export default defineBill({
  api,
  objOpt: {
    billCode: shown('退库编号'),
    billDate: date('退库日期'),
    projectName: shown('项目名称'),
    returnStockType: code('退库类型', 'return_stock_type'),
    returnStockAmount: fixed(amount('退库金额')),
    returnUser: '退货人',
    returnStockReason: long('退库原因'),
    remark,
    details: lines('退库明细', {
      ...article,
      returnable: capShown('最大可退数量', 'allowReturnNum'),
      currReturnStock: count('本次退库数量'),
    }),
  },
  list: {
    pageSize: 20,
    smartNames: ['billDate', 'projectName', 'returnStockAmount', 'createUser'],
    filterTypes: filteredBy('billStateId', 'returnStockType'),
    card: ['projectName', ['returnStockType', 'createUser']],
    tags: ['billDate', 'returnStockAmount'],
  },
  form: {
    ...sentOn,
    adds: withCaps(askReturnable, taking('allowReturnNum')),
    required: ['details', 'projectName', 'returnStockType', 'returnUser', 'returnStockReason'],
    lines: { details: capped('currReturnStock', { allowReturnNum: '请注意存在物资退库量大于最大可退数量,请修改' }) },
  },
})
