import { defineBill } from '@/bill/define'
import { amount, code, date, lines, long } from '@/bill/kinds'
import { wantedPost } from '../recruitment/wanted'

export default defineBill({
  api: '/hr/HrPlanRecruit',
  objOpt: {
    billDate: date('单据日期'),
    recruitmentChannelId: code('招聘渠道', 'hr_recruitment_channels', 'recruitmentChannel'),
    name: '计划名称',
    start: date('开始时间'),
    end: date('结束时间'),
    money: amount('预算费用'),
    remark: long('备注'),
    hrPlanRecruitDetailList: lines('招聘明细', {
      pos: '需求岗位',
      dept: '需求部门',
      salary: '参考薪资',
      ...wantedPost,
    }),
  },
  list: {
    pageSize: 10,
    smartNames: ['name', 'createUser', 'createTime'],
    card: [
      ['name', 'createTime'],
      ['recruitmentChannelId', 'createUser'],
    ],
  },
  form: {
    required: ['name', 'recruitmentChannelId', 'start', 'end', 'hrPlanRecruitDetailList'],
    periods: [['start', 'end']],
    lines: { hrPlanRecruitDetailList: { add: true } },
  },
})
