/*
 * Binds and releases the accounts of other services for the user who is logged in. The loaded user
 * data decides which of the two a tap means, and both ways load it again at the end, so that the
 * next tap is judged by what the server now holds.
 */
import { addbind, unbind } from '@/api/admin/social'
import { getCurrUserInfo } from '@/api/admin/user'
import { useLoaded } from '@/components/loaded/useLoaded'
import { modal, toast, whileStoring } from '@/platform/dialog'
import { socialAccount } from '@/platform/social'
import { reasonOf } from '@/router/tellUnanswered'

/**
 * The field `id` tells where the user data keeps the binding; `state` is sent when binding, `type`
 * when releasing. Thanks to `as const` each `id` stays a literal that can index that data.
 */
export const accounts = [
  { provider: 'qq', text: 'QQ授权登录', name: 'QQ', icon: 'i-smile', id: 'qqOpenid', state: 'QQ_APP', type: 'QQ' },
  {
    provider: 'weixin',
    text: '微信授权登录',
    name: '微信',
    icon: 'i-bubbles',
    id: 'wxOpenid',
    state: 'WX_APP',
    type: 'WX',
  },
] as const
type Account = (typeof accounts)[number]

/** The social accounts with which the user may log in too. */
export function useSocialBinding() {
  const ruleForm = useLoaded(getCurrUserInfo, undefined)

  async function bind({ provider, state }: Account): Promise<void> {
    // Declared outside, because only the authorisation belongs in the try: a failure of the
    // binding itself goes on to the caller.
    let code: string
    try {
      code = await socialAccount(provider)
    } catch (error) {
      return toast(reasonOf(error) || '授权没有完成')
    }
    await whileStoring('正在绑定...', addbind(state, code))
    await modal({ content: '社交账号绑定成功', showCancel: false })
    await ruleForm.retry()
  }

  async function release({ name, type }: Account): Promise<void> {
    if (!(await modal({ content: `此操作将解绑当前绑定的${name}, 是否继续?` }))) return
    const answer = await whileStoring('正在解绑...', unbind({ type }))
    if (answer?.code) toast(`解绑${name}成功!`)
    await ruleForm.retry()
  }

  const change = (account: Account): Promise<void> =>
    ruleForm.shown.value?.[account.id] ? release(account) : bind(account)

  return { ruleForm, change }
}
