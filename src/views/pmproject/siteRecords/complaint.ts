/** A customer's complaint about a project, and the three replies to it. */
import type { List, RecordOf } from '@/bill/define'
import { code, date, files, fillable, fixed, long, project, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export const api = '/pmproject/PmComplaintRegistration'

export const complaint = {
  billDate: fixed(date('登记日期')),
  projectName: fillable(project('项目名称')),
  ognName: shown('项目部名称'),
  manage: shown('所属分公司'),
  receiveDepartment: '接诉部门',
  complaintType: code('客户投诉类型', 'pm_complaint_business_type'),
  complaintMode: code('客户投诉方式', 'pm_complaint_type'),
  complaintLevel: code('投诉级别', 'complaint_level'),
  complaintContent: long('投诉内容'),
  remark: long('备注'),
  description: long('项目情况说明'),
  departmentOpinions: long('公司部门意见'),
  rectificationPerson: '整改责任人',
  rectificationDate: date('整改完成时间'),
  replyDate: date('回函日期'),
  reply: long('客户回函'),
  rectificationSituation: long('整改情况'),
  attachment: files('附件'),
  rectificationProgramme: files('整改方案'),
}

export const complaints = {
  pageSize: 20,
  filterTypes: filteredBy('billStateId', 'complaintType', 'complaintMode', 'complaintLevel'),
  card: ['projectName', ['receiveDepartment', 'createUser']],
  tags: ['complaintType', 'complaintLevel'],
} satisfies Partial<List<RecordOf<typeof complaint>>>
