import type { Query } from '@/util/query'
import { ask, get } from '../client'

/** Binds an account of another provider to the login. */
export const addbind = (state: string, code: string) =>
  ask({ url: '/admin/social/bind', method: 'post', params: { state, code } })

export const unbind = (params: Query) => get<{ code: boolean }>('/admin/user/unbindSocial', params)
