/*
 * Runs the finance bills through their forms against a test backend that stores what is posted,
 * can be made to fail and keeps a log of the calls. Most cases store a record with draft(), which
 * opens it for editing, then set or choose values and look at the form or at the answer of
 * start(). They share one client and one signed-in user, and open forms are closed after each
 * case. Tables of rows cover the rules that several bills have in common.
 */
import { afterEach, beforeAll, expect, it } from 'vitest'
import { post } from '@/api/client'
import type { BillRecord } from '@/api/types'
import type { AnyBill, Query } from '@/bill/define'
import { choose, closeForms, inPage, openForm, signIn } from '@/bill/testForm'
import { useBillForm } from '@/bill/form/useBillForm'
import { overlays } from '@/platform/dialog'
import { MISSING } from '@/util/prompt'
import { useClient } from '../../../tests/client'
import directOffset from './FiAssetsDirectOffset/bill'
import register from './Fiassets/bill'
import directCost from './cost/directEnrolled/bill'
import collection from './FiCollectionReg/bill'
import capitalPlan from './FiEnterpriseCapitalPlan/bill'
import request from './FiPayProject/bill'
import fundPlan from './FiPlanProjectFund/bill'
import offsetOut from './FiProjectAssetsOffsetOut/bill'
import cost from './FiProjectCost/bill'
import transfer from './FiProjectTransfer/bill'
import { validateAmount } from './FiProjectTransfer/limit'
import bidBond from './PmFcBidBond/bill'
import bondReturn from './PmFcBondReturn/bill'
import reserveFund from './PmFcReserveFund/bill'

const client = useClient()
/**
 * Every draft is opened under this one path, whatever its bill; openForm learns the kind of
 * document from the bill itself.
 */
const path = '/financialcapital/FiProjectTransfer'
beforeAll(() => signIn('sunqian'))
afterEach(closeForms)

/**
 * Stores the record first and opens it by the id that comes back, so the form meets it as a saved
 * document. The record is spread after the default state '0', which lets a case bring its own
 * billStateId.
 */
async function draft(bill: AnyBill, record: Query = {}) {
  const { id } = await post<BillRecord>(bill.api, { billStateId: '0', ...record })
  return openForm(bill, path, { operateType: 'edit', id })
}

/** A loan of 1000 that has been received, and of which 400 are paid back. */
async function loan() {
  // Received 1000 less 400 returned leaves 600 that can still be paid back, and nothing of the
  // 1000 applied for is left to receive. The limits of 600 and 0 in the table below rest on these
  // sums.
  const { id, billCode } = await post<BillRecord>('/pmba/FiInternalLending', {
    projectId: '7',
    billStateId: '4',
    applicationAmount: '1000.00',
  })
  // The return points to the loan by its id, whereas a transfer names it by its billCode; that is
  // why both are taken from the answer.
  await post('/pmba/FiInternalLoanReturn', { toLoanId: id, billStateId: '4', returnAmount: '400.00' })
  return { projectId: '7', allocationBillCode: billCode }
}

// Each row holds the transfer type, the expense type, the largest amount that passes, one that
// does not, and the message for it. Repayments such as 202 stop at 600, because 400 returned and
// 600.01 more would exceed the 1000 received. Receipts such as 101 under type 1 stop at 0, as the
// whole sum has come in. The last two rows have no limit, so 5000 passes as well and nothing is
// said.
it.each([
  ['1', '101', '0', '0.01', '累计收到金额 + 本次申请金额不能大于申请金额'],
  ['1', '102', '0', '0.01', '累计收到金额 + 本次转账金额不能大于申请金额'],
  ['1', '103', '600', '600.01', '已还金额 + 本次转账金额不能大于累计已收金额'],
  ['1', '104', '600', '600.01', '已还金额 + 本次转出金额不能大于累计已收金额'],
  ['2', '201', '0', '0.01', '本次转账金额 + 累计已收金额 不能大于申请金额'],
  ['2', '202', '600', '600.01', '已还金额 + 本次转账金额不能大于累计已收金额'],
  ['2', '203', '600', '600.01', '已还金额 + 本次转账金额不能大于累计已收金额'],
  ['2', '204', '0', '0.01', '本次转账金额 + 累计转出金额不能大于申请金额'],
  ['2', '205', '0', '5000', undefined],
  ['2', '101', '0', '5000', undefined],
])(
  'a transfer of type %s for %s may be %s; of %s it is said: %s',
  async (transferType, expenseType, most, more, says) => {
    const kind = { ...(await loan()), billStateId: '0', transferType, expenseType }
    // Both amounts are measured against the same loan; an answer of undefined lets the amount
    // through, and a text is the reason for refusing it.
    const answers = [most, more].map((transferAmount) => validateAmount({ ...kind, transferAmount }))
    expect(await Promise.all(answers)).toEqual([undefined, says])
  },
)

/**
 * The amount is one cent above the 600 that loan() leaves open, so a draft made from this is
 * refused until the amount is lowered.
 */
const repayment = {
  projectName: '三院',
  oppositeOgn: '集团',
  transferDescription: '还款',
  billDate: '2026-03-01',
  transferType: '2',
  expenseType: '202',
  transferAmount: '600.01',
  year: 2026,
  month: 3,
}

it('measures a transfer by the document that it names at the check, and sends its period along', async () => {
  const form = await draft(transfer, { ...repayment, ...(await loan()) })
  expect((await form.start()).cancel).toBe(true)
  form.setValue('transferAmount', '600')
  // The amount is now within its limit, but the list of transfers fails once. A check that cannot
  // be carried out has to hold the document back, and the next attempt has to succeed without any
  // change to the form.
  client.backend.fault({
    match: 'GET /fi/FiProjectTransfer/getProjectTransferBillList',
    times: 1,
    status: 500,
    msg: '',
  })
  // The awaits inside the array run one after the other, so the first start() uses up the fault
  // before the second one begins.
  expect([(await form.start()).cancel, (await form.start()).cancel]).toEqual([true, false])
  // Calls without a body are passed over. The last body joins year 2026 and month 3 as 2026-3,
  // with no leading zero.
  expect(client.sent.findLast(({ body }) => body)?.body).toContain('"accountingPeriod":"2026-3"')
})

it.each([
  ['0', true],
  ['1', false],
])('in state %s a transfer that names no known document is held back: %s', async (billStateId, isHeld) => {
  // No document has this number. A draft in state '0' is stopped for it, while one in state '1'
  // goes on without a message.
  const form = await draft(transfer, { ...repayment, billStateId, projectId: '7', allocationBillCode: 'unknown' })
  // The toast is shared by all cases, so it is emptied first; otherwise an old message could pass
  // for a new one.
  overlays.toast = ''
  expect((await form.start()).cancel).toBe(isHeld)
  expect(overlays.toast).toBe(isHeld ? '没有找到该单号对应的单据，请核对单号' : '')
})

it('takes the number of its document from a transfer for as long as it is another one', async () => {
  const form = await draft(transfer, { ...repayment, projectId: '7', allocationBillCode: 'JD-1' })
  const left = () => [form.dataForm.value.expenseType, form.dataForm.value.allocationBillCode]
  // Type 1 empties both fields, but what was entered under type 2 is remembered and comes back
  // with that type.
  form.setValue('transferType', '1')
  expect(left()).toEqual(['', ''])
  form.setValue('transferType', '2')
  expect(left()).toEqual(['202', 'JD-1'])
  await choose(form, 'projectName', { id: '8', projectAbbreviation: '三院' })
  // The number JD-1 was given under project 7. Now that project 8 is chosen, going to type 1 and
  // back restores the expense type alone and leaves the number empty.
  for (const type of ['1', '2']) form.setValue('transferType', type)
  expect(left()).toEqual(['202', ''])
})

// The stored 88 is deliberately not 109 less 5, which shows whether it was recalculated. A new tax
// of 9 gives 100.00, an emptied tax takes nothing off, and an emptied total empties the result. A
// change of name touches neither input, so 88 stays.
it.each([
  [{ amongTax: '9' }, '100.00'],
  [{ amongTax: '' }, '109.00'],
  [{ includeTax: '' }, ''],
  [{ name: '台班' }, '88'],
])('after %j a cost of 109 that was stored with 88 before tax shows "%s"', async (typed, excludeTax) => {
  const form = await draft(directCost, { includeTax: '109', amongTax: '5', excludeTax: '88' })
  for (const [key, value] of Object.entries(typed)) form.setValue(key, value)
  await form.settled()
  expect(form.dataForm.value.excludeTax).toBe(excludeTax)
})

// On opening, the amount before tax is worked out only if it is missing. A tax that comes as a
// number counts like a text, a stored 88 is kept, and without a total the null becomes an empty
// text.
it.each([
  [{ includeTax: '109', amongTax: 9 }, '100.00'],
  [{ includeTax: '109', amongTax: '9', excludeTax: '88' }, '88'],
  [{ includeTax: null, amongTax: '9' }, ''],
])('a cost that came with %j goes on with "%s" before tax', async (came, excludeTax) => {
  // The null stands first so that a row with a stored excludeTax can replace it.
  const form = await draft(directCost, { excludeTax: null, ...came })
  expect(form.dataForm.value.excludeTax).toBe(excludeTax)
})

// Each row names a bill, the field that is set, its new value and the fields that become required
// through it.
it.each([
  [bidBond, 'bondForm', '0', ['returnTime']],
  [bidBond, 'bondForm', '1', ['mode', 'term']],
  [bidBond, 'ourPosition', '0', ['oppositeName']],
  [reserveFund, 'applicantCategory', '0', ['projectName']],
  [cost, 'reimbursementPaymentMethod', '1', ['collectionPerson', 'bankCardNo', 'attachmentBeneficiaryInformation']],
  [cost, 'reimbursementPaymentMethod', '2', ['applicationCheckNo']],
  [collection, 'collectionType', '1', ['contractName']],
] as [AnyBill, string, string, string[]][])('%#: what a choice makes required', async (bill, key, value, expected) => {
  // The draft starts from '3', which no row chooses, so that setting the value is a real change
  // each time.
  const form = await draft(bill, { [key]: '3' })
  const required = () => form.columns.map((column) => column.key).filter(form.isRequired)
  const before = required()
  form.setValue(key, value)
  // Fields that were required before the choice are taken out, so a row lists only what the choice
  // adds. A field that stops being required would not show up here.
  expect(required().filter((one) => !before.includes(one))).toEqual(expected)
})

/**
 * The zeros are on purpose: a cost of 0 counts as filled in, so it must not appear among the
 * missed fields.
 */
const planned = { amountIncome: 1, amountApply: 1, amountDirectCost: 0, amountIndirectCost: 0 }
const row = { ratioContractPaid: 80, amountEstimated: 0, amountApply: 1, amount: 1 }
// A list may be absent or null, and both count as missing. A gap inside a line is reported by its
// position from zero, so detailList.1.amountApply is the second line. The rows with
// arrayContaining leave other fields empty too and check just the ones they name.
it.each([
  [request, planned, '请至少添加一条明细信息', ['detailList']],
  [request, { ...planned, detailList: [row, { ...row, amountApply: null }] }, MISSING, ['detailList.1.amountApply']],
  [fundPlan, { ...planned, directList: [row] }, MISSING, ['indirectList']],
  [capitalPlan, { ...planned, detailList: null }, MISSING, ['detailList']],
  [offsetOut, {}, '请至少添加一条抵入资产', expect.arrayContaining(['assetsList', 'projectName'])],
  [directOffset, {}, MISSING, expect.arrayContaining(['assetsList', 'ownerName'])],
] as [AnyBill, Query, string, string[]][])(
  '%#: missing lines keep a document from approval',
  async (bill, record, says, missed) => {
    const form = await draft(bill, record)
    overlays.toast = ''
    // The elements are evaluated from left to right: start() has to finish before the toast and
    // the missed fields are read.
    expect([await form.start(), overlays.toast, form.missed.value]).toEqual([{ cancel: true }, says, missed])
  },
)

// The record lacks amountApply at its head as well, but that one is not reported. In state '1'
// none of the amounts is asked for.
it.each([
  ['0', ['amountIncome', 'amountDirectCost', 'amountIndirectCost']],
  ['1', []],
])('a request in state %s without its planned amounts misses %j', async (billStateId, missed) => {
  const form = await draft(request, { billStateId, detailList: [row] })
  await form.dataFormValid()
  expect(form.missed.value).toEqual(missed)
})

it('takes the contract that a collection lacks whole, and keeps the sums that came with it', async () => {
  const form = await draft(collection, { projectId: '7', projectName: '三院', amountPaid: '5' })
  // The contract's owner becomes the supplier of the collection. The amount paid is not part of
  // the contract, so the 5 from the draft outlives the choice.
  await choose(form, 'contractName', { id: '2', contractName: '总包', contractCode: 'Z-2', owner: '医院', money: '9' })
  expect(form.dataForm.value).toMatchObject({ contractCode: 'Z-2', supplier: '医院', money: '9', amountPaid: '5' })
  // Type '3' needs no contract, but the field stays open so that one can still be chosen.
  form.setValue('collectionType', '3')
  expect([form.isRequired('contractName'), form.isReadOnly('contractName')]).toEqual([false, false])
})

it('gives a collection back what it came with when its contract is taken out, or its project changes', async () => {
  const came = { contractName: '', contractId: '', contractCode: 'WHT-01', supplier: '财政局', money: '' }
  const [hospital, flats] = ['7', '8'].map((id) => ({ id, projectAbbreviation: `项目${id}` }))
  const contract = { id: '2', contractName: '总包', contractCode: 'Z-2', owner: '医院', money: '9' }
  const form = await draft(collection, { collectionType: '3', ...came })
  await choose(form, 'projectName', hospital!)
  await choose(form, 'contractName', contract)
  // Choosing the same project again is no change, so the contract must survive it.
  await choose(form, 'projectName', hospital!)
  expect(form.dataForm.value).toMatchObject({ contractId: '2', contractCode: 'Z-2', supplier: '医院', money: '9' })
  // Another project drops the contract. The form then goes back to the code and supplier that were
  // stored with the draft, not to blanks.
  await choose(form, 'projectName', flats!)
  expect(form.dataForm.value).toMatchObject({ projectId: '8', ...came })

  await choose(form, 'contractName', contract)
  // Saving makes the contract part of what is stored. Taking it out afterwards therefore leaves
  // the fields empty and no longer brings back WHT-01.
  await form.saveData(false)
  await form.clearPick('contractName')
  expect(form.dataForm.value).toMatchObject({ contractId: '', contractName: '', contractCode: '', supplier: '' })

  // This draft came with its contract, so what it falls back on when the project changes is that
  // same contract.
  const under = await draft(collection, {
    contractId: '2',
    contractName: '总包',
    contractCode: 'Z-2',
    supplier: '医院',
  })
  await choose(under, 'projectName', flats!)
  expect(under.dataForm.value).toMatchObject({ projectId: '8', contractId: '2', contractCode: 'Z-2', supplier: '医院' })
})

it('lets the author of a collection type what its contract did not bring', async () => {
  // The contract code is left out of this draft, so it alone can be typed; the name and the
  // supplier are filled and stay locked.
  const form = await draft(collection, { contractId: '2', contractName: '总包', supplier: '医院' })
  expect(['contractName', 'contractCode', 'supplier'].map((key) => form.isReadOnly(key))).toEqual([true, false, true])
})

it("reads a bond's return by both ids, and from a task by its own", async () => {
  const { id } = await post<BillRecord>(bondReturn.api, { billStateId: '0', mainId: '5' })
  await openForm(bondReturn, path, { operateType: 'edit', id, mainId: '5' })
  await openForm(bondReturn, path, { dataId: id })
  // A call to another address has no second part after the split; the empty array makes flatMap
  // drop it, and the ids remain in the order of the two openings.
  const asked = client.sent.flatMap(({ call }) => call.split('/getById?')[1] ?? [])
  expect(asked).toEqual([`id=${id}&mainId=5`, `id=${id}`])
})

it.each([
  [offsetOut, ['projectName', 'debtAmount'], 'debtBusinessReason'],
  [bidBond, ['projectName'], 'depositAmount'],
  [fundPlan, ['amountApply', 'amountDirectCost', 'amountIndirectCost', 'amount'], 'amountIncome'],
] as [AnyBill, string[], string][])(
  '%#: a draft cannot be changed apart from the document, party or lines that it stands on',
  async (bill, kept, typed) => {
    const form = await draft(bill, Object.fromEntries(kept.map((key) => [key, '1'])))
    // One typed field has to stay open in each row. Without it the case would also pass for a form
    // that is locked as a whole.
    expect([...kept, typed].filter((key) => !form.isReadOnly(key))).toEqual([typed])
  },
)

it('shows an asset of the register as its list held it, and stores nothing', async () => {
  // The text holds characters with a meaning of their own in an address, so it would come out
  // changed if it were passed along unescaped.
  const asset = { id: '1', billStateId: '0', detailInfo: 'A&B #2 =100%?' }
  const form = inPage('/views/financialcapital/Fiassets/form', {}, () => useBillForm(register), asset)
  await expect.poll(() => form.dataForm.value).toEqual(asset)
  // An empty log shows that the asset was neither fetched on opening nor sent by the refused
  // submit.
  expect([form.canChange.value, await form.submitHandle(), client.sent]).toEqual([false, 'refused', []])
})
