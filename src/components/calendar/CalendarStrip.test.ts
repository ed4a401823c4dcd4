/*
 * Checks that a day of the next month, clicked in the month view, is still in view and pressed
 * once the calendar switches to weeks.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { openPage, startPages, topPage } from '@/platform/pages'
import { pageKey } from '@/platform/usePage'
import CalendarStrip from './CalendarStrip.vue'

startPages({ tabs: [], find: async () => ({}), entered: () => {}, allowed: () => true })

it('shows the week of a day that was chosen beside its month', async () => {
  openPage('/calendar')
  const calendar = mount(CalendarStrip, {
    props: { date: '2026-12-27' },
    global: { provide: { [pageKey as symbol]: topPage() } },
  })
  // 27 December 2026 is a Sunday that ends its own week, so 1 January is found only if the
  // calendar moves on.
  const day = () => calendar.get('ol:not([inert]) [aria-label="2027年1月1日"]')
  await day().trigger('click')
  await calendar.setProps({ weekMode: true })
  expect(day().attributes('aria-pressed')).toBe('true')
})
