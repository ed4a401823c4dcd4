export type SocialProvider = 'weixin' | 'qq'

interface SocialAccounts {
  /** lets the user log in there and answers his union id */
  login(provider: SocialProvider): Promise<string>
}

const NAMES = { weixin: '微信', qq: 'QQ' }

/** Only the phone app has social accounts. */
export async function socialAccount(provider: SocialProvider): Promise<string> {
  const accounts = (globalThis as { korvaneSocial?: SocialAccounts }).korvaneSocial
  if (!accounts) throw new Error(`当前环境不支持${NAMES[provider]}登录，请使用手机客户端`)
  return accounts.login(provider)
}
