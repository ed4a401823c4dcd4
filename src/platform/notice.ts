import { phoneApp } from './phoneApp'

/** The first one asks whether the user wants any. */
async function browserNotice(title: string, body: string): Promise<void> {
  if (!('Notification' in globalThis)) return
  const answer =
    Notification.permission === 'default' ? await Notification.requestPermission() : Notification.permission
  const icon = document.querySelector<HTMLLinkElement>('link[rel=icon]')?.href
  if (answer === 'granted') void new Notification(title, { body, icon })
}

/** A notice of the system, for somebody who is not looking at the app. Some phones refuse it, which harms nothing else. */
export async function showNotice(title: string, body: string): Promise<void> {
  if (document.visibilityState === 'visible') return
  const phone = phoneApp()
  try {
    if (phone?.notify) phone.notify(title, body)
    else await browserNotice(title, body)
  } catch (error) {
    console.warn('notice refused', error)
  }
}
