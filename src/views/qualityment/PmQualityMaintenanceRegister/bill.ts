import { defineBill } from '@/bill/define'
import { code, date, fixed, long, orStored, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmquality/PmQualityMaintenanceRegister',
  objOpt: {
    billDate: date('单据日期'),
    projectName: shown('项目名称'),
    company: shown('所属公司'),
    owner: shown('业主单位'),
    projectState: fixed(orStored(code('项目状态', 'pm_project_state'))),
    endDate: fixed(date('竣工时间')),
    maintExplain: long('维保说明'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'projectState'),
    card: ['projectName', ['createTime', 'createUser']],
  },
  form: { returned: true },
})
