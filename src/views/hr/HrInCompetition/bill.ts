import { defineBill } from '@/bill/define'
import { date, lines, long } from '@/bill/kinds'
import { competedPost } from '../recruitment/wanted'

export default defineBill({
  api: '/hr/HrInCompetition',
  objOpt: {
    billDate: date('公共日期'),
    name: '内部竞聘公告',
    end: date('报名截止时间'),
    dept: '组织部门',
    jobDescription: long('招聘说明'),
    competitionScope: long('竞聘人员范围'),
    remark: long('备注'),
    hrInCompetitionDetailList: lines('竞聘岗位', competedPost),
  },
  list: {
    pageSize: 10,
    smartNames: ['name', 'dept', 'createUser', 'createTime'],
    card: [
      ['name', 'createTime'],
      ['dept', 'createUser'],
    ],
  },
  form: {
    remove: 'delObjs',
    required: ['name', 'end', 'hrInCompetitionDetailList'],
    lines: { hrInCompetitionDetailList: { editable: ['number', 'jobRequirement'] } },
  },
})
