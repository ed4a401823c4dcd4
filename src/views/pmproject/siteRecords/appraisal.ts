/** What an event has cost a project, and whether that is claimed: for its progress, its safety and its quality. */
import type { Form, List, RecordOf } from '@/bill/define'
import { amount, code, date, hidden, long, project, shown, whether } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export const appraisal = {
  billCode: shown('文件编号'),
  billDate: date('评价日期'),
  projectName: project('项目名称'),
  responsibleType: code('责任方类型', 'pm_ba_supplier'),
  responsible: '责任方',
  eventName: shown('事件记录单据'),
  eventId: hidden,
  projectInfluence: whether('是否影响工期'),
  influenceLevel: code('影响程度', 'influence_level'),
  influenceTime: '影响时间',
  influenceFactor: code('影响因素', 'influence_factor'),
  lossMoney: amount('损失金额'),
  takeSteps: long('采取措施'),
  claim: whether('是否索赔'),
  claimFoundation: whether('是否索赔依据'),
  claimDate: date('索赔申报时间'),
  claimMoney: amount('索赔金额'),
  claimState: code('索赔状态', 'claim_status'),
  noclaimReason: long('不索赔理由'),
  remark: long('备注'),
}
type Appraisal = RecordOf<typeof appraisal>
type Answers = Pick<Appraisal, 'projectInfluence' | 'claim'>

export const appraisals = {
  pageSize: 20,
  smartNames: [
    'projectName',
    'responsible',
    'influenceTime',
    'lossMoney',
    'noclaimReason',
    'claimMoney',
    'takeSteps',
    'remark',
    'createUser',
  ],
  filterTypes: filteredBy(
    'responsibleType',
    'projectInfluence',
    'influenceLevel',
    'claimFoundation',
    'claim',
    'claimState',
  ),
  card: ['projectName', ['responsible', 'createUser']],
  tags: ['influenceFactor', 'lossMoney'],
} satisfies List<Appraisal>

export const appraising = {
  start: (record: Answers) => {
    record.projectInfluence = '0'
    record.claim = '0'
  },
  sections: { 影响与损失: 'projectInfluence', 索赔信息: 'claim' },
  changes: { projectName: { clears: ['eventName', 'eventId'] } },
} satisfies Form<Appraisal>

export const everyAppraisalNeeds = [
  'projectName',
  'responsibleType',
  'responsible',
  'projectInfluence',
  'lossMoney',
  'claim',
  'takeSteps',
] as const

/** No answer counts as yes. */
const isYes = (answer = ''): boolean => Number(answer) === 0

const delayed = { required: ({ projectInfluence }: Answers) => isYes(projectInfluence) }
const claimed = { required: ({ claim }: Answers) => isYes(claim) }

/** A delay has to be described, a claim too, and so has the reason for making none. */
export const details = {
  influenceLevel: delayed,
  influenceTime: delayed,
  claimDate: claimed,
  claimMoney: claimed,
  claimState: claimed,
  noclaimReason: { required: ({ claim }: Answers) => !isYes(claim) },
}
