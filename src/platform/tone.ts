import { phoneApp } from './phoneApp'

let player: HTMLAudioElement | undefined

/** Plays a short tone as loud as the phone's ringer allows. A tone that starts replaces the one still playing. */
export function audioPlay(source: string): void {
  const mode = phoneApp()?.ringerMode?.() ?? 'normal'
  if (mode === 'silent') return
  player ??= new Audio()
  player.src = source
  player.volume = mode === 'vibrate' ? 0.5 : 1
  // A browser refuses sound until the user has touched the page
  player.play().catch(() => {})
}
