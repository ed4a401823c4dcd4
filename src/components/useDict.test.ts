/*
 * Checks that useDict recovers from one failed request: one test drops the answer, the other has
 * the back end refuse. Both wait until entries arrive.
 */
import { beforeAll, expect, it, vi } from 'vitest'
import { inPage, signIn } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import { goBack, openPage } from '@/platform/pages'
import { useClient } from '../../tests/client'
import { useDict } from './useDict'

const client = useClient()
const match = 'GET /admin/dict/type/report_date_unit'
const asked = () => client.sent.filter(({ call }) => call.includes('report_date_unit')).length
const open = () => inPage('/views/activiti/waitTask', {}, () => useDict('report_date_unit'))

beforeAll(() => signIn('zhoumin'))

it('a dictionary whose answer got lost is asked for again', async () => {
  client.backend.fault({ match, times: 1, drop: true })
  const items = open()
  await vi.waitUntil(() => items.value.length, 30_000)
  // One request for the dropped answer and one for the repeat.
  expect(asked()).toBe(2)
})

it('one that was refused is asked for again when the page comes into view', async () => {
  client.backend.fault({ match, times: 1, code: 1, msg: '请稍后' })
  const items = open()
  await vi.waitUntil(() => overlays.toast.includes('请稍后'))
  // Leaving and coming back fires the page's show hook, on which useDict asks again.
  openPage('/views/other')
  await goBack()
  await vi.waitUntil(() => items.value.length)
})
