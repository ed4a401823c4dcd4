/*
 * Answers the chat client under "/im" and a few chat questions of the business back end. Login
 * turns a known user id into a signed token, and the desk routes check that token before they do
 * their work. Customer-service sessions have no store of their own: they are read from the extra
 * text of chat groups, and a transfer rewrites that text. Waiters' seats and group announcements
 * are kept in memory. The hub is asked for at each request, not during installation.
 */
import { createHmac, timingSafeEqual } from 'node:crypto'
import type { CsStoreWaiter } from '../../../src/wfc/appServer'
import type { Context } from '../../core/context'
import { Answer, Failure, record, text, type Call } from '../../core/http'
import { ConversationKind, type Group } from '../../../src/wfc/proto/protocol'
import { changeGroup } from './groups'
import type { ChatHub } from './hub'
import { installMedia } from './media'

/** The development value of the client's setting; a deployment has its own. */
const SIGN = 'korvane-im-dev'

/**
 * Base64url contains no dot, so a token can be cut at its last dot even when the user id has dots
 * itself. Changing SIGN voids the tokens already handed out.
 */
const mac = (value: string): string => createHmac('sha256', SIGN).update(value).digest('base64url')
/** Signed, not kept: a chat login outlasts a restart. */
const tokenOf = (userId: string): string => `${userId}.${mac(userId)}`

/**
 * Nothing is looked up: the expected token is computed again from the user id and compared.
 */
export function accepts(userId: string, token: string): boolean {
  const wanted = Buffer.from(tokenOf(userId))
  const given = Buffer.from(token)
  // The lengths are compared first because timingSafeEqual throws when they differ.
  return given.length === wanted.length && timingSafeEqual(given, wanted)
}

/**
 * An update merges into this object in place. A list that is sent replaces the old list whole, and
 * keys that are not sent stay.
 */
const desk = {
  replyDetails: [
    { replyContent: '您好，请问有什么可以帮您？' },
    { replyContent: '好的，我马上为您核实，请稍等。' },
    { replyContent: '资料已收到，结果会在两个工作日内回复您。' },
    { replyContent: '感谢您的咨询，祝您工作顺利！' },
  ],
  knowledgeDetails: [
    { answer: '供应商入库需提交营业执照、资质证书和近三年业绩，审核通常需要五个工作日。' },
    { answer: '招标文件在公告期内可在“招标公告”页面下载，报名截止后不再开放。' },
    { answer: '结算款在双方对账确认并收到发票后三十日内支付。' },
  ],
}

/** The chat's companion server: login, media, favourites and the customer-service desk. */
export function installAppServer({ mount, route: business }: Omit<Context, 'im'>, hub: () => ChatHub): void {
  const route = mount({
    base: '/im',
    success: (data) => ({ code: 0, message: 'success', data }),
    failure: ({ code, message }) => ({ code, message, data: null }),
    // This mount has no login of its own kind: authenticate throws, so the login and desk routes
    // are marked open, and the desk routes check the chat token themselves.
    authenticate: () => {
      throw new Failure('请先登录', 401)
    },
  })
  installMedia(route)

  route(
    'POST /ext/loginWithImOpenId',
    ({ body }) => {
      const { imOpenId, sign } = record(body)
      const userId = text(imOpenId)
      if (sign !== SIGN) throw new Failure('签名不正确')
      if (!hub().directory.get(userId)) throw new Failure('用户不存在')
      const token = tokenOf(userId)
      // The payload stands under "result" here, not under "data" as in success. The token also
      // travels as a header, which a script from another origin can read only if it is exposed.
      return new Answer(
        { code: 0, message: 'success', result: { userId, token } },
        { authToken: token, 'Access-Control-Expose-Headers': 'authToken' },
      )
    },
    { open: true },
  )

  const signedIn = ({ headers }: Call): string => {
    // Node gives header names in lower case, whatever the client wrote.
    const token = text(headers.authtoken)
    // "admin.x1y2" gives "admin". Without a dot the last character is dropped instead, and accepts
    // then refuses, since a valid token contains a dot.
    const userId = token.slice(0, token.lastIndexOf('.'))
    if (!accepts(userId, token)) throw new Failure('聊天登录已失效，请重新登录', 401)
    return userId
  }

  const seats = new Map<string, CsStoreWaiter>()
  // Makes a seat at the first mention of a waiter and returns the same object afterwards, so a
  // changed status stays. An id that the directory does not know gets an empty nickname.
  const seat = (waiterId: string): CsStoreWaiter => {
    const known = seats.get(waiterId)
    if (known) return known
    const user = hub().directory.get(waiterId)
    // The first seat made since the start gets role "0", later ones "1", so the order of requests
    // decides.
    const [role, receiveNum] = [seats.size ? '1' : '0', 0]
    const made = { id: waiterId, waiterId, waiterNickname: user?.displayName ?? '', avatar: '', role, receiveNum }
    seats.set(waiterId, { ...made, receiveStatus: '0' })
    return seats.get(waiterId)!
  }
  const sessions = (): { group: Group; kefu: { waiterId: string; adminId: string[]; visitorId: string } }[] =>
    [...hub().groups.values()].flatMap((group) => {
      // The cheap test on the text spares parsing the extra of other groups, which may be empty or
      // no JSON. It depends on the order of keys: "type" first, then "kefu".
      const { kefu } = group.info.extra.startsWith('{"type":"1","kefu"') ? JSON.parse(group.info.extra) : {}
      return kefu ? [{ group, kefu }] : []
    })
  // The number of sessions is counted afresh on a copy; the one stored in the seat stays 0.
  const described = (waiterId: string): CsStoreWaiter => ({
    ...seat(waiterId),
    receiveNum: sessions().filter(({ kefu }) => kefu.waiterId === waiterId).length,
  })
  // Throws when the group holds no session, so callers can also use it as a mere check.
  const session = (groupId: string) => {
    const found = sessions().find(({ group }) => group.info.target === groupId)
    if (!found) throw new Failure('会话不存在或已结束')
    return found
  }

  // Handlers get the call and the id of the signed-in chat user.
  const desks: Record<string, (call: Call, user: string) => unknown> = {
    'POST /CsStore/getCurrentStoreDetail': () => desk,
    'POST /CsStore/update': ({ body }) => Object.assign(desk, record(body)),
    'POST /CsStoreWaiter/getByWaiterId/:waiter': ({ params }) => described(params.waiter!),
    'POST /CsStoreWaiter/selectOnlineWaiterExcludeCurrentWaiter/:waiter': ({ params }) =>
      [...new Set([...waiters, ...sessions().map(({ kefu }) => kefu.waiterId)])]
        .filter((id) => id !== params.waiter)
        .map(described)
        .filter(({ receiveStatus }) => receiveStatus === '0'),
    'POST /CsStoreWaiter/updateReceiveStatus': ({ body }, user) => {
      // A value other than "1" counts as "0", the status that the list of online waiters asks for.
      seat(user).receiveStatus = text(record(body).receiveStatus) === '1' ? '1' : '0'
      return true
    },
    'POST /CsStoreWaiter/changeSession': ({ body }, user) => {
      const { groupId, targetWaiterId } = record(body)
      const { group, kefu } = session(text(groupId))
      const next = text(targetWaiterId)
      // The new waiter joins before the session is rewritten; if joining throws, the session keeps
      // its present waiter.
      changeGroup(hub(), user, text(groupId), { kind: 'add', members: [next], extra: '' })
      // The keys must be written in this order, or sessions would no longer recognise the group.
      const extra = JSON.stringify({ type: '1', kefu: { ...kefu, waiterId: next } })
      // Written in the name of the group's owner, while the waiter was added in the name of the
      // caller.
      changeGroup(hub(), group.info.owner, text(groupId), { kind: 'info', field: 2, value: extra }, tip('会话已转接'))
      return true
    },
    'POST /CsStoreWaiter/closeSession': ({ body }, user) => {
      const groupId = text(record(body).groupId)
      // Called for its failure alone: a group without a session gets no closing message.
      session(groupId)
      hub().post(user, { type: ConversationKind.group, target: groupId, line: 0 }, tip('本次对话已结束'))
      return true
    },
    'POST /CsVisitor/getByGroupId/:group': ({ params }) => {
      const { group, kefu } = session(params.group!)
      const time = new Date(group.info.updateDt).toLocaleString('zh-CN', { hour12: false })
      return {
        visitorName: hub().directory.get(kefu.visitorId)?.displayName ?? '访客',
        address: '江苏省 江州市',
        remoteAddr: '203.0.113.24',
        vistorSource: '供应商门户',
        sessionStartTime: time,
        sessionLastTime: time,
        userAgent: 'Chrome 120 / Windows 10',
      }
    },
  }
  // The token is checked before the handler runs, so a bad one ends in 401 with nothing changed.
  for (const [pattern, answer] of Object.entries(desks))
    route(pattern, (call) => answer(call, signedIn(call)), { open: true })

  // What the business back end answers about the chat.
  const announcements = new Map<string, string>()
  business('GET /admin/im/calHeader', ({ user }) => ({ 'Tenant-Id': user?.tenantId ?? '' }))
  // A group without an announcement answers with empty text.
  business('POST /admin/im/get_group_announcement', ({ body }) => {
    const groupId = text(record(body).groupId)
    return { groupId, text: announcements.get(groupId) ?? '' }
  })
  business('POST /admin/im/put_group_announcement', ({ body }) => {
    const { groupId, text: words } = record(body)
    announcements.set(text(groupId), text(words))
    return true
  })
}

/** Who sits at the desk. */
const waiters = ['admin', 'shenjiayi', 'xiayuqing']

/**
 * A transfer hands this to changeGroup along with the change; closing a session posts it as a
 * message.
 */
const tip = (content: string) => ({ type: 90, mentionedType: 0, content })
