import gcoord from 'gcoord'
import { phoneApp, type Position } from './phoneApp'

export type { Position }

/** A browser reports satellite coordinates, which lie some hundred metres off on China's maps. */
export function toGcj02(fix: Position): Position {
  const [longitude, latitude] = gcoord.transform([fix.longitude, fix.latitude], gcoord.WGS84, gcoord.GCJ02)
  return { latitude, longitude }
}

const FAILURES: Record<number, string> = { 1: '没有定位权限，请在设置中允许定位', 3: '定位超时，请重试' }

/** One fix of high accuracy. Rejects with a sentence for the user. */
export function getPosition(): Promise<Position> {
  const native = phoneApp()?.location
  if (native) return native.position()
  return new Promise((resolve, reject) => {
    if (!navigator.geolocation) return reject(new Error('当前环境不支持定位'))
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(toGcj02(coords)),
      ({ code }) => reject(new Error(FAILURES[code] ?? '无法获取当前位置')),
      { enableHighAccuracy: true, timeout: 15_000 },
    )
  })
}

/** The user has to switch the location service on first. A browser asks by itself, and has no settings to open. */
export const isLocationOff = (): boolean => phoneApp()?.location?.isOff() ?? false

export const openLocationSettings = (): void => phoneApp()?.openSettings?.('location')
