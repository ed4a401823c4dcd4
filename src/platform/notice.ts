/** A notice of the system, for somebody who is not looking at the app. The first one asks whether he wants any. */
export function showNotice(title: string, body: string): void {
  if (!('Notification' in globalThis) || document.visibilityState === 'visible') return
  const show = (): unknown => new Notification(title, { body, icon: '/favicon.svg' })
  if (Notification.permission === 'granted') show()
  else if (Notification.permission === 'default')
    void Notification.requestPermission().then((answer) => answer === 'granted' && show())
}
