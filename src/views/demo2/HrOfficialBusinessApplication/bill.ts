import { defineBill } from '@/bill/define'
import { amount, shown, time, yesNo } from '@/bill/kinds'
import { COMPLETED, PROCESSING, sameNode } from '@/util/states'

const startNodeKey = 'usertask1'

export default defineBill({
  api: '/demo2/HrOfficialBusinessApplication',
  startNodeKey,
  objOpt: {
    billState: shown('单据状态'),
    billCode: '单据编号',
    billStateId: shown('单据状态id'),
    billDate: time('单据日期'),
    userId: shown('员工id'),
    user: '员工姓名',
    dept: '所在部门',
    post: '岗位',
    address: '出差地点',
    startTime: time('出差开始时间'),
    endTime: time('出差结束时间'),
    reason: '出差事由',
    whetherAksPayment: yesNo('是否请款'),
    budgetAmount: amount('预算金额'),
    createPersonId: shown('填报人ID'),
    createPerson: shown('填报人'),
    createPosId: shown('填报岗位ID'),
    createPos: shown('填报岗位'),
    createDeptId: shown('填报部门ID'),
    createDept: shown('填报部门'),
    createPersonFullId: shown('填报人全ID'),
    createPersonFullName: shown('填报人全名称'),
    updatePersonFullId: shown('修改人全ID'),
    updatePersonFullName: shown('修改人全名称'),
    createTime: shown('填报时间'),
    updateTime: shown('更新时间'),
    tenantId: shown('租户id'),
  },
  list: {
    pageSize: 10,
    smartNames: ['billCode', 'user', 'address'],
    open: () => ({ operateType: undefined }),
  },
  form: {
    start: (record) => {
      record.billDate = ''
    },
    dated: false,
    submit: (_, { approval, editable }) => editable && !approval,
    required: ['user'],
    rules: { user: { message: '姓名不能为空' } },
    editable: ({ billStateId }, { node }) =>
      billStateId !== COMPLETED && (billStateId !== PROCESSING || sameNode(node, startNodeKey)),
  },
})
