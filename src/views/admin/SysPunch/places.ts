/*
 * Takes the punch place's name and map points from the build's environment, with fallbacks for the
 * name and the map's start.
 */
import type { Position } from '@/platform/position'

/**
 * '23.1,113.3' gives latitude 23.1 and longitude 113.3; a missing half is NaN, which spoils the
 * sum and yields undefined.
 */
function pointOf(text = ''): Position | undefined {
  const [latitude = NaN, longitude = NaN] = text.split(',').map(Number.parseFloat)
  return Number.isFinite(latitude + longitude) ? { latitude, longitude } : undefined
}

export const placeName = import.meta.env.VITE_PUNCH_PLACE_NAME || '公司办公地点'
export const samplePoint = pointOf(import.meta.env.VITE_PUNCH_SAMPLE_POINT)
/** Where a map stands until the position is known. */
export const mapStart = pointOf(import.meta.env.VITE_MAP_START) ?? { latitude: 23.099994, longitude: 113.32452 }
