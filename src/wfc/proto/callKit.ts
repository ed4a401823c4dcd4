/*
 * Answers call requests in a browser by showing a panel instead of connecting anything. A single
 * or group call looks up the name to show, opens the panel and, once that is closed, sends a call
 * record into the conversation; a conference panel leaves nothing behind. The callbacks of that
 * sending are passed on as plugin events through `raise`. The name source must be set before a
 * call starts, because `names()` throws without one.
 */
import { CallStartMessageContent } from '../messages'
import { names } from '../names'
import { OPEN } from '../pluginAdapter'
import type { CallKit } from '../uikit/wfcUIKit'
import './callPanel.css'
import { ConversationKind, randomId, type ConversationKey } from './protocol'
import { chatClient, raise } from './index'

interface Panel {
  name: string
  kind: string
  hint: string
  end: string
  onEnd?(): void
}

/** A browser has no call transport: one full-screen panel names the call, and one button ends it. */
function show({ name, kind, hint, end, onEnd }: Panel): void {
  const panel = document.createElement('div')
  panel.className = 'call-panel'
  panel.setAttribute('role', 'dialog')
  panel.setAttribute('aria-modal', 'true')
  panel.setAttribute('aria-label', `${kind} ${name}`)
  const words = document.createElement('div')
  const button = document.createElement('button')
  const add = (tag: string, text: string, className = ''): void => {
    const element = document.createElement(tag)
    element.textContent = text
    element.className = className
    words.append(element)
  }
  // The last two characters serve as the face: 田秀芳 gives 秀芳, and a shorter name appears whole.
  add('span', name.slice(-2), 'face')
  add('h1', name)
  add('p', kind)
  add('p', hint)
  button.textContent = end
  panel.append(words, button)

  // Read before the button takes the focus, so that closing can return it to where the user was.
  const before = document.activeElement
  const close = (): void => {
    panel.remove()
    if (before instanceof HTMLElement) before.focus()
    onEnd?.()
  }
  button.addEventListener('click', close)
  panel.addEventListener('keydown', (event) => {
    if (event.key === 'Escape') close()
    // The panel's only control keeps the focus, so that nothing under it is reached.
    if (event.key === 'Tab') event.preventDefault()
  })
  document.body.append(panel)
  // Only an element in the document can take the focus, so this follows the append. Key events
  // then bubble from the button to the panel's listener.
  button.focus()
}

/** The record of the call that both sides find in their chat. */
function leaveRecord(conversation: ConversationKey, targetIds: string[], audioOnly: boolean): void {
  // Created when the panel closes, so the end time is that moment, shifted from the local clock to
  // the server's.
  const content = Object.assign(new CallStartMessageContent(), {
    callId: randomId(),
    targetIds,
    audioOnly,
    status: 0,
    endTime: Date.now() + chatClient.getServerDeltaTime(),
  })
  let stored = 0
  // Puts the id at its configured place: with place 0 and id 7 the event gets the single argument
  // 7. `stored` is read when the event is told, so it has the value set by the prepare callback.
  const tell = (event: string): void => raise(event, ...Object.assign([], { [OPEN.sendEvent.messageId]: stored }))
  chatClient.sendMessage(
    JSON.stringify(conversation),
    JSON.stringify(content.encode()),
    [],
    0,
    ([messageId]) => {
      stored = messageId
      raise('onSendPrepare', chatClient.getMessageById(stored))
    },
    undefined,
    () => tell('onSendSuccess'),
    () => tell('onSendFail'),
  )
}

function call(conversation: ConversationKey, name: string, targets: string[], audioOnly: boolean): void {
  show({
    name,
    kind: audioOnly ? '语音通话' : '视频通话',
    hint: '浏览器中无法接通通话，请在手机应用中使用',
    end: '结束通话',
    onEnd: () => leaveRecord(conversation, targets, audioOnly),
  })
}

const conference = (name: string): void =>
  show({ name, kind: '视频会议', hint: '浏览器中无法加入会议，请在手机应用中使用', end: '离开' })

export const callKit: CallKit = {
  startSingleCall(userId, audioOnly) {
    const { displayName } = names().getUserInfo(userId)
    call({ type: ConversationKind.single, target: userId, line: 0 }, displayName, [userId], audioOnly)
  },
  startMultiCall(groupId, userIds, audioOnly) {
    const { name } = names().getGroupInfo(groupId)
    call({ type: ConversationKind.group, target: groupId, line: 0 }, name, userIds, audioOnly)
  },
  showConferenceInfo: (callId) => conference(`会议 ${callId}`),
  showConferencePortal: () => conference('会议'),
  isSupportMultiCall: () => true,
  isSupportConference: () => true,
  // The interface demands these methods; without a call transport they have nothing to do.
  startConversation: () => {},
  startConference: () => {},
  joinConference: () => {},
  setupAppServer: () => {},
  addICEServer: () => {},
  enableNativeNotification: () => {},
}
