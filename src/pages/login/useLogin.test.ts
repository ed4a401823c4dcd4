/*
 * Plays out a race between two ways of logging in. The WeChat request starts first and is left
 * hanging, the login by password runs to its end, and only then does the code arrive. The late
 * code must change neither the page nor the user, and must not be sent to the server.
 */
import { beforeAll, expect, it, vi } from 'vitest'
import { inPage, signIn } from '@/bill/testForm'
import { topPage } from '@/platform/pages'
import { LOGIN } from '@/store/session'
import { useUserStore } from '@/store/user'
import { useClient } from '../../../tests/client'
import { useLogin } from './useLogin'

const client = useClient()
beforeAll(() => signIn('admin'))

it('does not follow an answer of WeChat that comes after a login by password', async () => {
  vi.stubEnv('VITE_SOCIAL_CLIENT', 'korvane-app:korvane-dev')
  // The promise below puts its resolve here, so the test decides when the code arrives.
  let answer = (_code: string) => {}
  vi.stubGlobal('korvaneHost', { socialLogin: () => new Promise<string>((resolve) => (answer = resolve)) })
  const { loginForm, login, socialLogin } = inPage(LOGIN, {}, useLogin)
  const social = socialLogin('weixin')
  Object.assign(loginForm, { username: 'zhoumin', password: 'zhoumin' })
  await login()
  const page = topPage()
  answer('weixin-7')
  // Without this wait the checks would run before socialLogin has compared the pages.
  await social
  expect(topPage()).toBe(page)
  expect(useUserStore().userInfo.username).toBe('zhoumin')
  expect(client.sent.filter(({ call }) => call.includes('/token/social'))).toEqual([])
})
