import { phoneApp, type Position } from './phoneApp'

export type { Position }

const { PI, sin, cos, sqrt, abs } = Math
const EARTH_RADIUS = 6378245
const ECCENTRICITY_SQUARED = 0.006693421622965943

/** A browser reports satellite coordinates, which lie some hundred metres off on China's maps. */
export function toGcj02({ latitude, longitude }: Position): Position {
  if (longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271)
    return { latitude, longitude }
  const [x, y] = [longitude - 105, latitude - 35]
  const waves = (value: number, ...terms: [height: number, length: number][]): number =>
    terms.reduce((sum, [height, length]) => sum + (height * sin((value * PI) / length) * 2) / 3, 0)
  const ripple = waves(x, [20, 1 / 6], [20, 1 / 2])
  const north = -100 + 2 * x + 3 * y + 0.2 * y * y + 0.1 * x * y + 0.2 * sqrt(abs(x)) + ripple
  const east = 300 + x + 2 * y + 0.1 * x * x + 0.1 * x * y + 0.1 * sqrt(abs(x)) + ripple
  const angle = (latitude * PI) / 180
  const squash = 1 - ECCENTRICITY_SQUARED * sin(angle) ** 2
  const degreeNorth = (EARTH_RADIUS * (1 - ECCENTRICITY_SQUARED) * PI) / squash ** 1.5 / 180
  const degreeEast = (EARTH_RADIUS * cos(angle) * PI) / sqrt(squash) / 180
  return {
    latitude: latitude + (north + waves(y, [20, 1], [40, 3], [160, 12], [320, 30])) / degreeNorth,
    longitude: longitude + (east + waves(x, [20, 1], [40, 3], [150, 12], [300, 30])) / degreeEast,
  }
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
