import { Config, platform } from '@/config'
import { toast } from '@/platform/dialog'
import { http, type HttpAnswer } from '@/platform/http'
import { useUserStore } from '@/store/user'
import { getMainPosPsmInfo, getMenuIdByMenuPath } from '@/store/who'
import { queryText, type Query } from '@/util/query'
import type { ApiResult } from '@/api/types'

export type Answer<T> = HttpAnswer<T>

export interface RequestHeaders {
  /** false: the call goes without the user's token */
  isToken?: boolean
  [name: string]: string | boolean | undefined
}

export interface RequestRecord {
  /** path below `pathUrl` */
  url: string
  method: 'get' | 'post' | 'put' | 'delete'
  /** it only asks, whatever its method: without an answer nothing can have changed */
  reads?: boolean
  params?: Query
  /** a ready form text, or what goes as JSON */
  data?: unknown
  headers?: RequestHeaders
}

export class RequestError extends Error {
  constructor(
    message: string,
    /** 0 when no answer arrived; then the user has seen no message */
    readonly status: number,
    /** the request was to change something, and may have done so */
    readonly outcomeUnknown = false,
  ) {
    super(message)
  }
}

/** No answer has come. */
export const isLost = (error: unknown): boolean => error instanceof RequestError && error.status === 0
/** For `catch`: what was refused has no answer, one that got lost may still come. */
export function unlessLost(error: unknown): undefined {
  if (isLost(error)) throw error
}
/** The server has said no, and so nothing has changed. */
export const isRefused = (error: unknown): boolean =>
  error instanceof RequestError && error.status !== 0 && !error.outcomeUnknown

/** What the session does for the requests that run under it. */
interface Session {
  /** what every request of the user builds on, until it is there */
  loading(): Promise<unknown> | undefined
  /** the back end knows the login no longer */
  expired(): void
}

let session: Session = { loading: () => undefined, expired: () => {} }
export const serveSession = (given: Session): void => void (session = given)

function headersOf({ ...headers }: RequestHeaders): Record<string, string> {
  const { access_token, currentMenu, psmId } = useUserStore()
  if (access_token && headers.isToken !== false) {
    headers.Authorization = `Bearer ${access_token}`
    headers.platform = platform
  } else headers['Content-Type'] = 'application/x-www-form-urlencoded'

  headers.currPsmId = psmId || getMainPosPsmInfo()?.psmId || headers.currPsmId

  const menuId = currentMenu ? getMenuIdByMenuPath(currentMenu.path || currentMenu.routePath) : -1
  if (menuId) headers.currMenuId = String(menuId)

  return Object.fromEntries(
    Object.entries(headers).flatMap(([name, value]) => (value === undefined ? [] : [[name, String(value)]])),
  )
}

/** A text that holds "ERR" is a code of the gateway, nothing for the user's eyes. */
function messageOf(body: unknown, status: number): string {
  const msg = isRecord(body) && 'msg' in body ? body.msg : undefined
  const text = typeof msg === 'string' ? msg : ''
  if (status !== 401) return text || '服务暂时不可用，请稍后重试'
  return (text.includes('ERR') ? Config.errorCodes[text] : text) || '登录已过期，请重新登录'
}

const isRecord = (body: unknown): body is object => typeof body === 'object' && body !== null
const isRefusal = (body: unknown): boolean => isRecord(body) && 'code' in body && String(body.code) === '1'

/** With these a gateway says that it has had no answer itself. */
const GATEWAY = [502, 504]

let tell = toast
/** The refusal of what `ask` sends at once goes to `listener`, and the user sees nothing of it. */
export function toldTo<T>(listener: (message: string) => void, ask: () => T): T {
  tell = listener
  try {
    return ask()
  } finally {
    tell = toast
  }
}

/** Sends something under the user's identity; a failure is shown to him and rejects. */
export async function exchange<B>(
  headers: RequestHeaders,
  send: (headers: Record<string, string>) => Promise<Answer<B>>,
  writes = false,
): Promise<Answer<B>> {
  const user = useUserStore()
  const { id } = user.userInfo
  const told = tell
  // What the session asks for itself concerns no listener
  tell = toast
  // The current menu's id is known only once the menus are there
  const loading = session.loading()
  if (loading && headers.isToken !== false) await loading
  if (user.userInfo.id !== id) throw new RequestError('signed out', 401)
  const token = user.access_token
  const answer = await send(headersOf(headers)).catch((error: Error) => {
    throw new RequestError(error.message, 0, writes)
  })
  // What one user has asked for must have no consequences for the next
  if (id && user.userInfo.id && user.userInfo.id !== id) throw new RequestError('signed out', 401)
  const { statusCode, data } = answer
  // Such as the login page of a guest network: somebody has answered, but not the back end
  if (statusCode === 200 && !isRecord(data)) throw new RequestError('网络异常，请稍后重试', 0, writes)
  if (statusCode === 200 && !isRefusal(data)) return answer
  const message = messageOf(data, statusCode)
  // Late answers to a login that has ended concern nobody: of three 401 only the first ends anything
  if (token === user.access_token) {
    told(message)
    if (statusCode === 401) session.expired()
  }
  throw new RequestError(message, statusCode, writes && GATEWAY.includes(statusCode))
}

/** The one road to the business back end, for answers of any form. */
export const send = <B>({
  url,
  method,
  reads = method === 'get',
  params,
  data,
  headers = {},
}: RequestRecord): Promise<Answer<B>> => {
  const query = params ? queryText(params) : ''
  const address = Config.pathUrl + url + (query && (url.includes('?') ? '&' : '?') + query)
  return exchange(headers, (sent) => http<B>({ url: address, method, data, headers: sent }), !reads)
}

export default function request<T>(record: RequestRecord): Promise<Answer<ApiResult<T>>> {
  return send<ApiResult<T>>(record)
}
