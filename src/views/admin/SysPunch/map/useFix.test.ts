/*
 * Checks that the settings open only if location is still off once the prompt is answered.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { overlays } from '@/platform/dialog'
import { checkLocationService } from './useFix'

afterEach(() => void vi.unstubAllGlobals())

// The first array holds successive isOff answers: [true, false] prompts, then finds the service
// on.
it.each([
  ['is on', [false], [], []],
  ['stays off', [true, true], ['请打开定位服务功能'], [['location']]],
  ['was switched on meanwhile', [true, false], ['请打开定位服务功能'], []],
])('a location service that %s', async (_, off, asked, opened) => {
  const openSettings = vi.fn()
  vi.stubGlobal('korvaneHost', { openSettings, location: { isOff: () => off.shift() } })
  // Not awaited yet, since it stays pending until the prompt is answered below.
  const checked = checkLocationService()
  expect(overlays.modals.map(({ content }) => content)).toEqual(asked)
  overlays.modals[0]?.answer(true)
  await checked
  expect(openSettings.mock.calls).toEqual(opened)
})
