import { upload } from '@/platform/http'
import { toast } from '@/platform/dialog'
import { readFile } from '@/platform/files'
import { Status, type StoredMessage } from './chats'
import { CallError } from './connection'
import {
  conversationId,
  ErrorCode,
  isPassing,
  type CallAnswer,
  type CallArguments,
  type CallName,
  type Payload,
} from './protocol'

/** How long a message may stand still before it counts as failed. */
const PATIENCE = 60_000
/** For so many seconds a text waits for the files before it. */
const FILE_PATIENCE = 5

export interface SendCallbacks {
  prepare?(pair: [messageId: number, time: number]): void
  progress?(pair: [uploaded: number, total: number]): void
  ok?(pair: [uid: string, time: number]): void
  fail?(code: number): void
}

export interface Post {
  /** the media server, with its protocol and host */
  origin: string
  call<K extends CallName>(name: K, args: CallArguments<K>): Promise<CallAnswer<K>>
  /** The server has the message: it takes its final place. */
  accepted(message: StoredMessage, uid: string, time: number): void
  changed(message: StoredMessage): void
}

interface Delivery {
  message: StoredMessage
  callbacks: SendCallbacks
  running: boolean
  /** waits for a file that was sent before it */
  queued?: boolean
  /** for how many seconds it has done so on a line that stood */
  waited: number
  /** the line came back while an attempt was still running, or only its file's request was lost */
  again?: boolean
  /** its file has been sent again on a line that stood */
  repeated?: boolean
  timer?: ReturnType<typeof setTimeout>
}

/** Messages on their way to the server. They survive a lost line and are sent again under the same name. */
export class Outbox {
  private readonly deliveries = new Map<string, Delivery>()
  private clock?: ReturnType<typeof setInterval>

  constructor(private readonly post: Post) {}

  add(message: StoredMessage, callbacks: SendCallbacks = {}): void {
    const cid = message.cid!
    const delivery: Delivery = { message, callbacks, running: false, waited: 0 }
    this.deliveries.set(cid, delivery)
    this.moves(cid, delivery)
    void this.deliver(cid, delivery)
  }

  private moves(cid: string, delivery: Delivery): void {
    clearTimeout(delivery.timer)
    delivery.timer = setTimeout(() => this.fail(cid, ErrorCode.timeout), PATIENCE)
  }

  /** The line is back. */
  resume(): void {
    for (const [cid, delivery] of this.deliveries) {
      if (delivery.running) delivery.again = true
      else void this.deliver(cid, delivery)
    }
  }

  private readonly isLineUp = (): Promise<boolean> =>
    this.post.call('ping', {}).then(
      () => true,
      () => false,
    )

  /** Others read a chat in the order in which it was written, but a text is not held up for long. */
  private isBehindFile({ message, waited }: Delivery): boolean {
    if (isPassing(message.content.type) || (waited >= FILE_PATIENCE && !message.content.localMediaPath)) return false
    for (const { message: earlier } of this.deliveries.values()) {
      if (earlier === message) break
      if (needsUpload(earlier) && inSameChat(earlier, message)) return true
    }
    return false
  }

  /** A file has gone out, or never will, or is late. */
  private followUp(): void {
    for (const [cid, delivery] of this.deliveries) {
      if (!delivery.queued) continue
      this.moves(cid, delivery)
      void this.deliver(cid, delivery)
    }
  }

  /** Once a second. On a line that is down it does not count, or what is written in a tunnel would overtake its photo. */
  private async count(): Promise<void> {
    const isLineUp = await this.isLineUp()
    const waiting = [...this.deliveries.values()].filter(({ queued }) => queued)
    if (!waiting.length) {
      clearInterval(this.clock)
      this.clock = undefined
    } else if (isLineUp) {
      for (const delivery of waiting) delivery.waited++
      this.followUp()
    }
  }

  private async deliver(cid: string, delivery: Delivery): Promise<void> {
    delivery.running = true
    delivery.again = delivery.queued = false
    const { message } = delivery
    try {
      if (needsUpload(message)) await this.upload(cid, delivery)
      // Deleted or given up while its file was on the way
      if (this.deliveries.get(cid) !== delivery) return
      if (this.isBehindFile(delivery)) {
        clearTimeout(delivery.timer)
        delivery.queued = true
        this.clock ??= setInterval(() => void this.count(), 1000)
        return
      }
      const { conversation, content, to } = message
      const answer = this.post.call('send', { cid, conversation, payload: wirePayload(content), to })
      this.followUp()
      const { uid, time } = await answer
      this.accept(message, uid, time)
    } catch (error) {
      await this.judge(cid, delivery, error)
    } finally {
      delivery.running = false
      if (delivery.again && this.deliveries.get(cid) === delivery) void this.deliver(cid, delivery)
    }
  }

  private async upload(cid: string, delivery: Delivery): Promise<void> {
    const { message, callbacks } = delivery
    const path = message.content.localMediaPath!
    const name = path.split('/').at(-1)!
    const file = await readFile(path).catch(() => {
      throw new CallError(ErrorCode.fileGone)
    })
    const url = await uploadFile(this.post.origin, file, name, (part) => {
      if (this.deliveries.get(cid) !== delivery) return
      this.moves(cid, delivery)
      callbacks.progress?.(part)
    })
    message.content = { ...message.content, remoteMediaUrl: url }
  }

  /** Whether a failed attempt ends the delivery, or another one follows. */
  private async judge(cid: string, delivery: Delivery, error: unknown): Promise<void> {
    const { message } = delivery
    let code = error instanceof CallError ? error.code : ErrorCode.uploadFailed
    if (code === ErrorCode.notConnected && needsUpload(message) && (await this.isLineUp())) {
      // Nothing would come back that sends it again
      if (delivery.repeated) code = ErrorCode.uploadFailed
      else delivery.repeated = delivery.again = true
    }
    if (code === ErrorCode.fileGone) toast('文件已经不在了，请重新选择后发送')
    if (code !== ErrorCode.notConnected || isPassing(message.content.type)) this.fail(cid, code)
  }

  /** Comes twice for one message, as answer and as entry of the user's log; the first one counts. */
  accept(message: StoredMessage, uid: string, time: number): void {
    if (message.messageUid !== '0') return
    this.post.accepted(message, uid, time)
    this.settle(message.cid!)?.callbacks.ok?.([uid, time])
  }

  private fail(cid: string, code: number): void {
    const delivery = this.settle(cid)
    if (!delivery) return
    delivery.message.status = Status.failed
    this.post.changed(delivery.message)
    delivery.callbacks.fail?.(code)
  }

  private settle(cid: string): Delivery | undefined {
    const delivery = this.deliveries.get(cid)
    clearTimeout(delivery?.timer)
    this.deliveries.delete(cid)
    // Not at once: what waits for it may be about to be deleted as well
    if (delivery) setTimeout(() => this.followUp())
    return delivery
  }

  /** A message deleted while it waits is not sent any more. */
  drop(cid: string): void {
    this.settle(cid)
  }

  close(): void {
    for (const { timer } of this.deliveries.values()) clearTimeout(timer)
    this.deliveries.clear()
  }
}

const needsUpload = ({ content }: StoredMessage): boolean => !!content.localMediaPath && !content.remoteMediaUrl

const inSameChat = (a: StoredMessage, b: StoredMessage): boolean =>
  conversationId(a.conversation) === conversationId(b.conversation)

/** What lies on this device stays on it. */
export const wirePayload = ({ localMediaPath: _path, localContent: _content, ...payload }: Payload): Payload => payload

export async function uploadFile(
  origin: string,
  file: Blob,
  name: string,
  progress?: SendCallbacks['progress'],
): Promise<string> {
  const sent = upload<{ data: string }>({
    url: `${origin}/im/media`,
    file,
    name,
    onProgress: (percent) => progress?.([Math.round((file.size * percent) / 100), file.size]),
  })
  const { statusCode, data } = await sent.done.catch(() => {
    throw new CallError(ErrorCode.notConnected)
  })
  // A guest network answers with its login page
  if (statusCode !== 200 || !data.data) throw new CallError(ErrorCode.uploadFailed)
  return origin + data.data
}
