import { afterEach, beforeAll, expect, it } from 'vitest'
import { get } from '@/api/client'
import { answerPicker, choose, closeForms, openForm, signIn } from '@/bill/testForm'
import { formatMoney } from '@/util/money'
import { useClient } from '../../../../../tests/client'
import { deliveredLines, deliveryNotes, openOrders, purchaseOrders, type Subject } from '../receipt/sources'
import bill from './bill'

const client = useClient()
beforeAll(() => signIn('zhoumin'))
afterEach(closeForms)

async function underLease(terms: object = {}) {
  const { records } = await get<{ records: Subject[] }>('/pmba/PmBaRentcontractFinal/page', { contractTypeId: '5' })
  const contract = records[0]!
  const form = await openForm(bill, '/pm/material/PmMiLmInStock')
  await choose(form, 'projectName', { id: contract.projectId, projectAbbreviation: '三院' })
  const limits = await choose(form, 'contractName', { ...contract, ...terms })
  const take = (button: string, ticks: object) => Promise.all([form.addLines('details', button), answerPicker(ticks)])
  return { form, limits, take, subject: { ...contract, id: '', contractId: contract.id } }
}

it('starts an order line with all that was ordered, and refuses what has come already', async () => {
  const { form, limits, take, subject } = await underLease()
  expect(limits).toMatchObject({ leftType: '5', notStopFlag: true })
  const taken = (await openOrders(purchaseOrders, subject, '')).at(-1)!.lines[0]!
  const open = String(Number(taken.number) - Number(taken.completeNumber))
  await take('选择物资', [{ id: taken.id, taken }])
  const [line] = form.linesOf('details')
  expect(line).toMatchObject({ orderDetailId: taken.id, rentNumber: taken.number, deliveryNumber: open })

  await form.dataFormValid()
  expect(form.errors.value).toEqual({ 'details.0.rentDate': '入库日期不能为空' })
  line!.rentDate = '2026-03-02'
  await form.dataFormValid()
  expect(form.errors.value).toEqual({ 'details.0.rentNumber': `数量不得大于最大可入库数量\n最多 ${formatMoney(open)}` })
  line!.rentNumber = open
  // Taken again it keeps what was typed, also when the order has reworded it
  await take('选择物资', [{ id: taken.id, taken: { ...taken, aspect: '喷塑' } }])
  expect(await form.dataFormValid()).toBe(true)

  await form.saveData(false)
  const sent = JSON.parse(client.sent.find(({ call }) => call === `POST /api${bill.api}`)!.body!)
  expect(sent).toMatchObject({ isRevisePrice: '1', overchargeNum: '-1', details: [{ rentNumber: open }] })
  expect(sent.details[0]).not.toHaveProperty('deliveryDetailId')
})

it.each([
  ['0', 'priceNotTax'],
  ['1', 'price'],
] as const)('puts a delivery first, priced under valuation %s by its %s', async (valuationTypeId, price) => {
  const { form, take, subject } = await underLease({ valuationTypeId })
  form.changeLines('details', [{ orderDetailId: '1' }])
  const [note] = await deliveryNotes(subject, '')
  const [line] = await deliveredLines([note!.id])
  await take('选择送货单', [note!.id])
  expect(form.linesOf('details')).toMatchObject([
    { deliveryDetailId: line!.id, rentNumber: line!.deliveryNumber, price: line![price] },
    { orderDetailId: '1' },
  ])

  await choose(form, 'projectName', { id: '2', projectAbbreviation: '别处' })
  expect(form.dataForm.value).toMatchObject({ contractId: '', supplier: '', rateTax: '', details: [] })
})
