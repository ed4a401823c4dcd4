/** What the documents about preserved property share. */
import type { List, RecordOf } from '@/bill/define'
import { allFixed, code, date, hidden, long, orStored } from '@/bill/kinds'
import { claim, claimParts } from './case'

const facts = {
  caseName: '案件名称',
  lawcaseCode: '案件编号',
  caseNo: '案件号',
  crimeDate: date('立案/收到日期'),
  crimeTypeLabel: '案发类型',
  caseAgainstLabel: '案由',
  caseTierLabel: '案件层级',
  // These three may come as codes, as words, or with their words beside them
  ourPosition: orStored(code('我方地位', 'la_wfdw', 'ourPositionLabel')),
  ourPositionLabel: hidden,
  ifConclude: '案件状态',
  ifDutyMain: '诉讼主体',
  dutyMainName: '承办主体',
  joinder: orStored(code('共同诉讼', 'la_gtss', 'joinderLabel')),
  ifProjectSuit: orStored(code('是否项目诉讼', 't_or_f', 'ifProjectSuitLabel')),
  projectName: '涉诉项目',
  caseOfficerName: '案件承办人',
  courtName: '管辖法院/仲裁委',
  judge: '法官',
}
const rawReport = long('原告起诉诉讼请求')

/** The case, as the server has filled it in. */
export const caseRef = allFixed({ ...facts, ...claim, rawReport })
/** The same for a document whose `amount` is a sum of its own. */
export const caseRefWithoutAmount = allFixed({ ...facts, ...claimParts, rawReport })

export const preservationList = {
  pageSize: 10,
  smartNames: ['billState', 'lawcaseCode', 'crimeDate', 'caseNo', 'createUser', 'createTime'],
  card: [
    ['caseName', 'billDate'],
    ['caseNo', 'createUser'],
  ],
  tags: ['ourPositionLabel', 'caseAgainstLabel', 'crimeTypeLabel'],
} satisfies List<RecordOf<typeof facts>>
