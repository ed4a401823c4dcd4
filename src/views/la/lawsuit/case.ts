/** What the documents of a lawsuit say of their case. */
import { amount, code, date, shown, whether } from '@/bill/kinds'

export const legal = (entity: string) => ({ api: `/la/${entity}`, startNodeKey: 'usertask1' })

export const caseFacts = {
  caseName: '案件名称',
  caseCode: shown('案件编号'),
  crimeDate: date('立案/收到日期'),
  crimeType: code('案发类型', 'la_aflx'),
  caseAgainst: code('案由', 'la_ay'),
  ourPosition: code('我方地位', 'la_wfdw'),
  joinder: code('共同诉讼', 'la_gtss'),
  ifProjectSuit: whether('是否项目诉讼'),
  projectName: shown('涉诉项目'),
  subjectLitigationName: shown('诉讼主体'),
  dutyMainName: shown('承办主体'),
  caseOfficerName: shown('案件承办人'),
}

export const claimParts = {
  capital: amount('本金'),
  interest: amount('利息'),
  damages: amount('违约金/损失'),
  counselFee: amount('诉请律师费'),
  otherCharges: amount('其他'),
}
export const claim = { amount: amount('标的额'), ...claimParts }
