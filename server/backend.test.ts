// @vitest-environment node
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import { startBackend, type Backend } from './index'

let backend: Backend
/**
 * Empty until beforeAll has logged in. The tests share this token, so none of them may log it out.
 */
let token = ''

// The backend must be up before the login, because login and send read it as their default target
// at the moment of the call.
beforeAll(async () => {
  backend = await startBackend()
  token = (await login('zhoumin')).body.access_token
})
// The backend is shared, so a fault left over from a failed test would otherwise hit the requests
// of the next one.
afterEach(() => backend.clearFaults())
afterAll(() => backend.close())

/**
 * The caller's headers are spread last and replace the shared token. They must be a plain object,
 * since a Headers instance spreads to nothing. The body is always parsed as JSON, which is why
 * file contents are fetched directly.
 */
async function send(path: string, init: RequestInit = {}, to = backend) {
  const response = await fetch(to.url + path, {
    ...init,
    headers: { Authorization: `Bearer ${token}`, ...init.headers },
  })
  return { status: response.status, body: await response.json() }
}

/**
 * The password falls back to the user name, which the test accounts use. The client goes into a
 * Basic header that takes the place of the Bearer one.
 */
function login(username: string, password = username, client = 'korvane-app:korvane-dev', to = backend) {
  return send(
    '/api/auth/oauth/token?randomStr=blockPuzzle&code=&grant_type=password',
    {
      method: 'POST',
      headers: {
        Authorization: `Basic ${btoa(client)}`,
        'Content-Type': 'application/x-www-form-urlencoded',
      },
      body: new URLSearchParams({ username, password }).toString(),
    },
    to,
  )
}

const json = (method: string, body: unknown) => ({
  method,
  body: JSON.stringify(body),
  headers: { 'Content-Type': 'application/json' },
})

test('a login names the user with all his posts, the main one first', async () => {
  const { body } = await login('zhoumin')
  expect(body.user_info).toMatchObject({ name: '周敏', mainPsmId: body.user_info.psmList[0].psmId })
  expect(body.user_info.psmList.map((post: { dpt: string }) => post.dpt)).toEqual([
    '滨江三院迁建项目部',
    '锦华苑三标段项目部',
  ])
})

// The calls are wrapped in functions because this table is built before beforeAll runs, when the
// token is still empty. Refused logins come with status 200, so only code and msg in the body show
// the failure.
test.each([
  ['wrong password', () => login('zhoumin', 'x'), 200, '用户名或密码错误'],
  ['unknown user', () => login('nobody'), 200, '用户名或密码错误'],
  ['locked account', () => login('liaoxiaolong'), 200, '账号已被锁定，请联系管理员'],
  ['foreign client', () => login('zhoumin', 'zhoumin', 'other:secret'), 401, '客户端凭证无效'],
  ['no token', () => send('/api/admin/menu', { headers: { Authorization: '' } }), 401, '登录已失效，请重新登录'],
  [
    'forged token',
    () => send('/api/admin/menu', { headers: { Authorization: `Bearer ${token}x` } }),
    401,
    '登录已失效，请重新登录',
  ],
  ['broken JSON', () => send('/api/oa/OaNews', { method: 'POST', body: '{' }), 400, '请求内容不是有效的 JSON'],
])('%s is refused with a sentence', async (_, call, status, msg) => {
  expect(await call()).toEqual({ status, body: { code: 1, msg, data: null } })
})

test('a token outlasts a restart and ends with the logout', async () => {
  // A second backend runs beside the first and has to accept a token that it did not issue itself.
  const restarted = await startBackend()
  // This test logs out, so it takes a token of its own and leaves the shared one valid.
  const own = (await login('macheng')).body.access_token
  const headers = { Authorization: `Bearer ${own}` }
  expect((await send('/api/admin/user/getCurrUserInfo', { headers }, restarted)).body.data.username).toBe('macheng')
  await restarted.close()

  await send('/api/auth/token/logout', { method: 'DELETE', headers })
  expect((await send('/api/admin/user/getCurrUserInfo', { headers })).status).toBe(401)
})

test('a document is numbered, signed by the acting post, changed and deleted', async () => {
  const { user_info } = (await login('zhoumin')).body
  const second = user_info.psmList[1]
  // The body claims another author; the answer must still name the user who is logged in.
  const create = json('POST', { billStateId: '0', createUser: '别人', details: [{ number: 1 }] })
  const { body } = await send('/api/pmproject/PmStartReport', {
    ...create,
    headers: { ...create.headers, currPsmId: second.psmId },
  })
  const created = body.data
  expect(created).toMatchObject({ version: '1', createUser: '周敏', createDpt: '锦华苑三标段项目部' })
  expect(created.billCode).toMatch(/^PSR\d{11}$/)
  expect(created.details[0].id).toMatch(/^\d{19}$/)

  // Only id and remark are sent, so the unchanged billCode shows that a PUT merges into the stored
  // row and does not replace it.
  const changed = await send('/api/pmproject/PmStartReport', json('PUT', { id: created.id, remark: '改' }))
  expect(changed.body.data).toMatchObject({ version: '2', remark: '改', billCode: created.billCode })
  // The entity is in lower case here on purpose of the check: paths must match whatever their
  // case.
  expect((await send(`/api/pmproject/pmstartreport/${created.id}`)).body.data.remark).toBe('改')

  await send('/api/pmproject/PmStartReport/ids', json('DELETE', [created.id]))
  const gone = { code: 1, msg: '数据不存在或已被删除', data: null }
  expect((await send(`/api/pmproject/PmStartReport/${created.id}`)).body).toEqual(gone)
  expect((await send('/api/pmproject/PmStartReport', json('PUT', { id: created.id }))).body).toEqual(gone)
})

test('faults hit the chosen requests, as often as told', async () => {
  const news = '/api/oa/OaNews/page?current='
  // The pattern has no /api prefix and asks for page 2, so page 1 passes, page 2 fails once and
  // then works again.
  backend.fault({ match: 'GET /oa/OaNews/page?*current=2*', times: 1, status: 500, msg: '服务繁忙' })
  expect((await send(`${news}1`)).status).toBe(200)
  expect(await send(`${news}2`)).toEqual({ status: 500, body: { code: 1, msg: '服务繁忙', data: null } })
  expect((await send(`${news}2`)).status).toBe(200)

  // The same faults can be set over HTTP. A dropped request gets no response at all, so fetch
  // itself rejects. The pattern covers only GET under /oa/, which leaves the DELETE below free to
  // clear it.
  await send('/dev/faults', json('POST', { match: 'GET /oa/*', drop: true }))
  await expect(send(`${news}1`)).rejects.toThrow('fetch failed')
  await send('/dev/faults', { method: 'DELETE' })
  expect((await send(`${news}1`)).status).toBe(200)
})

test('an uploaded file comes back byte for byte, under its own name', async () => {
  // As 31 is odd, the sequence runs through all 256 byte values, so any text decoding on the way
  // would show. 70,000 bytes also exceed 64 KiB.
  const bytes = Uint8Array.from({ length: 70_000 }, (_, i) => (i * 31) % 256)
  const form = new FormData()
  form.append('file', new Blob([bytes], { type: 'image/png' }), '现场 照片.png')
  const { data } = (await send('/api/admin/sys-file/upload', { method: 'POST', body: form })).body
  expect(data).toMatchObject({ original: '现场 照片.png', createUser: '周敏' })

  for (const base of ['', '/api']) {
    const response = await fetch(`${backend.url}${base}${data.url}?fullfilename=/x.png`)
    expect(response.headers.get('Content-Type')).toBe('image/png')
    expect(Buffer.from(await response.arrayBuffer()).equals(bytes)).toBe(true)
  }
  // The unknown id is left out of the answer and does not make the request fail.
  expect((await send('/api/admin/sys-file/getByIds', json('POST', [data.id, '404']))).body.data).toHaveLength(1)

  const previewOf = async (host: string) => {
    // The preview takes the file's full address in base64. With an empty host it is no complete
    // address, and the page reports a missing file.
    const url = Buffer.from(`${host}${data.url}?fullfilename=/${data.original}`).toString('base64')
    const query = new URLSearchParams({ url, watermarkTxt: '<b>' })
    return (await fetch(`${backend.url}/preview/onlinePreview?${query}`)).text()
  }
  const preview = await previewOf(backend.url)
  expect(preview).toContain(`<img src="${data.url}"`)
  // The watermark text must not reach the page as markup.
  expect(preview).not.toContain('<b>')
  expect(await previewOf('')).toContain('文件不存在')
})

test('a supplier sees neither the menus nor the staff of the firm', async () => {
  const supplier = (await login('hezhiping')).body.access_token
  const headers = { Authorization: `Bearer ${supplier}` }
  const menus = (await send('/api/admin/menu', { headers })).body.data
  expect(menus.map((menu: { name: string }) => menu.name)).toEqual(['项目', '供货', '合同与结算', '企业'])
  const staff = (await send('/api/admin/org/getOrgList?parentId=0&orgTypes=4&allLevelFlag=true', { headers })).body.data
  // The query asks for all levels from the root, yet the supplier's own entry is all that comes
  // back.
  expect(staff.map((member: { name: string }) => member.name)).toEqual(['何志平'])
})
