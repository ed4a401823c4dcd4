/*
 * Checks the receipts of material and of concrete through their forms: how prices follow each
 * other, who may type them, how much a line may hold, and which orders and delivery notes are
 * offered. Some tests replace answers of the server by faults; others use contracts that the
 * backend holds, looked up by name. Prices are worked out after a change, not during it, so tests
 * await `changed` before they read them.
 */
import { afterEach, beforeAll, describe, expect, it } from 'vitest'
import { del, get, post } from '@/api/client'
import type { BillRecord } from '@/api/types'
import type { AnyBill } from '@/bill/define'
import { answerPicker, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import type { BillForm } from '@/bill/form/useBillForm'
import { useClient } from '../../../../../tests/client'
import material from '../PmMaterialPurchase/bill'
import concrete from '../PmMiConcreteReceiving/bill'
import { concretePlans, deliveredLines, deliveryNotes, notesOf, openOrders, purchaseOrders } from './sources'
import { tooMuch } from './taking'

const client = useClient()
const path = '/pm/material/PmMaterialPurchase'
beforeAll(() => signIn('zhoumin'))
afterEach(closeForms)

const fill = (form: BillForm, values: Record<string, unknown>): void => {
  for (const [key, value] of Object.entries(values)) form.setValue(key, value)
}
/**
 * Resolves in a later round of the event loop, after the pending promise callbacks, so that what a
 * change set off has run by then.
 */
const changed = () => new Promise((done) => setTimeout(done))

interface Contract {
  id: string
  projectId: string
  contractName: string
  contractTypeId: string
}
/**
 * Looks through the first 99 contracts only. A name that is not among them gives undefined, and
 * the test then breaks off where it takes the contract apart.
 */
const contractCalled = async (name: string): Promise<Contract> => {
  const { records } = await get<{ records: Contract[] }>('/pmba/PmBaMacontractFinal/page', { size: 99 })
  return records.find(({ contractName }) => contractName === name)!
}

describe('3 pieces ordered at 100', () => {
  it.each([
    ['under a contract without tax', '0', '13', { priceNotTax: '100' }, ['100', '113.00', '300.00', '339.00', '39.00']],
    ['under a contract with tax', '1', '13', { priceTax: '100' }, ['88.50', '100', '265.50', '300.00', '34.51']],
    ['free of tax', '1', '0', { priceTax: '100' }, ['100.00', '100', '300.00', '300.00', '0.00']],
  ])('%s', async (_, valuationTypeId, rateTax, price, expected) => {
    const form = await openForm(material, path)
    fill(form, { valuationTypeId, rateTax })
    // `orderDetailId` is what makes `reprice` derive the other price; only the leading one is
    // given here.
    form.changeLines('details', [{ orderDetailId: '1', number: '3', ...price }])
    await changed()
    const { amountTax: tax, inStockMoney } = form.dataForm.value
    const [{ priceNotTax, priceTax, amountNotTax, amountTax }] = form.linesOf('details')
    expect([priceNotTax, priceTax, amountNotTax, amountTax, tax].map(String)).toEqual(expected)
    expect(inStockMoney).toBe(amountTax)
  })

  it('keeps both prices of a delivery note, and follows the rate and every line', async () => {
    const form = await openForm(concrete, '/pm/material/PmMiConcreteReceiving')
    fill(form, { valuationTypeId: '1', rateTax: '13' })
    // The total is 0.1 × 100.1 + 0.2 × 100.1 = 10.01 + 20.02 = 30.03. The ordered line gets 100.1
    // / 1.13 = 88.58, and 97.18 once the rate is 3. The delivered line keeps its 90 under both
    // rates, although that does not follow from 100.1.
    form.changeLines('details', [
      { deliveryDetailId: '1', inStockNumber: '0.1', priceNotTax: '90', priceTax: '100.1' },
      { orderDetailId: '2', inStockNumber: '0.2', priceTax: '100.1' },
    ])
    await changed()
    expect(form.linesOf('details').map(({ priceNotTax }) => priceNotTax)).toEqual(['90', '88.58'])
    expect(form.dataForm.value.inStockMoney).toBe('30.03')
    form.setValue('rateTax', '3')
    await changed()
    expect(form.linesOf('details').map(({ priceNotTax }) => priceNotTax)).toEqual(['90', '97.18'])
    form.changeLines('details', [])
    await changed()
    expect(Number(form.dataForm.value.inStockMoney)).toBe(0)
  })
})

const task = { taskId: '1', nodeKey: 'userTask2' }
// The columns are: who opens it, values of the receipt, the query of the form, values of its line,
// and the prices that he can type. The reader and the completed receipt show that the price rule
// alone does not open a field, since a line without contract would satisfy it.
it.each<[string, object, Record<string, string>, object, string[]]>([
  ['its author', { billStateId: '0', valuationTypeId: '1' }, {}, { contractId: '1' }, ['priceTax']],
  ['an approver, under a firm contract', {}, task, { contractId: '1', readjust: '1' }, []],
  ['an approver, where it can be revised', {}, task, { contractId: '1', readjust: 0 }, ['priceNotTax']],
  ['an approver, without contract', {}, task, {}, ['priceNotTax']],
  ['a reader, without contract', {}, {}, {}, []],
  ['an approver, after completion', { billStateId: '4' }, task, {}, []],
])('the price that can be typed by %s', async (_, values, query, line, expected) => {
  // By default the receipt is running and priced without tax, so `priceNotTax` leads; the row of
  // the author turns this round. The flag is a number here because the rule has to compare it as
  // text.
  const receipt = { billStateId: '1', valuationTypeId: '0', isRevisePrice: 1, details: [{ material: '钢筋', ...line }] }
  const { id } = await post<BillRecord>(material.api, { ...receipt, ...values })
  const form = await openForm(material, path, { id, ...query })
  const isTyped = (key: string) =>
    form.isTyped('details', { key, label: '', kind: { is: 'text' } }, form.linesOf('details')[0]!)
  expect(['priceNotTax', 'priceTax'].filter(isTyped)).toEqual(expected)
})

// Code 1 is a failed question, after which the cap on the line counts. Code 0 with null is an
// answer that names no cap, and then the line has no limit, whatever it came with.
it.each([
  [{ code: 1 }, ['details.0.inStockNumber']],
  [{ code: 0, data: null }, []],
])('takes a line whose cap is answered with %j; a cap that it came with refuses %j', async (answered, refused) => {
  const { id } = await post<BillRecord>(concrete.api, {
    billStateId: '0',
    inStockDate: '2025-03-01',
    projectName: '厂房',
    contractName: '混凝土',
    valuationTypeId: '1',
    details: [{ orderDetailId: '1' }, { deliveryDetailId: '2' }].map((line) => ({
      ...line,
      inStockNumber: '9',
      priceTax: '1',
    })),
  })
  for (const match of ['GET */getMaxInStockNum', 'GET */getDetailByDeliveryDetailId'])
    client.backend.fault({ match, times: 2, ...answered })
  const form = await openForm(concrete, '/pm/material/PmMiConcreteReceiving', { id })
  // Neither line came with a cap, so there is nothing to fall back on and 9 passes. Then only the
  // first gets one of 8, and it alone may be refused.
  expect(await form.dataFormValid()).toBe(true)
  form.linesOf('details')[0]!.allowInStockMaxNum = '8'
  await form.dataFormValid()
  expect(Object.keys(form.errors.value)).toEqual(refused)
})

it('knows orders and delivery notes by texts, also when they come as numbers', async () => {
  const line = { id: 11, materialId: 5, isStop: 1, number: 2, completeNumber: 0 }
  client.backend.fault({ match: 'GET */inStockList', times: 1, code: 0, data: [{ id: 1 }] })
  client.backend.fault({ match: 'GET */detail/list', times: 1, code: 0, data: [line] })
  client.backend.fault({ match: 'POST /supplier/SupplierDelivery/*', times: 2, code: 0, data: [line] })
  const subject = { id: '', projectId: '1', contractId: '1', contractTypeId: '2' }
  const known = { id: '11', materialId: '5' }
  expect(await openOrders(purchaseOrders, subject, '')).toMatchObject([{ id: '1', lines: [known] }])
  // `deliveredLines` and `notesOf` both read the faked delivery answer, which is why that fault
  // counts for two calls.
  expect([await deliveredLines(['1']), await notesOf(['11'])]).toMatchObject([[known], ['11']])
})

it('offers the other orders and notes when the lines of one are refused', async () => {
  const subject = { id: '', projectId: '1', contractId: '1', contractTypeId: '2' }
  for (const match of ['GET */inStockList', 'GET */getMainDeliveryList'])
    client.backend.fault({ match, code: 0, data: [{ id: 1 }, { id: 2 }] })
  // The failing fault is set before the lasting one and used up by the first question, so one
  // source loses its lines and the other keeps them.
  for (const match of ['GET */detail/list', 'GET */getDetailDeliveryList']) {
    client.backend.fault({ match, times: 1, code: 1 })
    client.backend.fault({ match, code: 0, data: [{ id: 7, isStop: 1, number: 2, completeNumber: 0 }] })
  }
  // Sorted, because it does not matter which of the two sources met the failure.
  const counts = (sources: { lines: unknown[] }[]) => sources.map(({ lines }) => lines.length).sort()
  expect(counts(await openOrders(purchaseOrders, subject, ''))).toEqual([0, 1])
  expect(counts(await deliveryNotes(subject, ''))).toEqual([0, 1])
})

// Zeros at the end go, thousands are grouped, and a missing quantity reads as 0.
it('names the greatest quantity as people write it', () =>
  expect([tooMuch('20.0000'), tooMuch(1234.5), tooMuch(null)].map((text) => text.split('\n')[1])).toEqual([
    '最多 20',
    '最多 1,234.5',
    '最多 0',
  ]))

it.each<[string, AnyBill, string, string]>([
  ['keeps the quantity of material', material, 'number', '3'],
  ['takes concrete anew', concrete, 'inStockNumber', '8'],
])('%s that is chosen again after its order came to describe it otherwise', async (_, bill, counted, expected) => {
  client.backend.fault({ match: 'GET */getMaxInStockNum', code: 0, data: { allowInStockMaxNum: 8 } })
  const form = await openForm(bill, path)
  fill(form, { contractId: '1' })
  // Two that were typed on the web come from no order
  form.changeLines('details', [
    { [counted]: '1' },
    { orderDetailId: '7', aspect: '盘条', [counted]: '3' },
    { [counted]: '2' },
  ])
  const taken = { id: '7', aspect: '直条', number: '8' }
  // Both run side by side: adding lines waits for the picker, so awaiting it before the picker is
  // answered would never end.
  await Promise.all([form.addLines('details', '选择物资'), answerPicker([{ id: '7', taken }])])
  // The line chosen again is put at the end in place of its old self, while the two without an
  // order stay in their order. Material keeps the 3 that was entered, concrete starts with the
  // open 8.
  expect(form.linesOf('details').map((line) => String(line[counted]))).toEqual(['1', '2', expected])
})

it.each([material, concrete])('has no date but that of the receipt: %#', async (bill) => {
  const { id } = await post<BillRecord>(bill.api, { billStateId: '0', billDate: null, inStockDate: '2026-03-01' })
  // A date filled in on opening would count as a change, and the form would be saved instead of
  // being reported as unchanged.
  expect(await (await openForm(bill, path, { operateType: 'edit', id })).saveData(true)).toBe('unchanged')
})

it('refuses more than is open of an order line, and takes exactly that', async () => {
  const { id: contractId, projectId, contractName, contractTypeId } = await contractCalled('热轧带肋钢筋采购合同')
  const subject = { id: '', projectId, contractId, contractTypeId }
  const [order] = (await openOrders(purchaseOrders, subject, '')).filter(({ lines }) => lines.length)
  const line = order!.lines[0]!
  const form = await openForm(material, path)
  fill(form, { projectId, projectName: 'x', contractId, contractName })
  // Lets whatever the choice of the contract sets off finish first, so that the terms set next are
  // the ones that stay.
  await changed()
  fill(form, { valuationTypeId: '1', rateTax: '13' })
  fill(form, { supplierManager: '何志平', supplierManagerPhone: '12857302461' })
  const receive = (number: string) =>
    form.changeLines('details', [{ ...line, orderDetailId: line.id, number, priceTax: '10' }])

  receive('1')
  expect(await form.dataFormValid()).toBe(false)
  expect(form.errors.value).toEqual({ supplierManagerPhone: '手机号格式不正确' })
  fill(form, { supplierManagerPhone: '' })
  // No new validation was asked for: after the first one, the errors follow the values by
  // themselves.
  expect(form.errors.value).toEqual({ supplierManagerPhone: '联系电话不能为空' })
  fill(form, { supplierManagerPhone: '13857302461' })
  const query = { orderDetailId: line.id, contractId }
  const { allowInStockMaxNum: open } = await get<{ allowInStockMaxNum: string }>(
    `${material.api}/getMaxInStockNum`,
    query,
  )
  // Appending decimals to the text works because the open quantity is a whole number, such as '20'
  // becoming '20.001'. The expected message also needs it below 1,000, as `tooMuch` groups
  // thousands. The same number with '.000' has to pass, so quantities are compared by value, not
  // as text.
  receive(`${open}.001`)
  expect(await form.dataFormValid()).toBe(false)
  expect(form.errors.value).toEqual({ 'details.0.number': `数量不得大于最大可入库数量\n最多 ${open}` })
  receive(`${open}.000`)
  expect(await form.dataFormValid()).toBe(true)
})

it('saves a line of a concrete plan as priced by the contract, and as no delivery', async () => {
  const { id: contractId, projectId, contractTypeId } = await contractCalled('商品混凝土采购合同')
  const [plan] = await openOrders(concretePlans, { id: '', projectId, contractId, contractTypeId }, 'C35')
  const taken = plan!.lines[0]!
  const form = await openForm(concrete, '/pm/material/PmMiConcreteReceiving')
  fill(form, { contractId, projectId })
  await Promise.all([form.addLines('details', '选择物资'), answerPicker([{ id: taken.id, taken }])])
  await form.saveData(false)
  const { id } = form.dataForm.value
  const saved = await stored<{ details: object[] }>(concrete.api, id)
  // Deleted before anything is compared, so that a failing expectation leaves no receipt behind
  // for the next tests.
  await del(`${concrete.api}/${id}`)
  expect(saved).toMatchObject({ valuationTypeId: '0', details: [{ orderDetailId: taken.id, contractPrice: true }] })
  // `blank` sets the id of the other source to undefined, and JSON leaves such a key out; an empty
  // text would have been sent and stored.
  expect(saved.details[0]).not.toHaveProperty('deliveryDetailId')
  // Reads the request itself, since the stored record could not tell whether a key was sent or
  // added by the server.
  const sent = JSON.parse(client.sent.find(({ call }) => call === `POST /api${concrete.api}`)!.body!)
  expect(sent).not.toHaveProperty('billDate')
  expect(Number(sent.details[0].allowInStockMaxNum)).toBeGreaterThan(0)
})

it('knows the delivery notes of its lines, and offers them to no other receipt', async () => {
  const { id: contractId, projectId, contractTypeId } = await contractCalled('商品混凝土采购合同')
  const subject = { id: '', projectId, contractId, contractTypeId }
  expect((await openOrders(concretePlans, subject, 'C35')).map(({ lines }) => lines.length)).toEqual([1, 1, 1])
  // Needs exactly two notes in the backend: one is taken by the receipt, the other has to remain
  // on offer.
  const [note, other] = await deliveryNotes(subject, '')
  const lines = await deliveredLines([note!.id])
  expect(await notesOf(lines.map(({ id }) => id))).toEqual([note!.id])

  const form = await openForm(concrete, '/pm/material/PmMiConcreteReceiving')
  fill(form, { contractId, projectId })
  form.changeLines('details', [{ ...lines[0], deliveryDetailId: lines[0]!.id, inStockNumber: '1' }])
  expect(await form.saveData(false)).toBe('saved')
  expect((await deliveryNotes(subject, '')).map(({ id }) => id)).toEqual([other!.id])
  // Asked with the id of the receipt that took it, the note is offered again, so that its own
  // lines can still be chosen while it is edited.
  expect(await deliveryNotes({ ...subject, id: form.dataForm.value.id }, '')).toHaveLength(2)
})
