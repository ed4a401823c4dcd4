/*
 * Checks what the supplier's pages make of notices, a dashboard setting, a meeting, a start date
 * and a chart written as text. The first three need a signed-in user, so those tests sign one in
 * before they call anything. The last two call plain functions with fixed input and compare the
 * whole result.
 */
import { expect, it } from 'vitest'
import type { SysHomeNotice } from '@/api/home'
import { signIn } from '@/bill/testForm'
import { topPage } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { rowsOf } from '@/views/oa/OaSchedule/agenda'
import { useClient } from '../../../tests/client'
import { openPortalNotice } from './feeds'
import { dashboardAddress } from './project/board'
import { fold, foldIn, foldOf } from './project/charts'
import { byTheme, daysFrom } from './work/desk'

const client = useClient()

// Type 4 keeps the id and opens for viewing, but the list's "index" turns into "form"; a path with
// another ending stays. Type 2 has no path and gets a fixed page.
it.each([
  ['4', '/oa/OaNotice/index', '/views/oa/OaNotice/form', { operateType: 'view' }],
  ['4', '/components/list/newDetails', '/components/list/newDetails', { operateType: 'view' }],
  ['2', '', '/components/list/information', { type: '2' }],
])('a notice of type %s with the path "%s" opens %s', async (type, path, opened, query) => {
  await signIn('hezhiping')
  const notice = { id: '1', type, path, sourceId: 'a&b#c%' } as SysHomeNotice
  openPortalNotice(notice, [notice], 0)
  expect([topPage()!.path, topPage()!.options]).toEqual([opened, { id: 'a&b#c%', ...query }])
})

it.each([
  ['https://bi.example.com/view/7', 'https://bi.example.com/view/7?accessToken=a%2Bb%26c'],
  ['https://bi.example.com/view?id=7', 'https://bi.example.com/view?id=7&accessToken=a%2Bb%26c'],
  ['', undefined],
])('the dashboard at "%s" gets the token encoded', async (setting, address) => {
  await signIn('hezhiping')
  // A raw "+" can be read as a space and a raw "&" would end the value, hence %2B and %26.
  useUserStore().access_token = 'a+b&c'
  expect(dashboardAddress(setting)).toBe(address)
})

it('the desk shows the theme of a meeting', async () => {
  await signIn('hezhiping')
  const data = [{ id: '1', type: '1', title: '月度协调会', start: '2026-03-02 09:00:00', end: '2026-03-02 10:00:00' }]
  client.backend.fault({ match: 'GET /oa/OaMetting/homepage*', code: 0, data })
  expect(byTheme(await rowsOf('2026-03-02')).at(-1)).toMatchObject({ name: '月度协调会' })
})

it('the days of the desk run into the next year', () => {
  // Day 0 is 20 December, so index 16 is 5 January and index 29, the last of 30, is 18 January.
  const days = daysFrom('2026-12-20')
  expect([days[16], days.at(-1)?.date]).toEqual([
    { date: '2027-01-05', label: '01月05日', day: '05', week: '周二' },
    '2027-01-18',
  ])
})

it('the chart of months comes through its address, and what is no chart stays empty', () => {
  const counts = { inContractNum: '3', settleContractNum: '2', newContractNum: '1' }
  const months = foldOf([{ makeDate: '2026-03', ...counts, amountAccount: '900', amountPaid: '700' }])
  expect(months.opinionData.map(({ data }) => data[0])).toEqual(['3', '2', '1', '900', '700'])
  expect(foldIn(JSON.stringify(months))).toEqual(months)
  // Absent text, broken JSON, JSON without an object and a list with a hole must all fold to an
  // empty chart, not throw.
  for (const text of [undefined, '{', 'null', '{"opinionData":[null]}']) expect(fold(foldIn(text)).empty).toBe(true)
  expect(foldIn('{"colorList":["#56DF64","url(//example.com)"]}').colorList).toEqual(['#56DF64'])
})
