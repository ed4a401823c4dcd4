/*
 * Mounts the calendar strip and the day table with a page provided to them and checks what ends up
 * in the DOM: which day is pressed after a switch to weeks, and where a booking of several days
 * lies on each of them.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { openPage, startPages, topPage } from '@/platform/pages'
import { pageKey } from '@/platform/usePage'
import CalendarStrip from './CalendarStrip.vue'
import DayTable from './DayTable.vue'

// Runs once on import, and in this order: the page opened here is the one that `topPage()` then
// provides to both components.
startPages({ tabs: [], find: async () => ({}), entered: () => {}, allowed: () => true })
openPage('/calendar')
const global = { provide: { [pageKey as symbol]: topPage() } }

it('shows the week of a day that was chosen beside its month', async () => {
  const calendar = mount(CalendarStrip, { props: { date: '2026-12-27' }, global })
  // Looked up anew at each call, so that the last check sees the element of the week and not one
  // kept from the month.
  const day = () => calendar.get('ol:not([inert]) [aria-label="2027年1月1日"]')
  await day().trigger('click')
  await calendar.setProps({ weekMode: true })
  expect(day().attributes('aria-pressed')).toBe('true')
})

it.each([
  ['2025-05-01', 14, 24],
  ['2025-05-02', 0, 24],
  ['2025-05-03', 0, 10],
])('what lasts from the first of May to the third takes of %s the hours from %i to %i', (day, from, to) => {
  // At 40 px an hour the first of May gives a top of 14 * 40 = 560px and a height of 10 * 40 =
  // 400px.
  const meetingList = [{ title: '培训', start: '2025-05-01 14:00:00', end: '2025-05-03 10:00:00' }]
  const table = mount(DayTable, { props: { day, meetingList, hourHeight: 40 }, global })
  const block = table.get<HTMLElement>('.booking')
  const { top, height } = block.element.style
  expect([top, height]).toEqual([`${from * 40}px`, `${(to - from) * 40}px`])
  expect(block.text()).toBe('培训 05-01 14:00 至 05-03 10:00')
})
