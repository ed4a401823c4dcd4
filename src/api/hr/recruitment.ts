import { address, type Query } from '@/util/query'
import type { Enterprise as Firm } from '../admin/enterprise'
import { get, getPage, post, postPage, put } from '../client'

type Figure = string | number | null

/** What a posting on the board and a talent in the pool have in common. */
export interface Listing {
  id: string
  billStateId: string
  /** who published it */
  createUser: string
  createOgnId: string
  createOgn: string
  tenantId: string
  name: string
  desiredPosition: string
  /** an amount, or bands such as "5000,8000" */
  salaryExpectation: Figure | string[]
  /** "/province/city", several joined by "," */
  destinationArea: string | null
  issueDate: string | string[] | null
  collectNumber: Figure
  readNumber: Figure
  /** 1: the user has collected it */
  collectState: Figure
  /** how the chat knows who published it */
  imOpenId: string | null
  /** the invitation between the user and him, which also keeps the group of their chat */
  inviteId: string | null
  imGroupId: string | null
}

export interface Posting extends Listing {
  ogn: string
  number: Figure
  /** dictionary "hr_degree" */
  educationRequirement: Figure
  occupationRequirement: string
  jobRequirement: string
}

export interface Enterprise extends Firm {
  /** dictionary "owner_kind" */
  entType?: string
}

interface Period {
  startDate: string
  endDate: string
}
export interface ProjectExperience extends Period {
  projectName: string
  scale: Figure
  /** dictionary "market_metering_segment" */
  floorageUnit: string
  contractMoney: Figure
  posName: string
  patternLine: string
  productLineName: string
}

export interface Talent extends Listing {
  sex: string
  age: Figure
  seniority: Figure
  currentPlaceWork: string
  personalJobDescription: string
  reasonsForJobHunting: string
  fastestDepartureTime: string[] | null
  sysMyStudyexperienceList:
    { school: string; degree: string; major: string; admissionDate: string; graduationDate: string }[] | null
  sysMyWorkhistoryList: (Period & { ognName: string; deptName: string; posName: string })[] | null
  sysMyProjectresumeList: ProjectExperience[] | null
  sysMyCerinfoList: { cerinfoClassificationName: string; cerinfoMajor: string }[] | null
}

export interface Invitation {
  id: string
  /** the talent */
  mainId: string
  /** 0 sent, "2" cancelled */
  inviteState: string | number
  linkman: string
  linkmanPhone: string
  inviteDate: string
  invitePositionId: string
  invitePosition: string
  responsibilityStatement: string
  imGroupId?: string
}

export interface Resume {
  id: string
  /** 0 the user's own, 1 a copy that was delivered to the posting `mainId` */
  dataType: number
  mainId: string
  userName: string
  phone: string
  sex: string
  age: Figure
  workplace: string
  dateEmployment: string
  reasonsJobHunting: string
  fastestDepartureTime: string
  visibleContent: string
  personalJobDescription: string
  attachment: string
  createTime?: string
}

export const getPostings = (query: Query) => postPage<Posting>('/hr/HrPlanRecruit/getRecruitmentList', query)
export const getPosting = (id: string) => get<Posting | null>('/hr/HrPlanRecruit/getByRecruitmentListId', { id })
export const SysEnterprise = (tenantId: string) =>
  get<Enterprise | null>(address`/admin/SysEnterprise/getSysEnterpriseByTenantId/${tenantId}`)
export const reportOgn = (report: object) => post('/hr/HrReportingPlatform', report)

export const getTalents = (query: Query) => postPage<Talent>('/hr/HrPersonalJobIntention/getPage', query)
export const getTalent = (id: string) => get<Talent | null>(address`/hr/HrPersonalJobIntention/talentsHighSeas/${id}`)

const collections = '/hr/HrPersonalJobIntentionDetail'
export const collectData = (mainId: string, userId?: string) => post(collections, { mainId, userId, dataType: '0' })
export const cancelCollect = (mainId: string) => get(`${collections}/cancelCollection`, { mainId })

const invitations = '/hr/HrInvitationRecord'
export const getInvitation = (id: string) => get<Invitation>(invitations + address`/${id}`)
export const sendInvitation = (invitation: Invitation) => post<Invitation>(invitations, invitation)
/** Changes an invitation: cancels it, or notes the group of its chat. */
export const cancelInviteId = (changes: Partial<Invitation>) => put<Invitation>(invitations, changes)

const resumes = '/hr/HrResumeContent'
export const getNotes = (query: Query) => getPage<Resume>(`${resumes}/page`, query)
export const setNotes = (resume: Resume) => post<Resume>(resumes, resume)
export const putNotes = (resume: Resume) => put<Resume>(resumes, resume)
