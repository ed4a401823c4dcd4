import { address } from '@/util/query'
import { entityClient, get, getRows } from '../client'

/** An employee of the personnel files; not everyone of them has a login. */
export interface Employee {
  person: { id: string; posFullName: string }
  sysMyInform: { name: string; idcard: string } | null
}

/** A post that he holds. */
export interface PersonStation {
  personId: string
  deptId: string
  deptName: string
  posId: string
  posName: string
}

const base = '/hr/person'

export const { fetchList, getObj, addObj, putObj, delObj, delObjs } = entityClient<Employee>(base)
/** `id` is a person's with `isPerson`, else a user's. */
export const getStationBypersonId = (query: { isPerson: boolean; id: string; isMain: boolean }) =>
  getRows<PersonStation>(`${base}/getStationBypersonId`, query)
export const selectByIdCard = (card: string) => get(base + address`/selectByIdCard/${card}`)
export const verifyIdnum = (card: string) => get(base + address`/queryByIdCard/${card}`)
export const verifyLoginCode = (code: string) => get(base + address`/queryLoginCode/${code}`)
export const pageUser = (queryText: string) => get(`/hr/personstation/pageUser?${queryText}`)
