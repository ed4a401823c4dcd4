import { openPage } from '@/platform/pages'
import type { ForwardType, Message } from '@/wfc/model'

/** Opens the page on which the user chooses to whom the messages go; they travel with the navigation. */
export const forward = (forwardType: ForwardType, messages: readonly Message[]): void =>
  openPage('/pages/conversation/message/forward/ForwardMessagePage', {}, { forwardType, messages })
