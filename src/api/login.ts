import { setting } from '@/config'
import { readRecord } from '@/platform/storage'
import request, { send, type RequestHeaders } from '@/router/axios'
import { queryText, type Query } from '@/util/query'
import { del, post } from './client'
import type { TokenAnswer } from './types'

/** Token calls carry the app's own credential in place of the user's token. */
const tokenHeaders = (client: 'VITE_TOKEN_CLIENT' | 'VITE_SOCIAL_CLIENT'): RequestHeaders => ({
  isToken: false,
  Authorization: `Basic ${btoa(setting(client))}`,
  platform: readRecord<{ platform: string }>('platform')?.platform,
})

export const loginByUsername = async (
  username: string,
  password: string,
  code: string,
  randomStr: string,
): Promise<TokenAnswer> =>
  (
    await send<TokenAnswer>({
      url: '/auth/oauth/token',
      method: 'post',
      params: { randomStr, code, grant_type: 'password' },
      data: queryText({ username, password }),
      headers: tokenHeaders('VITE_TOKEN_CLIENT'),
    })
  ).data

/** `state` names the provider, `code` the account there. */
export const loginBySocial = async (state: string, code: string): Promise<TokenAnswer> =>
  (
    await send<TokenAnswer>({
      url: '/auth/mobile/token/social',
      method: 'post',
      params: { mobile: [state, code, '', ''].join('@'), grant_type: 'mobile' },
      headers: tokenHeaders('VITE_SOCIAL_CLIENT'),
    })
  ).data

export const logout = () => del('/auth/token/logout')

/** Confirm or refuse a web login whose QR code was scanned; 0 when the server went along. */
const answerCode = (step: string) => async (params: Query) =>
  (await request({ url: `/admin/qrcode/${step}`, method: 'get', params })).data.code
export const confirm = answerCode('confirm')
export const cancelScanned = answerCode('cancel')

/** The announcement of a chat group. */
export const getGroup = (group: { groupId: string }) =>
  post<{ text: string }>('/admin/im/get_group_announcement', group)
export const putGroup = (announcement: { groupId: string; text: string }) =>
  post('/admin/im/put_group_announcement', announcement)
