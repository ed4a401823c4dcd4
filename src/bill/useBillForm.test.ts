/*
 * Drives the document form through loading, filling in, saving, a reload, completing and rights,
 * all on one definition, `bill`. A test usually stores a record over the API, opens it with
 * `openForm`, acts on the form, then compares its state, the calls in `client.sent` or the stored
 * record. The login has to come first, because `own` reads the user's id from the store.
 * `closeForms` unmounts the forms and drops open questions after each test.
 */
import { afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { post, put } from '@/api/client'
import type { BillRecord } from '@/api/types'
import { overlays } from '@/platform/dialog'
import { backPage, goBack, openPage, topPage } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { useClient } from '../../tests/client'
import { defineBill } from './define'
import { amount, date, lines, project, quantity } from './kinds'
import { answer, closeForms, inTopPage, openForm, signIn, stored } from './testForm'
import { useBillForm } from './useBillForm'

const client = useClient()
const api = '/pmproject/PmSubOrder'
const path = '/pmproject/PmSubOrder'
/**
 * A function, so that the user's id is read after the login. `attachment` and `unknown` are not in
 * the option table of `bill`; a save must carry them through.
 */
const own = (record: object = {}) => ({
  billStateId: '0',
  createUserId: useUserStore().userInfo.id,
  attachment: 'a,b',
  unknown: { kept: [1] },
  ...record,
})
/** The server takes the creator of a new record from the login, so that another one has to be written afterwards. */
const store = async (record: object = {}): Promise<BillRecord> =>
  put<BillRecord>(api, { ...(await post<BillRecord>(api, own())), ...record })
/**
 * Reads and writes to other addresses are left out, so loading a form or storing a project does
 * not count.
 */
const writes = () =>
  client.sent.filter(({ call }) => /^(POST|PUT|DELETE)/.test(call) && call.includes(api)).map(({ call }) => call)

/**
 * The options serve single tests: `signPerson` opens at `userTask2` even on a closed form, a
 * picked project clears `signPerson`, and the numbers of one material may add up to 10 at most.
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
        limits: [{ of: 'number', per: 'material', max: () => '10', says: ({ material }) => `${material}超量` }],
      },
    },
  },
})

beforeAll(() => signIn('zhoumin'))
afterEach(closeForms)

describe('saving', () => {
  it('keeps what the phone does not know, and sends nothing for an unchanged record', async () => {
    // The date matters: `save` fills an empty `billDate` with today, and the first save would then
    // count as a change.
    const { id } = await store({ billDate: '2026-01-02' })
    const form = await openForm(bill, path, { operateType: 'edit', id })
    client.sent.length = 0
    expect(await form.saveData(false)).toBe('unchanged')
    form.setValue('signPerson', '王工')
    expect(await form.saveData(false)).toBe('saved')
    // After a save that stays on the page, `take` makes the saved record the new point of
    // comparison.
    expect(await form.saveData(false)).toBe('unchanged')
    expect(writes()).toEqual([`PUT /api${api}`])
    expect(await stored(api, id)).toMatchObject({ signPerson: '王工', attachment: 'a,b', unknown: { kept: [1] } })
  })

  it('makes one document of two taps', async () => {
    const form = await openForm(bill, path)
    // The first call sets `busy` before it waits for anything, so the second is turned away at
    // once.
    expect(await Promise.all([form.saveData(false), form.saveData(false)])).toEqual(['saved', 'refused'])
    expect(form.dataForm.value.createUserId).toBe(useUserStore().userInfo.id)
  })

  it('is impossible after a failed load, until the record is there', async () => {
    const { id } = await store()
    // The fault strikes once, so that the same form can load its record by calling `loadData`
    // again.
    client.backend.fault({ match: `GET ${api}/${id}`, times: 1, status: 500, msg: '' })
    const form = await openForm(bill, path, { operateType: 'edit', id })
    expect([form.status.value, form.editable.value, await form.saveData(true)]).toEqual(['failed', false, 'refused'])
    await form.loadData()
    expect(form.editable.value).toBe(true)
  })

  it('stops for a sealed project before anything is sent', async () => {
    const { id } = await post<{ id: string }>('/pmproject/PmProjectInfo', { financeState: '1' })
    const form = await openForm(bill, path)
    form.setValue('projectId', id)
    // Without an amount `start` would already be refused by the required field, and the project
    // would never be asked about.
    form.setValue('money', '1')
    client.sent.length = 0
    expect([await form.saveData(true), overlays.toast]).toEqual(['refused', '当前项目已封账，请重新选择！'])
    expect(await form.start()).toEqual({ cancel: true })
    expect(writes()).toEqual([])
  })
})

describe('filling in', () => {
  it('opens one picker for two taps, and takes what it answers', async () => {
    const form = await openForm(bill, path)
    const column = form.columns.find(({ key }) => key === 'projectName')!
    const taps = [form.openPick(column), form.openPick(column)]
    await vi.waitUntil(() => topPage()?.layers.length, 20_000)
    // The second tap ends without a row while the first still waits for one; awaiting `taps[0]`
    // before `onDone` would hang.
    await taps[1]
    expect(topPage()?.layers).toHaveLength(1)
    const picker = topPage()!.layers[0]!.props as { onDone(row: object): void }
    picker.onDone({ id: '7', projectAbbreviation: '滨江三院', mainId: '' })
    await taps[0]
    expect(form.dataForm.value).toMatchObject({ projectId: '7', projectName: '滨江三院' })
  })

  it('asks before an approver loses what he may change at his node', async () => {
    const { id } = await store({ billStateId: '1', createUserId: '1' })
    // Somebody else's document under approval is closed as a whole; only the rule of `signPerson`
    // opens that field at this node.
    const form = await openForm(bill, path, { operateType: 'edit', id, nodeKey: 'userTask2' })
    const page = topPage()
    expect([form.editable.value, form.isReadOnly('signPerson')]).toEqual([false, false])
    form.setValue('signPerson', '王工')
    // Not awaited yet, because leaving waits for the question that the next line answers.
    const left = goBack()
    expect(await answer(false)).toContain('未保存')
    await left
    expect(topPage()).toBe(page)
  })
})

describe('a reload', () => {
  /** The app goes out of sight; then its pages are made anew. */
  async function reload() {
    for (const hook of topPage()!.hooks.hide) hook()
    // The new form stands on the same page, so it sees the same address and whatever was kept for
    // it.
    const form = inTopPage(() => useBillForm(bill))
    // The status turns ready only after `resume`, so by then the typed text is back or dropped.
    await vi.waitUntil(() => form.status.value === 'ready')
    return form
  }

  it('keeps what was typed, unless somebody has changed the document meanwhile', async () => {
    const record = await store({ signPerson: '李工' })
    const form = await openForm(bill, path, { operateType: 'edit', id: record.id })
    form.setValue('signPerson', '王工')
    // Resuming leaves `found` at the server's record, so the text still counts as unsaved and
    // would be kept through the next reload too.
    expect((await reload()).dataForm.value.signPerson).toBe('王工')
    // This write changes the stored version; `resume` compares versions and lets go of the typed
    // text.
    await put(api, { ...record, signPerson: '赵工' })
    expect((await reload()).dataForm.value.signPerson).toBe('赵工')
  })

  it('keeps nothing of what was saved', async () => {
    const form = await openForm(bill, path)
    form.setValue('signPerson', '王工')
    expect(await form.saveData(false)).toBe('saved')
    // The save made the record unchanged, so nothing is kept, and the address still names no id;
    // the form therefore begins an empty record.
    expect((await reload()).dataForm.value).toMatchObject({ id: '', signPerson: '' })
  })
})

describe('completing', () => {
  it('shows "已完成" only when the server has answered, and can be repeated', async () => {
    const { id } = await store({ money: '5' })
    const form = await openForm(bill, path, { operateType: 'edit', id })
    client.backend.fault({ match: `PUT ${api}`, times: 1, status: 500, msg: '' })
    const first = form.submitHandle()
    expect(await answer(true)).toContain('此操作将完成当前单据的填报')
    // The completed state goes only into the copy that is sent. After the failure the form's own
    // record still says '0' and stays editable.
    expect([await first, form.dataForm.value.billStateId, form.editable.value]).toEqual(['failed', '0', true])
    const second = form.submitHandle()
    await answer(true)
    expect(await second).toBe('saved')
    expect(await stored(api, id)).toMatchObject({ billStateId: '4', billState: '已完成' })
  })

  it('takes no other page with it when the user has left meanwhile', async () => {
    const { id } = await store({ money: '5' })
    openPage(`${path}/list`)
    const list = topPage()
    const form = await openForm(bill, path, { operateType: 'edit', id })
    const completed = form.submitHandle()
    await answer(true)
    // The form's page goes before the save has ended. `left` names that page when it leaves, so
    // the list beneath must stay.
    backPage()
    expect(await completed).toBe('saved')
    expect(topPage()).toBe(list)
  })

  it('is refused while something is missing or beyond its limit', async () => {
    const form = await openForm(bill, path)
    // The required fields are checked before the question is asked, so no answer is needed here.
    expect(await form.submitHandle()).toBe('refused')
    expect(form.errors.value).toEqual({ money: '预估金额不能为空' })
    form.setValue('money', 0)
    form.changeLines('details', [
      { material: '钢筋', number: '6' },
      { material: '水泥', number: '' },
      { material: '钢筋', number: '4.01' },
    ])
    // The errors follow the record without a new check. An amount of 0 counts as filled in, and
    // the key names the line by its index from 0.
    expect(form.errors.value).toEqual({ 'details.1.number': '数量不能为空' })
    form.linesOf('details')[1]!.number = '1'
    expect(await form.dataFormValid()).toBe(false)
    // 6 + 4.01 = 10.01 is over 10, and the error stands at the first line of that material. The
    // other material is added up by itself.
    expect(form.errors.value).toEqual({ 'details.0.number': '钢筋超量' })
    form.linesOf('details')[2]!.number = '4.00'
    // 6 + 4.00 = 10 only reaches the limit, which is allowed.
    expect(await form.dataFormValid()).toBe(true)
  })
})

// Each row gives a title, fields laid over `own`, additions to the address, and the expected
// `editable`, `approves` and `inApproval`. The signed-in user is the creator unless the row names
// another. The first node is recognised in either spelling, `usertask1` or `userTask1`.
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
