/*
 * Drives the real page stack and reads sessionStorage under a page's id, to show when kept state
 * is written and when it is wiped.
 */
import { mount } from '@vue/test-utils'
import { beforeAll, expect, it } from 'vitest'
import { nextTick, ref } from 'vue'
import { keepThroughReload } from './keepThroughReload'
import { backPage, KEPT, openPage, resetTo, startPages, topPage } from './pages'
import { pageKey } from './usePage'

beforeAll(() => void startPages({ tabs: [], find: async () => ({}), entered: () => {}, allowed: () => true }))

it('keeps also the photo that arrives while the next one is taken', async () => {
  resetTo('/first')
  openPage('/form')
  const page = topPage()!
  const photos = ref(['a'])
  const setup = () => (keepThroughReload(() => photos.value), () => null)
  mount({ setup }, { global: { provide: { [pageKey as symbol]: page } } })
  const arrives = async (photo: string) => {
    photos.value.push(photo)
    await nextTick()
    return sessionStorage.getItem(KEPT + page.id)
  }
  // Covering the form runs its hide hooks, which start the effect that writes at each change.
  openPage('/camera')
  expect(await arrives('b')).toBe('["a","b"]')
  backPage()
  // The form is on top again, so the effect has stopped and `c` is not written.
  expect(await arrives('c')).toBe('["a","b"]')
})

it('leaves nothing of what was typed to whoever uses the browser tab next', () => {
  resetTo('/first')
  openPage('/views/hr/salary/form')
  const mine = KEPT + topPage()!.id
  sessionStorage.setItem(mine, '{"salary":"12000"}')
  sessionStorage.setItem('other', 'stays')
  openPage('/pages/login/index')
  // Opening a page only covers the form; `resetTo` removes the names that begin with `KEPT`.
  expect(sessionStorage.getItem(mine)).not.toBeNull()
  resetTo('/pages/login/index')
  expect({ ...sessionStorage }).toEqual({ other: 'stays' })
})
