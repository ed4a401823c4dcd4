/*
 * A query over knowledge entries whose list asks for those in the released state. Each card is
 * headed by category and title.
 */
import { defineBill } from '@/bill/define'
import { code, date, hidden, long } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

/**
 * Sent as a number in the list's query.
 */
const RELEASED = 2

export default defineBill({
  api: '/oa/OaKnowledge',
  processDefKey: false,
  objOpt: {
    typeId: hidden,
    type: '知识分类',
    urgencyId: code('重要程度', 'oa_knowledge_importance', 'urgency'),
    billDate: date('发布时间'),
    billStateId: '发布状态',
    title: '标题',
    keywords: '关键字',
    situation: long('知识概要'),
    createUser: '填报人',
    createTime: date('填报时间'),
  },
  list: {
    pageSize: 10,
    orderBy: [],
    smartNames: ['type', 'title', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'typeId'),
    query: { billStateId: RELEASED },
    card: [({ type, title }) => headingOf(type, title), ['createUser', 'billDate']],
    tags: ['urgencyId'],
    stamp: false,
    // Hands on the row's category together with its id.
    open: ({ type, id }) => ({ type, id, operateType: undefined }),
  },
})

/**
 * Without a category the title stands alone, with no leading colon. The card calls this from an
 * arrow function, so it may be declared below the bill.
 */
export const headingOf = (type: string, title: string): string => (type ? `${type}:${title}` : title)
