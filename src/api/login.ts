import { platform, setting } from '@/config'
import request, { send, type RequestHeaders } from '@/router/axios'
import { queryText, type Query } from '@/util/query'
import { sameCode } from '@/util/text'
import { del, get, post } from './client'
import type { TokenAnswer, UserInfo } from './types'

/** Token calls carry the app's own credential in place of the user's token. */
const tokenHeaders = (client: 'VITE_TOKEN_CLIENT' | 'VITE_SOCIAL_CLIENT' = 'VITE_TOKEN_CLIENT'): RequestHeaders => ({
  isToken: false,
  Authorization: `Basic ${btoa(setting(client))}`,
  platform,
})

async function grant(url: string, params: Query, headers: RequestHeaders, data?: string): Promise<TokenAnswer> {
  return (await send<TokenAnswer>({ url, method: 'post', params, data, headers })).data
}

export const loginByUsername = async (username: string, password: string, code: string, randomStr: string) =>
  grant(
    '/auth/oauth/token',
    { randomStr, code, grant_type: 'password' },
    tokenHeaders(),
    queryText({ username, password }),
  )

export const refreshToken = async (refresh_token: string) =>
  grant('/auth/oauth/token', { refresh_token, grant_type: 'refresh_token', scope: 'server' }, tokenHeaders())

export const loginByMobile = async (phone: string, code: string) =>
  grant('/auth/mobile/token/sms', { mobile: `SMS@${phone}`, code, grant_type: 'mobile' }, tokenHeaders())

/** `state` names the provider, `code` the account there. */
export const loginBySocial = async (state: string, code: string) =>
  grant(
    '/auth/mobile/token/social',
    { mobile: [state, code, '', ''].join('@'), grant_type: 'mobile' },
    tokenHeaders('VITE_SOCIAL_CLIENT'),
  )

export const getUserInfo = () => get<UserInfo>('/admin/user/info')
export const logout = (body?: object) => del('/auth/token/logout', body)

/** Confirm or refuse a web login whose QR code was scanned; 0 when the server went along. */
const answerCode = (step: string) => async (params: Query) => {
  const { code } = (await request({ url: `/admin/qrcode/${step}`, method: 'get', params })).data
  return sameCode(code, 0) ? 0 : code
}
export const scanned = answerCode('scanned')
export const confirm = answerCode('confirm')
export const cancelScanned = answerCode('cancel')

export const getImtoken = (params: Query) => get('/admin/im/oauth', params)
export const createTalk = (params: Query) => get('/admin/im/createTalk', params)

/** The announcement of a chat group. */
export const getGroup = (group: { groupId: string }) =>
  post<{ text: string }>('/admin/im/get_group_announcement', group)
export const putGroup = (announcement: { groupId: string; text: string }) =>
  post('/admin/im/put_group_announcement', announcement)
