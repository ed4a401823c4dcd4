import { getCurrPsmInfo, getUserInfo } from '@/store/who'
import { now, today } from '@/util/date'

/** Who writes a résumé or an invitation, and how he is reached. */
export function sender() {
  const { ognId = '', ogn = '', user = '' } = getCurrPsmInfo() ?? {}
  const { name, phone } = getUserInfo()
  return { ognId, ogn, tenantName: ogn, linkman: name, linkmanPhone: phone, createUser: user, createTime: now() }
}

/** What is complete as soon as it is sent. */
export const completed = () => ({ billStateId: '4', billState: '已完成', billDate: today() })
