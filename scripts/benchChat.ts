// Prints how quickly the browser's chat plugin answers with 1,000 conversations, one of them with 10,000 messages.
import { WebSocket } from 'ws'
import { startBackend } from '../server/index'
import { ChatClient } from '../src/wfc/proto/client'

Object.assign(globalThis, { WebSocket })
const backend = await startBackend({ data: 'large' })
const events = new EventTarget()

async function signIn(imOpenId: string): Promise<ChatClient> {
  const body = JSON.stringify({ imOpenId, sign: 'korvane-im-dev' })
  const headers = { 'Content-Type': 'application/json' }
  const answer = await fetch(`${backend.url}/im/ext/loginWithImOpenId`, { method: 'POST', headers, body })
  const { result } = await answer.json()
  const raise = (name: string): boolean => events.dispatchEvent(new Event(`${imOpenId} ${name}`))
  const client = new ChatClient({ clientId: imOpenId, platform: 2, raise })
  client.connect(`localhost:${backend.port}`, result.userId, result.token)
  while (client.getConnectionStatus() !== 1) await new Promise((resolve) => setTimeout(resolve, 5))
  return client
}

async function median(name: string, run: () => unknown, rounds = 21): Promise<void> {
  const times: number[] = []
  for (let i = 0; i < rounds; i++) {
    const start = performance.now()
    await run()
    times.push(performance.now() - start)
  }
  times.sort((a, b) => a - b)
  console.log(`${name.padEnd(42)} ${times[rounds >> 1].toFixed(2)} ms`)
}

const chen = await signIn('chenzhiyuan')
const li = await signIn('liguodong')
const log = JSON.stringify({ type: 1, target: 'grp_large_log', line: 0 })
const messages = (count: number): { messageUid: string }[] => JSON.parse(chen.getMessages(log, [], 0, true, count, ''))

const older = (): Promise<string> =>
  new Promise((ok, fail) => chen.getRemoteMessages(log, messages(20_000)[0].messageUid, 1000, ok, fail, []))
while ((await older()) !== '[]');

const say = (): Promise<void> =>
  new Promise((resolve, reject) => {
    events.addEventListener('chenzhiyuan onReceiveMessage', () => resolve(), { once: true })
    const payload = JSON.stringify({ type: 1, searchableContent: '收到', mentionedType: 0 })
    li.sendMessage(log, payload, [], 0, undefined, undefined, undefined, reject)
  })

console.log(
  `chat: ${JSON.parse(chen.getConversationList([0, 1, 3], [0])).length} conversations, ${messages(20_000).length} messages in one`,
)
await median('open the conversation', () => chen.getMessages(log, [], 0, true, 20, ''))
await median('list of conversations', () => chen.getConversationList([0, 1, 3], [0]))
await median('message from one phone to the other', say)
await median('search in the conversation', () => chen.searchMessage(log, '日志 1234'))
await median('search in all conversations', () => chen.searchConversation('出勤', [0, 1, 2], [0, 1, 2]))

await Promise.all([chen.disconnect(), li.disconnect()])
await backend.close()
