/*
 * An application to borrow a seal: the shared `sealRequest` fields stand between its date and the
 * lending fields. The section from `sealLendDate` on follows `handlingStep()`: hidden in a draft,
 * it opens at the second approval node.
 */
import { defineBill } from '@/bill/define'
import { date, long } from '@/bill/kinds'
import { handlingStep } from '@/bill/rules'
import { requestKeys, requestList, sealRequest } from '../office/seals'

export default defineBill({
  api: '/oa/OaSealBorrowApply',
  objOpt: {
    billDate: date('申请日期'),
    ...sealRequest,
    planReturnDate: date('计划归还日期'),
    sealPlace: '施印地点',
    sealContent: long('用印内容'),
    sealLendDate: date('印章借出日期'),
    admin: '管理员',
  },
  list: { ...requestList, smartNames: ['sealRegister', 'org', 'createUser', 'createTime'] },
  form: {
    returned: true,
    sections: { 借出登记: { from: 'sealLendDate', ...handlingStep() } },
    required: [...requestKeys, 'planReturnDate', 'sealPlace', 'sealContent'],
  },
})
