import { openPage } from '@/platform/pages'
import { CallStartMessageContent } from '@/wfc/messages'
import type { ForwardType, Message } from '@/wfc/model'

export interface ForwardOptions {
  forwardType: ForwardType
  messages: readonly Message[]
}

/** Its file lies where others can load it. */
export const isSent = ({ messageUid }: Message): boolean => Number(messageUid) > 0

/** Whoever gets the record of a call would be called. */
export const isCall = ({ messageContent }: Message): boolean => messageContent instanceof CallStartMessageContent

/** Opens the page on which the user chooses to whom the messages go; they travel with the navigation. */
export const forward = (options: ForwardOptions): void =>
  openPage('/pages/conversation/message/forward/ForwardMessagePage', {}, options)
