import { defineBill } from '@/bill/define'
import { code, date, long, orStored, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmquality/PmQualityMaintenanceRegister',
  processDefKey: false,
  objOpt: {
    billDate: date('单据日期'),
    projectName: shown('项目名称'),
    company: '所属公司',
    owner: '业主单位',
    projectState: orStored(code('项目状态', 'pm_project_state')),
    endDate: date('竣工时间'),
    maintExplain: long('维保说明'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'projectState'),
    card: ['projectName', ['createTime', 'createUser']],
  },
  form: { saveOrUpdate: false },
})
