/*
 * Runs the delegation form against the test client, signed in as admin. The cases cover what a new
 * record starts with, the check of its period, the refusal to start without content, the actions
 * offered by state, and a stop that comes too late. Cases about existing records post one first
 * and open it by its id.
 */
import { afterEach, beforeAll, expect, it } from 'vitest'
import { post } from '@/api/client'
import { answer, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import { topPage } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { getUserInfo } from '@/store/who'
import { useClient } from '../../../../tests/client'
import bill from './bill'

const client = useClient()
beforeAll(() => signIn('admin'))
// The toast is shared between cases, so one left over would fail the next case that expects none.
afterEach(() => {
  closeForms()
  overlays.toast = ''
})

const path = '/admin/SysAgent'
const open = async (record: object, operateType = 'view') =>
  openForm(bill, path, { operateType, id: (await post<{ id: string }>(path, record)).id })

it('lends from the main post, whichever post its creator works in', async () => {
  const { psmList, mainPsmId } = getUserInfo()
  // Works in a post other than the main one, so that the two ids can be told apart; the signed-in
  // user needs at least two posts.
  useUserStore().SET_PSMID(psmList.find(({ psmId }) => psmId !== mainPsmId)!.psmId)
  const form = await openForm(bill, path)
  expect(form.at().post.psmId).not.toBe(mainPsmId)
  expect(form.dataForm.value).toMatchObject({ clientPsmId: mainPsmId, state: '1' })
})

const [NOON, EVENING] = ['2026-05-02 12:00:00', '2026-05-02 18:00:00']
const REFUSED = '结束时间不能早于开始时间'
// After the title come the fields set beforehand, the field changed, the value picked, the value
// kept and the toast.
it.each([
  ['a bare day begins at midnight', {}, 'startTime', '2026-05-02', '2026-05-02 00:00:00', ''],
  ['start and end may be equal', { endTime: NOON }, 'startTime', NOON, NOON, ''],
  ['a late start is emptied', { endTime: NOON }, 'startTime', EVENING, '', REFUSED],
  ['an early end is emptied', { startTime: EVENING }, 'endTime', NOON, '', REFUSED],
])('%s', async (_, before, key, picked, kept, said) => {
  const form = await openForm(bill, path)
  Object.assign(form.dataForm.value, before)
  form.setValue(key, picked)
  await form.settled()
  expect(form.dataForm.value).toMatchObject({ ...before, [key]: kept })
  expect(overlays.toast).toBe(said)
})

it('starts no approval while nothing is lent', async () => {
  const form = await openForm(bill, path)
  // Fills in everything required except detailList, so that it is the one error.
  Object.assign(form.dataForm.value, { agentPsmId: '7', agentPsmName: '何静', startTime: NOON, endTime: EVENING })
  expect(await form.start()).toEqual({ cancel: true })
  expect(Object.keys(form.errors.value)).toEqual(['detailList'])
  // The refusal has to come before anything is posted.
  expect(client.sent.filter(({ call }) => call.startsWith('POST'))).toEqual([])
})

// billStateId 0 is being edited, 1 is in process and 4 is completed; stopping also needs state 1,
// in force.
it.each([
  [{ billStateId: '0', state: '1' }, ['删除']],
  [{ billStateId: '1', state: '1' }, []],
  [{ billStateId: '4', state: '1' }, ['停用代理']],
  [{ billStateId: '4', state: '2' }, []],
])('%o offers %j', async (record, texts) => {
  const form = await open(record, 'edit')
  expect(form.actions.value.map(({ text }) => text)).toEqual(texts)
})

it('says why a delegation was not stopped, and stays', async () => {
  const form = await open({ billStateId: '4', state: '1' })
  const { id } = form.dataForm.value
  const page = topPage()
  // Stops the delegation behind the open form, which still holds state 1 and so still offers the
  // action.
  await post(`${path}/stopAgent`, [id])
  expect(await stored(path, id)).toMatchObject({ state: '2' })
  // The action waits for its confirmation, so the answer has to run beside it; awaiting the action
  // first would not end.
  await Promise.all([form.act('停用代理'), answer(true)])
  expect(overlays.toast).toBe('该代理已经停用')
  expect(topPage()).toBe(page)
})
