import { upload } from '@/platform/http'
import { readFile } from '@/platform/files'
import { Status, type StoredMessage } from './chats'
import { CallError } from './connection'
import { ErrorCode, type CallAnswer, type CallArguments, type CallName, type Payload } from './protocol'

/** How long a message waits for the line before it counts as failed. */
const PATIENCE = 60_000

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
  timer: ReturnType<typeof setTimeout>
}

/** Messages on their way to the server. They survive a lost line and are sent again under the same name. */
export class Outbox {
  private readonly deliveries = new Map<string, Delivery>()

  constructor(private readonly post: Post) {}

  add(message: StoredMessage, callbacks: SendCallbacks = {}): void {
    const cid = message.cid!
    const timer = setTimeout(() => this.fail(cid, ErrorCode.timeout), PATIENCE)
    const delivery = { message, callbacks, timer, running: false }
    this.deliveries.set(cid, delivery)
    void this.deliver(cid, delivery)
  }

  /** The line is back. */
  resume(): void {
    for (const [cid, delivery] of this.deliveries) void this.deliver(cid, delivery)
  }

  private async deliver(cid: string, delivery: Delivery): Promise<void> {
    if (delivery.running) return
    delivery.running = true
    const { message, callbacks } = delivery
    try {
      const { localMediaPath, remoteMediaUrl } = message.content
      if (localMediaPath && !remoteMediaUrl) {
        const name = localMediaPath.split('/').at(-1)!
        const url = await uploadFile(this.post.origin, await readFile(localMediaPath), name, callbacks.progress)
        message.content = { ...message.content, remoteMediaUrl: url }
      }
      const { conversation, content, to } = message
      const { uid, time } = await this.post.call('send', { cid, conversation, payload: wirePayload(content), to })
      this.accept(message, uid, time)
    } catch (error) {
      const code = error instanceof CallError ? error.code : ErrorCode.uploadFailed
      if (code !== ErrorCode.notConnected) this.fail(cid, code)
    } finally {
      delivery.running = false
    }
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
    return delivery
  }

  /** A message deleted while it waits is not sent any more. */
  drop(cid: string): void {
    this.settle(cid)
  }

  close(): void {
    for (const cid of this.deliveries.keys()) this.settle(cid)
  }
}

/** What lies on this device stays on it. */
export const wirePayload = ({ localMediaPath: _path, localContent: _content, ...payload }: Payload): Payload => payload

export async function uploadFile(
  origin: string,
  file: Blob,
  name: string,
  progress?: SendCallbacks['progress'],
): Promise<string> {
  const { statusCode, data } = await upload<{ data: string }>({
    url: `${origin}/im/media`,
    file,
    name,
    onProgress: (percent) => progress?.([Math.round((file.size * percent) / 100), file.size]),
  }).done
  if (statusCode !== 200) throw new CallError(ErrorCode.uploadFailed)
  return origin + data.data
}
