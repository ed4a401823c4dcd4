/*
 * Fetches the outlines of the country and the map library side by side, registers the outlines and
 * answers the properties of their features. Callers share one promise, so the request runs once
 * however many maps ask.
 */
import { setting } from '@/config'
import { http } from '@/platform/http'
import type { Outlines } from './library'
import type { District } from './projectMap'

const isOutlines = (body: unknown): body is Outlines =>
  typeof body === 'object' &&
  body !== null &&
  'features' in body &&
  Array.isArray(body.features) &&
  body.features.length > 0

async function load(): Promise<District[]> {
  const url = setting('VITE_MAP_OUTLINES_URL')
  // When either part fails both names are undefined, so that failure and an unusable body end in
  // the same message.
  const [answer, library] = await Promise.all([http({ url, method: 'get' }), import('./library')]).catch(() => [])
  if (!library || !isOutlines(answer?.data)) throw new Error('地图暂时无法显示，请稍后重试')
  library.registerCountry(answer.data)
  const features: { properties: District }[] = answer.data.features
  return features.map(({ properties }) => properties)
}

let loading: Promise<District[]> | undefined

/** Makes the country known to the chart library, once for all maps, and answers its provinces. */
export const loadCountry = (): Promise<District[]> =>
  (loading ??= load().catch((error: unknown) => {
    // A kept rejection would fail all later calls; cleared, the next one tries again.
    loading = undefined
    throw error
  }))
