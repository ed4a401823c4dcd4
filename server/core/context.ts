import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import type { Call, Mount, Routes } from './http'
import type { Im } from '../services/im/index'
import type { Sample } from '../services/samples/recipes'
import type { createStore } from './store'

export type Upgrade = (request: IncomingMessage, socket: Duplex, head: Buffer) => void

/** What the modules of one running back end share; nothing of it outlives the instance. */
export interface Context extends ReturnType<typeof createStore> {
  size: 'normal' | 'large'
  /** Adds a call of the business API, below "/api". */
  route: Routes
  /** Sees every call of the business API before its handler does, and throws to refuse it. */
  guard: (check: (call: Call) => void) => void
  /** Opens another service on the same port. */
  mount: (service: Mount) => Routes
  /** Takes over the socket of upgrade requests for this path. */
  upgrade: (path: string, handler: Upgrade) => void
  /** Runs when the back end closes. */
  onClose: (end: () => void) => void
  /** Says how the samples of these kinds of document differ from the usual ones. */
  sample: Sample
  im: Im
}
