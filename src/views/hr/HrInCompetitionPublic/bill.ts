import { defineBill, type RecordOf } from '@/bill/define'
import { date, lines, long, record, rich } from '@/bill/kinds'
import type competitions from '../HrInCompetition/bill'
import { competedPost } from '../recruitment/wanted'

const competition = record<RecordOf<typeof competitions.objOpt>>('name', {
  api: '/hr/HrInCompetition',
  note: { dept: '组织部门', end: date('报名截止时间') },
  smartNames: ['name', 'dept'],
  query: { billStateId: '4' },
})

export default defineBill({
  api: '/hr/HrInCompetitionPublic',
  objOpt: {
    competitionName: competition('内部竞聘公告', { competitionId: 'id' }),
    billDate: date('单据日期'),
    end: date('公示截止时间'),
    content: long('公示内容'),
    remark: long('备注'),
    hrInCompetitionPublicDetailList: lines('竞聘结果', { ...competedPost, competitionPerson: rich('竞聘成功人员') }),
  },
  list: {
    pageSize: 10,
    smartNames: ['billCode', 'content', 'remark', 'createUser', 'createTime'],
    card: ['competitionName', ['createUser', 'createTime']],
  },
  form: {
    required: ['competitionName', 'content', 'end', 'hrInCompetitionPublicDetailList'],
    lines: { hrInCompetitionPublicDetailList: { add: true } },
  },
})
