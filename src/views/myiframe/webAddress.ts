import { useUserStore } from '@/store/user'
import { getCurrPsmInfo, getUserInfo } from '@/store/who'

/** Nothing for what is no page of the web, such as a script. */
export function readWebAddress(text = ''): URL | undefined {
  try {
    const url = new URL(text)
    return /^https?:$/.test(url.protocol) ? url : undefined
  } catch {
    return undefined
  }
}

/** Tells the page who the user is. Where an address leads to a place within the page ("#/board"), that place is told. */
export function withIdentity(address: URL): URL {
  const post = getCurrPsmInfo()
  const identity = new URLSearchParams({
    accessToken: useUserStore().access_token,
    tenantId: getUserInfo().tenantId || '-1',
    ognFullId: post?.ognFullId ?? '-1',
    currPsmId: post?.psmId ?? '-1',
  })
  const url = new URL(address)
  const part = url.hash.startsWith('#/') ? 'hash' : 'search'
  url[part] += (url[part].includes('?') ? '&' : '?') + identity
  return url
}
