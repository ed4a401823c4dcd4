import { defineBill } from '@/bill/define'
import { code, date, fixed, long, shown } from '@/bill/kinds'
import { filteredBy, whileEditable } from '@/bill/rules'

export default defineBill({
  api: '/pmba/PmBaProjectSealingAccountRegister',
  objOpt: {
    projectName: shown('项目名称'),
    company: shown('所属公司'),
    owner: shown('业主单位'),
    projectState: fixed(code('项目施工状态', 'pm_project_state')),
    endDate: fixed(date('竣工时间')),
    closeDate: date('封账日期'),
    explain: long('封账说明'),
  },
  list: {
    pageSize: 20,
    smartNames: ['closeDate', 'projectName', 'createUser'],
    filterTypes: filteredBy('billStateId', 'projectState'),
    card: ['projectName', ['closeDate', 'createUser']],
  },
  form: { returned: true, rules: { closeDate: { required: whileEditable } } },
})
