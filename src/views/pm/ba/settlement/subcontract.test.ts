/*
 * Tests the subcontract settlement as the supplier sees it, on a backend that keeps what is stored
 * between calls. `open` looks up a settlement that is open on his side, changes it through the API
 * and then opens the form on it. The tests check the question about the limit, the limit of single
 * works, and that completing his side leaves the firm's state alone.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { get, put } from '@/api/client'
import type { BillRecord, PageResult } from '@/api/types'
import { answer, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import supplierSide from '@/views/supplier/PmBaSubcontractSettle/bill'
import { useClient } from '../../../../../tests/client'

// Vitest lifts this above the imports, so the bills already load as part of the supplier's app.
vi.mock('@/config', async (original) => ({ ...(await original<object>()), platform: 'app_supplier' }))

const client = useClient()
const { api } = supplierSide
const puts = () => client.sent.filter(({ call }) => call.startsWith('PUT'))

/** His settlement that is still open, as the supplier finds it. */
async function open(changes: object = {}, query: Record<string, string> = {}) {
  const { records } = await get<PageResult<BillRecord & { supplierBillStateId: string }>>(
    String(supplierSide.list!.fetchList),
    { size: 20 },
  )
  // State '0' on the supplier's side decides, whatever state the firm's side is in.
  const settlement = records.find(({ supplierBillStateId }) => supplierBillStateId === '0')
  const { id } = await put<BillRecord>(api, { ...settlement, ...changes })
  // Forgets the requests of the preparation, whose own PUT would otherwise be counted by `puts`.
  client.sent.length = 0
  return openForm(supplierSide, '/supplier/PmBaSubcontractSettle', { id, ...query })
}

beforeEach(() => signIn('hezhiping'))
afterEach(closeForms)

it('goes on unchanged, and asks where it exceeds the contract', async () => {
  const within = await open()
  expect([(await within.start()).cancel, within.isMarked('amountPrev'), puts()]).toEqual([false, false, []])

  // One hundredth above the limit of 1934400.00. Outside a task the sum is only marked, and no
  // dialog opens until he starts.
  const beyond = await open({ amountPrev: '1934400.01' })
  expect([beyond.isMarked('amountPrev'), overlays.modals.length]).toEqual([true, 0])
  const started = beyond.start()
  expect(await answer(false)).toBe('累计预结金额1934400.01大于合同累计预结金额1934400.00，是否继续发起流转?')
  expect([(await started).cancel, puts()]).toEqual([true, []])

  // No change is passed, as the amount stored by the call before is still there. The first node
  // tells nothing, the second does.
  await open({}, { nodeKey: 'userTask1', taskId: '1' })
  expect(overlays.modals.length).toBe(0)
  await open({}, { nodeKey: 'userTask2', taskId: '1' })
  expect(await answer(true)).toBe('结算金额1934400.01大于合同累计预结金额1934400.00')
})

it('names the first work that exceeds its contract', async () => {
  const form = await open({ amountPrev: '1' })
  const works = form.linesOf('workDetails')
  // The first line is also far too large but has no `contractId`, so it is passed over; the
  // message comes from the lines after it.
  form.changeLines('workDetails', [
    { ...works[0], contractId: '', number: '99999' },
    ...works.map((line) => ({ ...line, number: '99999' })),
  ])
  expect((await form.start()).cancel).toBe(true)
  expect(overlays.toast).toBe('钢筋集中加工的完成工程量大于最大工程量，请修改')
})

it('is completed on the supplier’s side alone', async () => {
  const form = await open({ amountPrev: '1' })
  expect([form.submits.value, form.editable.value]).toEqual([true, true])
  const submitted = form.submitHandle()
  await answer(true)
  expect(await submitted).toBe('saved')
  const { id } = form.dataForm.value
  // Only the supplier's state moves to '4'; the firm's stays '0'. Each work has also been given
  // the most that was asked for it.
  expect(await stored(api, id)).toMatchObject({
    supplierBillStateId: '4',
    supplierBillState: '已完成',
    billStateId: '0',
    workDetails: [{ maxNumber: expect.any(String) }, { maxNumber: expect.any(String) }],
  })

  // Opened afresh, the record can be neither edited nor submitted a second time by him.
  const again = await openForm(supplierSide, '/supplier/PmBaSubcontractSettle', { id })
  expect([again.submits.value, again.editable.value]).toEqual([false, false])
})
