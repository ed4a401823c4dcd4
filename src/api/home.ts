import { address } from '@/util/query'
import { entityClient, get, getPage, getRows, post } from './client'
import type { PageQuery, SysFile } from './types'

interface Neighbour {
  id: string
  title: string
}

/** Company news. */
export interface OaNews {
  id: string
  title: string
  /** HTML */
  content: string
  introduction?: string
  mainPicture: string
  createTime: string
  updateTime: string
  createUser: string
  date: string
  author: string
  reading: string
  attachment: string
  preOaNews?: Neighbour
  nextOaNews?: Neighbour
}

/** An official document of the firm. */
export interface OaHomeRed {
  id: string
  title: string
  no: string
  billDate: string
  /** HTML */
  toMain: string
  releaseTime: string
  userName: string
  attachmentMap: { id: string; name: string }[]
}

/** Announces a record of another area. */
export interface SysHomeNotice {
  id: string
  title: string
  /** "1" and "4" announce a document, "2", "3", "5", "6", "7" a text of their own kind, others nothing but the title */
  type: string
  sourceId: string
  path: string
  releaseDept: string
  releaseUser: string
  releaseDate: string
  isRead: string
  readTime: string
}

interface IndustryNews {
  id: string
  title: string
  /** HTML */
  content: string
  finishedTime: string
  createTime: string
  createUser: string
  reading: string
  details: SysFile[]
  preCustomerMessagePushAndRelease?: Neighbour
  nextCustomerMessagePushAndRelease?: Neighbour
}

export interface ScheduleEntry {
  id: string
  /** "0" an entry of the user's schedule, "1" a meeting */
  type: string
  createUserId: string
  start: string
  end: string
  title: string
}

export interface MeetingEntry extends ScheduleEntry {
  name: string
  /** id and name of the room, when one is booked */
  mettingId?: string
  metting?: string
  /** of participants */
  number?: string | number
  createUser?: string
}

/** A day on which something takes place. */
interface DayMark {
  date: string
}

export const news = entityClient<OaNews>('/oa/OaNews')
export const industryNews = entityClient<IndustryNews>('/customer/CustomerMessagePushAndRelease')
export const homeNotices = entityClient<SysHomeNotice>('/admin/SysHomeNotice')

export const gethomered = (query: PageQuery) => getPage<OaHomeRed>('/oa/OaHomeRed/page', query)
export const getHomeRed = (id: string) => get<OaHomeRed>('/oa/OaHomeRed/getById', { id })

/** Tasks given to the user, and risks he is warned of. */
export const getWait = <T>(query: PageQuery) => getPage<T>('/admin/sysbasetaskinfo/needTaskPage', query)
export const getRisk = <T>(query: PageQuery) => getPage<T>('/pmcommon/basewarninginfo/page', query)
export const getByIds = (ids: string[]) => post('/admin/sysbasetaskinfo/getByIds', ids)
export const getWarning = () => get('/pmcommon/basewarninginfo/list')

/** A draft may lack its times. */
export const withTimes = <E extends ScheduleEntry>(entries?: E[] | null): E[] =>
  (entries ?? []).map((entry) => ({ ...entry, start: entry.start ?? '', end: entry.end ?? '' }))

/** The user's schedule: of today or a day, and the marked days of a month ("YYYY-MM"). */
export const getSchedule = (day?: string) =>
  getRows<ScheduleEntry>('/admin/sysuserschedule/today', { day }).then(withTimes)
export const getScheduleDays = (month: string) => getRows<DayMark>('/admin/sysuserschedule/month', { month })

export const getMeetings = (start: string, end: string) =>
  getRows<MeetingEntry>('/oa/OaMetting/homepage', { start, end }).then(withTimes)
export const getMeetingDays = (month: string) => getRows<DayMark>('/oa/OaMetting/monthIcon', { month })

/** What the QR code of a document shows to whoever scans it. */
export const getQRCodeData = (dataId: string, menuId: string) =>
  getRows<{ name: string; value: string }>(address`/jimu/jimuBusinessAttachment/getQRCodeData/${dataId}/${menuId}`)
