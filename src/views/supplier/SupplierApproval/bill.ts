import { SupplierApproval } from '@/api/supplier/records'
import { date, time } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { COMPLETED } from '@/util/states'
import { lookUp, whenCounted, where } from '../portal'

export default lookUp(
  {
    api: '/supplier/SupplierApproval',
    objOpt: {
      projectName: '项目名称',
      createEntName: '总包单位',
      executeUserName: '项目现场负责人',
      startDate: date('单据发起日期'),
      user: '当前审批人',
      createTime: time('填报时间'),
    },
    list: {
      pageSize: 10,
      smartNames: ['projectName', 'createEntName', 'executeUserName', 'billCode', 'user'],
      filterTypes: filteredBy('projectType', 'billType', 'approvalState'),
      query: whenCounted(where('approvalState', 'not', COMPLETED)),
      card: [
        ['projectName', 'startDate'],
        ['createEntName', 'createUser'],
      ],
      tags: ['createTime'],
      open: false,
    },
  },
  SupplierApproval,
)
