/*
 * Decides whether a received message raises a notice of the device, and loads the switches that
 * the user has set on this device into `sharedMiscState`. The two meet there: the detail switch
 * that is loaded decides whether a notice carries the digest of its message or an empty body.
 */
import { imStorage } from '@/platform/storage'
import wfc from '@/wfc/client/wfcManager'
import { messageConfig, PersistFlag } from '@/wfc/messages'
import { MessageStatus, type Message } from '@/wfc/model'
import { sharedConversationState as conversation, sharedMiscState as misc } from './state'

const MENTIONED = [MessageStatus.Mentioned, MessageStatus.AllMentioned]

/** A notice of the device for a received message; somebody mentioned hears of it in muted conversations too. */
export function notify(message: Message): void {
  const { direction, messageContent, status } = message
  const counts = messageConfig.getMessageContentPersitFlag(messageContent.type) === PersistFlag.Persist_And_Count
  if (!direction || !counts) return
  const mentioned = MENTIONED.includes(status)
  // A conversation without a row in the list counts as not muted, so its message is announced.
  const row = conversation.conversationInfoList.find((info) => info.conversation.equal(message.conversation))
  if (!mentioned && row?.isSilent) return
  const body = misc.enableNotificationMessageDetail ? messageContent.digest(message) : ''
  wfc.notify(mentioned ? '有人@你' : '新消息来了', body)
}

/** What the user has set on this device. */
export function _loadUserLocalSettings(): void {
  const user = wfc.getUserId()
  const isOn = (key: string, otherwise: boolean): boolean => {
    // Nothing stored gives the default. Otherwise only '1' means on: a stored '0' turns off even
    // what is on by default.
    const value = imStorage.get(key)
    return value ? value === '1' : otherwise
  }
  misc.enableNotification = isOn(`${user}-notification`, true)
  misc.enableNotificationMessageDetail = isOn(`${user}-notificationDetail`, true)
  misc.enableCloseWindowToExit = isOn(`${user}-closeWindowToExit`, false)
  misc.enableAutoLogin = isOn(`${user}-autoLogin`, false)
  // Its key has no user in it, so whoever logs in on this device shares it.
  misc.enableMinimize = isOn('minimizable', true)
}
