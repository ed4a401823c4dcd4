import { defineBill } from '@/bill/define'
import { allFixed, date, shown } from '@/bill/kinds'
import { sentOn } from '../common'
import { charged, receiverIsOpen, receiving, senderIsOpen, sending, sides, transferred } from '../stock'

export default defineBill({
  api: '/material/PmMiAllotInStock',
  objOpt: {
    billDate: date('入库日期'),
    allotOutStockCode: shown('调拨出库编号'),
    ...charged,
    ...allFixed(receiving),
    ...sending,
    ...transferred,
  },
  list: {
    pageSize: 20,
    smartNames: ['billDate', 'transferAmount', 'outProjectName', 'inProjectName', 'createUser'],
    filterTypes: { createTime: 20 },
    card: ['inProjectName', ['outProjectName', 'createUser']],
    tags: ['billDate', 'transferAmount'],
  },
  form: {
    ...sentOn,
    sections: sides,
    required: ['costAccount', 'outProjectName', 'inProjectName', 'allotOutStockCode'],
    project: { inProjectId: receiverIsOpen, outProjectId: senderIsOpen },
  },
})
