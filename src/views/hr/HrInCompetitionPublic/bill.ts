import { defineBill } from '@/bill/define'
import { date, hidden, lines, long, rich, shown } from '@/bill/kinds'
import { competedPost } from '../recruitment/wanted'

export default defineBill({
  api: '/hr/HrInCompetitionPublic',
  objOpt: {
    competitionName: shown('内部竞聘公告'),
    competitionId: hidden,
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
  form: { required: ['competitionName', 'content', 'end', 'hrInCompetitionPublicDetailList'] },
})
