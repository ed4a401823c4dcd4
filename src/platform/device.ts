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
  if (navigator.clipboard) return navigator.clipboard.writeText(text)
  const area = document.createElement('textarea')
  area.value = text
  document.body.append(area)
  area.select()
  const copied = document.execCommand('copy')
  area.remove()
  if (!copied) throw new Error('copy refused')
}

/** Outside the app, and only where a browser belongs: nothing but web addresses. */
export function openBrowser(address: string): boolean {
  if (!/^https?:\/\//i.test(address)) return false
  window.open(address, '_blank', 'noopener')
  return true
}
