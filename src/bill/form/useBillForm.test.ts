/*
 * Drives a bill form from opening to saving, submitting, approving, reloading and leaving, and
 * compares what it shows with what goes to the server. The usual path is to store a record, plant
 * a fault or delay where one is needed, open the form on a page, type or pick, and then look at
 * the form's state, the requests sent or the record as stored. The tests share one signed-in user,
 * one client with its list of sent requests, and the page stack and overlays, so counters and
 * toasts are reset inside a test right before the step that is measured. Timing matters in many of
 * them: an answer is held back on purpose, and the assertion is about what happens before it
 * arrives.
 */
import { afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { get, post, put } from '@/api/client'
import type { BillRecord } from '@/api/types'
import { bus } from '@/platform/bus'
import { overlays } from '@/platform/dialog'
import { backPage, goBack, openPage, topPage } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { getCurrPsmId } from '@/store/who'
import { today } from '@/util/date'
import { useClient } from '../../../tests/client'
import { columnsIn } from '../columns'
import { defineBill, type AnyBill, type Form, type Query, type RecordOf } from '../define'
import { amount, code, date, fillable, fixed, lines, nameWithId, picker, project, quantity, shown } from '../kinds'
import { handlingStep, oneOpenPerProject } from '../rules'
import { answer, choose, closeForms, inPage, inTopPage, openForm, signIn, stored } from '../testForm'
import { useBillForm, type BillForm } from './useBillForm'

/**
 * Its `sent` list also holds what a test's own set-up has written. Tests that count writes
 * therefore empty it in place, with `length = 0`, after storing and opening.
 */
const client = useClient()
const api = '/pmproject/PmSubOrder'
const path = '/pmproject/PmSubOrder'
/**
 * A function and not a constant, because the user id exists only after the sign-in in beforeAll,
 * while this module's top level runs before it. `attachment` and `unknown` are deliberately absent
 * from the bill's objOpt below: they stand for data that a save has to carry along untouched.
 */
const own = (record: object = {}) => ({
  billStateId: '0',
  billDate: today(),
  createUserId: useUserStore().userInfo.id,
  attachment: 'a,b',
  unknown: { kept: [1] },
  ...record,
})
/** The server takes the creator of a new record from the login, so that another one has to be written afterwards. */
const store = async (record: object = {}): Promise<BillRecord> =>
  put<BillRecord>(api, { ...(await post<BillRecord>(api, own())), ...record })
/**
 * Gives method and path of the changing requests to this bill's api, in the order they went out.
 * Reads are left out, and so are writes to other endpoints, such as the project records that some
 * tests store first.
 */
const writes = () =>
  client.sent.filter(({ call }) => /^(POST|PUT|DELETE)/.test(call) && call.includes(api)).map(({ call }) => call)

/**
 * The common subject, with one example of each rule that the tests lean on: `money` is the one
 * required field, `signPerson` opens by rule at userTask2 even when the document as a whole is
 * closed, another project clears `signPerson`, and a line may hold at most 10. So a line of 钢筋
 * with 11 is refused with "钢筋超量".
 */
const bill = defineBill({
  api,
  objOpt: {
    money: amount('预估金额'),
    billDate: date('签发日期'),
    projectName: project('项目名称'),
    signPerson: '签发人',
    details: lines('明细', { material: '物资', number: quantity('数量') }),
  },
  form: {
    returned: true,
    remove: 'delObj',
    required: ['money'],
    rules: { signPerson: { editable: (_, { editable, node }) => editable || node === 'userTask2' } },
    project: { projectId: 'sealed' },
    changes: { projectName: { clears: ['signPerson'] } },
    lines: {
      details: {
        add: true,
        required: ['number'],
        limits: [{ of: 'number', max: () => '10', says: ({ material }) => `${material}超量` }],
      },
    },
  },
})

/**
 * Merges one level deep only: a setting that is given replaces the whole former one. `rules: {}`
 * thus removes the rule for `signPerson`, `project: {}` drops the check for sealed projects, and
 * new `changes` for `billDate` also drop the clearing that belongs to `projectName`.
 */
const withForm = (form: Form<RecordOf<typeof bill.objOpt>>) => defineBill({ ...bill, form: { ...bill.form, ...form } })
/**
 * Looks from the end for the last request that had a body, so reads that follow a save do not get
 * in the way. It throws when nothing with a body was sent, which fails the test as well.
 */
const lastBody = () => JSON.parse(client.sent.findLast(({ body }) => body)!.body!) as Record<string, unknown>

beforeAll(() => signIn('zhoumin'))
// Pages outlive a test unless they are closed; a form left open would still listen to the bus and
// stand on the page stack of the next test.
afterEach(closeForms)

describe('saving', () => {
  it('keeps what the phone does not know, and sends nothing for an unchanged record', async () => {
    const { id } = await store({ billDate: '2026-01-02' })
    const form = await openForm(bill, path, { operateType: 'edit', id })
    client.sent.length = 0
    // The stored record has no `signPerson`, and typing something and deleting it leaves ''. Both
    // count as the same, so the first of the three saves sends nothing; the second sends the
    // single PUT, and the third finds its own result already stored.
    form.setValue('signPerson', '王')
    form.setValue('signPerson', '')
    expect(await form.saveData(false)).toBe('unchanged')
    form.setValue('signPerson', '王工')
    expect(await form.saveData(false)).toBe('saved')
    expect(await form.saveData(false)).toBe('unchanged')
    expect(writes()).toEqual([`PUT /api${api}`])
    expect(await stored(api, id)).toMatchObject({ signPerson: '王工', attachment: 'a,b', unknown: { kept: [1] } })
  })

  it('makes one document of two taps', async () => {
    const form = await openForm(bill, path)
    // Both calls start in the same tick, so the second one meets a save that is under way. It is
    // refused rather than queued, since a second POST would create a second document.
    expect(await Promise.all([form.saveData(false), form.saveData(false)])).toEqual(['saved', 'refused'])
    expect(form.dataForm.value.createUserId).toBe(useUserStore().userInfo.id)
  })

  it('waits until the files have been uploaded', async () => {
    const form = await openForm(bill, path)
    // A counter, not a flag: several files can be on their way at once, and saving opens up again
    // when it is back at zero.
    form.uploading.value++
    client.sent.length = 0
    expect([await form.saveData(false), writes()]).toEqual(['refused', []])
    form.uploading.value--
    expect(await form.saveData(false)).toBe('saved')
  })

  it('is impossible after a failed load, until the record is there', async () => {
    const { id } = await store()
    // The fault holds for one request only. The first load fails, and the explicit loadData()
    // further down gets the real record.
    client.backend.fault({ match: `GET ${api}/${id}`, times: 1, status: 500, msg: '' })
    const form = await openForm(bill, path, { operateType: 'edit', id })
    expect([form.status.value, form.editable.value, await form.saveData(true)]).toEqual(['failed', false, 'refused'])
    await form.loadData()
    expect(form.editable.value).toBe(true)
  })

  it('is possible again once the page is back in sight, such as after a new login', async () => {
    const { id } = await store()
    client.backend.fault({ match: `GET ${api}/${id}`, times: 1, status: 500, msg: '' })
    const form = await openForm(bill, path, { operateType: 'edit', id })
    expect(form.status.value).toBe('failed')
    // Nothing calls loadData() here. Covering the form with another page and going back is what
    // brings it into sight again, and that alone has to repeat the failed load.
    openPage('/pages/login/index')
    backPage()
    await vi.waitUntil(() => form.editable.value)
  })

  it('stops for a sealed project before anything is sent', async () => {
    const { id } = await post<{ id: string }>('/pmproject/PmProjectInfo', { financeState: '1' })
    const form = await openForm(bill, path)
    form.setValue('projectId', id)
    form.setValue('money', '1')
    client.sent.length = 0
    expect([await form.saveData(true), overlays.toast]).toEqual(['refused', '当前项目已封账，请重新选择！'])
    // start() is the hook of the approval flow and answers with `cancel` instead of a save result.
    // It has to run the same check as saveData(), or a sealed project could still be sent on by
    // this way.
    expect(await form.start()).toEqual({ cancel: true })
    expect(writes()).toEqual([])
  })
})

// The same refusals must hold for both hooks. The second user has nothing to type: the document is
// somebody else's, and the bill's rule opens `signPerson` at userTask2, not at userTask3. Its
// checks still have to run, because sending on is a decision about the document as it stands.
describe.each([
  ['its creator', { billStateId: '0', billDate: today() }, {}, 'start'],
  [
    'an approver who can change nothing',
    { billStateId: '1', createUserId: '1', billDate: '' },
    { nodeKey: 'userTask3' },
    'advance',
  ],
] as const)('"流转" by %s', (_, state, query, hook) => {
  // Stored anew for each run that asks for it. The project goes to another endpoint than the bill,
  // so it would not show up in writes() either.
  const sealed = async () => ({
    projectId: (await post<BillRecord>('/pmproject/PmProjectInfo', { financeState: '1' })).id,
  })
  // Each row gives the part of the record that makes the difference and the toast that is
  // expected. An empty toast means that the hook goes on: Boolean('') is false, and so is the
  // expected `cancel`. The record is spread last in store(), so `money: null` wins over the '5'
  // that the other rows keep.
  it.each([
    ['stops for a sealed project', sealed, '当前项目已封账，请重新选择！'],
    ['stops beyond a limit', async () => ({ details: [{ material: '钢筋', number: 11 }] }), '钢筋超量'],
    ['stops while something is missing', async () => ({ money: null }), '当前存在必填信息未填写，请填写！'],
    ['goes on with an unchanged record', async () => ({ details: null }), ''],
  ])('%s and sends nothing', async (_, record, says) => {
    const { id } = await store({ money: '5', ...state, ...(await record()) })
    const form = await openForm(bill, path, { operateType: 'edit', id, ...query })
    client.sent.length = 0
    // The toast stays in `overlays` after it was shown. Without this reset, the row that expects
    // no message could see the one of the row before.
    overlays.toast = ''
    expect([(await form[hook]()).cancel, overlays.toast, writes()]).toEqual([Boolean(says), says, []])
  })
})

describe('what goes out', () => {
  it('is null again where the server said null and nobody typed; lines that were left blank stay behind', async () => {
    // The null in this list is a blank line from the server. It is dropped on loading, just as the
    // blank line that addLines() appends below is dropped on sending, so one line goes out of
    // three.
    const details = [{ id: '7', material: null, number: 1 }, null]
    const { id } = await store({ money: 5, billDate: null, signPerson: null, projectId: 12, details })
    const form = await openForm(withForm({ project: {}, datedLate: true }), path, { operateType: 'edit', id })
    // Inputs need strings, so null shows as '' and 12 as '12'. On the way out, what nobody touched
    // turns back into what came: `projectId` is the number 12 again and `signPerson` is null,
    // while the typed '2' stays a string. `project: {}` leaves out the check for a sealed project,
    // and `datedLate` keeps the empty date from being filled on opening.
    expect(form.dataForm.value).toMatchObject({ signPerson: '', projectId: '12', details: [{ id: '7', material: '' }] })
    form.linesOf('details')[0]!.number = '2'
    await form.addLines('details')
    expect(await form.start()).toMatchObject({ cancel: false })
    expect(lastBody()).toMatchObject({ billDate: null, signPerson: null, projectId: 12 })
    expect(lastBody().details).toEqual([{ id: '7', material: null, number: '2' }])
  })

  it('is as it came in lines that the server has only prepared, and that have no ids yet', async () => {
    const details = [{ id: null, material: null, number: 1 }]
    // The whole answer is made up here, since a stored record would not show the case: the lines
    // have null ids, so a line cannot be matched by id with what came. Its untouched null must
    // still go out as null and not as ''.
    client.backend.fault({ match: `GET ${api}/*`, code: 0, data: { ...own(), id: '7', details } })
    const form = await openForm(bill, path, { operateType: 'edit', id: '7' })
    form.linesOf('details')[0]!.number = '2'
    // outgoing() is asked directly for the body, without any save.
    expect(form.outgoing(form.dataForm.value).details).toEqual([{ ...details[0], number: '2' }])
  })

  // The project field writes more keys than its own name. They go out as empty strings from the
  // start, so the server gets the same set of keys whether or not somebody has picked a project.
  it('holds the keys that picks copy, also before anything was picked', async () => {
    await (await openForm(bill, path)).saveData(false)
    expect(lastBody()).toMatchObject({ projectId: '', parentProjectId: '' })
  })

  it('says so when it cannot even be put together', async () => {
    // The failure is logged as well as shown. Silencing one call keeps the expected error out of
    // the test's output without hiding a second, unexpected one.
    vi.spyOn(console, 'error').mockImplementationOnce(() => {})
    const form = await openForm(withForm({ prepare: () => JSON.parse('') }), path)
    expect([await form.saveData(false), overlays.toast]).toEqual(['failed', '单据没有保存，请稍后重试'])
  })

  // Three ways in which the server's data has changed while the form stays open. The lists must be
  // told when the user leaves later, even where the form itself got an error or no answer, since
  // otherwise they would go on showing the old state.
  it.each([
    ['a document that was stored', (form: BillForm) => form.start()],
    [
      'one that was stored, though what stands beside it did not come again,',
      async (form: BillForm) => {
        // Breaks the request that `beside` makes after the save, not the save itself. The result
        // is 'failed' although the document was stored, so the form must not conclude from the
        // result that nothing changed.
        client.backend.fault({ match: 'GET /admin/user/getCurrUserInfo', times: 1, drop: true })
        expect(await form.saveData(false)).toBe('failed')
      },
    ],
    [
      'a deletion without an answer',
      async (form: BillForm) => {
        // With `acts` the server does delete, and with `drop` its answer is lost. The form cannot
        // know which of the two happened, so the error is marked `outcomeUnknown`.
        client.backend.fault({ match: `DELETE ${api}/*`, acts: true, drop: true, times: 1 })
        await expect(Promise.all([form.act('删除'), answer(true)])).rejects.toMatchObject({ outcomeUnknown: true })
      },
    ],
  ])('%s reaches the lists when the form is left later', async (_, change) => {
    const told = vi.fn<() => void>()
    bus.on('formBack', told)
    const beside = () => get<object>('/admin/user/getCurrUserInfo')
    const query = { operateType: 'edit', id: (await store()).id }
    const form = await openForm(withForm({ waits: true, beside }), path, query)
    form.setValue('money', '1')
    await change(form)
    // Closed here and not only by afterEach, because the listener has to be there when the form is
    // left. It is taken off before the assertion, so that a failure leaves no listener behind on
    // the shared bus.
    closeForms()
    bus.off('formBack', told)
    expect(told).toHaveBeenCalledOnce()
  })
})

it('stays when the server does not delete, and leaves when it does', async () => {
  const { id } = await store()
  const form = await openForm(bill, path, { operateType: 'edit', id })
  const page = topPage()
  // The refusal comes with status 200 and code 0, and just a message tells of it. The form must
  // show that message and stay, instead of leaving as after a deletion.
  client.backend.fault({ match: `DELETE ${api}/${id}`, times: 1, status: 200, code: 0, msg: '单据已被引用' })
  // act() waits for the confirmation, so the answer has to run beside it. Awaiting act() alone
  // first would never end.
  await Promise.all([form.act('删除'), answer(true)])
  expect([overlays.toast, topPage()]).toEqual(['单据已被引用', page])
  await Promise.all([form.act('删除'), answer(true)])
  await vi.waitUntil(() => topPage() !== page)
  expect(writes().at(-1)).toBe(`DELETE /api${api}/${id}`)
})

// The three expected values are: visible, read-only, valid. The field is required and empty
// throughout, yet it fails the check only in the middle row, for the one who can fill it in. The
// creator of the draft does not see it and a later approver cannot change it, so neither may be
// held up by it. The node key also matches in another case, as `usertask2`.
it.each([
  ['is hidden from the creator of a draft', { billStateId: '0' }, {}, [false, true, true]],
  [
    'is required of whoever handles it',
    { billStateId: '1' },
    { taskId: '7', nodeKey: 'usertask2' },
    [true, false, false],
  ],
  [
    'is only shown to later approvers',
    { billStateId: '1', createUserId: '1' },
    { nodeKey: 'userTask3' },
    [true, true, true],
  ],
])('a handling step %s', async (_, record, query, expected) => {
  // `required` leaves out `money`, and the empty `rules` remove the bill's own opening of
  // `signPerson`. What the test sees therefore comes from the handling step alone.
  const handled = withForm({
    sections: { 办理: { from: 'signPerson', ...handlingStep() } },
    required: ['signPerson'],
    rules: {},
  })
  const form = await openForm(handled, path, { operateType: 'edit', id: (await store(record)).id, ...query })
  expect([form.isVisible('signPerson'), form.isReadOnly('signPerson'), await form.dataFormValid()]).toEqual(expected)
})

/**
 * `others` makes the document somebody else's, and `task` opens it as the holder of an approval
 * task at the second node.
 */
const others = { createUserId: '1' }
const task = { taskId: '7', nodeKey: 'userTask2' }
it.each([
  ['the creator of a draft', {}, {}, true],
  ['whoever holds its task', { ...others, billStateId: '1' }, task, true],
  ["nobody on another's draft", others, {}, false],
  ['nobody who opens it from its list during approval', { billStateId: '1' }, {}, false],
  ["nobody with a task of another's post", { ...others, billStateId: '1' }, { ...task, psmId: '0' }, false],
  ['nobody once it was terminated', { ...others, billStateId: '3' }, task, false],
  ['nobody on a page opened to be read', {}, { mode: 'view' }, false],
])('what a field, a section or a cell opens for itself is for %s', async (_, record, query, open) => {
  // All three kinds of opening say `editable: true` without any condition. That decides what is
  // open to a person who may work on the document, but it must not make such a person out of
  // somebody who has merely opened it.
  const opening = withForm({
    sections: { 签发: { from: 'signPerson', editable: true } },
    rules: { money: { editable: true } },
    lines: { details: { rules: { number: { editable: true } } } },
  })
  const { id } = await store({ ...record, details: [{ number: 1 }] })
  const form = await openForm(opening, path, { id, ...query })
  const cell = form.isTyped('details', columnsIn(bill.objOpt.details.kind)[1]!, form.linesOf('details')[0]!)
  // Field, section and cell are asked separately, and canChange for the form as a whole. The four
  // have to agree, or the form would offer a field that its save refuses, or the other way round.
  // Column 1 of the lines is `number`.
  expect([!form.isReadOnly('money'), !form.isReadOnly('signPerson'), cell, form.canChange.value]).toEqual(
    Array(4).fill(open),
  )
})

// The lists are given by length only; their entries are rebuilt below with the right task id. A
// task in both lists is still open, since a document can return to the same person. A task in
// neither list stays open only while no post was named: with a post named, its absence means that
// it is gone. `post` is a function because the current post is known only after the sign-in.
it.each<[string, object[], object[], boolean, (() => Record<string, string>)?]>([
  ['that was decided elsewhere', [], [task], false],
  ['that has come back', [task], [task], true],
  ['of an unnamed post that no list names', [], [], true],
  ['that a colleague has decided', [], [], false, () => ({ psmId: getCurrPsmId() })],
])('whether a task %s still opens its form', async (_, waiting, done, open, post) => {
  // The four rows get the ids 9010, 9110, 9000 and 9001, so that no row can meet an answer that
  // was about another row's task.
  const taskId = `9${waiting.length}${done.length}${post ? 1 : 0}`
  // The lists carry the id as a number, while the page's query holds it as a string, so the form
  // has to find it across the two types.
  const listing = (tasks: object[]) => ({
    code: 0,
    data: { records: tasks.map(() => ({ taskId: Number(taskId) })), total: tasks.length },
  })
  // The waiting list comes 200 ms late. The form is open by then and has let the user type; the
  // save that follows must still wait for the list, and must not store anything once the task
  // turns out to be decided.
  client.backend.fault({ match: 'GET */waitTasks', delay: 200, ...listing(waiting) })
  client.backend.fault({ match: 'GET */doneTasks', ...listing(done) })
  const { id } = await store({ ...others, billStateId: '1' })
  const form = await openForm(bill, path, { id, ...task, taskId, ...post?.() })
  form.setValue('signPerson', '王工')
  await form.saveData(false)
  await vi.waitUntil(() => form.status.value === 'ready', 30_000)
  expect([form.canChange.value, (await stored<Query>(api, id)).signPerson === '王工']).toEqual([open, open])
})

it('whoever sends on what he has not changed does not wait for his list of tasks', async () => {
  // Nobody waits a minute: if start() depended on the list, this test would run into its time
  // limit. The check protects changes, and there are none here.
  client.backend.fault({ match: 'GET */waitTasks', delay: 60_000 })
  const { id } = await store({ ...others, billStateId: '1', money: '5' })
  const form = await openForm(bill, path, { id, ...task, taskId: '99' })
  expect(await form.start()).toMatchObject({ cancel: false })
})

// Completing is offered to anybody on a document without a task, here on another user's draft.
// With a task the document goes the way of approval, and a page opened for reading offers nothing.
it.each([
  [{}, true],
  [task, false],
  [{ mode: 'view' }, false],
])('a document that anybody may complete offers that, opened with %j: %s', async (query, offered) => {
  const form = await openForm(withForm({ submit: true }), path, { id: (await store(others)).id, ...query })
  expect(form.submits.value).toBe(offered)
})

describe('a required key', () => {
  // Two ways in which a required key has no field of its own name: `sealKey` is copied by the
  // picker of `seal`, and `type` is the name that stands beside the code `typeId`. `keeper` is
  // copied by the same picker but also has its own field.
  const objOpt = {
    seal: picker<Query>(async () => undefined, 'name')('印章', { sealKey: 'id', keeper: 'keeper' }),
    keeper: '保管人',
    typeId: code('类型', 'bill_type', 'type'),
  }
  // A missing key has to be reported at a field that the user can see. So an empty `sealKey` is
  // missed at `seal`, even though a name shows there, and an empty `type` at `typeId`. Conversely,
  // a key that is present is enough, with no name beside it. `keeper` has a field and is missed
  // there, not at its picker.
  it.each([
    ['sealKey', { sealKey: '1', seal: null }, []],
    ['sealKey', { sealKey: null, seal: '公章' }, ['seal']],
    ['keeper', { seal: '公章' }, ['keeper']],
    ['type', { type: '专票', typeId: null }, []],
    ['type', { type: null, typeId: '1' }, ['typeId']],
  ])('%s of %j is missed at %j', async (key, record, missed) => {
    const form = await openForm({ api, objOpt, form: { required: [key] } }, path, { id: (await store(record)).id })
    await form.dataFormValid()
    expect(form.missed.value).toEqual(missed)
  })

  // Such a field is normally fixed and opens only to close a gap: it must have come empty, be
  // required, and be in the hands of the creator. A 0 counts as filled, so it stays locked.
  it.each([
    ['came empty', { money: null }, ['money'], true],
    ['came filled', { money: 0 }, ['money'], false],
    ['is not required after all', { money: null }, [], false],
    ['came empty to an approver', { money: null, ...others, billStateId: '1' }, ['money'], false],
  ])('that the document stands on, and that %s', async (_, record, required, isOpen) => {
    const standing = { api, objOpt: { money: fillable(amount('金额')) }, form: { required } }
    const form = await openForm(standing, path, { id: (await store(record)).id, ...task })
    // Typed before the question on purpose. Whether the field is open depends on what came from
    // the server; if the current value decided, the field would lock itself after the first
    // character.
    form.setValue('money', '1')
    expect(form.isReadOnly('money')).toBe(!isOpen)
  })

  // "不能为空" alone would puzzle somebody who sees a name in the field, so the message adds that the
  // choice has to be made again. `keeper` is really empty and gets the plain message. With `state`
  // it is the reverse: the id is there and the name is missing, and the message is the same.
  it('that is missing behind a name which shows asks for a new choice', async () => {
    const { id } = await store({ seal: '公章', sealKey: null, type: '专票', typeId: null, stateId: '1', state: null })
    const given = { ...objOpt, stateId: code('状态', 'bill_state', 'state') }
    const required = ['sealKey', 'keeper', 'typeId', 'state']
    const form = await openForm({ api, objOpt: given, form: { required } }, path, { id })
    await form.dataFormValid()
    expect(form.errors.value).toEqual({
      seal: '印章不能为空\n请重新选择',
      keeper: '保管人不能为空',
      typeId: '类型不能为空\n请重新选择',
      stateId: '状态不能为空\n请重新选择',
    })
  })

  // Said where the missing value cannot be filled in on this form. An approver is also told that
  // he can send the document back. A creator who still has `signPerson` to fill in gets the plain
  // message first, and the longer one when nothing is left that he could do here.
  const WEB = '不能为空\n此处不能填写，请在网页端补填'
  it.each([
    ['an approver', { ...others, billStateId: '1' }, task, `金额${WEB}，或回退单据`],
    ['a creator who has done his part', { signPerson: '王工' }, {}, `金额${WEB}`],
    ['a creator with more to fill in', {}, {}, '金额不能为空'],
  ])('that is locked and empty tells %s what he can do', async (_, record, query, says) => {
    const objOpt = { money: fixed(amount('金额')), signPerson: '签发人' }
    const locked = defineBill({ api, objOpt, form: { required: ['money', 'signPerson'] } })
    const form = await openForm(locked, path, { id: (await store(record)).id, ...query })
    expect([await form.dataFormValid(), form.errors.value.money]).toEqual([false, says])
  })
})

// The same failing question weighs differently by state. A draft cannot do without the approval
// switch, as it decides what may be done with it, so the form fails; documents in the states 1 and
// 4 can still be read without the answer. The message is shown in each case.
it.each([
  ['whether it went through approval', 'GET */getIsProcessByBusinessId', '4', 'ready'],
  ['the approval switch', 'GET */getMenuProcessFunctionFlag', '1', 'ready'],
  ['the approval switch', 'GET */getMenuProcessFunctionFlag', '0', 'failed'],
])('when %s (%s) cannot be read, a document in state %s is %s', async (_, match, billStateId, status) => {
  const { id } = await store({ billStateId })
  client.backend.fault({ match, code: 1, msg: '没有权限' })
  const form = await openForm(bill, path, { operateType: 'view', id })
  expect([form.status.value, overlays.toast]).toEqual([status, '没有权限'])
})

// A date that the form fills in on opening is visible and counts as something to save, so even an
// untouched form answers 'saved'. With `datedLate` the field stays empty and the form unchanged;
// the date is added only when something else is saved. In the end today's date is stored in all
// three rows.
it.each([
  ['a default', { defaults: (record: { billDate: string }) => void (record.billDate ||= today()) }, today(), 'saved'],
  ['the date of the document', {}, today(), 'saved'],
  ['a date that only goes along', { datedLate: true as const }, '', 'unchanged'],
])('%s shows as it will be stored', async (_, settings, shown, untouched) => {
  const { id } = await store({ billDate: '' })
  const form = await openForm(withForm(settings), path, { id })
  expect([form.dataForm.value.billDate, await form.saveData(false)]).toEqual([shown, untouched])
  form.setValue('signPerson', '王工')
  await form.saveData(false)
  expect(await stored(api, id)).toMatchObject({ billDate: today() })
})

it('a date that the server left out is as good as an empty one', async () => {
  const objOpt = { applyDate: date('申请日期') }
  // The record is stored without any `applyDate`, so the key is undefined and not ''. A test for
  // the empty string alone would leave the field without its date.
  const { id } = await store()
  const form = await openForm(defineBill({ api, objOpt, form: { dated: ['applyDate'] } }), path, { id })
  expect(form.dataForm.value.applyDate).toBe(today())
})

describe('a pick', () => {
  // Gives a form whose project picker answers at once with `row`, without any dialog. choose('1')
  // sets the row and opens the picker, which puts '1' in `projectId` and '项目1' in `projectName`.
  // The check for sealed projects is off, because these projects are not stored.
  async function picking(changes: NonNullable<Parameters<typeof withForm>[0]['changes']>['projectName']) {
    let row = { id: '', name: '' }
    const projectName = picker<typeof row>(async () => row, 'name', { projectId: 'id' })('项目名称')
    const given = withForm({ project: {}, changes: { projectName: changes } })
    const form = await openForm({ api, form: given.form, objOpt: { ...given.objOpt, projectName } } as AnyBill, path)
    const choose = (id: string) => {
      row = { id, name: `项目${id}` }
      return form.openPick(form.columns.find(({ key }) => key === 'projectName')!)
    }
    return { form, record: form.dataForm, choose }
  }

  it('clears what hung on the former choice, but not when it is the same', async () => {
    const { form, record, choose } = await picking({ clears: ['signPerson'] })
    await choose('1')
    form.setValue('signPerson', '王工')
    await choose('1')
    expect(record.value.signPerson).toBe('王工')
    await choose('2')
    expect(record.value.signPerson).toBe('')
  })

  // Picking the same row again runs `after` again. It wants to set both fields, but `signPerson`
  // was corrected by hand and stays, while the emptied `billDate` is filled once more.
  it('that is made again leaves what was corrected after it, and fills what is still missing', async () => {
    const after = (record: object) => void Object.assign(record, { signPerson: '王工', billDate: '2026-01-02' })
    const { form, record, choose } = await picking({ after })
    await choose('1')
    form.setValue('signPerson', '李工')
    form.setValue('billDate', '')
    await choose('1')
    expect(record.value).toMatchObject({ signPerson: '李工', billDate: '2026-01-02' })
  })

  // `clears` is meant for values that belong to the former project. This one was typed when there
  // was no project yet, so it hangs on none and survives the first pick as well as its correction.
  it('leaves what was typed before the first one, also when that was a mistake', async () => {
    const { form, record, choose } = await picking({ clears: ['signPerson'] })
    form.setValue('signPerson', '王工')
    for (const id of ['1', '2']) {
      await choose(id)
      expect(record.value.signPerson).toBe('王工')
    }
  })

  // What was typed is kept per choice. Going from 1 to 2 clears and runs `after`, which gives
  // '于2'; going back to 1 restores '王工' and the corrected '已改', not a fresh '于1'. Project 3 was
  // never chosen before, so it starts clean, with nothing of either.
  it('that is taken back brings back what stood under it, and nothing of what stood under another', async () => {
    const after = (record: { remark: string; projectId: string }) => void (record.remark = `于${record.projectId}`)
    const { form, record, choose } = await picking({ clears: ['signPerson', 'remark'], after })
    const now = () => [record.value.signPerson, record.value.remark]
    await choose('1')
    form.setValue('signPerson', '王工')
    form.setValue('remark', '已改')
    await choose('2')
    expect(now()).toEqual(['', '于2'])
    form.setValue('signPerson', '李工')
    await choose('1')
    expect(now()).toEqual(['王工', '已改'])
    await choose('3')
    expect(now()).toEqual(['', '于3'])
  })

  // The draft holds project 1 without a parent, while the picker's row for it names '10'. Coming
  // back to project 1 must end in the draft's own values, or a detour through another project
  // would leave a change that nobody made. `signPerson` returns as it was last typed under project
  // 1.
  it('that is taken back ends where it began, though the draft holds it otherwise than its picker', async () => {
    const came = { projectId: '1', projectName: '滨江', parentProjectId: '', signPerson: '王工' }
    const { id } = await store(came)
    const form = await openForm(bill, path, { operateType: 'edit', id })
    form.setValue('signPerson', '李工')
    await choose(form, 'projectName', { id: '2', projectAbbreviation: '厂房', mainId: '20' })
    expect(form.dataForm.value).toMatchObject({ parentProjectId: '20', signPerson: '' })
    await choose(form, 'projectName', { id: '1', projectAbbreviation: '滨江', mainId: '10' })
    expect(form.dataForm.value).toMatchObject({ ...came, signPerson: '李工' })
  })

  // The exception to restoring what the draft held: its name was null, and restoring that would
  // show an empty field after a pick. The name is taken from the picked row instead, and the rest
  // comes back as before.
  it('that is taken back has its name, though the draft came with the id alone', async () => {
    const { id } = await store({ projectId: '1', projectName: null, signPerson: '王工' })
    const form = await openForm(bill, path, { operateType: 'edit', id })
    await choose(form, 'projectName', { id: '2', projectAbbreviation: '厂房' })
    await choose(form, 'projectName', { id: '1', projectAbbreviation: '滨江' })
    expect(form.dataForm.value).toMatchObject({ projectId: '1', projectName: '滨江', signPerson: '王工' })
  })

  // The name is the same and only the id was missing, so this completes the old choice. Taking it
  // for a new project would clear `signPerson` without a reason.
  it('that is made again because its id was missing leaves what stood under it', async () => {
    const { id } = await store({ projectId: null, projectName: '滨江', signPerson: '王工' })
    const form = await openForm(bill, path, { operateType: 'edit', id })
    await choose(form, 'projectName', { id: '1', projectAbbreviation: '滨江' })
    expect(form.dataForm.value).toMatchObject({ projectId: '1', signPerson: '王工' })
  })

  // Clearing the contract also takes the keys that its picker copies, `code` among them. Here no
  // contract was ever picked, so 'HT-7' is the user's own text and must not go with it.
  it('leaves what was typed where nothing was picked', async () => {
    const contractName = fillable(
      picker<Query>(async () => ({}), 'name', { contractId: 'id', code: 'code' })('合同名称'),
    )
    const objOpt = { projectName: project('项目名称'), contractName, code: fillable(shown('合同编号')) }
    const form = await openForm(
      { api, objOpt, form: { changes: { projectName: { clears: ['contractName'] } } } } as AnyBill,
      path,
    )
    await choose(form, 'projectName', { id: '1', projectAbbreviation: '滨江' })
    form.setValue('code', 'HT-7')
    await choose(form, 'projectName', { id: '2', projectAbbreviation: '厂房' })
    expect(form.dataForm.value.code).toBe('HT-7')
  })

  // Two rows are told apart by all that they copy, not by one key. In the first case both rows are
  // '甲' with the code '91', and the id alone differs; in the second neither has an id or a code,
  // so the name has to do. Each opening of the picker takes the next row.
  it.each([
    ['another contract of the same firm', { id: '1', creditCode: '91' }, { id: '2' }],
    ['another firm, neither with a code', {}, { name: '乙' }],
  ])('knows %s as another choice', async (_, first, other) => {
    const rows = [first, { ...first, ...other }].map((row) => ({ name: '甲', ...row }))
    const open = async () => rows.shift()
    const name = picker<Query>(open, 'name', { supplierCode: 'creditCode', contractId: 'id' })('合同名称')
    const changes = { name: { clears: ['remark'] } }
    const form = await openForm({ api, objOpt: { name, remark: '备注' }, form: { changes } } as AnyBill, path)
    await form.openPick(form.columns[0]!)
    form.setValue('remark', '旧的')
    await form.openPick(form.columns[0]!)
    expect(form.dataForm.value.remark).toBe('')
  })

  it('tells two people of one name apart, though somebody else was picked between them', async () => {
    // Gives 甲 with id 0, 乙 with 1 and 甲 with 2. The third pick has the name of the first, so a
    // memory by name alone would bring back id 0.
    const rows = [...'甲乙甲'].map((name, place) => ({ name, personId: String(place) }))
    const borrower = picker<Query>(async () => rows.shift(), 'name', { borrowerId: 'personId' })('借用人')
    const form = await openForm({ api, objOpt: { borrower } } as AnyBill, path)
    while (rows.length) await form.openPick(form.columns[0]!)
    expect(form.dataForm.value).toMatchObject({ borrower: '甲', borrowerId: '2' })
  })

  it('stays when what follows from it fails, and is waited for by a save', async () => {
    const after = async (record: { signPerson: string; projectId: string }) => {
      record.signPerson = (await stored<BillRecord>(api, record.projectId)).remark
    }
    const { form, record, choose } = await picking({ after })
    // No record has this id, so `after` fails. The pick itself is valid and stays; only what
    // should have followed from it is missing.
    await choose('unknown')
    expect(record.value.projectName).toBe('项目unknown')
    const { id } = await store({ remark: '李工' })
    client.backend.fault({ match: `GET ${api}/${id}`, delay: 200 })
    void choose(id)
    // Waits for the moment when the pick is in the record and `after` is still waiting for its
    // delayed answer. Polling each millisecond keeps well inside those 200 ms. The save has to
    // wait for `after`, since otherwise it would send the new project without its person.
    await vi.waitUntil(() => record.value.projectId === id, { interval: 1 })
    await form.saveData(false)
    expect(lastBody().signPerson).toBe('李工')
  })

  it('is refused for a project that has an open document', async () => {
    // Both projects have a document, but the one of 'free' is in state 4 and no longer open. The
    // refused pick must leave the former choice in place and not an empty field.
    await Promise.all([store({ projectId: 'busy' }), store({ projectId: 'free', billStateId: '4' })])
    const { record, choose } = await picking({ refuses: oneOpenPerProject(api) })
    await choose('free')
    await choose('busy')
    expect([record.value.projectId, overlays.toast]).toEqual(['free', '该项目已存在编辑中的单据,请重新选择'])
  })
})

describe('filling in', () => {
  it.each([
    ['its creator', {}, true],
    ['nobody else', { createUserId: '1' }, false],
  ])('a draft that is never sent back is for %s', async (_, record, editable) => {
    // `returned: undefined` overrides the bill's `true`, because a spread copies undefined values
    // too. The creator keeps the right to fill in the draft even so.
    const { id } = await store(record)
    const form = await openForm(withForm({ returned: undefined }), path, { operateType: 'edit', id })
    expect([form.editable.value, form.isReadOnly('money')]).toEqual([editable, !editable])
  })

  it('a required field takes more than blanks', async () => {
    const form = await openForm(withForm({ required: ['signPerson'] }), path)
    // A plain space and the ideographic space that Chinese keyboards produce. Both count as blank,
    // so the field is still missing.
    form.setValue('signPerson', ' \u3000')
    expect(await form.dataFormValid()).toBe(false)
    form.setValue('signPerson', '王工')
    expect(await form.dataFormValid()).toBe(true)
  })

  it('offers no well for a list inside a line', async () => {
    const details = lines('明细', { material: '物资', parts: lines('部位', { name: '名称' }) })
    const form = await openForm({ ...bill, objOpt: { details } } as AnyBill, path)
    // `parts` is a list of its own, and one input cannot hold it. The cell is therefore not typed
    // in, though the line around it is open.
    expect(columnsIn(details.kind).map((column) => form.isTyped('details', column, {}))).toEqual([true, false])
  })

  // Time counts only where both ends have one. An end without a time, or at midnight, stands for
  // the whole day, so 09:30 to 00:00:00 on the same day is valid. With a time on both sides, 09:30
  // to 09:00 is not. The 'T' between date and time makes no difference.
  it.each([
    ['2026-03-01 00:00:00', '2026-03-01', true],
    ['2026-03-01 00:00:00', '2026-02-28', false],
    ['2026-03-01 09:30:00', '2026-03-01 00:00:00', true],
    ['2026-03-01T09:30:00', '2026-03-01 10:00:00', true],
    ['2026-03-01 09:30:00', '2026-03-01T09:00:00', false],
  ])('a period from %s to %s is valid: %s', async (from, to, valid) => {
    const objOpt = { from: date('开始'), to: date('结束') }
    const form = await openForm(defineBill({ api, objOpt, form: { periods: [['from', 'to']] } }), path)
    Object.assign(form.dataForm.value, { from, to })
    expect(await form.dataFormValid()).toBe(valid)
  })

  it('opens one picker for two taps, and takes what it answers', async () => {
    const form = await openForm(bill, path)
    const column = form.columns.find(({ key }) => key === 'projectName')!
    const taps = [form.openPick(column), form.openPick(column)]
    await vi.waitUntil(() => topPage()?.layers.length, 20_000)
    // The second tap ends while the picker is still open, without an answer of its own. The first
    // one is awaited only after onDone(), since it lasts until a row was chosen.
    await taps[1]
    expect(topPage()?.layers).toHaveLength(1)
    const picker = topPage()!.layers[0]!.props as { onDone(row: object): void }
    picker.onDone({ id: '7', projectAbbreviation: '滨江三院', mainId: '' })
    await taps[0]
    expect(form.dataForm.value).toMatchObject({ projectId: '7', projectName: '滨江三院' })
  })

  it('asks before an approver loses what he may change at his node', async () => {
    const { id } = await store({ billStateId: '1', createUserId: '1' })
    const form = await openForm(bill, path, { id, taskId: '7', nodeKey: 'userTask2' })
    const page = topPage()
    // The document as a whole is closed to him, yet one field is open by rule. A question on
    // leaving that depended on `editable` alone would let his input go without a word.
    expect([form.editable.value, form.isReadOnly('signPerson')]).toEqual([false, false])
    form.setValue('signPerson', '王工')
    const left = goBack()
    expect(await answer(false)).toContain('未保存')
    await left
    expect(topPage()).toBe(page)
  })
})

it('a name that is typed where it came empty parts with what stood behind it, until it is taken back', async () => {
  const { id } = await store({ party: '', partyId: 7 })
  const form = await openForm(
    { api, objOpt: { party: nameWithId('对方', 'partyId') }, form: { required: ['party'] } },
    path,
    {
      id,
    },
  )
  // The id 7 belongs to whatever the empty name once stood for, and not to the typed '乙', so it
  // must not go out with it. Emptying the name again restores the id, as '7' for the form, and the
  // record counts as unchanged.
  form.setValue('party', '乙')
  expect([form.dataForm.value.partyId, form.differs()]).toEqual(['', true])
  form.setValue('party', '')
  expect([form.dataForm.value.partyId, form.differs()]).toEqual(['7', false])
})

describe('what is filled in while an answer is on its way', () => {
  /** Answers what `after` has asked for. */
  function following() {
    // A placeholder until the promise is made on the next line. The executor runs at once, so the
    // real resolver is in place before following() returns. One call releases whatever waits for
    // it.
    let answer = () => {}
    const answered = new Promise<void>((done) => (answer = done))
    const after = async (record: { signPerson: string; remark?: string }): Promise<void> => {
      await answered
      record.signPerson = '王工'
      record.remark = '由系统带出'
    }
    return { after, answer: () => answer() }
  }

  // An answer that comes late is applied field by field: `signPerson` was typed meanwhile and
  // stays, while the untouched `remark` takes the new value.
  it('is not replaced by it', async () => {
    const { after, answer } = following()
    const form = await openForm(withForm({ changes: { billDate: { after } } }), path)
    form.setValue('billDate', '2026-01-01')
    form.setValue('signPerson', '李工')
    answer()
    await form.settled()
    expect(form.dataForm.value).toMatchObject({ signPerson: '李工', remark: '由系统带出' })
  })

  it('keeps what the record has learned since', async () => {
    let learn = () => {}
    const learned = new Promise<void>((done) => (learn = done))
    const adds = async ({ details }: Query) => {
      await learned
      return { details: (details as Query[]).map((line) => ({ ...line, most: '9' })) }
    }
    const { after, answer } = following()
    // Replaces the whole list after its wait. In the meantime `adds` has put `most` into the same
    // lines, so taking this answer as it is could lose that; the lines have to end up with both.
    const price = async (record: RecordOf<typeof bill.objOpt>) => {
      await after(record)
      record.details = record.details.map((line) => ({ ...line, material: '钢筋' }))
    }
    const { id } = await store({ details: [{ id: '1', number: 1 }] })
    const changes = { billDate: { after: price } }
    // Only 'ready' is awaited here, because `adds` is still pending and is released by learn().
    // The order is then fixed: the change is made, the additions arrive, and the answer to the
    // change comes last.
    const form = inPage(`/views${path}/form`, { id }, () => useBillForm(withForm({ adds, changes })))
    await vi.waitUntil(() => form.status.value === 'ready')
    form.setValue('billDate', '2026-01-01')
    learn()
    await vi.waitUntil(() => 'most' in form.linesOf('details')[0]!)
    answer()
    await form.settled()
    expect(form.linesOf('details')).toMatchObject([{ material: '钢筋', most: '9' }])
  })

  // What a new document begins with belongs together. Typing elsewhere does not disturb it, but
  // when `signPerson`, one of its values, was typed meanwhile, the project is not taken either and
  // stays ''. The last column is the number of questions on leaving.
  it.each([
    ['nothing', {}, { projectId: '7', signPerson: '王工' }, 1],
    ['another field', { money: '1' }, { projectId: '7', signPerson: '王工', money: '1' }, 1],
    ['one of its values', { signPerson: '李工' }, { projectId: '', signPerson: '李工' }, 1],
  ])('of a new document keeps what it begins with: %s', async (_, typed, expected, questions) => {
    const { after, answer } = following()
    const start = async (record: RecordOf<typeof bill.objOpt>) => {
      await after(record)
      record.projectId = '7'
    }
    const form = inPage(`/views${path}/form`, { operateType: 'add' }, () => useBillForm(withForm({ start })))
    await vi.waitUntil(() => form.status.value === 'ready')
    for (const [key, value] of Object.entries(typed)) form.setValue(key, value)
    answer()
    await form.complete()
    expect(form.dataForm.value).toMatchObject(expected)
    // A project counts as if somebody had chosen it
    void goBack()
    await vi.waitUntil(() => overlays.modals.length === questions)
  })
})

it('reads its record again when a page over it has stored something there, and keeps what was typed', async () => {
  const { id } = await store({ signPerson: '甲', money: '5' })
  const form = await openForm(bill, path, { operateType: 'edit', id })
  form.setValue('money', '12')
  const over = await openForm(bill, path, { operateType: 'edit', id })
  over.setValue('signPerson', '乙')
  expect(await over.saveData(true)).toBe('saved')
  // The save over it leads to a new reading of this form's record, and complete() waits for that.
  // Of the fields that differ, the typed `money` wins over the stored one, and the untouched
  // `signPerson` follows the server.
  await form.complete()
  expect(form.dataForm.value).toMatchObject({ signPerson: '乙', money: '12' })
  expect(await form.saveData(false)).toBe('saved')
})

it('is not stored as a draft over what another page has completed', async () => {
  const { id } = await store()
  const form = await openForm(bill, path, { operateType: 'edit', id })
  form.setValue('money', '12')
  // Written straight to the server, past the form, which still believes in a draft. The event
  // makes it read again, and the delay lets the save start before that answer is there. The save
  // must wait for it, or it would set a completed document back to a draft.
  await put(api, { ...(await stored<BillRecord>(api, id)), billStateId: '4' })
  client.sent.length = 0
  client.backend.fault({ match: `GET ${api}/*`, delay: 100 })
  bus.emit('formBack')
  expect([await form.saveData(false), form.dataForm.value.billStateId]).toEqual(['refused', '4'])
  expect([writes(), overlays.toast]).toEqual([[], '单据的状态已有变化，之后的修改没有保存'])
})

it('asks once more before a save for what a new document begins with', async () => {
  // Uses `id` before its declaration in the text. That works because the function runs only when
  // the form opens, after the record has been stored.
  const start = async (record: { signPerson: string }) => {
    record.signPerson = (await stored<BillRecord>(api, id)).remark
  }
  const { id } = await store({ remark: '李工' })
  // Drops only the first reading, so the form opens without its starting values. The save asks
  // again and sends them together with the money typed in between; otherwise the document would be
  // stored without them and nobody would notice.
  client.backend.fault({ match: `GET ${api}/${id}`, times: 1, drop: true })
  const form = await openForm(withForm({ start }), path)
  form.setValue('money', '12')
  await form.saveData(false)
  expect(lastBody()).toMatchObject({ signPerson: '李工', money: '12' })
})

it('keeps what was typed also where the record has no state', async () => {
  const { id } = await store()
  // The state is always null here, so there is nothing to compare between two readings. That must
  // not be taken for a change of state, which would discard the typed value on the reading that
  // 'formBack' sets off.
  const getObj = async () => ({ ...(await stored<BillRecord>(api, id)), billStateId: null })
  const free = defineBill({ ...bill, processDefKey: false, form: { getObj, editable: true } })
  const form = await openForm(free, path, { operateType: 'edit', id })
  form.setValue('signPerson', '王工')
  bus.emit('formBack')
  await form.complete()
  expect(form.dataForm.value.signPerson).toBe('王工')
})

it('asks before it is left while a photo has not arrived', async () => {
  const { id } = await store()
  const form = await openForm(bill, path, { operateType: 'edit', id })
  // No field has changed, so a comparison of values would find nothing to lose. The pending upload
  // alone has to bring up the question.
  form.uploading.value += 1
  void goBack()
  expect(await answer(false)).toContain('返回后会丢失')
})

// The date is the author's to give, also when the document has come back to him at the first node.
// An approver who saves his own field must not date another's document along with it, so there it
// stays empty on the server too.
it.each([
  ['a draft', {}, {}, today()],
  ['what was sent back to its author', { billStateId: '1' }, { taskId: '7', nodeKey: 'userTask1' }, today()],
  ["another's document", { billStateId: '1', createUserId: 'x' }, { taskId: '7', nodeKey: 'userTask2' }, ''],
])('%s gets the date that it lacks at once, unless an approver has it', async (_, record, query, date) => {
  const { id } = await store({ billDate: '', ...record })
  const form = await openForm(bill, path, { operateType: 'edit', id, ...query })
  expect(form.dataForm.value.billDate).toBe(date)
  form.setValue('signPerson', '王工')
  await form.saveData(false)
  expect(((await stored<Query>(api, id)).billDate as string | null) ?? '').toBe(date)
})

describe('what belongs to the record and comes later', () => {
  // Needs a request of its own: `remark` holds the id of another record, from which the person is
  // taken, and each line gets `most`. None of this is in the stored record, so it arrives after
  // the form is ready.
  const adding = withForm({
    adds: async (record) => ({
      signPerson: (await stored<BillRecord & { signPerson: string }>(api, String(record.remark))).signPerson,
      details: (record.details as Query[]).map((line) => ({ ...line, most: '9' })),
    }),
  })
  async function openSlowly() {
    const { id: other } = await store({ signPerson: '甲' })
    const { id } = await store({
      remark: other,
      details: [
        { id: '1', number: 1 },
        { id: '2', number: 2 },
      ],
    })
    client.backend.fault({ match: `GET ${api}/${other}`, delay: 200 })
    const form = inPage(`/views${path}/form`, { id }, () => useBillForm(adding))
    // The delayed reading of the other record keeps `adds` pending for 200 ms. Polling each
    // millisecond hands the form over inside that time, while the additions are still missing.
    await vi.waitUntil(() => form.status.value === 'ready', { interval: 1 })
    return form
  }

  it('keeps what was typed meanwhile, and is no change', async () => {
    const form = await openSlowly()
    form.changeLines('details', [{ ...form.linesOf('details')[0], number: '5' }, form.linesOf('details')[1]!])
    // Proves that the typing came first. Without it, the test would also pass if the additions had
    // already been there.
    expect(form.linesOf('details')[0]).not.toHaveProperty('most')
    await form.complete()
    expect(form.linesOf('details')).toMatchObject([
      { number: '5', most: '9' },
      { number: 2, most: '9' },
    ])
    // Putting the number back to 1 leaves `most` as the only thing that was not in the stored
    // lines. What the form has added itself must not count as a change, or it would ask on leaving
    // and save without a reason.
    form.changeLines('details', [{ ...form.linesOf('details')[0], number: 1 }, form.linesOf('details')[1]!])
    expect(form.differs()).toBe(false)
  })

  it('takes away what no longer holds, also from a line that was typed in', async () => {
    const { id } = await store({ details: [{ id: '1', number: 1, most: '3' }] })
    let arrive!: (more: Query) => void
    const adds = () => new Promise<Query>((done) => (arrive = done))
    const form = inPage(`/views${path}/form`, { id }, () => useBillForm(withForm({ adds })))
    await vi.waitUntil(() => form.status.value === 'ready')
    form.changeLines('details', [{ ...form.linesOf('details')[0], number: '5' }])
    // The key is there with the value undefined, which means something else than a missing key:
    // the stored '3' no longer holds and has to go, also from the line whose number was typed.
    arrive({ details: [{ id: '1', number: 1, most: undefined }] })
    await form.complete()
    expect(form.linesOf('details')[0]).toMatchObject({ number: '5', most: undefined })
  })

  it('has nothing to tell to whoever has left', async () => {
    let arrive!: () => void
    const asked = new Promise<void>((done) => (arrive = done))
    // Puts a page under the form, so that backPage() has somewhere to go.
    openPage(`${path}/list`)
    // Waits, then tells, and answers with an empty object as the result. By then the page is gone,
    // and a dialog would open over the list, about a document that is no longer in sight.
    const telling = withForm({ beside: (_, { tell }) => asked.then(() => (void tell('超额'), {})) })
    const form = inPage(`/views${path}/form`, { id: (await store()).id }, () => useBillForm(telling))
    await vi.waitUntil(() => form.status.value === 'ready')
    backPage()
    arrive()
    await form.complete()
    expect(overlays.modals).toEqual([])
  })

  it('is waited for by a save', async () => {
    const form = await openSlowly()
    form.setValue('money', '1')
    expect(await form.saveData(false)).toBe('saved')
    expect(lastBody()).toMatchObject({ details: [{ most: '9' }, { most: '9' }] })
  })
})

describe('a reload', () => {
  /** The app goes out of sight; then its pages are made anew. */
  async function reload(of: AnyBill = bill) {
    // The hide hooks are the last chance to put away what was typed. The form is then built anew
    // on the same page, without the old object, so whatever it still knows has been put away and
    // read back.
    for (const hook of topPage()!.hooks.hide) hook()
    const form = inTopPage(() => useBillForm(of))
    await vi.waitUntil(() => form.status.value === 'ready')
    return form
  }

  it('keeps what was typed, unless somebody has changed the document meanwhile', async () => {
    const record = await store({ signPerson: '李工' })
    const form = await openForm(bill, path, { operateType: 'edit', id: record.id })
    form.setValue('signPerson', '王工')
    expect((await reload()).dataForm.value.signPerson).toBe('王工')
    // Somebody else's save between two reloads. What was put away belongs to an older state of the
    // record, so it is dropped and the server's value shows.
    await put(api, { ...record, signPerson: '赵工' })
    expect((await reload()).dataForm.value.signPerson).toBe('赵工')
  })

  it('brings what belongs to the record once more', async () => {
    const { id } = await store({ details: [{ id: '1', number: 1 }] })
    const adds = async ({ details }: Query) => ({
      details: (details as Query[]).map((line) => ({ ...line, most: '9' })),
    })
    // The first form's additions never arrive, so it is reloaded in the middle of waiting. Only
    // the last form gets them, and must merge them with the typed value; after that value is
    // deleted, nothing counts as changed.
    inPage(`/views${path}/form`, { id }, () => useBillForm(withForm({ adds: () => new Promise(() => {}) })))
    const form = await reload()
    form.setValue('signPerson', '王工')
    const again = await reload(withForm({ adds }))
    await again.complete()
    expect(again.dataForm.value).toMatchObject({ signPerson: '王工', details: [{ most: '9' }] })
    again.setValue('signPerson', '')
    expect(again.differs()).toBe(false)
  })

  // The page was opened without an id, and its address still says so after the save. If the form
  // went by that alone, a reload would start a second document.
  it('opens a new document that was saved, and does not begin another one', async () => {
    const form = await openForm(bill, path)
    form.setValue('signPerson', '王工')
    expect(await form.saveData(false)).toBe('saved')
    const { id } = form.dataForm.value
    expect((await reload()).dataForm.value).toMatchObject({ id, signPerson: '王工' })
  })
})

describe('completing', () => {
  it('shows "已完成" only when the server has answered, and can be repeated', async () => {
    const { id } = await store({ money: '5' })
    const form = await openForm(bill, path, { operateType: 'edit', id })
    client.backend.fault({ match: `PUT ${api}`, times: 1, status: 500, msg: '' })
    // Not awaited yet, as it waits for the confirmation that is answered on the next line. When
    // the PUT has failed, the state is still '0' and the form still open, so the same step can be
    // taken again.
    const first = form.submitHandle()
    expect(await answer(true)).toContain('此操作将完成当前单据的填报')
    expect([await first, form.dataForm.value.billStateId, form.editable.value]).toEqual(['failed', '0', true])
    const second = form.submitHandle()
    await answer(true)
    expect(await second).toBe('saved')
    expect(await stored(api, id)).toMatchObject({ billStateId: '4', billState: '已完成' })
  })

  it('checks before its question, and asks the rest after it', async () => {
    const { id } = await store({ money: '5' })
    // A check answers true or the message to show. It comes before the confirmation, so nobody
    // confirms in vain; `questions` come after it, and a "no" to one of them refuses the whole
    // step.
    const checks = [({ signPerson }: { signPerson: string }) => Boolean(signPerson) || '请先签发']
    const form = await openForm(withForm({ checks, questions: [(_, { ask }) => ask('超额，继续?')] }), path, { id })
    expect([await form.submitHandle(), overlays.toast]).toEqual(['refused', '请先签发'])
    form.setValue('signPerson', '王工')
    const completed = form.submitHandle()
    expect(await answer(true)).toContain('此操作将完成')
    expect([await answer(false), await completed]).toEqual(['超额，继续?', 'refused'])
  })

  it('masks the form until a question that asks the server is answered', async () => {
    const { id } = await store({ money: '5' })
    let reply!: (goOn: boolean) => void
    const asked = new Promise<boolean>((done) => (reply = done))
    // This question opens no dialog of its own, so nothing but the mask keeps the user from typing
    // while it waits. The mask has to go away on a "no" as well.
    const form = await openForm(withForm({ everySave: [() => asked] }), path, { operateType: 'edit', id })
    form.setValue('money', '6')
    const saved = form.saveData(false)
    await expect.poll(() => overlays.loading.length).toBe(1)
    reply(false)
    expect([await saved, overlays.loading]).toEqual(['refused', []])
  })

  it('ends with the page when the user has left meanwhile', async () => {
    const { id } = await store({ money: '5' })
    openPage(`${path}/list`)
    const list = topPage()
    const form = await openForm(bill, path, { operateType: 'edit', id })
    const completed = form.submitHandle()
    await answer(true)
    // Left after the confirmation and before the completing is done. The step has to end there:
    // the state stays '0' on the server, and no further page is closed, so the list is still on
    // top.
    backPage()
    expect(await completed).toBe('refused')
    expect([topPage(), (await stored<BillRecord>(bill.api, id)).billStateId]).toEqual([list, '0'])
  })

  it('is refused while something is missing or beyond its limit', async () => {
    const form = await openForm(bill, path)
    expect(await form.submitHandle()).toBe('refused')
    expect(form.errors.value).toEqual({ money: '预估金额不能为空' })
    // A 0 is a value and satisfies the required field. Only null, missing or blank input counts as
    // empty.
    form.setValue('money', 0)
    form.changeLines('details', [
      { material: '钢筋', number: '10.01' },
      { material: '水泥', number: '' },
    ])
    expect(form.errors.value).toEqual({ 'details.1.number': '数量不能为空' })
    form.linesOf('details')[1]!.number = '1'
    expect(await form.dataFormValid()).toBe(false)
    expect(form.errors.value).toEqual({ 'details.0.number': '钢筋超量' })
    // Compared as numbers, not as text: '10.00' equals the limit of '10' and is allowed, while
    // '10.01' was not.
    form.linesOf('details')[0]!.number = '10.00'
    expect(await form.dataFormValid()).toBe(true)
  })
})

// The expected values are `editable`, `approves` and `inApproval`. The first node gives the
// document back to its creator for filling in, but only under his own post; with another one he
// still takes part in the approval and can change nothing as a whole. In state 4 without approval,
// all three are off. `submits` is false throughout, because this bill does not set `submit`.
it.each([
  ['the creator of a draft', { billStateId: '0' }, {}, [true, true, true]],
  ['another user', { billStateId: '0', createUserId: '1' }, {}, [false, false, true]],
  ['its creator at the first node', { billStateId: '1' }, { nodeKey: 'usertask1' }, [true, true, true]],
  [
    'its creator at the first node under a post of somebody else',
    { billStateId: '1' },
    { nodeKey: 'userTask1', psmId: '' },
    [false, true, true],
  ],
  ['its creator at a later node', { billStateId: '1' }, { nodeKey: 'userTask2' }, [false, true, true]],
  ['a document that was completed without approval', { billStateId: '4' }, {}, [false, false, false]],
])('%s', async (_, record, query, expected) => {
  const { id } = await store(record)
  const form = await openForm(bill, path, { operateType: 'edit', id, ...query })
  expect([form.editable.value, form.approves.value, form.inApproval.value]).toEqual(expected)
  expect(form.submits.value).toBe(false)
})
