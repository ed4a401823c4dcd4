import request from '@/router/axios'

/** The whole answer: where `data` is not true, `msg` says why the delegations go on. */
export const stopAgent = async (ids: string[]) =>
  (await request<boolean>({ url: '/admin/SysAgent/stopAgent', method: 'post', data: ids })).data
