/*
 * Checks the order in which the outbox sends messages of one chat when files hold up what follows.
 * Fake timers drive its clock, a stubbed call records the cid of what is sent, and uploads stay
 * open until a test ends them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { upload } from '@/platform/http'
import { protoConversation, Status, type StoredMessage } from './chats'
import { Outbox } from './outbox'

vi.mock('@/platform/files', () => ({ readFile: async () => new Blob() }))
vi.mock('@/platform/http', () => ({ upload: vi.fn() }))

let isLineUp: boolean
let sent: string[]
let outbox: Outbox

beforeEach(() => {
  vi.useFakeTimers()
  isLineUp = true
  sent = []
  outbox = new Outbox({
    origin: '',
    call: async (name, args) => {
      if (!isLineUp) throw new Error('no line')
      // The outbox also pings through this call; a ping has no cid and stays out of the list.
      if ('cid' in args) sent.push(args.cid)
      return (name === 'send' ? { uid: '1', time: 1 } : undefined) as never
    },
    accepted: (message, uid) => void (message.messageUid = uid),
    changed() {},
  })
  return () => vi.useRealTimers()
})

const say = (cid: string, localMediaPath?: string): void =>
  outbox.add({
    messageId: 1,
    messageUid: '0',
    conversation: protoConversation({ type: 0, target: 'zhoumin', line: 0 }),
    from: 'admin',
    to: [],
    content: { type: 1, localMediaPath },
    direction: 0,
    status: Status.sending,
    timestamp: 0,
    serverTime: 0,
    localExtra: '',
    cid,
  } satisfies StoredMessage)

/** Answers what ends the upload. */
function holdUpload(): () => void {
  let end = () => {}
  const done = new Promise<never>((resolve) => {
    end = () => resolve({ statusCode: 200, data: { data: '/file' }, header: {} } as never)
  })
  // Each call serves one upload, first come first served, so holds must be set up in the order the
  // files are added.
  vi.mocked(upload).mockReturnValueOnce({ done, abort() {} })
  return end
}

test('a text waits five seconds for a file, without a line for ever; a second file waits for the first', async () => {
  const endPhoto = holdUpload()
  const endPlan = holdUpload()
  say('photo', '/photo.jpg')
  say('plan', '/plan.pdf')
  say('text')
  endPlan()
  isLineUp = false
  // Thirty pings fail here, so the text has still waited 0 seconds; the next 4 seconds count as 4,
  // and the fifth lets it go.
  await vi.advanceTimersByTimeAsync(30_000)
  isLineUp = true
  await vi.advanceTimersByTimeAsync(4000)
  say('more')
  expect(sent).toEqual([])
  await vi.advanceTimersByTimeAsync(1500)
  expect(sent).toEqual(['text'])
  endPhoto()
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toEqual(['text', 'photo', 'plan', 'more'])
})

test('what is deleted together with the file before it is not sent', async () => {
  holdUpload()
  say('photo', '/photo.jpg')
  say('text')
  outbox.drop('photo')
  outbox.drop('text')
  // Both drops came before the timer that follows up on the photo, so it finds no text left to
  // send.
  await vi.runAllTimersAsync()
  expect(sent).toEqual([])
})
