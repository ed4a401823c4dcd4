/*
 * Checks which headers a request carries and what becomes of each kind of answer. Every test
 * starts with a new store, an empty toast and an empty list of sent calls, so client.sent[0] is
 * the first call of the test itself. signIn fills the store from one login answer that the tests
 * share.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { MenuNode, PsmInfo, TokenAnswer } from '@/api/types'
import { uploadFile } from '@/api/admin/file'
import { loginByUsername } from '@/api/login'
import { Config } from '@/config'
import { overlays } from '@/platform/dialog'
import { writeRecord } from '@/platform/storage'
import { useUserStore, type CurrentMenu } from '@/store/user'
import { useClient } from '../../tests/client'
import request from './axios'

const client = useClient()
let answer: TokenAnswer

beforeEach(async () => {
  setActivePinia(createPinia())
  overlays.toast = ''
  // As a portal on the same origin leaves it
  writeRecord('platform', { platform: 'app_supplier' })
  answer ??= await loginByUsername('admin', 'admin', '', 'blockPuzzle')
  client.sent.length = 0
})

/**
 * Gives the user one post, '7', which is also the main one, and one menu, '5'; the header tests
 * below expect these ids.
 */
function signIn(): ReturnType<typeof useUserStore> {
  const user = useUserStore()
  user.CLEAR_LOGIN()
  const main = { ...answer.user_info.psmList[0], psmId: '7' } as PsmInfo
  user.SET_LOGIN({ ...answer, user_info: { ...answer.user_info, mainPsmId: '7', psmList: [main] } })
  user.menuAll = [{ id: '5', path: '/hr/HrPersonDeparture/index' } as MenuNode]
  return user
}

const url = '/admin/user/getCurrUserInfo'

// Without a token headersOf sets the form content type instead. With no current menu the id is -1,
// and an undefined post is dropped from the headers.
it('sends before a login neither token nor platform', async () => {
  await expect(request({ url, method: 'get' })).rejects.toThrow()
  const { headers } = client.sent[0]!
  expect(headers).toEqual({ 'Content-Type': 'application/x-www-form-urlencoded', currMenuId: '-1' })
})

// A chosen post '12' goes before the main post '7', and a menu is found by path or else by
// routePath. A path outside menuAll yields no id, so currMenuId is left out instead of being -1.
it.each<[string, CurrentMenu | undefined, string, object]>([
  ['no menu', undefined, '', { currMenuId: '-1', currPsmId: '7' }],
  ['a menu and a chosen post', { path: '/hr/HrPersonDeparture/index' }, '12', { currMenuId: '5', currPsmId: '12' }],
  ['a task', { routePath: '/hr/HrPersonDeparture/index' }, '', { currMenuId: '5', currPsmId: '7' }],
  ["somebody else's menu", { path: '/hr/other/index' }, '', { currPsmId: '7' }],
])('says who works where: %s', async (_, menu, psmId, expected) => {
  const user = signIn()
  if (menu) user.SET_MENU(menu)
  if (psmId) user.SET_PSMID(psmId)
  await request({ url, method: 'get' })
  const Authorization = `Bearer ${answer.access_token}`
  // The platform is app_saas in spite of the app_supplier record written before each test.
  expect(client.sent[0]!.headers).toEqual({ Authorization, platform: 'app_saas', ...expected })
})

it('works for a user without any post', async () => {
  const user = signIn()
  user.SET_USER_INFO({ ...user.userInfo, psmList: null })
  await request({ url, method: 'get' })
  expect(client.sent[0]!.headers).not.toHaveProperty('currPsmId')
})

it.each([
  [{ mainPost: true }, '7'],
  [{}, '12'],
])('sends a file with %j under the post %s, and under no menu', async (options, currPsmId) => {
  signIn().SET_PSMID('12')
  // The upload's headers are read from XMLHttpRequest itself; whether the upload succeeds does not
  // matter here.
  const header = vi.spyOn(XMLHttpRequest.prototype, 'setRequestHeader')
  await uploadFile(new Blob(['x']), 'a.txt', options).catch(() => {})
  expect(Object.fromEntries(header.mock.calls)).toEqual({
    Authorization: `Bearer ${answer.access_token}`,
    platform: 'app_saas',
    currPsmId,
  })
  header.mockRestore()
})

it('asks for a token without the one that it holds', async () => {
  signIn()
  await loginByUsername('a b', 'c&d', '', 'blockPuzzle').catch(() => {})
  const { call, headers } = client.sent[0]!
  // The exact text also shows that neither the name nor the password gets into the address.
  expect(call).toBe('POST /api/auth/oauth/token?randomStr=blockPuzzle&code=&grant_type=password')
  expect(headers.Authorization).toBe(`Basic ${btoa('korvane-app:korvane-dev')}`)
})

it("takes a guest network's page neither for a token nor for a stored file", async () => {
  signIn()
  client.backend.fault({ match: 'POST *', page: true })
  await expect(loginByUsername('admin', 'admin', '', 'blockPuzzle')).rejects.toMatchObject({ status: 0 })
  await expect(uploadFile(new Blob(['x']), 'a.txt')).rejects.toMatchObject({ status: 0 })
})

const FIXED = '服务暂时不可用，请稍后重试'
// Code 0 is a success only with status 200; under 500 it fails. ERR_1001 ends in the general
// expiry text, while ERR_LOCKED is translated through errorCodes. A dropped line and a foreign
// page both give status 0 and no toast.
it.each([
  [{ status: 200, code: 0 }, undefined, ''],
  [{ status: 200, code: 1, msg: '单据已提交' }, 200, '单据已提交'],
  [{ status: 500, code: 0, msg: '内部错误' }, 500, '内部错误'],
  [{ status: 502 }, 502, FIXED],
  [{ status: 401, msg: 'ERR_1001' }, 401, '登录已过期，请重新登录'],
  [{ status: 401, msg: 'ERR_LOCKED' }, 401, '账号已锁定'],
  [{ drop: true }, 0, ''],
  [{ page: true }, 0, ''],
])('takes the answer %j as failure %j and shows "%s"', async (fault, status, shown) => {
  signIn()
  Config.config({ errorCodes: { ERR_LOCKED: '账号已锁定' } })
  client.backend.fault({ match: 'GET *', ...fault })
  const outcome = request({ url, method: 'get' })
  if (status === undefined) expect((await outcome).statusCode).toBe(200)
  else await expect(outcome).rejects.toMatchObject({ status })
  expect(overlays.toast).toBe(shown)
})
