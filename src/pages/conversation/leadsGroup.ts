import wfc from '@/wfc/client/wfcManager'
import { GroupMemberType } from '@/wfc/model'

/** Whether the user owns or manages the group. */
export function leadsGroup(groupId: string): boolean {
  const me = wfc.getUserId()
  const type = wfc.getGroupMember(groupId, me)?.type
  return type === GroupMemberType.Manager || type === GroupMemberType.Owner || wfc.getGroupInfo(groupId).owner === me
}
