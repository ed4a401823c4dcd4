import { defineBill } from '@/bill/define'
import { date } from '@/bill/kinds'
import { capped, taking, withCaps } from '../caps'
import { sentOn } from '../common'
import { askStock, charged, receiverIsOpen, receiving, senderIsOpen, sending, sides, transferred } from '../stock'

const api = '/material/PmMiAllotOutStock'
const caps = {
  allowOutStockNum: '请注意存在物资本次调拨数量大于出库数量,请修改',
  allowAdjustNum: '请注意存在物资本次调拨数量大于可调拨数量,请修改',
}

export default defineBill({
  api,
  objOpt: { billDate: date('出库日期'), ...charged, ...sending, ...receiving, ...transferred },
  list: {
    pageSize: 20,
    smartNames: ['billDate', 'transferAmount', 'outProjectDepartment', 'inProjectName', 'createUser'],
    filterTypes: { createTime: 20 },
    card: ['outProjectName', ['inProjectName', 'createUser']],
    tags: ['billDate', 'transferAmount'],
  },
  form: {
    ...sentOn,
    sections: sides,
    adds: withCaps(askStock(api, 'outProjectId'), taking(...Object.keys(caps))),
    required: ['details', 'costAccount', 'outProjectName', 'inProjectName'],
    lines: { details: { ...capped('currAllotNumber', caps), required: ['currAllotNumber', 'currAllotPrice'] } },
    project: { outProjectId: senderIsOpen, inProjectId: receiverIsOpen },
  },
})
