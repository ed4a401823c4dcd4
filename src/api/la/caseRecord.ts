/** The whole client of the case record. Pages ask for its lists by their addresses and for its time lines alone. */
import { address, type Query } from '@/util/query'
import { entityClient, get, getPage, post, put } from '../client'
import type { PageQuery } from '../types'
import { base, caseTimeLine, deedsTimeLine, executionTimeLine, minutesTimeLine } from './LaCaseFinal'

/**
 * Fixes the path first and takes the query later: paging('concludePage') asks
 * /la/LaCaseFinal/concludePage. getPage turns a null answer into no records and total 0.
 */
const paging = (name: string) => (query: PageQuery) => getPage<object>(`${base}/${name}`, query)
/**
 * Hands out the payload as it comes, so rehearPage and wdPage lack the empty-page fallback that
 * paging gives.
 */
const asking = (name: string) => (query: Query) => get(`${base}/${name}`, query)
/**
 * The id ends the path instead of joining a query: getParty('7') asks /la/LaCaseFinal/getParty/7.
 */
const reading = (name: string) => (id: string) => get(`${base}/${name}` + address`/${id}`)
const adding = (name: string) => (record: object) => post(`${base}/${name}`, record)

/**
 * The record calls are spread first, so a later key of the same name, such as getObj, would
 * replace one.
 */
export const LaCaseFinal = {
  ...entityClient(base),
  caseAccount: paging('caseAccount'),
  caseTimeLine,
  minutesTimeLine,
  executionTimeLine,
  deedsTimeLine,
  concludePage: paging('concludePage'),
  executionPage: paging('executionPage'),
  finalityPage: paging('finalityPage'),
  managementTrialPage: paging('managementTrialPage'),
  twoInstancePage: paging('twoInstancePage'),
  rehearPage: asking('rehearPage'),
  wdPage: asking('wdPage'),
  responsiblePersonChangePage: asking('responsiblePersonChangePage'),
  appealVerify: asking('appealVerify'),
  rehearVerify: asking('rehearVerify'),
  retrialVerify: asking('retrialVerify'),
  caseNoVerify: asking('caseNoVerify'),
  getSourceDatail: asking('getSourceDatail'),
  getFinalPD: asking('finalPD'),
  getCourtTrial: reading('getCourtTrial'),
  getLawsuit: reading('getLawsuit'),
  getParty: reading('getParty'),
  // Goes to /final, whereas putObj puts to the base itself.
  putFinal: (record: object) => put(`${base}/final`, record),
  saveChangeBasic: adding('saveChangeBasic'),
  saveChangeCourtTrial: adding('saveChangeCourtTrial'),
  saveChangeLawsuit: adding('saveChangeLawsuit'),
  saveChangeParty: adding('saveChangeParty'),
}

/**
 * Exposes the list alone; the other record calls are dropped.
 */
export const LaAgainstAccount = { fetchList: entityClient('/la/LaAgainstAccount').fetchList }
