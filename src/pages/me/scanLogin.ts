import { scanned } from '@/api/login'
import { toast, whileLoading } from '@/platform/dialog'
import { scanCode } from '@/platform/scan'

/** The web client's code is an address that names its token, or the token alone. */
export function tokenIn(code: string): string {
  const pair = /[?&](qrcodeToken=[^&#]+)/.exec(code)?.[1]
  return new URLSearchParams(pair).get('qrcodeToken') ?? code
}

/** Scans the code that the web client shows, and answers its token when the server knows it. */
export async function scanLogin(): Promise<string | undefined> {
  const code = await scanCode()
  if (code === '') toast('没有识别到二维码，请重试')
  if (!code) return undefined
  const qrcodeToken = tokenIn(code)
  if ((await whileLoading('正在加载...', scanned({ qrcodeToken }))) === 0) return qrcodeToken
  toast('系统错误，稍后再试')
  return undefined
}
