import { openPage } from '@/platform/pages'
import type { ForwardType, Message } from '@/wfc/model'

export interface ForwardOptions {
  forwardType: ForwardType
  messages: readonly Message[]
}

/** Opens the page on which the user chooses to whom the messages go; they travel with the navigation. */
export const forward = (options: ForwardOptions): void =>
  openPage('/pages/conversation/message/forward/ForwardMessagePage', {}, options)
