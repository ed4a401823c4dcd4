import { ErrorCode, type CallAnswer, type CallArguments, type CallName, type ServerText } from './protocol'

const ANSWER_TIMEOUT = 15_000
const HEARTBEAT = 25_000
const LONGEST_PAUSE = 20_000

export class CallError extends Error {
  constructor(readonly code: number) {
    super(`chat call failed: ${code}`)
  }
}

interface Waiting {
  resolve(answer: unknown): void
  reject(error: CallError): void
  timer: ReturnType<typeof setTimeout>
}

interface Listener {
  onOpening(): void
  /** The socket stands; the login is the listener's first call. */
  onOpen(): void
  onText(text: Exclude<ServerText, { id: number }>): void
  onLost(): void
}

/** A WebSocket that comes back by itself until it is closed, and calls with an answer over it. */
export class Connection {
  private socket?: WebSocket
  private retry?: ReturnType<typeof setTimeout>
  private heartbeat?: ReturnType<typeof setInterval>
  private attempts = 0
  private lastId = 0
  private readonly waiting = new Map<number, Waiting>()

  constructor(
    private readonly url: string,
    private readonly listener: Listener,
  ) {
    globalThis.addEventListener?.('online', this.wake)
    globalThis.addEventListener?.('offline', this.cut)
    this.open()
  }

  /** Tries at once instead of sitting out the pause between two attempts. */
  readonly wake = (): void => {
    if (this.socket) return
    clearTimeout(this.retry)
    this.attempts = 0
    this.open()
  }

  /** The device knows sooner than the socket that nothing gets through. */
  private readonly cut = (): void => {
    if (this.socket) this.lost(this.socket)
  }

  private open(): void {
    const socket = new WebSocket(this.url)
    this.socket = socket
    this.listener.onOpening()
    socket.addEventListener('open', () => {
      if (this.socket !== socket) return
      this.heartbeat = setInterval(() => void this.call('ping', {}).catch(() => {}), HEARTBEAT)
      this.listener.onOpen()
    })
    socket.addEventListener('message', ({ data }: { data: unknown }) => {
      if (this.socket === socket) this.read(JSON.parse(String(data)))
    })
    socket.addEventListener('close', () => this.lost(socket))
    socket.addEventListener('error', () => this.lost(socket))
  }

  /** The login went through: the next loss starts again with a short pause. */
  settled(): void {
    this.attempts = 0
  }

  private read(text: ServerText): void {
    if (!('id' in text)) return this.listener.onText(text)
    const waiting = this.waiting.get(text.id)
    if (!waiting) return
    this.waiting.delete(text.id)
    clearTimeout(waiting.timer)
    if ('error' in text) waiting.reject(new CallError(text.error))
    else waiting.resolve(text.answer)
  }

  call<K extends CallName>(call: K, args: CallArguments<K>): Promise<CallAnswer<K>> {
    const { socket } = this
    if (socket?.readyState !== 1) return Promise.reject(new CallError(ErrorCode.notConnected))
    const id = ++this.lastId
    socket.send(JSON.stringify({ id, call, args }))
    return new Promise<CallAnswer<K>>((resolve, reject) => {
      // A silent server means a dead line, which a phone's socket may not notice for minutes.
      const timer = setTimeout(() => this.lost(socket), ANSWER_TIMEOUT)
      this.waiting.set(id, { resolve: (answer) => resolve(answer as CallAnswer<K>), reject, timer })
    })
  }

  private lost(socket: WebSocket): void {
    if (this.socket !== socket) return
    this.drop()
    const pause = Math.min(500 * 2 ** this.attempts++, LONGEST_PAUSE)
    this.retry = setTimeout(() => this.open(), pause * (0.75 + Math.random() / 2))
    this.listener.onLost()
  }

  private drop(): void {
    const { socket } = this
    this.socket = undefined
    clearInterval(this.heartbeat)
    socket?.close()
    for (const { reject, timer } of this.waiting.values()) {
      clearTimeout(timer)
      reject(new CallError(ErrorCode.notConnected))
    }
    this.waiting.clear()
  }

  close(): void {
    globalThis.removeEventListener?.('online', this.wake)
    globalThis.removeEventListener?.('offline', this.cut)
    clearTimeout(this.retry)
    this.drop()
  }
}
