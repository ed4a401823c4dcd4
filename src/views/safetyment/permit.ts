/** What a team asks for before dangerous work begins. */
import { date, shown } from '@/bill/kinds'
import { supervision } from './supervision'

export const applicant = {
  projectName: shown('项目名称'),
  ...supervision,
  applicationOgn: '申请单位',
  teamName: '班组名称',
}
export const expected = {
  expectStartDate: date('预计开始日期'),
  expectEndDate: date('预计完成日期'),
}

export const everyPermitNeeds = [
  'projectName',
  'constructionWeeks',
  'applicationOgn',
  'teamName',
  'expectStartDate',
  'expectEndDate',
  'operatorsNum',
  'safetyMeasures',
] as const
