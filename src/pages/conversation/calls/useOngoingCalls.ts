/*
 * Listens for call announcements in one conversation and keeps the latest per call id. An interval
 * drops those that have not been renewed, and runs only while something is listed. It must be
 * called inside an effect scope, whose end removes the listener and the interval.
 */
import { onScopeDispose, shallowRef } from 'vue'
import wfc from '@/wfc/client/wfcManager'
import { VoipMultiCallOngoingMessageContent } from '@/wfc/messages'
import type { Conversation, Message } from '@/wfc/model'

const KEPT_FOR = 3000

interface OngoingCall {
  message: Message
  content: VoipMultiCallOngoingMessageContent
}

/** The group calls that run without the user. A call announces itself again and again, and is over when it stops. */
export function useOngoingCalls(conversation: Conversation) {
  const ongoingCalls = shallowRef<OngoingCall[]>([])
  let timer: ReturnType<typeof setInterval> | undefined

  function age(): void {
    const now = Date.now() + wfc.getServerDeltaTime()
    // Checked once a second, so a call can outlast the limit: at age 2500 it stays, at the next
    // tick it is 3500 and goes.
    ongoingCalls.value = ongoingCalls.value.filter(({ message }) => now - message.timestamp < KEPT_FOR)
    if (ongoingCalls.value.length) return
    clearInterval(timer)
    // Lets ??= start a new interval with the next call.
    timer = undefined
  }

  function onReceiveMessage(message: Message): void {
    const content = message.messageContent
    if (!(content instanceof VoipMultiCallOngoingMessageContent) || !conversation.equal(message.conversation)) return
    if (content.targets.includes(wfc.getUserId())) return
    timer ??= setInterval(age, 1000)
    const calls = new Map(ongoingCalls.value.map((call) => [call.content.callId, call]))
    ongoingCalls.value = [...calls.set(content.callId, { message, content }).values()]
  }

  wfc.eventEmitter.on('receiveMsg', onReceiveMessage)
  onScopeDispose(() => {
    wfc.eventEmitter.removeListener('receiveMsg', onReceiveMessage)
    clearInterval(timer)
  })
  return ongoingCalls
}
