import { computed, type ComputedRef } from 'vue'
import type { MessageContent } from '@/wfc/messages'
import type { Message } from '@/wfc/model'

type ContentClass<C> = abstract new (...args: never[]) => C

/** The message's content as what the view is made for; the container gives each view only such messages. */
export const contentOf = <C extends MessageContent>(message: () => Message, clazz: ContentClass<C>): ComputedRef<C> =>
  computed(() => {
    const { messageContent } = message()
    if (messageContent instanceof clazz) return messageContent
    throw new TypeError(`no ${clazz.name}: type ${messageContent.type}`)
  })
