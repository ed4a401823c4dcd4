import { setting } from '@/config'
import { http } from '@/platform/http'
import type { Position } from '@/platform/position'

export interface Place extends Position {
  id: string
  name: string
  address: string
}

/** The map service is not the business back end: it gets no token, and its addresses are settings with {blanks}. */
async function ask<T>(template: string, values: Record<string, number>): Promise<T> {
  const url = template.replace(/\{(\w+)\}/g, (blank, name: string) => String(values[name] ?? blank))
  const { statusCode, data } = await http<T>({ url, method: 'get' })
  if (statusCode !== 200 || typeof data !== 'object') throw new Error(`map service: ${statusCode}`)
  return data
}

export const tilesUrl = (): string => setting('VITE_MAP_TILES_URL')

export const addressOf = async ({ latitude, longitude }: Position): Promise<string> =>
  (await ask<{ address?: string }>(setting('VITE_MAP_ADDRESS_URL'), { latitude, longitude })).address ?? ''

/** `radius` in metres, `page` from 1. */
export const placesNear = ({ latitude, longitude }: Position, radius: number, page: number) =>
  ask<{ records: Place[]; total: number }>(setting('VITE_MAP_PLACES_URL'), { latitude, longitude, radius, page })
