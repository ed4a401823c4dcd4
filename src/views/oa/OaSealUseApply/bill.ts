/*
 * An application to use a seal, built on the same shared request fields and list as the borrowing
 * of one. Its section from `useDate` on stays hidden in a draft and opens at the second approval
 * node.
 */
import { defineBill } from '@/bill/define'
import { date, long } from '@/bill/kinds'
import { handlingStep } from '@/bill/rules'
import { requestKeys, requestList, sealRequest } from '../office/seals'

export default defineBill({
  api: '/oa/OaSealUseApply',
  objOpt: {
    billDate: date('单据日期'),
    ...sealRequest,
    quantity: '用章数量',
    reason: long('用章事由'),
    useDate: date('印章使用日期'),
    sealExplain: long('用印说明'),
    admin: '管理员',
  },
  list: { ...requestList, smartNames: ['org', 'sealRegister', 'createUser', 'createTime'] },
  form: {
    returned: true,
    sections: { 用印登记: { from: 'useDate', ...handlingStep() } },
    required: ['billDate', ...requestKeys, 'quantity', 'reason'],
  },
})
