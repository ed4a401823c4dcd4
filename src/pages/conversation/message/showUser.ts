import { setCurrentFriend } from '@/imStore'
import { openPage } from '@/platform/pages'
import wfc from '@/wfc/client/wfcManager'

/** Opens who somebody is. A group is given only for a visitor of the customer-service desk, who is known by his session. */
export function showUser(userId: string, groupId?: string): void {
  setCurrentFriend(wfc.getUserInfo(userId))
  openPage('/pages/contact/UserDetailView', { groupId })
}
