/*
 * Drives the supplier's settlements, contract accounts and letters against the test client's
 * backend, checking what can be typed, what is asked and what is sent. `open` prepares a record as
 * the firm's user, signs the supplier in, empties the request log and only then opens the form, so
 * the PUTs counted afterwards come from the form. Where a dialog comes up, the test starts the
 * action, answers, and only then awaits the result. The platform is shared state, put back after
 * each test.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { get, put } from '@/api/client'
import type { BillRecord, PageResult } from '@/api/types'
import type { AnyBill } from '@/bill/define'
import type { BillForm } from '@/bill/form/useBillForm'
import { answer, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import { useUserStore } from '@/store/user'
import { getUserInfo } from '@/store/who'
import { useClient } from '../../../tests/client'
import { lease as leaseAccount, purchase, subcontract as subcontractAccount } from './ContractAccount/forms'
import letters from './PmBaLiaison/bill'
import material from './PmBaMacontractSettle/bill'
import other from './PmBaOthercontractSettle/bill'
import lease from './PmBaRentcontractSettle/bill'
import subcontract from './PmBaSubcontractSettle/bill'

/**
 * `vi.mock` is lifted above the imports, so what its factory refers to must be lifted too.
 */
const build = vi.hoisted(() => ({ platform: 'app_supplier' }))
vi.mock('@/config', async (original) => ({
  ...(await original<object>()),
  // A getter, so that a test can change `build.platform` midway and modules already loaded see it;
  // a copied value would stay as it was.
  get platform() {
    return build.platform
  },
}))

const client = useClient()
const puts = () => client.sent.filter(({ call }) => call.startsWith('PUT'))
/**
 * Holds until `clearFaults` runs after the test, and must be set before the form asks for the
 * allowance.
 */
const allow = (data: object) => client.backend.fault({ match: 'GET */getSubContractAmount', code: 0, data })
/**
 * Keys come in column order, which the expectations rely on. Lines are left out even where they
 * can be edited.
 */
const typed = (form: BillForm) =>
  form.columns.flatMap(({ key, kind }) =>
    kind.is === 'hidden' || kind.is === 'lines' || form.isReadOnly(key) ? [] : key,
  )
const contact = ['supplierManager', 'supplierManagerPhone']

/** His last record of a kind, changed like this. */
async function open(bill: AnyBill, folder: string, changes: object, query: Record<string, string> = {}) {
  // Read before the next sign-in, since `getUserInfo` answers for whoever is signed in.
  const { creditCode } = getUserInfo()
  await signIn('admin')
  const { records } = await get<PageResult<BillRecord>>(`${bill.api}/page`, { size: 20, creditCode })
  // The whole record goes back with the changes laid over it, so a test names only what matters to
  // it.
  const { id } = await put<BillRecord>(bill.api, { ...records.at(-1), ...changes })
  await signIn('hezhiping')
  // Otherwise the PUT that prepared the record would count in `puts`.
  client.sent.length = 0
  return openForm(bill, `/supplier/${folder}`, { id, ...query })
}

// Some tests end signed in as the firm's staff, while `open` takes the credit code from the
// current user.
beforeEach(() => signIn('hezhiping'))
afterEach(() => {
  closeForms()
  build.platform = 'app_supplier'
  client.backend.clearFaults()
})

// `tells` is the amount named to someone coming from a task, `atFirst` the number of dialogs he
// gets at `userTask1`, and `resent` the number of PUTs that `start` makes.
describe.each([
  { folder: 'PmBaMacontractSettle', bill: material, limit: '8791520.00', tells: '累计对账金额', atFirst: 1, resent: 1 },
  { folder: 'PmBaOthercontractSettle', bill: other, limit: '172800.00', tells: '累计对账金额', atFirst: 1, resent: 0 },
  { folder: 'PmBaRentcontractSettle', bill: lease, limit: '378000.00', tells: '结算金额', atFirst: 0, resent: 0 },
])('$folder', ({ folder, bill, limit, tells, atFirst, resent }) => {
  // An amount equal to the limit is no excess: 172800.00 against 172800.00 is not marked.
  // `changes` come last, so a test can put 99999999 in its place.
  const his = (changes: object, query?: Record<string, string>) =>
    open(bill, folder, { billStateId: '1', supplierBillStateId: '0', amountPrev: limit, ...changes }, query)
  const amountPrev = '99999999'

  it('is passed on unchanged, and completed on his side alone', async () => {
    const form = await his({})
    expect([(await form.start()).cancel, form.isMarked('amountPrev'), puts().length]).toEqual([false, false, resent])
    expect(form.submits.value).toBe(true)
    // Not awaited yet: it settles only once the dialog is answered.
    const submitted = form.submitHandle()
    await answer(true)
    expect(await submitted).toBe('saved')
    const { id } = form.dataForm.value
    expect(await stored(bill.api, id)).toMatchObject({ billStateId: '1', supplierBillStateId: '4' })

    // His state is now "4", no longer the one that makes it his turn, so the same record opens
    // closed to him.
    const again = await openForm(bill, `/supplier/${folder}`, { id })
    expect([again.submits.value, again.canChange.value]).toEqual([false, false])
  })

  it('stays open when he declines to exceed the contract', async () => {
    const form = await his({ amountPrev })
    // The excess is marked on opening, but no dialog appears before he submits.
    expect([form.isMarked('amountPrev'), overlays.modals.length]).toEqual([true, 0])
    const submitted = form.submitHandle()
    await answer(true)
    // The first answer confirms the submission, the second declines the excess. His state must
    // then still be "0", with nothing sent.
    expect(await answer(false)).toBe(`累计对账金额${amountPrev}大于合同金额${limit}，是否继续发起提交?`)
    expect([await submitted, form.dataForm.value.supplierBillStateId, puts()]).toEqual(['refused', '0', []])
  })

  // Here the dialog comes on opening, without a submission. Once his side is at "4" the same
  // excess is passed over.
  it('tells the excess to whoever comes from a task, while his side is open', async () => {
    await his({ amountPrev }, { nodeKey: 'userTask2', taskId: '1' })
    expect(await answer(true)).toBe(`${tells}${amountPrev}大于合同累计预结金额${limit}`)
    await his({ amountPrev, supplierBillStateId: '4' }, { nodeKey: 'userTask2', taskId: '1' })
    expect(overlays.modals.length).toBe(0)
    await his({ amountPrev }, { nodeKey: 'userTask1', taskId: '1' })
    expect(overlays.modals.length).toBe(atFirst)
  })

  it('lets him fill in only what the firm has left open', async () => {
    // Emptied because a field the firm has filled in is closed to him; both therefore turn up
    // among the typed keys.
    const form = await his({ settleDate: '', month: null })
    expect(typed(form)).toEqual(['month', 'settleDate', ...contact, 'remark', 'attachment'])
  })
})

it('each save of a purchase settlement is a confirmation, and sends it whole', async () => {
  const changes = { billStateId: '1', supplierBillStateId: '0', updateTime: '2026-03-01 08:00:00' }
  const form = await open(material, 'PmBaMacontractSettle', changes)
  const { updateTime } = await stored<{ updateTime: string }>(material.api, form.dataForm.value.id)
  expect(await form.saveData(true)).toBe('saved')
  // Nothing was typed, yet the body must carry `updateTime`; a PUT of changed fields alone would
  // fail here.
  expect(JSON.parse(puts()[0]!.body!)).toMatchObject({ updateTime })
})

it('he adds a remark and files to the settlement of a subcontract, too', async () => {
  const form = await open(subcontract, 'PmBaSubcontractSettle', { billStateId: '1', supplierBillStateId: '0' })
  expect(typed(form)).toEqual([...contact, 'remark', 'attachment'])
})

it.each([
  ['PmBaSubcontractSettle', subcontract],
  ['PmBaMacontractSettle', material],
])('not even its author in the firm writes on the supplier’s side of %s', async (folder, bill: AnyBill) => {
  const whole = { month: '3', settleDate: '2026-03-25', amountPrev: '1' }
  const { id } = (await open(bill, folder, { ...whole, billStateId: '1', supplierBillStateId: '0' })).dataForm.value
  build.platform = 'app_saas'
  await signIn('admin')
  // Makes the signed-in user the author, so that authorship cannot be what keeps the fields
  // closed. The log is emptied after this PUT.
  await put(bill.api, { id, createUserId: getUserInfo().id })
  client.sent.length = 0
  const task = await openForm(bill, `/supplier/${folder}`, { dataId: id, taskId: '1', nodeKey: 'userTask2' })
  expect([typed(task), task.submits.value, (await task.advance()).cancel, puts()]).toEqual([[], false, false, []])
})

it.each([
  ['app_supplier', true],
  ['app_saas', false],
])('in %s an author is known by his own id, not by that of his post: %s', async (platform, isAuthor) => {
  const { records } = await get<PageResult<BillRecord>>(`${letters.api}/page`, { billStateId: '0' })
  const user = useUserStore()
  // With another user id on each post, the two ways of knowing an author disagree: by his own id
  // the letter is his, by his post's it is not. The result shows which one the platform goes by.
  const psmList = user.userInfo.psmList.map((post) => ({ ...post, userId: '1' }))
  user.SET_USER_INFO({ ...user.userInfo, psmList })
  build.platform = platform
  const letter = await openForm(letters, '/supplier/PmBaLiaison', { id: records[0]!.id })
  expect([letter.editable.value, letter.approves.value]).toEqual([isAuthor, isAuthor])
})

it.each<[string, object, AnyBill, boolean]>([
  ['a subcontract', { contractAmount: null }, subcontractAccount, true],
  ['a subcontract', {}, subcontractAccount, false],
  ['a purchase', { contractAmount: null }, purchase, true],
  ['a lease', { contractAmount: null }, leaseAccount, false],
])('the account of %s, where the allowance is %j', async (_, left, bill, exceeds) => {
  // A `contractAmount` of null counts as nothing left, so the contract's money exceeds it; where
  // the key is absent, nothing is marked. The lease stays unmarked even with null.
  allow({ state: '2', planCostPrinciple: '1', ...left })
  expect((await open(bill, 'ContractAccount', { billStateId: '1' })).isMarked('money')).toBe(exceeds)
})

describe('the account of a purchase contract', () => {
  // Passes the checks on files and lines, so that each refusal below comes from the one thing its
  // row spoils.
  const whole = { billStateId: '0', contractTypeId: '2', attachment: '1', attachmentActual: '2', isMpDetailed: '2' }
  const draft = (changes: object) => open(purchase, 'ContractAccount', { ...whole, ...changes })

  it.each([
    [{ attachment: '', attachmentActual: '' }, '合同文本未上传'],
    [{ attachmentActual: '' }, '生效合同文本未上传'],
    [{ details: [], isMpDetailed: '3' }, '请至少添加一条明细'],
    [{ details: [], contractTypeId: '3', isElDetailed: '1' }, '请至少添加一条明细'],
  ])('refuses %j', async (changes, says) => {
    // These refusals are toasts, not questions, so the submission can be awaited without an
    // answer.
    expect([await (await draft(changes)).submitHandle(), overlays.toast]).toEqual(['refused', says])
  })

  it('leaves him his contact and the two files, and the firm’s staff nothing', async () => {
    const { dataForm, ...his } = await draft({})
    const open = [...contact, 'attachment', 'attachmentActual']
    // A draft of his goes into approval instead of being submitted, hence `submits` is false and
    // `approves` true.
    expect([typed({ dataForm, ...his }), his.submits.value, his.approves.value]).toEqual([open, false, true])
    build.platform = 'app_saas'
    await signIn('chenzhiyuan')
    const read = await openForm(purchase, '/supplier/ContractAccount', { id: dataForm.value.id })
    expect([typed(read), read.approves.value, read.canChange.value]).toEqual([[], false, false])
  })

  const excess = '合同金额100大于合同隶属成本科目可发包金额'
  // With principle "1" the excess of 100 over 99 is a question, and a yes goes on. With "2" it is
  // a plain notice, null reads as 0, and `start` cancels even after it is confirmed.
  it.each<[object, string | undefined, boolean]>([
    [{ state: '2', planCostPrinciple: '1', contractAmount: '99' }, `${excess}99，是否继续发起?`, true],
    [{ state: '2', planCostPrinciple: '2', contractAmount: null }, `${excess}0`, false],
    [{ state: '1', grandSettleAmount: '120' }, undefined, true],
  ])('goes into approval or not where the allowance is %j', async (allowance, says, goesOn) => {
    allow(allowance)
    const started = (await draft({ money: '100' })).start()
    if (says) expect(await answer(true)).toBe(says)
    expect([(await started).cancel, puts()]).toEqual([!goesOn, []])
  })

  it('is not saved either where he declines to go on without a planned cost', async () => {
    const form = await draft({ projectId: 'unplanned' })
    // Gives the save a change to write, so that the empty `puts` shows the refusal held it back.
    form.setValue('attachment', '3')
    const saved = form.saveData(true)
    await answer(false)
    expect([await saved, puts()]).toEqual(['refused', []])
  })

  it('asks before it is completed without a planned cost', async () => {
    // Empty lines pass here because `isMpDetailed` stays "2". The first answer confirms the
    // submission, the second the missing planned cost.
    const submitted = (await draft({ details: [], projectId: 'unplanned' })).submitHandle()
    await answer(true)
    expect(await answer(true)).toBe('当前项目不存在已完成的计划成本,是否继续流转?')
    expect(await submitted).toBe('saved')
  })
})
