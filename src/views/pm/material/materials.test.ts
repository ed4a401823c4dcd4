/*
 * Puts the material bills of the sibling folders through real forms and checks which fields can be
 * typed, which quantities are refused and with what words. Most tests go through `sendOn`: it
 * posts a copy of a stored draft, opens that copy, starts it and reads the toast, in that order.
 * Faults on `client.backend` have to be set before the form opens, because opening already asks
 * for caps. `overlays.toast` is shared by the tests, so it is emptied before the step whose
 * message counts.
 */
import { afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { get, post } from '@/api/client'
import type { AnyBill, Query } from '@/bill/define'
import { closeForms, inPage, openForm, openIn, signIn } from '@/bill/testForm'
import { useBillList } from '@/bill/list/useBillList'
import { overlays } from '@/platform/dialog'
import { useClient } from '../../../../tests/client'
import { joinedBy } from './caps'

const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

/**
 * Loaded eagerly because `it.each(sentOn)` needs the folder names while the tests are still being
 * collected. A new folder with a bill.ts joins in by itself.
 */
const bills = import.meta.glob<AnyBill>('./*/bill.ts', { import: 'default', eager: true })
const billOf = (folder: string) => bills[`./${folder}/bill.ts`]!
/**
 * The general message for a form that is not valid. It also appears when the lines as a whole
 * break a rule, as with the same goods ordered twice, not only when a field is empty.
 */
const MISSING = '当前存在必填信息未填写，请填写！'

type Sample = Query & { id: string; details: Query[] }
const samples = async (folder: string, billStateId: string) =>
  (await get<{ records: Sample[] }>(`${billOf(folder).api}/page`, { billStateId, size: 30 })).records
const open = (folder: string, id: string, query = {}) =>
  openForm(billOf(folder), `/pm/material/${folder}`, { operateType: 'edit', id, ...query })

/** What "流转" says of a copy of the draft with these values; each of `lines` changes a copy of its first line. */
async function sendOn(folder: string, values: Query, lines?: Query[]) {
  const [draft] = await samples(folder, '0')
  // Only an absent `lines` keeps the lines of the draft; an empty array makes a bill without
  // lines. The emptied id keeps a copied line from passing for the stored one.
  const details = lines?.map((line) => ({ ...draft!.details[0], id: '', ...line })) ?? draft!.details
  const { id } = await post<Sample>(billOf(folder).api, { ...draft, details, ...values })
  const form = await open(folder, id)
  // Emptied after opening, since opening can leave a message of its own. What stands here
  // afterwards comes from `start`.
  overlays.toast = ''
  const { cancel } = (await form.start()) ?? {}
  // Holds for each test that uses this helper: a start that stops without a word fails here, and
  // so does one that gives a message and still goes on.
  expect(cancel).toBe(overlays.toast !== '')
  return { says: overlays.toast, form }
}

/** What its author corrects; all else was settled at the desk. */
const corrected: Record<string, string> = {
  PmMaterialProcurement: 'billDate supplierManager supplierManagerPhone remark',
  PmMaterialSporadic: 'billDate billTypeId remark',
  PmMiAllotInStock: 'billDate remark',
  PmMiAllotOutStock: 'billDate remark reaper',
  PmMiConcreteInStockHc: 'billDate hcReason remark',
  PmMiConcretePlan: 'orderDate supplierManager supplierManagerPhone remark',
  PmMiHandle: 'billDate amount payType handleDate remark',
  PmMiIdleMi: 'billDate remark',
  PmMiLeInStock: 'billDate supplierManager supplierManagerPhone billTypeId rateTax remark',
  PmMiLmLoseReport: 'billDate handler remark',
  PmMiLmReturnRent: 'billDate handler remark',
  PmMiLmStopReport: 'billDate handler startDate endDate remark',
  PmMiMrCheck: 'billDate remark',
  PmMiMrInStockHc: 'billDate billTypeId hcDesc remark',
  PmMiMrOutStock: 'outStockDate amortize usePart reaper remark',
  PmMiMrReturnStock: 'billDate returnStockType returnUser returnStockReason remark',
  PmMiPlan: 'billDate remark',
}
/**
 * './PmMiPlan/bill.ts' gives 'PmMiPlan'. Bills whose list has `add` are left out. A folder that
 * passes this filter needs an entry in `corrected`, or its test compares with undefined and fails.
 */
const sentOn = Object.keys(bills)
  .map((file) => file.split('/')[1]!)
  .filter((folder) => !billOf(folder).list?.add && folder !== 'PmMiIdleMiInfo')

it.each(sentOn)('%s lets its author alone correct it, and its samples can be sent on', async (folder) => {
  const [drafts, running] = [await samples(folder, '0'), await samples(folder, '1')]
  const returned = await post<Sample>(billOf(folder).api, { ...drafts[0], billStateId: '1' })
  const back = { taskId: '1', nodeKey: 'userTask1' }
  // Drafts, and a bill that is back at userTask1, open the fields in `corrected`. A running bill
  // opened without a task opens none, nor does the same returned bill at userTask2, hence the
  // empty texts.
  for (const [{ id }, query, expected] of [
    ...drafts.map((draft) => [draft, {}, corrected[folder]] as const),
    ...running.map((sample) => [sample, {}, ''] as const),
    [returned, back, corrected[folder]] as const,
    [returned, { ...back, nodeKey: 'userTask2' }, ''] as const,
  ]) {
    const form = await open(folder, id, query)
    // Compared as one text, so `corrected` has to list the keys in the order in which the form
    // gives them.
    expect(openIn(form).join(' ')).toBe(expected)
    expect([await form.dataFormValid(), form.errors.value]).toEqual([true, {}])
  }
})

describe('caps that the server is asked for', () => {
  const ordered = '请注意存在物资累计订单采购量大于合同采购量'
  // Each row names the folder, the column for the quantity, the column in which the answered cap
  // is noted, and the first line of the refusal.
  it.each([
    ['PmMaterialProcurement', 'number', 'allowOrderMaxNum', ordered],
    ['PmMiConcretePlan', 'orderNumber', 'allowOrderMaxNum', ordered],
    ['PmMiMrInStockHc', 'currHcNumber', 'allowInStockHcMaxNum', '请注意存在物资本次红冲数量大于可红冲数量，请修改'],
    ['PmMiConcreteInStockHc', 'currHcNumber', 'allowInStockHcMaxNum', '请注意存在物资本次红冲数量大于入库数量，请修改'],
    ['PmMiMrOutStock', 'outStockNumber', 'allowOutStockNum', '请注意存在物资出库数量大于库存数量,请修改'],
    ['PmMiMrReturnStock', 'currReturnStock', 'allowReturnNum', '请注意存在物资退库量大于最大可退数量,请修改'],
    ['PmMiAllotOutStock', 'currAllotNumber', 'allowAdjustNum', '请注意存在物资本次调拨数量大于可调拨数量,请修改'],
    ['PmMiLmInStock', 'rentNumber', 'deliveryNumber', '数量不得大于最大可入库数量'],
  ])('%s takes all that is left and no more', async (folder, quantity, cap, says) => {
    // Sent once with its line unchanged, only to read from the opened form which cap the server
    // gives.
    const { form } = await sendOn(folder, {}, [{}])
    const most = Number(form.linesOf('details')[0]![cap])
    expect((await sendOn(folder, {}, [{ [quantity]: String(most) }])).says).toBe('')
    // One step in the fourth decimal is enough to be refused: a cap of 20 is tried with '20.0001'.
    // `toFixed` cuts off what binary fractions would add behind it. The cap itself passed just
    // before, so the limit is inclusive.
    const { says: refusal } = await sendOn(folder, {}, [{ [quantity]: (most + 0.0001).toFixed(4) }])
    expect(refusal.split('\n')[0]).toBe(says)
  })

  // Just above the smaller cap these two bills give another message, as the table before shows.
  // 9999999 exceeds both caps, and then the stock has to be named.
  it.each([
    ['PmMiMrInStockHc', 'currHcNumber', '请注意存在物资本次红冲数量大于库存数量，请修改'],
    ['PmMiAllotOutStock', 'currAllotNumber', '请注意存在物资本次调拨数量大于出库数量,请修改'],
  ])('%s names the stock when a line breaks both caps', async (folder, quantity, says) => {
    expect((await sendOn(folder, {}, [{ [quantity]: '9999999' }])).says).toBe(says)
  })

  it('tells the first offending line, though a later one breaks the first cap', async () => {
    const { form } = await sendOn('PmMiAllotOutStock', {})
    const line = { currAllotPrice: '1', allowOutStockNum: '5', allowAdjustNum: '2' }
    form.changeLines(
      'details',
      ['3', '6'].map((currAllotNumber) => ({ ...line, currAllotNumber })),
    )
    await form.dataFormValid()
    expect(form.errors.value).toEqual({ 'details.0.currAllotNumber': expect.stringContaining('可调拨数量') })
  })

  it('asks the sending project, with one key for each stock', async () => {
    const { form } = await sendOn('PmMiAllotOutStock', {}, [{ stockId: '7' }, { stockId: '8' }])
    const { id, outProjectId } = form.dataForm.value
    // `stockIds` is repeated for each line, not joined by commas. `mainId` is the bill itself, and
    // the project is the one that gives the goods away, not the one that receives them.
    expect(client.sent.map(({ call }) => call)).toContain(
      `GET /api/material/PmMiAllotOutStock/getAllowOutStockNum?stockIds=7&stockIds=8&mainId=${id}&projectId=${outProjectId}`,
    )
  })

  it('leaves a line without a cap when the question fails, also without one that was stored with it', async () => {
    client.backend.fault({ match: 'GET /material/PmMiMrOutStock/getAllowOutStockNum', status: 500 })
    // The stored cap of 1 would refuse this quantity, so an empty message proves that it was
    // dropped. Receipts do the opposite: `limitOf` falls back on the cap that a line came with.
    const { says } = await sendOn('PmMiMrOutStock', {}, [{ outStockNumber: '9999999', allowOutStockNum: '1' }])
    expect(says).toBe('')
  })

  it.each([
    ['PmMiMrOutStock', 'outStockNumber', 'getAllowOutStockNum'],
    ['PmMaterialProcurement', 'number', 'getOrderNum'],
  ])('%s is not sent on beyond a cap that got no answer at first', async (folder, quantity, question) => {
    // Only the first question is lost. The refusal can therefore only rest on a later answer, so
    // the cap has to be asked for again before the bill goes out.
    client.backend.fault({ match: `GET */${question}`, times: 1, drop: true })
    expect((await sendOn(folder, {}, [{ [quantity]: '9999999' }])).says).toContain('请注意存在物资')
  })

  it('joins the answer by key, a number counting as its text', async () => {
    const ask = joinedBy('stockId', async () => [
      { stockId: 2, cap: 'b' },
      { stockId: '1', cap: 'a' },
    ])
    // The answers come in another order than the lines and mix numbers with texts. The result
    // follows the lines, and a line whose key nobody answered gets undefined, not the answer of
    // its neighbour.
    const answers = await ask([{ stockId: 1 }, { stockId: '2' }, { stockId: '3' }], {})
    expect(answers.map((answer) => answer?.cap)).toEqual(['a', 'b', undefined])
  })
})

// The last column is what an empty quantity brings: PmMiHandle lets it pass, while the others
// treat it as missing.
describe.each([
  ['PmMiIdleMi', 'adjustNumber', 'stockNumber', '请注意存在物资可调数量大于库存数量,请修改', MISSING],
  ['PmMiHandle', 'adjustNumber', 'stockNumber', '请注意存在物资可调数量大于库存数量,请修改', ''],
  ['PmMiLmStopReport', 'stopNumber', 'usableNumber', '请注意存在物资本次报停数量已超过可报停数量,请修改', MISSING],
  ['PmMiLmLoseReport', 'loseNumber', 'usableNumber', '请注意存在物资本次挂失数量大于可挂失数量,请修改', MISSING],
  ['PmMiLmReturnRent', 'returnNumber', 'usableNumber', '请注意存在物资本次退租数量大于可退库数量,请修改', MISSING],
])('the cap on a line of %s', (folder, quantity, cap, tooMuch, withoutQuantity) => {
  // '10' against '9.5' has to be compared as numbers, since as texts '10' would come first and
  // pass. A cap of null sets no limit, whereas an empty text counts as zero and refuses even 1.
  it.each([
    ['9.5', 9.5, ''],
    ['10', '9.5', tooMuch],
    ['10', null, ''],
    ['1', '', tooMuch],
    ['', '5', withoutQuantity],
  ])('%j against %j', async (given, most, says) => {
    expect((await sendOn(folder, {}, [{ [quantity]: given, [cap]: most }])).says).toBe(says)
  })
})

it('tells an approver what to do with a quantity that he cannot change', async () => {
  const [draft] = await samples('PmMiLmLoseReport', '0')
  const details = [{ ...draft!.details[0], loseNumber: '10', usableNumber: '9.5' }]
  const { id } = await post<Sample>(billOf('PmMiLmLoseReport').api, { ...draft, details, billStateId: '1' })
  const form = await open('PmMiLmLoseReport', id, { taskId: '1', nodeKey: 'userTask2' })
  expect((await form.start()).cancel).toBe(true)
  // The approver at userTask2 has no open field, so the message must also offer to send the bill
  // back.
  expect(form.errors.value).toEqual({ 'details.0.loseNumber': expect.stringContaining('或回退单据') })
})

// An empty last column means that the bill was sent on. Neighbouring rows differ in little, to
// show what decides: two lines of the same goods are refused, but pass once one of them has the
// feature '甲'.
it.each<[string, string, Query, Query[] | undefined, string]>([
  ['a plan without lines', 'PmMiPlan', {}, [], MISSING],
  ['a transfer in without lines', 'PmMiAllotInStock', {}, [], ''],
  ['an issue to nobody', 'PmMiMrOutStock', { enableProject: '1', ognName: '' }, undefined, MISSING],
  ['an issue that needs no receiver', 'PmMiMrOutStock', { enableProject: 0, ognName: '' }, undefined, ''],
  ['a stop without its last day', 'PmMiLmStopReport', { endDate: null }, undefined, MISSING],
  ['concrete of a contract without a feature', 'PmMiConcretePlan', {}, [{ aspect: '', aspectFlag: '1' }], ''],
  ['concrete whose feature was left open', 'PmMiConcretePlan', {}, [{ aspect: '', aspectFlag: '' }], MISSING],
  ['concrete of no contract', 'PmMiConcretePlan', {}, [{ aspect: '', contractId: null }], MISSING],
  ['an order of the same goods twice', 'PmMaterialProcurement', {}, [{ number: '1' }, { number: '1' }], MISSING],
  ['an order in two features', 'PmMaterialProcurement', {}, [{ number: '1' }, { number: '1', aspect: '甲' }], ''],
  ['much of no contract', 'PmMaterialProcurement', {}, [{ number: '9999999', contractId: '' }], ''],
  ['much under a lease', 'PmMaterialProcurement', { contractTypeId: '5' }, [{ number: '9999999' }], ''],
])('%s', async (_, folder, values, lines, says) => {
  expect((await sendOn(folder, values, lines)).says).toBe(says)
})

it('adds up the lines of one material in an order', async () => {
  const folder = 'PmMaterialProcurement'
  const number = (await sendOn(folder, {}, [{}])).form.linesOf('details')[0]!.allowOrderMaxNum
  // Each line alone stays within the cap: the first takes all of it, the second only 0.01. Only
  // their sum is too much, and the other feature keeps the rule against the same goods twice out
  // of play.
  const { says, form } = await sendOn(folder, {}, [{ number }, { number: '0.01', aspect: '甲' }])
  const tooMuch = '同一物资的采购数量合计不能大于合同采购量\n此处不能修改，请在网页端修改'
  expect([says, form.errors.value]).toEqual([MISSING, { details: tooMuch }])
})

// Where both projects are sealed, each bill names its own side first: the transfer out names the
// sending project, the transfer in the receiving one.
it.each([
  ['PmMiAllotOutStock', ['outProjectId', 'inProjectId'], '当前调出项目已封账，请重新选择！'],
  ['PmMiAllotOutStock', ['inProjectId'], '当前调入项目已封账，请重新选择！'],
  ['PmMiAllotInStock', ['outProjectId', 'inProjectId'], '当前调入项目已封账，请重新选择！'],
  ['PmMiAllotInStock', ['outProjectId'], '当前调出项目已封账，请重新选择！'],
  ['PmMiMrCheck', ['projectId'], '当前项目已封账，请重新选择！'],
])('%s with sealed %j', async (folder, keys, says) => {
  const { id } = await post<Sample>('/pmproject/PmProjectInfo', { financeState: '1' })
  expect((await sendOn(folder, Object.fromEntries(keys.map((key) => [key, id])))).says).toBe(says)
})

it('shows in the pool what lies idle in the own company', async () => {
  const bill = billOf('PmMiIdleMiInfo')
  await post(bill.api, { material: '别家的钢管', projectDepartmentFullId: '/9.1/10.2' })
  const { list } = inPage('/views/pm/material/PmMiIdleMiInfo/index', {}, () => useBillList(bill))
  // Without waiting for rows, the check below would pass on a list that is still empty.
  await vi.waitUntil(() => list.rows.value.length)
  expect(list.rows.value.map(({ material }) => material)).not.toContain('别家的钢管')
  const { call } = client.sent.findLast((sent) => sent.call.includes('getIdlePage'))!
  // The path has to end right after a dot: '/9.1/10.' matches, '/9.1/10.2' does not.
  expect(decodeURIComponent(call)).toMatch(/projectDepartmentFullId=[^&]*\/\d+\.(&|$)/)
})

it('whoever opens a return that cannot learn its caps is not told of a change', async () => {
  const [draft] = await samples('PmMiMrReturnStock', '0')
  client.backend.fault({ match: 'POST */getAllowReturnStockNum', drop: true })
  overlays.toast = ''
  await open('PmMiMrReturnStock', draft!.id)
  // The whole text is compared, so the lost connection must be the message that is left standing.
  expect(overlays.toast).toBe('没有连上服务器，请检查网络后再试')
})
