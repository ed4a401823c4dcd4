/*
 * Runs the composable in its own effect scope with faked timers and feeds it announcements through
 * the real event emitter. The clock moves only through after(), which returns the ids still
 * listed.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import wfc from '@/wfc/client/wfcManager'
import { VoipMultiCallOngoingMessageContent } from '@/wfc/messages'
import { Conversation, Message } from '@/wfc/model'
import { useOngoingCalls } from './useOngoingCalls'

const group = new Conversation(1, 'site')

function announce(callId: string, targets: string[] = [], conversation = group): void {
  const message = new Message(conversation, new VoipMultiCallOngoingMessageContent(callId, 'peer', true, targets))
  // Stamped a minute ahead like the mocked server clock, so a new announcement has age 0.
  wfc.eventEmitter.emit('receiveMsg', Object.assign(message, { timestamp: Date.now() + 60_000 }), false)
}

test('a call of others is listed for as long as it announces itself', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  vi.spyOn(wfc, 'getServerDeltaTime').mockReturnValue(60_000)
  vi.spyOn(wfc, 'getUserId').mockReturnValue('me')
  const scope = effectScope()
  const calls = scope.run(() => useOngoingCalls(group))!
  const after = (milliseconds: number): string[] => {
    vi.advanceTimersByTime(milliseconds)
    return calls.value.map(({ content }) => content.callId)
  }

  announce('a')
  announce('b')
  announce('mine', ['me'])
  announce('elsewhere', [], new Conversation(1, 'other'))
  expect(after(2000)).toEqual(['a', 'b'])
  announce('a')
  // At 3000 ms b is 3000 old and drops out, while a, announced again at 2000, is 1000 old.
  expect(after(1000)).toEqual(['a'])
  expect(after(2000)).toEqual([])
  announce('c')
  expect([after(0), after(3000)]).toEqual([['c'], []])
  scope.stop()
  // Stopping the scope removed the listener, so d goes unheard.
  announce('d')
  expect(after(0)).toEqual([])
})
