import { defineBill } from '@/bill/define'
import { relabelled } from '@/bill/kinds'
import { api, complaint, complaints } from '../siteRecords/complaint'

export default defineBill({
  api,
  processDefKey: false,
  objOpt: relabelled(complaint, { ognName: '所属项目部' }),
  list: {
    ...complaints,
    fetchList: `${api}/statistics/page`,
    query: ({ post }) => ({ orgId: post.ognId }),
    smartNames: ['projectName', 'receiveDepartment', 'createUser'],
    stamp: false,
  },
  form: { saveOrUpdate: false, sections: { 处理情况: 'description' } },
})
