import { setting } from '@/config'
import { address } from '@/util/query'
import { entityClient, get } from '../client'

export interface AppVersionManagement {
  id: string
  appId: string
  versionNumber: string
  /** Android: the package's path; iOS: the link to it */
  detail: string
  /** Android: the path when `detail` is empty */
  accessory: string
  upgradePrompt: string | null
  /** 0 forces the upgrade */
  upgradeType: string | number | null
  state: string
  createTime: string
  updateTime: string
  /** HTML: what is new */
  content: string
}

const { fetchList, getObj } = entityClient<AppVersionManagement>('/customer/AppVersionManagement')
export { getObj }

/** What was released, the newest first. */
export const getReleases = (page: { current: number; size: number }) =>
  fetchList({ ...page, orderBy: ['versionNumber:desc'], state: '1', appId: setting('VITE_APP_ID') })

/** The newest release for "0" Android or "1" iOS, if there is one. */
export const getNewData = (clientType: '0' | '1', appId: string) =>
  get<AppVersionManagement | null>(address`/customer/AppVersionManagement/getNewData/${clientType}/${appId}`)
