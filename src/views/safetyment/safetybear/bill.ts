import { getNa } from '@/api/pmsafe/sedictawards'
import { defineBill } from '@/bill/define'
import { asEntries, code, date, files, long, options, shown, whether, year } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { supervision } from '../supervision'

async function awardNames() {
  const page = await getNa({ state: 1, current: 1, size: 9999 })
  return asEntries(page?.records)
}

export default defineBill({
  api: '/pmsafe/SeAwardRegistration',
  objOpt: {
    projectName: shown('项目名称'),
    province: '项目地点',
    projectState: code('项目施工状态', 'pm_project_state'),
    projectType: '工程类型',
    ...supervision,
    awardYear: year('获奖年度'),
    awardDate: date('获奖日期'),
    investigationUnit: whether('是否被列为推荐考察单位'),
    qualification: '获奖单位',
    prizeLevel: code('奖项级别', 'pm_prize_level'),
    awardName: options('获奖名称', awardNames),
    awardGive: '颁奖单位',
    issueDate: date('发证日期'),
    remark: long('备注'),
    attachment: files('证书资料'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'awardDate', 'awardName', 'createUser'],
    filterTypes: filteredBy('billStateId', 'projectState', 'investigationUnit', 'prizeLevel', 'awardName'),
    card: ['projectName', ['awardName', 'createUser']],
    tags: ['billDate', 'prizeLevel'],
  },
  form: {
    datedLate: true,
    editable: false,
    sections: { 获奖信息: 'awardYear' },
    required: ['projectName', 'awardYear', 'awardDate', 'investigationUnit', 'awardName', 'awardGive', 'issueDate'],
  },
})
