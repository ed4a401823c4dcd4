/*
 * Follows a person from unproven to proven by way of one row per user. The auth route finds or
 * adds that row and hands out an address that contains its id; the page at this address posts back
 * to itself, and the post marks the row as proven. A later call of the auth route sees the new
 * status and gives no address.
 */
import type { Context } from '../../core/context'
import { Answer, Failure, record, text } from '../../core/http'
import { day, idOf } from '../../core/store'

/**
 * The body is inserted as it stands, so it has to be finished markup; the callers here pass fixed
 * texts.
 */
const pageOf = (body: string) =>
  new Answer(
    `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>实名认证</title>
<style>
  body { margin: 0; padding: 48px 24px; background: #fff; font: 16px/1.6 system-ui, sans-serif; text-align: center }
  button { width: 100%; height: 44px; border: 0; border-radius: 8px; background: #1f62c9; color: #fff; font: inherit }
</style>
${body}
</html>`,
    { 'Content-Type': 'text/html; charset=utf-8' },
  )

/** The signature service's knowledge of who is who, and its own page on which a person proves it. */
export function installIdentity({ route, table }: Context): void {
  const states = () => table('/esign/EsignPsnAuth')
  const stateOf = (userId: string) => states().find((state) => state.userId === userId)

  route('GET /esign/EsignPsnAuth/getByUserId', ({ query }) => stateOf(text(query.userId)))

  route('POST /esign/EsignPsnAuth/auth', ({ body, user, headers }) => {
    // The three values must be present but are not stored.
    const { name, idNumber, mobile } = record(body)
    if (!user || !name || !idNumber || !mobile) throw new Failure('姓名、身份证号和手机号不能为空')
    // Reusing the row keeps its id, so asking twice leads to the same address.
    const state = stateOf(user.userId) ?? states().add({ userId: user.userId, realnameStatus: '0' })
    if (state.realnameStatus === '1') return { realnameFlag: '0' }
    // The host is taken from the request, so the link leads back to the name under which the
    // caller reached the server.
    return { realnameFlag: '1', authUrl: `http://${headers.host}/api/site/identity/${state.id}` }
  })

  // The form has no action, so the browser posts to the page's own address and the id is kept for
  // the route below.
  route(
    'GET /site/identity/:id',
    () =>
      pageOf(
        '<h2>个人实名认证</h2><p>这是开发环境的认证页面。</p><form method="post"><button>同意并认证</button></form>',
      ),
    { open: true },
  )
  route(
    'POST /site/identity/:id',
    ({ params }) => {
      const state = states().get(params.id)
      if (!state) return pageOf('<h2>认证链接已失效</h2>')
      const period = { effectiveTime: `${day()} 00:00:00`, expireTime: `${day(365)} 23:59:59` }
      // The old row is spread first, so period and status replace its values. Posting again sets a
      // new period from the current day.
      states().put({ ...state, ...period, realnameStatus: '1', orgId: idOf('signing organisation') })
      return pageOf('<h2>认证成功</h2><p>请返回个人信息页面。</p>')
    },
    { open: true },
  )
}
