import { Config } from '@/config'
import { http } from '@/platform/http'
import request, { RequestError, type Answer } from '@/router/axios'
import type { ApiResult } from '@/api/types'
import { readLogin, writeLogin } from './login'

type HeaderSet = Record<string, string>

/** A seat of the customer-service desk. */
export interface CsStoreWaiter {
  id: string
  waiterId: string
  waiterNickname: string | null
  avatar: string
  /** dictionary "kefu_role" */
  role: string | number
  /** sessions that the seat is serving */
  receiveNum: number | null
  /** dictionary "kefu_receive_state": "0" receiving, "1" not */
  receiveStatus: string
}

export interface CsVisitor {
  visitorName: string
  address: string
  remoteAddr: string
  vistorSource: string
  sessionStartTime: string
  sessionLastTime: string
  userAgent: string
}

export interface CsStore {
  replyDetails?: { replyContent: string }[]
  knowledgeDetails?: { answer: string }[]
}

/** Callers that confirm an action act only on a `data` that says something. */
interface AppServerAnswer<T> {
  code: number
  data?: T | null
}

/** The back end knows which headers the chat's application server wants. */
export const calHeader = (): Promise<Answer<ApiResult<HeaderSet>>> =>
  request<HeaderSet>({ url: '/admin/im/calHeader', method: 'get' })

async function headerSet(): Promise<HeaderSet> {
  const known = readLogin()?.headers
  if (known) return known
  const { data: headers } = (await calHeader()).data
  const login = readLogin()
  if (login) writeLogin({ ...login, headers })
  return headers
}

interface AppServerRequest {
  url: string
  method: 'get' | 'post'
  data?: unknown
  /** `serialize`: the body of a post goes as a form */
  headers?: HeaderSet
}

const serialize = (record: unknown): string => String(new URLSearchParams(Object(record)))

/** Resolves with the body whatever the status; rejects only when no answer came. */
export default async function imAppServerRequest<T>({
  url,
  method,
  data,
  headers,
}: AppServerRequest): Promise<AppServerAnswer<T>> {
  const set = await headerSet()
  const sent = new Headers({
    ...headers,
    'Content-Type': 'application/json',
    Authtoken: readLogin()?.authToken ?? '',
  })
  // The set may spell a name in another way
  for (const [name, value] of Object.entries(set ?? {})) sent.set(name, value)
  const answer = await http<AppServerAnswer<T>>({
    url: Config.APP_SERVER + url,
    method,
    data: method === 'post' && headers?.serialize ? serialize(data) : data,
    headers: Object.fromEntries(sent),
  }).catch((error: Error) => {
    throw new RequestError(error.message, 0)
  })
  return answer.data
}

const post = <T>(url: string, data?: unknown): Promise<AppServerAnswer<T>> =>
  imAppServerRequest<T>({ url, method: 'post', data })

export const getCsStore = () => post<CsStore>('/CsStore/getCurrentStoreDetail')

export const updateCsStore = (store: CsStore) => post('/CsStore/update', store)

export const getCsStoreWaiter = (waiterId: string) =>
  post<CsStoreWaiter>(`/CsStoreWaiter/getByWaiterId/${encodeURIComponent(waiterId)}`)

export const selectOnlineWaiterExcludeCurrentWaiter = (waiterId: string) =>
  post<CsStoreWaiter[]>(`/CsStoreWaiter/selectOnlineWaiterExcludeCurrentWaiter/${encodeURIComponent(waiterId)}`)

export const updateReceiveStatus = (state: { waiterId: string; receiveStatus: string }) =>
  post('/CsStoreWaiter/updateReceiveStatus', state)

export const changeSession = (transfer: { groupId: string; waiterId: string; targetWaiterId: string }) =>
  post('/CsStoreWaiter/changeSession', transfer)

export const closeCsStore = (session: { groupId: string; waiterId: string }) =>
  post('/CsStoreWaiter/closeSession', session)

export const getCsVisitorByGroupId = (groupId: string) =>
  post<CsVisitor>(`/CsVisitor/getByGroupId/${encodeURIComponent(groupId)}`)
