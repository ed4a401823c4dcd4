/*
 * Describes a search over archived files: the list reads from its own `queryList` address, sends
 * no default order, and the form saves nothing.
 */
import { defineBill } from '@/bill/define'
import { code } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/oa/OaDataArchiving',
  processDefKey: false,
  objOpt: {
    archiveType: code('档案类别', 'archives_type'),
    archiveName: '档案名称',
    archiveDept: '归档部门',
    no: '档号',
    title: '题名',
    project: '项目名称',
  },
  list: {
    fetchList: '/oa/OaDataArchiving/queryList',
    pageSize: 10,
    orderBy: [],
    smartNames: ['archiveName', 'createUser', 'createTime'],
    filterTypes: filteredBy('archiveId'),
    card: ['archiveName', ({ createUser, createTime }) => [createUser, createTime].filter(Boolean).join(' ')],
    tags: ['archiveType'],
    stamp: false,
    // The row is passed on by `archiveName`, not by an id, and `operateType` is deliberately left
    // without a value.
    open: ({ archiveName }) => ({ archiveName, operateType: undefined }),
  },
  form: { saveOrUpdate: false },
})
