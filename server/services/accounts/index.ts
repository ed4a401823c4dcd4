/*
 * Makes user records out of the organisation's members, answers logins, and tells other services
 * who is calling. The password and social logins check the client's own credentials first, then
 * find an account and pass it to tokenAnswer, which signs an access token and a refresh token. On
 * later calls authenticate verifies the access token, looks its username up again and builds the
 * User afresh, so a changed record shows on the next call. The routes share the users table, the
 * set of ended tokens and the current password rules.
 */
import { createHmac, timingSafeEqual } from 'node:crypto'
import type { Context } from '../../core/context'
import { supplierCreditCode, supplierFirm } from '../organisation/data'
import { demoAccounts } from './data'
import { Answer, Failure, record, text, type Call, type Row, type User } from '../../core/http'
import { personIdOf, readOrganisation, userIdOf } from '../organisation/index'
import { page, selectRows } from '../../core/query'
import { groupBy, now } from '../../core/store'

const users = '/admin/user'
/**
 * In seconds, 604800 in all, as expires_in reports it; tokenAnswer multiplies by 1000 for its own
 * clock.
 */
const lifetime = 7 * 24 * 3600
/** The development values of the client's settings; a deployment has its own. */
export const clients = { app: 'korvane-app:korvane-dev', social: 'korvane-social:korvane-dev' }

const rules = { validatePasswordPolicy: '1,3', validatePasswordLength: 16, initPassword: 'yunyue2024' }

/** Logins and the users' own records. Tokens are signed, not kept, so they outlast a restart. */
export function installAccounts(context: Context) {
  const { route, table, seed } = context
  const organisation = readOrganisation(context)
  // Access tokens that were logged out. A signed token would otherwise hold until it expires, so
  // authenticate asks here first.
  const ended = new Set<string>()
  let passwordRules: Row = rules

  seed(users, () => {
    // Somebody with several posts appears as several members but gets one account, filled from the
    // first of them. As a function, this seed reads the organisation only when the table is first
    // used.
    const posts = groupBy(organisation.members(), (member) => member.username)
    return [...posts].map(([username, [member]]) => ({
      id: userIdOf(username),
      userId: userIdOf(username),
      username,
      password: username,
      name: member.name,
      phone: member.phone,
      avatar: '',
      personId: personIdOf(username),
      tenantId: member.tenantId,
      imOpenid: member.imOpenid,
      qqOpenid: '',
      wxOpenid: '',
      lockFlag: demoAccounts.find((account) => account.username === username)?.locked ? '9' : '0',
    }))
  })

  const byName = (username: string) => table(users).find((user) => user.username === username)

  function describe(account: Row): User {
    const members = organisation.members().filter((member) => member.userId === account.id)
    // Puts the main post in front, as true counts 1 and false 0. The code below reads psmList[0],
    // so the account must have at least one member entry.
    members.sort((a, b) => Number(b.mainFlag) - Number(a.mainFlag))
    const psmList = members.map(organisation.postOf)
    // Decided by the main post alone: the credit code is filled only if supplierFirm begins with
    // that post's ogn, and is empty otherwise.
    const supplier = supplierFirm.trim().startsWith(psmList[0].ogn)
    return {
      id: text(account.id),
      userId: text(account.id),
      username: text(account.username),
      name: text(account.name),
      phone: text(account.phone),
      avatar: text(account.avatar),
      personId: text(account.personId),
      tenantId: text(account.tenantId),
      tenantName: psmList[0].ognFullName.split('/')[0],
      creditCode: supplier ? supplierCreditCode : '',
      imOpenid: text(account.imOpenid),
      mainPsmId: psmList[0].psmId,
      psmList,
    }
  }

  function tokenAnswer(account: Row): Answer {
    const expires = Date.now() + lifetime * 1000
    // The random part keeps two logins within the same millisecond from getting equal access
    // tokens, where logging out one would end both. The refresh flag tells the two kinds of token
    // apart.
    return new Answer({
      access_token: sign({ username: account.username, expires, random: Math.random() }),
      refresh_token: sign({ username: account.username, expires: expires * 2, refresh: true }),
      token_type: 'bearer',
      expires_in: lifetime,
      scope: 'server',
      user_info: describe(account),
    })
  }

  function requireClient(call: Call, client: string): void {
    const wanted = `Basic ${Buffer.from(client).toString('base64')}`
    if (call.headers.authorization !== wanted) throw new Failure('客户端凭证无效', 401)
  }

  function authenticate(headers: Call['headers']): User {
    const token = text(headers.authorization).replace(/^Bearer /, '')
    const content = ended.has(token) ? undefined : verify(token)
    // A refresh token is not accepted as a login; it serves only to fetch new tokens.
    const account = content && !content.refresh ? byName(text(content.username)) : undefined
    if (!account) throw new Failure('登录已失效，请重新登录', 401)
    return describe(account)
  }

  route(
    'POST /auth/oauth/token',
    (call) => {
      requireClient(call, clients.app)
      if (text(call.query.grant_type) === 'refresh_token') {
        const content = verify(text(call.query.refresh_token))
        // The reverse of authenticate: here an access token is turned down, because it lacks the
        // refresh flag.
        const account = content?.refresh ? byName(text(content.username)) : undefined
        if (!account) throw new Failure('登录已失效，请重新登录', 401)
        return tokenAnswer(account)
      }
      const { username, password } = record(call.body)
      const account = byName(text(username).trim())
      // An unknown name and a wrong password get the same message. The lock is looked at
      // afterwards, so only somebody with the right password hears of it.
      if (!account || account.password !== password) throw new Failure('用户名或密码错误')
      if (account.lockFlag === '9') throw new Failure('账号已被锁定，请联系管理员')
      return tokenAnswer(account)
    },
    { open: true },
  )
  route(
    'POST /auth/mobile/token/social',
    (call) => {
      requireClient(call, clients.social)
      const [state, code] = text(call.query.mobile).split('@')
      // "QQ@abc" looks for "abc" in qqOpenid. An empty code must not be searched for, since
      // accounts without a binding hold '' there and the first of them would match.
      const account = !code ? undefined : table(users).find((user) => user[socialColumn(state)] === code)
      if (!account) throw new Failure('该社交账号尚未绑定用户，请先使用账号密码登录后绑定')
      return tokenAnswer(account)
    },
    { open: true },
  )
  route(
    'POST /auth/mobile/token/sms',
    (call) => {
      requireClient(call, clients.app)
      throw new Failure('验证码错误或已过期')
    },
    { open: true },
  )
  route('DELETE /auth/token/logout', ({ headers }) => {
    // Strips the prefix just as authenticate does, so that both compare the same string.
    ended.add(text(headers.authorization).replace(/^Bearer /, ''))
    return true
  })

  // Fetches the stored row, because call.user is only the description made by describe. The routes
  // that write need the full row, as put replaces all of it.
  const own = ({ user }: Call) => {
    const account = table(users).get(user?.id ?? '')
    if (!account) throw new Failure('用户不存在')
    return account
  }
  // Works on a copy, so the stored password stays. JSON drops keys whose value is undefined.
  const shown = (account: Row | undefined): Row => ({ ...account, password: undefined })

  route('GET /admin/user/info', ({ user }) => ({ sysUser: user, permissions: [], roles: [] }))
  route('GET /admin/user/getCurrUserInfo', (call) => shown(own(call)))
  route('GET /admin/user/getUserInfo', (call) => shown(own(call)))
  route('GET /admin/user/details/:name', ({ params }) => shown(byName(params.name)))
  route('GET /admin/user/isExistUserByUsername', ({ query }) => Boolean(byName(text(query.username))))
  route('GET /admin/user/page', ({ query, user }) => {
    const rows = table(users).rows.filter((row) => row.tenantId === user?.tenantId)
    // Passwords are blanked before the query is applied, so a search cannot filter by them.
    return page(selectRows(rows.map(shown), query), query)
  })
  route('GET /admin/user/:id', ({ params }) => shown(table(users).get(params.id)))
  route('PUT /admin/user/updateAvatar', (call) => {
    table(users).put({ ...own(call), avatar: text(record(call.body).avatar) })
    return true
  })
  route('PUT /admin/user/updateAgreeSecrecy', (call) => {
    table(users).put({ ...own(call), agreeSecrecy: text(record(call.body).agreeSecrecy) })
    return true
  })
  route('POST /admin/user/modifyPassword', (call) => {
    const account = own(call)
    const { oldPassword, newPassword } = record(call.body)
    if (account.password !== oldPassword) throw new Failure('原密码错误')
    if (newPassword === passwordRules.initPassword) throw new Failure('不可与初始密码一致，请重新设置!')
    const length = text(newPassword).length
    // With the starting rules 6 to 16 characters pass, while 5 or 17 are refused.
    if (length < 6 || length > Number(passwordRules.validatePasswordLength)) throw new Failure('密码长度不符合要求')
    table(users).put({ ...account, password: newPassword, passwordModifyTime: now() })
    return true
  })
  route('GET /admin/user/getPasswordModFlag', () => '1')
  route('GET /admin/syspasswordconfig/get', () => passwordRules)
  // Settings missing from the body keep their value. A new object is made because "rules" is
  // shared by all back ends in this process.
  route('PUT /admin/syspasswordconfig', ({ body }) => (passwordRules = { ...passwordRules, ...record(body) }))

  route('POST /admin/social/bind', (call) => {
    const { state, code } = call.query
    if (!text(code)) throw new Failure('未取得社交账号信息')
    table(users).put({ ...own(call), [socialColumn(text(state))]: text(code) })
    return true
  })
  route('GET /admin/user/unbindSocial', (call) => {
    // Empty means unbound, the same value that the seed gives.
    table(users).put({ ...own(call), [socialColumn(text(call.query.type))]: '' })
    return { code: true }
  })

  // The web client shows a code that stands for its token; any token that a phone brings is taken as shown.
  for (const step of ['scanned', 'confirm', 'cancel']) {
    route(`GET /admin/qrcode/${step}`, ({ query }) => {
      if (!text(query.qrcodeToken)) throw new Failure('二维码已失效，请刷新后重新扫描')
      return true
    })
  }

  return { authenticate }
}

/**
 * A state that does not begin with "QQ" counts as the wx column.
 */
function socialColumn(state: string): 'qqOpenid' | 'wxOpenid' {
  return state.startsWith('QQ') ? 'qqOpenid' : 'wxOpenid'
}

/**
 * Gives "payload.signature". The payload is merely encoded, so anybody holding the token can read
 * it.
 */
function sign(content: Row): string {
  const payload = Buffer.from(JSON.stringify(content)).toString('base64url')
  return `${payload}.${mac(payload)}`
}

function verify(token: string): Row | undefined {
  const [payload, signature = ''] = token.split('.')
  const wanted = mac(payload)
  // timingSafeEqual throws on buffers of different length, so lengths are compared first. A token
  // without a dot has an empty signature and ends here too.
  if (signature.length !== wanted.length || !timingSafeEqual(Buffer.from(signature), Buffer.from(wanted)))
    return undefined
  // Parsed only after the signature has matched, so the text is one that sign produced.
  const content = record(JSON.parse(Buffer.from(payload, 'base64url').toString()))
  // Without an expiry the number is NaN, the comparison is false and the token is refused.
  return Number(content.expires) > Date.now() ? content : undefined
}

function mac(payload: string): string {
  // The key is the app client's setting, so changing that invalidates the tokens handed out
  // before.
  return createHmac('sha256', clients.app).update(payload).digest('base64url')
}
