import { expect, it } from 'vitest'
import { KEPT, openPage, resetTo, startPages, topPage } from './pages'

it('leaves nothing of what was typed to whoever uses the browser tab next', () => {
  startPages({ tabs: [], find: async () => ({}), entered: () => {}, allowed: () => true })
  resetTo('/first')
  openPage('/views/hr/salary/form')
  const mine = KEPT + topPage()!.id
  sessionStorage.setItem(mine, '{"salary":"12000"}')
  sessionStorage.setItem('other', 'stays')
  openPage('/pages/login/index')
  expect(sessionStorage.getItem(mine)).not.toBeNull()
  resetTo('/pages/login/index')
  expect({ ...sessionStorage }).toEqual({ other: 'stays' })
})
