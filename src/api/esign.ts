import { address, type Query } from '@/util/query'
import { inTexts } from '@/util/text'
import { entityClient, get, post } from './client'

const base = '/esign/EsignSignFlow'

/** The state of a signing that is finished. */
export const SIGNED = '2'

/** The electronic signing of a document, if it has begun. */
export async function getByBizNum(bizNum: string) {
  const flow = await get<{ signFlowStatus: string } | null>(`${base}/getByBizNum`, { bizNum })
  return flow && inTexts(flow)
}

type SignedFile = Record<'fileName' | 'downloadUrl', string>
export async function getFileDownloadUrl(bizNum: string) {
  const signed = await get<{ files: SignedFile[] | null } | null>(`${base}/getFileDownloadUrl`, { bizNum })
  return { files: signed?.files ?? [] }
}

export const { fetchList, getObj, addObj, putObj, delObj, delObjs } = entityClient(base)
export const detail = (query: Query) => get(`${base}/detail`, query)
export const detailByBizNum = (query: Query) => get(`${base}/detailByBizNum`, query)
export const sign = (record: object) => post(`${base}/sign`, record)
export const urge = (record: object) => post(`${base}/urge`, record)
export const delay = (record: object) => post(`${base}/delay`, record)
export const getOrgConsoleUrl = (query: Query) => get('/esign/EsignConsole/getOrgConsoleUrl', query)

/** The files of a contract template. */
export const getFileTemp = (templateId: string) =>
  get(address`/pmba/pmbacontactlibattachment/getByContractTempId/${templateId}`)
export const createWord = (record: object) => post('/admin/sys-file/generateFile', record)

/** Whether the signature service has checked who a person is. */
export interface IdentityState {
  /** "1": it has */
  realnameStatus: string
  orgId?: string
  effectiveTime?: string
  expireTime?: string
}

export const getByUserId = (userId?: string) => get<IdentityState | null>('/esign/EsignPsnAuth/getByUserId', { userId })

/** `realnameFlag` "1": the person has to prove himself at `authUrl`; "0": he has done so. */
export const auth = (person: { name: string; idNumber: string; mobile: string }) =>
  post<{ realnameFlag: string; authUrl?: string } | null>('/esign/EsignPsnAuth/auth', person)
