/*
 * Runs installUpdate against a stubbed phone app whose download and install follow the fate named
 * in each row, then compares the result, the calls to the installer, the progress seen and the
 * toast.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { overlays } from './dialog'
import type { PhoneApp } from './phoneApp'
import { installUpdate } from './update'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['arrives', true, ''],
  ['is stopped', false, ''],
  ['breaks off', false, '下载失败，请稍后重试'],
  ['is refused by the installer', true, '安装失败，请检查下载链接'],
])('a package that %s', async (fate, handedOver, said) => {
  overlays.toast = ''
  const install = vi.fn(() => (fate === 'arrives' ? Promise.resolve() : Promise.reject(new Error('signature'))))
  const download: NonNullable<PhoneApp['update']>['download'] = async (_address, onProgress) => {
    onProgress(40)
    shown = overlays.modals[0]?.percent
    // The download still returns its path after the stop, so this row gives false only because
    // installUpdate looks at the aborted signal before it looks at the path.
    if (fate === 'is stopped') overlays.modals[0]?.answer(false)
    if (fate === 'breaks off') throw new Error('line lost')
    return '/data/app.apk'
  }
  let shown: number | undefined
  vi.stubGlobal('korvaneHost', { version: '1.0.0', update: { download, install } } satisfies PhoneApp)

  expect(await installUpdate('https://example.com/app.apk', '版本更新', false)).toBe(handedOver)
  expect(install.mock.calls).toEqual(handedOver ? [['/data/app.apk']] : [])
  expect([shown, overlays.modals, overlays.toast]).toEqual([40, [], said])
})
