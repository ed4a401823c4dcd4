/** The whole clients of the stages that a case goes through. Their pages need only the six calls of every record. */
import { address, type Query } from '@/util/query'
import { getOrgList } from '../admin/org'
import { entityClient, get, getPage, put } from '../client'
import type { PageQuery } from '../types'

const client = (entity: string) => entityClient(`/la/${entity}`)
const asking = (path: string) => (query: Query) => get(`/la/${path}`, query)

export const LaFirstInstance = {
  ...client('LaFirstInstance'),
  firstPage: (query: PageQuery) => getPage<object>('/la/LaFirstInstance/firstPage', query),
  caseNoVerify: asking('LaFirstInstance/caseNoVerify'),
  counterclaimVerify: asking('LaFirstInstance/counterclaimVerify'),
}

/** What a stage that continues another one can check. */
const continuing = (entity: string) => ({
  ...client(entity),
  caseNoVerify: asking(`${entity}/caseNoVerify`),
  sourceIdVerify: asking(`${entity}/sourceIdVerify`),
})
export const LaAppealRegister = {
  ...continuing('LaAppealRegister'),
  appealList: client('LaAppealRegister').fetchList,
  getObjYbg: (id: string) => get(address`/la/LaAppealRegister/source/${id}`),
}
export const LaRemandRetrial = {
  ...continuing('LaRemandRetrial'),
  getFirstMess: asking('LaRemandRetrial/firstMess'),
}
export const LaFirstRehear = continuing('LaFirstRehear')
export const LaTwoRehear = {
  ...continuing('LaTwoRehear'),
  getObjAppeal: (id: string) => get(address`/la/LaTwoRehear/source/${id}`),
  getAppealPDT: asking('LaTwoRehear/getAppealPDT'),
}

/** What belongs to a stage: a case has one unfinished record of each kind. */
const beside = (entity: string) => ({
  ...client(entity),
  findEditing: asking(`${entity}/findEditing`),
  vaildOnly: asking(`${entity}/vaildOnly/add`),
})
export const LaCaseTrialMinutes = {
  ...beside('LaCaseTrialMinutes'),
  vaildOnlyJY: asking('LaCaseTrialMinutes/vaildOnly'),
}
export const LaForensicInformationRegistration = {
  ...beside('LaForensicInformationRegistration'),
  vaildOnlyJZ: asking('LaForensicInformationRegistration/vaildOnly'),
}
export const LaCaseExecutionRegistration = {
  ...beside('LaCaseExecutionRegistration'),
  vaildOnlyZX: asking('LaCaseExecutionRegistration/vaildOnly'),
  executionPage: asking('LaCaseExecutionRegistration/executionPage'),
  selectCB: asking('LaCaseExecutionRegistration/selectCB'),
  initTree: getOrgList,
}
export const LaCaseClosingRegistration = {
  ...beside('LaCaseClosingRegistration'),
  vaildOnlyJA: asking('LaCaseClosingRegistration/vaildOnly'),
}

export const LaCaseEvaluation = {
  ...client('LaCaseEvaluation'),
  loadItem: (record: object) => put('/la/LaCaseEvaluation/loadItem', record),
  valid: asking('LaCaseEvaluation/valid'),
}
