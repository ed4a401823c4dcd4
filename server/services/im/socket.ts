/*
 * Connects one WebSocket to the chat hub. Each incoming text is parsed as a request; a login
 * creates the session, and other calls go through a handler table that passes the session's user
 * on to the hub or the friend and group functions. Answers and errors return under the request's
 * id, while the hub can send texts of its own through the push function kept in the session. When
 * the socket closes, the session leaves the hub.
 */
import type { WebSocket } from 'ws'
import {
  ErrorCode,
  type CallAnswer,
  type CallArguments,
  type CallName,
  type Request,
  type ServerText,
  type UserRecord,
} from '../../../src/wfc/proto/protocol'
import { answerFriend, readFriendRequests, requestFriend, saveGroup, setFriendAlias } from './friends'
import { changeGroup, foundGroup } from './groups'
import { ChatError, type ChatHub, type Session } from './hub'

/**
 * The mapped type demands a handler for every call name, so a new call without one fails to
 * compile. Login is left out because handlers need a session, which does not exist before it.
 */
type Handlers = {
  [K in Exclude<CallName, 'login'>]: (session: Session, args: CallArguments<K>) => CallAnswer<K>
}

function createHandlers(hub: ChatHub): Handlers {
  return {
    ping: () => {},
    send: ({ userId }, { conversation, payload, to, cid }) => {
      // Only these two fields go back to the sender, whatever else the hub's result holds.
      const { uid, time } = hub.send(userId, conversation, payload, to, cid)
      return { uid, time }
    },
    recall: ({ userId }, { uid }) => hub.recall(userId, uid),
    remove: ({ userId }, { uid }) => hub.remove(userId, uid),
    rewrite: ({ userId }, { uid, payload }) => hub.rewrite(userId, uid, payload),
    clear: ({ userId }, { conversation }) => hub.clear(userId, conversation),
    history: ({ userId }, { conversation, before, count, types }) =>
      hub.history(userId, conversation, before, count, types),
    message: ({ userId }, { uid }) => hub.message(userId, uid),
    state: (session, { conversation, patch }) => hub.changeState(session, conversation, patch),
    users: (_, { ids }) => hub.users(ids),
    searchUsers: (_, { keyword, type }) => searchUsers(hub.directory.all(), keyword.trim(), type),
    group: (_, { id }) => hub.group(id),
    createGroup: ({ userId }, { group, notice }) => ({ id: foundGroup(hub, userId, group, notice) }),
    changeGroup: ({ userId }, { id, change, notice }) => changeGroup(hub, userId, id, change, notice),
    // Here and in the other friend calls, userId in the arguments is the other person; the caller
    // is session.userId. Destructuring both would make the names clash.
    requestFriend: (session, { userId, reason, extra }) => requestFriend(hub, session.userId, userId, reason, extra),
    answerFriend: (session, { userId, accept }) => answerFriend(hub, session.userId, userId, accept),
    readFriendRequests: ({ userId }) => readFriendRequests(hub, userId),
    friendAlias: (session, { userId, alias }) => setFriendAlias(hub, session.userId, userId, alias),
    saveGroup: ({ userId }, { groupId, on }) => saveGroup(hub, userId, groupId, on),
    watch: ({ watching }, { type, targets }) => {
      const people = hub.watched(type, targets)
      // The set belongs to this session, so watching someone twice adds nothing, yet the answer
      // still gives the state of everyone asked for.
      for (const id of people) watching.add(id)
      return people.map((id) => hub.onlineState(id))
    },
    unwatch: ({ watching }, { type, targets }) => {
      for (const id of hub.watched(type, targets)) watching.delete(id)
    },
  }
}

/**
 * The texts to search for each search type; a type not listed here falls back to 0, the widest.
 */
const searched: Record<number, (user: UserRecord) => string[]> = {
  0: (user) => [user.displayName, user.name, user.mobile],
  1: (user) => [user.displayName, user.mobile],
  2: (user) => [user.displayName],
  3: (user) => [user.mobile],
}

function searchUsers(users: UserRecord[], keyword: string, type: number): UserRecord[] {
  const texts = searched[type] ?? searched[0]
  // Every string includes the empty string, so a blank keyword would otherwise match the first 50
  // users.
  if (!keyword) return []
  return users.filter((user) => texts(user).some((text) => text.includes(keyword))).slice(0, 50)
}

/** Serves one device: a login first, then its calls in the order in which they come. */
export function serveSocket(
  hub: ChatHub,
  socket: WebSocket,
  accepts: (userId: string, token: string) => boolean,
): void {
  const handlers = createHandlers(hub)
  let session: Session | undefined
  const push = (text: ServerText): void => socket.send(JSON.stringify(text))

  const answer = (request: Request): unknown => {
    if (isLogin(request)) {
      const { userId, token, clientId, platform, epoch, seq } = request.args
      // A second login on the same socket is refused too, so a session never changes its user.
      if (session || !accepts(userId, token)) throw new ChatError(ErrorCode.tokenIncorrect)
      session = { userId, clientId, platform, watching: new Set(), push }
      return hub.enter(session, epoch, seq)
    }
    if (!session) throw new ChatError(ErrorCode.tokenIncorrect)
    return call(handlers, session, request)
  }

  // Nothing is awaited here, so handlers must return their answers directly; a promise would be
  // serialised as an empty object.
  socket.on('message', (data) => {
    const request = read(String(data))
    // Without a parsed request there is no id to answer under, so the connection ends.
    if (!request) return socket.terminate()
    try {
      // A handler that returns undefined, such as ping, yields a reply with just the id, because
      // JSON.stringify drops undefined fields.
      push({ id: request.id, answer: answer(request) })
    } catch (error) {
      // A ChatError is an expected refusal and keeps its code. Other errors are logged, and the
      // client learns only badRequest; the socket stays open in both cases.
      if (!(error instanceof ChatError)) console.error('chat call failed', request.call, error)
      push({ id: request.id, error: error instanceof ChatError ? error.code : ErrorCode.badRequest })
    }
  })
  socket.on('close', () => session && hub.leave(session))
  // Terminating leads to the close event, which is where the session leaves the hub.
  socket.on('error', () => socket.terminate())
}

function read(text: string): Request | undefined {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

const isLogin = (request: Request): request is Request<'login'> => request.call === 'login'

function call<K extends Exclude<CallName, 'login'>>(handlers: Handlers, session: Session, request: Request): unknown {
  // The cast ties name and arguments to the same K, which lets the handler accept them without a
  // switch over the call names.
  const { call: name, args } = request as Request<K>
  const handler = handlers[name]
  // The name comes from the client, so the lookup can fail at run time although the types rule it
  // out.
  if (!handler) throw new ChatError(ErrorCode.badRequest)
  return handler(session, args)
}
