interface SystemInfo {
  osName: 'ios' | 'android'
  deviceType: 'phone' | 'pad'
  /** false for a desktop */
  handheld: boolean
  windowWidth: number
  windowHeight: number
}

/** A desktop browser counts as an Android phone: the chat's phone records are the only ones with local ids. */
export function systemInfo(): SystemInfo {
  const agent = navigator.userAgent
  // An iPad may call itself a Mac, which has no touch screen
  const iPad = /iPad/.test(agent) || (/Macintosh/.test(agent) && navigator.maxTouchPoints > 1)
  const ios = iPad || /iPhone|iPod/.test(agent)
  const pad = iPad || (/Android/.test(agent) && !/Mobile/.test(agent))
  return {
    osName: ios ? 'ios' : 'android',
    deviceType: pad ? 'pad' : 'phone',
    handheld: ios || /Android/.test(agent),
    windowWidth: window.innerWidth,
    windowHeight: window.innerHeight,
  }
}

export function onNetworkChange(handler: (connected: boolean) => void): void {
  window.addEventListener('online', () => handler(true))
  window.addEventListener('offline', () => handler(false))
}

export function onAppVisible(handler: (visible: boolean) => void): void {
  document.addEventListener('visibilitychange', () => handler(document.visibilityState === 'visible'))
}

/** When the display enters or leaves full screen; the answer stops listening. */
export function listenfullscreen(handler: () => void): () => void {
  document.addEventListener('fullscreenchange', handler)
  return () => document.removeEventListener('fullscreenchange', handler)
}

export const vibrate = (): void => {
  navigator.vibrate?.(15)
}

export async function copyText(text: string): Promise<void> {
  try {
    return await navigator.clipboard.writeText(text)
  } catch {
    // Only secure pages have it, and many a web view refuses it all the same
  }
  const area = document.createElement('textarea')
  area.value = text
  document.body.append(area)
  area.select()
  const copied = document.execCommand('copy')
  area.remove()
  if (!copied) throw new Error('copy refused')
}

/** The phone follows such a link by itself, and the page stays. */
export const opensAnotherApp = (link: HTMLAnchorElement): boolean => /^(mailto|tel):$/.test(link.protocol)

/** Outside the app, and only where a browser belongs: nothing but web addresses. */
export function openBrowser(address: string): boolean {
  if (!/^https?:\/\//i.test(address)) return false
  window.open(address, '_blank', 'noopener')
  return true
}

/**
 * After a failed download: a host without CORS headers hands its files to a browser, but to no page. Long after the
 * user's tap the browser would open nothing, and not say so.
 */
export const leaveToBrowser = (address: string, error: unknown): boolean =>
  error instanceof TypeError && navigator.onLine && navigator.userActivation?.isActive !== false && openBrowser(address)

/** For desks: a bare window over the middle of this one. */
export function openWindow(url: string, title: string, width: number, height: number): void {
  const left = Math.round(screenX + (outerWidth - width) / 2)
  const top = Math.round(screenY + (outerHeight - height) / 2)
  const bare = 'toolbar=no,location=no,directories=no,status=no,menubar=no,scrollbars=no,resizable=yes'
  window.open(url, title, `${bare},width=${width},height=${height},left=${left},top=${top}`)
}
