import wfc from '@/wfc/client/wfcManager'
import type { UserInfo } from '@/wfc/model'

/** Somebody whom the user can ask to become a friend. */
export const isStranger = ({ uid }: UserInfo): boolean => uid !== wfc.getUserId() && !wfc.isMyFriend(uid)
