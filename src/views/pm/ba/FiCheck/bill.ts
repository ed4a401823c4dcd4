import type { BillRecord } from '@/api/types'
import { defineBill, type At } from '@/bill/define'
import { amount, code, date, long, project } from '@/bill/kinds'
import { filteredBy, isAtAnyNode, isCreator, isFill } from '@/bill/rules'
import { EDITING } from '@/util/states'

const atFirstNode = isFill('userTask1')
/** The cheque itself is known late: who writes the request may leave it to the approvers, also when it comes back to him. */
const cheque = {
  required: (record: BillRecord, at: At): boolean =>
    !record.id ||
    (Boolean(at.query.dataId) && !(atFirstNode(record, at) && isCreator(record, at))) ||
    (record.billStateId === EDITING && !at.approval),
  editable: (record: BillRecord, at: At): boolean => at.editable || isAtAnyNode(record, at),
}

export default defineBill({
  api: '/fi/FiCheck',
  objOpt: {
    applicantName: '申请人',
    phone: '联系电话',
    applicantCategory: code('借款人类别', 'pm_fc_applicant_category'),
    projectName: project('项目名称', { projectCode: 'projectCode' }),
    billDate: date('申请日期'),
    applicationAmount: amount('申请金额'),
    appliedQuota: amount('申请额度'),
    applicationReasons: long('申请原因'),
    checkBank: '支票所属银行',
    checkNo: '支票号',
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'applicationAmount', 'createUser'],
    filterTypes: filteredBy('billStateId', 'applicantCategory'),
    card: ['applicantCategory', ['applicationAmount', 'createUser']],
    tags: ['createTime'],
  },
  form: {
    sections: { 支票信息: 'checkBank' },
    required: ['applicantName', 'applicantCategory', 'applicationReasons', 'applicationAmount', 'appliedQuota'],
    rules: {
      projectName: { required: ({ id, applicantCategory }) => !id || applicantCategory === '0' },
      checkBank: cheque,
      checkNo: cheque,
    },
  },
})
