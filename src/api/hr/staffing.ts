/** The whole clients of recruiting and of competitions for a post. Their pages need only the six calls of every record. */
import { address, type Query } from '@/util/query'
import { entityClient, get, put } from '../client'

const client = (entity: string) => ({
  ...entityClient(`/hr/${entity}`),
  release: (id: string) => put(`/hr/${entity}/complete` + address`/${id}`),
})
const asking = (path: string) => (query: Query) => get(`/hr/${path}`, query)

export const HrPlanRecruit = { ...client('HrPlanRecruit'), selectRecruit: asking('HrRecruit/selectRecruit') }
export const HrRecruit = {
  ...client('HrRecruit'),
  getDetail: (id: string) => get(address`/hr/HrRecruitDetail/${id}`),
}
export const HrInCompetitionPublic = {
  ...client('HrInCompetitionPublic'),
  isHave: asking('HrInCompetitionPublic/isHave'),
  selectHrInCompetition: asking('HrInCompetition/selectHrInCompetition'),
}
