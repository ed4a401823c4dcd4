import { defineBill } from '@/bill/define'
import { code, date, files, long, projectOnly } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmproject/PmProjectExcellenceScheme',
  objOpt: {
    billDate: date('单据日期'),
    projectName: projectOnly('项目名称'),
    prizeType: code('奖项类型', 'pm_prize_type'),
    level: code('奖项级别', 'pm_prize_level'),
    name: '奖项名称',
    schemeExplain: long('方案说明'),
    attachment: files('附件'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'name', 'createUser'],
    filterTypes: filteredBy('prizeType', 'name', 'level', 'billStateId'),
    card: ['projectName', ['name', 'createUser']],
    tags: ['prizeType', 'level'],
  },
  form: { required: ['projectName', 'prizeType', 'level', 'name', 'schemeExplain'] },
})
