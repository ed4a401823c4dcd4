/*
 * Defines the register of research results and their awards. The project index builds its award
 * figure from this objOpt, leaving out billDate, projectName and remarks and relabelling
 * completedUser and awardName, so a change of fields here shows there too.
 */
import { code, date, long, project, year } from '@/bill/kinds'
import { register, research, unit } from '../register'

export default register({
  api: '/pmtechnology/TechnologyResultsRegister',
  objOpt: {
    billDate: date('单据日期'),
    projectName: project('项目名称'),
    ...research,
    completedUser: '主要完成人',
    completedOgn: unit('完成单位'),
    submitDate: date('报送时间'),
    awardName: '获奖名称',
    awardType: code('科技成果获奖类型', 'award_type'),
    awardYear: year('获奖年度'),
    awardDate: date('获奖时间'),
    awardGive: '颁奖单位',
    issueDate: date('发证日期'),
    certificateNum: '证书编号',
    remarks: long('备注'),
  },
  list: {
    smartNames: ['projectName', 'awardName', 'awardYear', 'createUser'],
    filterTypes: false,
    card: ['projectName', ['awardName', 'createUser']],
    tags: ['awardType', 'awardYear'],
  },
})
