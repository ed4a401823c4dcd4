/*
 * Hands a social login to the phone app and, where that offers none, rejects with a message naming
 * the provider.
 */
import { phoneApp, type SocialProvider } from './phoneApp'

export type { SocialProvider }

const NAMES = { weixin: '微信', qq: 'QQ' }

/** Only the phone app has social accounts. */
export async function socialAccount(provider: SocialProvider): Promise<string> {
  const phone = phoneApp()
  if (!phone?.socialLogin) throw new Error(`当前环境不支持${NAMES[provider]}登录，请使用手机客户端`)
  return phone.socialLogin(provider)
}
