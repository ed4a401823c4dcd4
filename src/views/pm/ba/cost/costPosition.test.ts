import { afterEach, beforeAll, expect, it } from 'vitest'
import { post } from '@/api/client'
import { closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { useClient } from '../../../../../tests/client'
import lock from '../PmBaCostLock/bill'
import predict from '../PmBaCostPredict/bill'
import unlock from '../PmBaCostUnlock/bill'

useClient()
beforeAll(() => signIn('wangxuemei'))
afterEach(closeForms)

it.each([
  ['lock', lock, { financeState: '1', businessState: '0' }, 'refused'],
  ['lock', lock, { financeState: '0', businessState: '1' }, 'saved'],
  ['unlock', unlock, { financeState: '1' }, 'refused'],
  ['forecast', predict, { financeState: '1' }, 'saved'],
])('a %s of a project with certain flags', async (_, bill, flags, outcome) => {
  const project = await post<{ id: string }>('/pmproject/PmProjectInfo', flags)
  const { id } = await post<{ id: string }>(bill.api, { billStateId: '0', billDate: '', projectId: project.id })
  const form = await openForm(bill, `/pm/ba/${bill.api.split('/').at(-1)}`, { operateType: 'edit', id })
  form.setValue('lockDate', '2026-05-01')
  expect(await form.saveData(false)).toBe(outcome)
})

it.each([
  ['an unlock keeps its empty date', unlock, /^$/],
  ['a lock gets the date of today', lock, /^\d{4}-\d\d-\d\d$/],
])('%s', async (_, bill, billDate) => {
  const { id } = await post<{ id: string }>(bill.api, { billStateId: '0', billDate: '' })
  const form = await openForm(bill, `/pm/ba/${bill.api.split('/').at(-1)}`, { operateType: 'edit', id })
  form.setValue('lockDate', '2026-05-01')
  await form.saveData(false)
  expect(await stored<{ billDate: string }>(bill.api, id)).toMatchObject({ billDate: expect.stringMatching(billDate) })
})

it('cannot be completed without a locked amount for every contract', async () => {
  const line = { contractName: '劳务', lockAmount: '5.00', lockAmountNotTax: 0 }
  const form = await openForm(lock, '/pm/ba/PmBaCostLock')
  form.setValue('lockDate', '2026-05-01')
  form.setValue('projectName', '项目')
  await form.dataFormValid()
  expect(Object.keys(form.errors.value)).toEqual(['directDetails'])
  form.changeLines('directDetails', [line, { ...line, lockAmount: '' }])
  expect(Object.keys(form.errors.value)).toEqual(['directDetails.1.lockAmount'])
  form.changeLines('directDetails', [line])
  expect(await form.dataFormValid()).toBe(true)
})
