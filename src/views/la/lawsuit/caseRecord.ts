/** What the records share that accompany a trial: minutes, forensic reports, closing and execution. */
import type { List, RecordOf } from '@/bill/define'
import { allFixed, long } from '@/bill/kinds'
import { caseFacts, claim } from './case'

export const ofCase = allFixed({
  ...caseFacts,
  caseTier: '案件层级',
  caseNo: '案件号',
  court: '管辖法院/仲裁委',
  judge: '法官',
  caseState: '案件状态',
})
export const claimed = allFixed({ ...claim, rawReport: long('原告起诉诉讼请求') })

export const recordList = {
  pageSize: 10,
  tags: ['ourPosition', 'caseTier', 'crimeType'],
} satisfies Partial<List<RecordOf<typeof ofCase>>>

export const caseNames = ['caseName', 'caseCode', 'caseNo'] as const
export const concerned = ['subjectLitigationName', 'dutyMainName', 'projectName', 'court', 'judge'] as const
