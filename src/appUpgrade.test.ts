/*
 * Runs `checkForUpdate` against a stubbed phone host at version 1.0.0 while the mocked server
 * offers 1.0.1. The check stops at its dialog, so the tests wait for that in `overlays.modals`,
 * then inspect or answer it.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { getNewData, type AppVersionManagement } from '@/api/customer/appVersion'
import { overlays } from '@/platform/dialog'
import { checkForUpdate } from './appUpgrade'

vi.mock('@/api/customer/appVersion', () => ({ getNewData: vi.fn() }))

/**
 * The iPad and the Mac send the same user agent; only the touch points tell them apart.
 */
const devices = {
  android: { userAgent: 'Android 14; Mobile', maxTouchPoints: 5 },
  iPad: { userAgent: 'Macintosh; Intel Mac OS X', maxTouchPoints: 5 },
  mac: { userAgent: 'Macintosh; Intel Mac OS X', maxTouchPoints: 0 },
}

/**
 * Hands back the promise as `done` without waiting for it, since it settles only after the dialog
 * is answered.
 */
function check(device: keyof typeof devices, upgradeType: AppVersionManagement['upgradeType']) {
  const quit = vi.fn()
  vi.stubEnv('VITE_APP_ID', 'korvane')
  vi.stubGlobal('navigator', { ...devices[device], clipboard: { writeText: async () => {} } })
  vi.stubGlobal('korvaneHost', { version: '1.0.0', quit })
  vi.mocked(getNewData).mockResolvedValue({ versionNumber: '1.0.1', detail: '/a', upgradeType } as AppVersionManagement)
  return { quit, done: checkForUpdate() }
}
afterEach(() => {
  // A dialog left unanswered would otherwise be found by the next test's `waitUntil`.
  overlays.modals = []
  vi.clearAllMocks()
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
})

it.each([
  [0, true],
  ['', true],
  [null, false],
  ['1', false],
])('on Android the type %j forces the upgrade: %s', async (type, forced) => {
  check('android', type)
  expect((await vi.waitUntil(() => overlays.modals[0])).showCancel).toBe(!forced)
})

// An empty type forces on Android but not here.
it.each([
  ['0', 1],
  ['', 0],
  [null, 0],
])('on an iPad that calls itself a Mac the type %j quits the app %i times', async (type, times) => {
  const { quit, done } = check('iPad', type)
  ;(await vi.waitUntil(() => overlays.modals[0])).answer(true)
  // The app quits only after the link is copied, so the count is right once `done` has settled.
  await done
  expect(getNewData).toHaveBeenCalledWith('1', 'korvane')
  expect(quit).toHaveBeenCalledTimes(times)
})

it('a desktop looks for no release', async () => {
  await check('mac', 0).done
  expect(getNewData).not.toHaveBeenCalled()
})
