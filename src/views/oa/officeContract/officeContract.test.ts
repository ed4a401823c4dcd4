/*
 * Checks the contract bills through their forms: `draft` stores a record, opens it for editing,
 * and the tests ask which fields are read-only or missed and what gets saved. The tax and
 * collection figures and the standing book's query are plain functions and are called directly.
 * Signing in happens once for all tests, while open forms are closed after each, so that none
 * reaches into the next.
 */
import { afterEach, beforeAll, expect, it } from 'vitest'
import { post } from '@/api/client'
import type { BillRecord } from '@/api/types'
import { columnsOf } from '@/bill/columns'
import type { AnyBill, At, Query } from '@/bill/define'
import { closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { useTexts } from '@/bill/useTexts'
import { useClient } from '../../../../tests/client'
import collection from '../OaCollectRegistration/bill'
import incomeSigning from '../OaIncomeContractSign/bill'
import request from '../OaPayRequest/bill'
import spendChange from '../OaSpendContractChange/bill'
import settlement from '../OaSpendContractFinsettle/bill'
import spendSigning from '../OaSpendContractSign/bill'
import { containedTax, stillToCollect } from './figures'
import { list as standingBook } from './standingBook'

const client = useClient()
beforeAll(() => signIn('sunqian'))
afterEach(closeForms)

/**
 * The record is stored first and then opened by its id, so the form goes through its own reading.
 * `billStateId` stands before the spread, which lets a case replace the "0" with its own state.
 */
async function draft(bill: AnyBill, record: Query) {
  const { id } = await post<BillRecord>(bill.api, { billStateId: '0', ...record })
  return openForm(bill, bill.api, { operateType: 'edit', id })
}

it.each([
  [incomeSigning, 'otherCompany', 'otherCompanyId'],
  [spendSigning, 'supplier', 'supplierId'],
] as [AnyBill, string, string][])('%#: a party is filled in only where it came empty', async (bill, name, id) => {
  const openIn = async (record: Query) => !(await draft(bill, record)).isReadOnly(name)
  // Name and id given: read-only. Both null: open to input. The two drafts are made one after the
  // other, as each `await` ends before the next begins.
  expect([await openIn({ [name]: '甲', [id]: '7' }), await openIn({ [name]: null, [id]: null })]).toEqual([false, true])
})

// The tax is contained in the gross sum: 100 at 9 percent gives 100 × 9 / 109 = 8.256…, so "8.26".
// With 2.01 at 100 percent the exact result is 1.005, rounded up to "1.01"; binary floating point
// would fall just below it and give "1.00".
it.each([
  [113, 13, '13.00'],
  ['100', '9', '8.26'],
  [200, 3, '5.83'],
  ['2.01', 100, '1.01'],
  ['', 13, '0.00'],
  [undefined, 13, 0],
  [100, '免税', 0],
])('finds in %s at %s percent a tax of %s', (gross, rate, tax) => {
  // `toBe` tells the text "0.00" from the number 0: an empty gross is worked out as zero, an
  // absent one or a rate that is no number falls back to 0.
  expect(containedTax(gross, rate)).toBe(tax)
})

// 0.3 less 0.1 is exactly 0.2 here. Nothing left still shows as "0 元", since the text "0" is
// truthy. Null counts as nothing collected, but undefined or "x" leaves the text empty.
it.each([
  [1000, 250.5, '749.5 元'],
  [0.3, 0.1, '0.2 元'],
  [5, 5, '0 元'],
  ['1234.5', null, '1,234.5 元'],
  [1000, undefined, ''],
  [1000, 'x', ''],
])('leaves of %s less %s "%s" to collect', (money, amountTotalCollect, left) => {
  expect(stillToCollect({ money, amountTotalCollect })).toBe(left)
})

// The stored 1 and 2 differ on purpose from what reading works out: a tax of 1130 × 13 / 113 =
// 130.00 and a payable amount of 3.
it('counts what it works out on reading as no change, and stores it with the next one', async () => {
  const form = await draft(request, {
    money: 1130,
    rateTax: '13',
    amountTax: 1,
    amountPayable: 2,
    amountTotalPayable: 3,
  })
  expect(await form.saveData(false)).toBe('unchanged')
  form.setValue('rateTax', '6')
  await form.saveData(false)
  // The new rate gives 1130 × 6 / 106 = 63.96. The payable amount goes out with it although nobody
  // typed it.
  expect(await stored(request.api, form.dataForm.value.id)).toMatchObject({ amountTax: '63.96', amountPayable: 3 })
})

it('offers only the tax rates in use, also under a contract that is signed already', async () => {
  useTexts(columnsOf(request.objOpt), { editing: true })
  const asked = () => client.sent.filter(({ call }) => call.includes('BA_RATE_TAX')).map(({ call }) => call)
  // Polled because the request goes out some time after the columns are set up. The list must hold
  // exactly one call, so a second one without `state=1` would fail too.
  await expect.poll(asked).toEqual([expect.stringContaining('state=1')])
})

// Codes decide what is required: advance charge "0" asks for its guarantee and "1" does not;
// guarantee "0" asks for a ratio and "3" does not. In a change, a text stored without its id can
// be enough, as with `billType`, but not for `changeTypeId`, nor for the guarantee once an advance
// is given.
it.each([
  [incomeSigning, { advanceCharge: '0' }, 'advanceChargeTypeId', true],
  [incomeSigning, { advanceCharge: '1' }, 'advanceChargeTypeId', false],
  [incomeSigning, { advanceChargeTypeId: '0' }, 'advanceChargeTypeRatio', true],
  [incomeSigning, { advanceChargeTypeId: '3' }, 'advanceChargeTypeRatio', false],
  [incomeSigning, { attachment: '1' }, 'attachmentActual', true],
  [spendSigning, { appointmentTypeId: '2' }, 'appointmentRatio', true],
  [spendSigning, { appointmentTypeId: '4' }, 'appointmentRatio', false],
  [spendChange, { advanceCharge: '1', advanceChargeTypeId: '4' }, 'advanceChargeTypeId', true],
  [spendChange, { advanceChargeTypeId: '4', advanceChargeType: '无需担保' }, 'advanceChargeTypeId', false],
  [spendChange, { advanceCharge: '1', advanceChargeType: '无需担保' }, 'advanceChargeTypeId', false],
  [spendChange, { advanceCharge: '0', advanceChargeType: '保函' }, 'advanceChargeTypeId', true],
  [spendChange, { billType: '专用发票' }, 'billTypeId', false],
  [spendChange, { changeType: '金额变更' }, 'changeTypeId', true],
  [settlement, { signTypeId: '0' }, 'closeAccountBookSignatureEdition', true],
  [settlement, { signTypeId: '1' }, 'closeAccountBookSignatureEdition', false],
  [settlement, { signTypeId: '1' }, 'closeAccountBook', true],
  [collection, { year: 2024, month: null }, 'month', true],
  [collection, { year: 2024, month: null, billStateId: '1' }, 'yearMonth', true],
  [collection, { year: 2024, month: '03', billStateId: '1' }, 'yearMonth', false],
] as [AnyBill, Query, string, boolean][])('%#: whether a field is missed', async (bill, record, key, isMissed) => {
  const form = await draft(bill, record)
  // The outcome is ignored, as these sparse drafts may miss other fields as well; the call is
  // needed to fill `missed`.
  await form.dataFormValid()
  expect(form.missed.value.includes(key)).toBe(isMissed)
})

// The draft has only the text of its period. A year alone makes no whole period, so "2026-11"
// stays; the month then completes "2027-01".
it('the period of a collection stays until its month is whole', async () => {
  const form = await draft(collection, { year: '', month: '', accountingPeriod: '2026-11' })
  const periodAfter = async (key: string, value: string) => {
    form.setValue(key, value)
    await form.settled()
    return form.dataForm.value.accountingPeriod
  }
  // The order matters: the second call builds on the year set by the first.
  expect([await periodAfter('year', '2027'), await periodAfter('month', '01')]).toEqual(['2026-11', '2027-01'])
})

it("asks for a standing book by the post's company, and not at all without a post", () => {
  const posts = [
    { psmId: '3', ognFullId: '/1/2' },
    { psmId: '', ognFullId: '' },
  ]
  expect(posts.map((post) => standingBook.query({ post } as At))).toEqual([{ signCompanyFullId: '/1/2' }, undefined])
})
