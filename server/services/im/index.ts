import { WebSocketServer } from 'ws'
import type { Context } from '../../core/context'
import { accepts, installAppServer } from './appServer'
import { channelOf, richNotification, type Notice } from './contents'
import { createDirectory } from './directory'
import { ChatHub } from './hub'
import { seedChats, type ApprovalSource } from './seeds'
import { serveSocket } from './socket'

/** What business code may ask of the chat server. */
export interface Im {
  /** Puts a card into the channel of its kind for each of these users. */
  notify: (imOpenIds: string[], notice: Notice) => void
  /** Says which approvals a user has heard of before the chat was first opened. */
  approvals: (source: ApprovalSource) => void
}

export function installIm(context: Omit<Context, 'im'>): Im {
  let hub: ChatHub | undefined
  let approvals: ApprovalSource = () => []
  /** Filled when first needed: its people come from tables that are seeded later than this runs. */
  const chat = (): ChatHub => {
    if (!hub) {
      hub = new ChatHub(createDirectory(context), process.env.IM_SINGLE_PHONE === '1')
      seedChats(hub, context.size, approvals)
    }
    return hub
  }

  installAppServer(context, chat)
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 16 * 1024 * 1024 })
  context.upgrade('/im/ws', (request, socket, head) =>
    sockets.handleUpgrade(request, socket, head, (webSocket) => serveSocket(chat(), webSocket, accepts)),
  )
  context.onClose(() => {
    for (const socket of sockets.clients) socket.terminate()
  })

  return {
    notify: (imOpenIds, notice) => {
      for (const id of imOpenIds) chat().sendFromChannel(channelOf(notice.title), id, richNotification(notice))
    },
    approvals: (source) => void (approvals = source),
  }
}
