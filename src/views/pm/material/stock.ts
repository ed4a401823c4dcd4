/** What the documents of a project's store share. */
import { get } from '@/api/client'
import { amount, fixed, hidden, lines, price, shown } from '@/bill/kinds'
import { capped, capShown, joinedBy } from './caps'
import { article, count, remark } from './common'

/** How much of each line's stock a document may still take; `project` names the store. */
export const askStock = (api: string, project: string) =>
  joinedBy('stockId', (details, record) =>
    get(`${api}/getAllowOutStockNum`, {
      stockIds: details.map(({ stockId }) => stockId),
      mainId: record.id,
      projectId: record[project],
    }),
  )

// ---- stock that is given up, as idle or for disposal

export const givenUp = (label: string) =>
  lines(label, {
    ...article,
    stockNumber: hidden,
    inStock: capShown('库存数量', 'stockNumber'),
    adjustNumber: count('可调数量'),
  })
export const withinStock = capped('adjustNumber', { stockNumber: '请注意存在物资可调数量大于库存数量,请修改' })

// ---- transfers between projects

export const sending = {
  outProjectName: shown('调出项目名称'),
  outProjectDepartment: shown('调出单位'),
  sender: shown('发货人'),
}
export const receiving = {
  inProjectName: shown('调入项目名称'),
  inProjectDepartment: shown('调入单位'),
  reaper: '收货人',
}
export const charged = { costAccount: shown('成本科目'), transferAmount: fixed(amount('调拨金额')), remark }
export const sides = { 调出方: 'outProjectName', 调入方: 'inProjectName' } as const
export const transferred = {
  details: lines('调拨明细', {
    ...article,
    currAllotNumber: count('本次调拨数量'),
    currAllotPrice: price('本次调拨单价', '11-4'),
  }),
  outProjectId: hidden,
  inProjectId: hidden,
}
export const senderIsOpen = { is: 'sealed', says: '当前调出项目已封账，请重新选择！' } as const
export const receiverIsOpen = { is: 'sealed', says: '当前调入项目已封账，请重新选择！' } as const
