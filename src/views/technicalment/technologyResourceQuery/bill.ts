/*
 * Lists resources from the register's api, ten to a page, with a query fixed to one bill state.
 * Type, title and keywords are hidden fields, yet the list still names them in smartNames. A row
 * is opened by its resourcesName, with operateType left undefined.
 */
import { defineBill } from '@/bill/define'
import { date, hidden, long } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

const RELEASED = '2'

export default defineBill({
  api: '/pmtechnology/TechnologyResourceRegister',
  processDefKey: false,
  objOpt: {
    resourcesName: '标题',
    resourcesType: '知识分类',
    situation: long('知识概要'),
    download: hidden,
    type: hidden,
    title: hidden,
    keywords: hidden,
  },
  list: {
    pageSize: 10,
    smartNames: ['type', 'title', 'keywords', 'situation', 'createUser'],
    filterTypes: filteredBy('billStateId', 'urgencyId'),
    query: { billStateId: RELEASED },
    fields: { createTime: date('填报时间') },
    card: [(_, show) => `项目名称 :${show('resourcesName')}`, ['createUser', 'createTime']],
    tags: ['resourcesType'],
    stamp: false,
    open: ({ resourcesName }) => ({ resourcesName, operateType: undefined }),
  },
})
