import { defineBill } from '@/bill/define'
import { date, hidden, lines, long, org, yesNo } from '@/bill/kinds'
import { wantedPost } from '../recruitment/wanted'

export default defineBill({
  api: '/hr/HrRecruit',
  objOpt: {
    dept: org('需求部门', { deptId: 'orgId' }, { title: '请选择需求部门', checkType: '2' }),
    billDate: date('申请日期'),
    remark: long('备注'),
    hrRecruitDetailList: lines('需求明细', {
      pos: '需求岗位',
      posTemplateId: hidden,
      internalRecruitment: yesNo('是否内招'),
      address: '地点',
      ...wantedPost,
    }),
  },
  list: {
    pageSize: 10,
    smartNames: ['dept', 'createUser', 'createTime'],
    card: ['dept', ['createUser', 'createTime']],
  },
  form: {
    required: ['hrRecruitDetailList'],
    lines: {
      hrRecruitDetailList: {
        add: true,
        // A post that follows a template is called as the template is
        rules: { pos: { editable: ({ posTemplateId }, _, { editable }) => editable && !posTemplateId } },
      },
    },
  },
})
