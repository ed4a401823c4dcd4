import { setting } from '@/config'
import { entityClient, get } from './client'
import type { BillRecord } from './types'

/** What a notice with a text of its own announces. */
interface GeneralNotice {
  title: string
  time: string
  user: string
  /** HTML */
  content: string
}

export interface MeetingNotice {
  title: string
  finishedTime: string
  person: string
  hostPerson: string
  /** the room */
  metting: string
  netmetting: string
  start: string
  end: string
  attachmentMap?: { id: string; name: string }[]
}

export interface RecruitNotice {
  title: string
  finishedTime?: string
  createUser: string
  hrRecruitDetailList?: {
    pos: string
    arrivalDate: string
    /** "0": the firm's own people may apply */
    internalRecruitment: string
    number: string | number
    address: string
    occupationRequirement: string
    educationRequirement: string
    jobRequirement: string
  }[]
}

interface CompetitionResult extends BillRecord {
  competitionName: string
  finishedTime: string
  end: string
  content: string
  hrInCompetitionPublicDetailList?: { pos: string; /** HTML */ competitionPerson: string }[]
}

interface Competition extends BillRecord {
  name: string
  end: string
  jobDescription: string
  hrInCompetitionDetailList?: { pos: string; number: string | number; jobRequirement: string }[]
}

/** Each firm serves these records under addresses of its own. */
export const noticeSourceApi = {
  fetchList: (id: string) => get<GeneralNotice>(setting('VITE_NOTICE_URL'), { id }),
  fetchList2: (id: string) => get<MeetingNotice>(setting('VITE_MEETING_NOTICE_URL'), { id }),
  fetchList3: (id: string) => get<RecruitNotice>(setting('VITE_RECRUIT_NOTICE_URL'), { id }),
}
export const competitionResults = entityClient<CompetitionResult>('/hr/HrInCompetitionPublic')
export const competitions = entityClient<Competition>('/hr/HrInCompetition')
