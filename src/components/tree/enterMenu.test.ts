/*
 * Checks under which post enterMenu opens a menu, against the test client's back end. Before each
 * test a fresh store is logged in, and `holding` then replaces the user's posts, with "elsewhere"
 * as the main one. The tests read the outcome from the store, and from the requests that the
 * client recorded.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import { useClient } from '../../../tests/client'
import { loginByUsername } from '@/api/login'
import type { MenuNode, PsmInfo } from '@/api/types'
import { overlays } from '@/platform/dialog'
import { useUserStore } from '@/store/user'
import { enterMenu } from './enterMenu'

const client = useClient()
const menu: MenuNode = { id: '7', name: '开工报告', path: '/pm/report/index', type: '0' }
let own: PsmInfo

beforeEach(async () => {
  setActivePinia(createPinia())
  useUserStore().CLEAR_LOGIN()
  useUserStore().SET_LOGIN(await loginByUsername('zhoumin', 'zhoumin', '', 'blockPuzzle'))
  own = useUserStore().userInfo.psmList[1]!
})

/** The back end lets her use every menu under her own two posts. */
const holding = (...psmList: PsmInfo[]) =>
  useUserStore().SET_USER_INFO({ ...useUserStore().userInfo, psmList, mainPsmId: 'elsewhere' })
/**
 * A copy of a real post under an id that the back end does not list for the menu.
 */
const elsewhere = () => ({ ...own, psmId: 'elsewhere' })

test('a menu is used under the first post that may use it, and no other can be tapped before', async () => {
  holding(elsewhere(), own)
  const entering = enterMenu(menu)
  // Looked at before anything is awaited: the mask has to be up as soon as the call returns its
  // promise.
  expect(overlays.loading).toMatchObject([{ masks: true }])
  expect(await entering).toBe(true)
  expect([useUserStore().psmId, useUserStore().currentMenu?.id]).toEqual([own.psmId, menu.id])
})

test('without such a post nothing changes', async () => {
  holding(elsewhere())
  expect(await enterMenu(menu)).toBe(false)
  expect([useUserStore().psmId, useUserStore().currentMenu]).toEqual(['', undefined])
})

test('an agent works under his main post, and the server is not asked', async () => {
  holding(own, elsewhere())
  // An empty object is enough, as enterMenu only asks whether there is an agentInfo.
  useUserStore().agentInfo = {}
  // Drops the requests of the login, which would otherwise be counted below.
  client.sent.length = 0
  expect(await enterMenu(menu)).toBe(true)
  expect(useUserStore().psmId).toBe('elsewhere')
  expect(client.sent).toEqual([])
})
