/*
 * Puts the safety and the quality identification of hazards through one test: each list holds a
 * single risk type, and a draft starts approval only with hazards that are filled in.
 */
import { afterEach, beforeAll, expect, it } from 'vitest'
import { get, put } from '@/api/client'
import type { BillRecord } from '@/api/types'
import type { AnyBill } from '@/bill/define'
import { closeForms, openForm, signIn } from '@/bill/testForm'
import { useUserStore } from '@/store/user'
import quality from '@/views/qualityment/qualityHazards/bill'
import { useClient } from '../../../tests/client'
import safety from './safetyhazard/bill'

useClient()
beforeAll(() => signIn('zhaoyiming'))
afterEach(closeForms)

/**
 * Title, bill, address, the risk type of its records, and whether its draft opens editable.
 */
const kinds: [string, AnyBill, string, string, boolean][] = [
  ['safety', safety, '/safetyment/safetyhazard', '1', false],
  ['quality', quality, '/qualityment/qualityHazards', '0', true],
]
it.each(kinds)('a draft of %s goes into approval only with hazards', async (_, bill, path, riskType, edited) => {
  const { records } = await get<{ records: (BillRecord & { riskType: string })[] }>(`${bill.api}/page`, {
    size: 99,
    ...bill.list?.query,
  })
  expect(new Set(records.map((record) => String(record.riskType)))).toEqual(new Set([riskType]))

  const { id } = records.find(({ billStateId }) => billStateId === '0')!
  // The draft is made the signed-in user's own before it is opened.
  await put(bill.api, { id, createUserId: useUserStore().userInfo.id })
  const form = await openForm(bill, path, { operateType: 'edit', id })
  expect([form.editable.value, form.approves.value]).toEqual([edited, true])
  const hazards = form.linesOf('details')
  // No line and one blank line are refused alike; putting the original hazards back lets the same
  // form start.
  for (const none of [[], [{}]]) {
    form.changeLines('details', none)
    expect(await form.start()).toEqual({ cancel: true })
  }
  form.changeLines('details', hazards)
  expect(await form.start()).toMatchObject({ cancel: false })
})
