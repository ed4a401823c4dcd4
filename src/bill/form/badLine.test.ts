/** One road, from a new document to its first decision, with each of its changes failing in turn. */
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { getTaskConfig } from '@/api/activiti/approval'
import { getDoneTasks } from '@/api/activiti/process'
import { getLoad } from '@/api/activiti/taskConfig'
import { del, get, post, put } from '@/api/client'
import type { PageResult } from '@/api/types'
import { useConfirmation } from '@/components/process/useConfirmation'
import { overlays } from '@/platform/dialog'
import { goBack, topPage } from '@/platform/pages'
import { tellUnanswered } from '@/router/tellUnanswered'
import type { Fault } from '../../../server/core/faults'
import { useClient } from '../../../tests/client'
import { defineBill, type AnyBill, type Query } from '../define'
import type { Rec } from './draft'
import { amount, code, fixed, lines, long } from '../kinds'
import { answer, closeForms, inTopPage, openForm, signIn } from '../testForm'
import { useApproval } from './useApproval'
import type { BillForm } from './useBillForm'

/**
 * Shared by all cases: its backend takes the faults that a case sets, and its sent list logs the
 * calls that went out.
 */
const client = useClient()
const api = '/pmproject/PmSubOrder'
const bill = defineBill({
  api,
  objOpt: { remark: long('备注'), money: amount('金额'), details: lines('明细', { name: '名称' }) },
})

beforeAll(() => signIn('zhoumin'))
afterEach(closeForms)
// Documents of one second come in any order, so those of earlier cases could crowd a case's own out of the newest ten
beforeEach(async () => {
  // Each remark that newForm makes up begins with this word, so the search finds what earlier
  // cases and runs have left behind. A case that posts a document directly has to use the word
  // too.
  for (const { id } of await rows(api, { smartVal: '弱网' })) await del(`${api}/${id}`)
})

/**
 * Reads past the forms, straight from the server, so that a case checks what is stored and not
 * what a form believes. The size of 100 keeps a second copy from hiding on a later page.
 */
const rows = async (base: string, query: Record<string, string>) =>
  (await get<PageResult<Rec>>(`${base}/page`, { ...query, size: 100 })).records

/**
 * Numbers the remarks, so that stored() finds the documents of its own case alone. A case that
 * wants a twin passes the remark of the first form instead.
 */
let count = 0
async function newForm(remark = `弱网 ${++count}`) {
  const form = await openForm(bill, api)
  form.setValue('remark', remark)
  form.setValue('details', [{ name: '钢筋' }])
  const { sendOn } = inTopPage(() => useApproval(form))
  return { form, remark, sendOn, stored: () => rows(api, { remark }) }
}

/** Does it as a user would: agrees to what he is asked, and is told of what fails. */
async function tap(action: () => Promise<unknown>): Promise<void> {
  // Questions appear at moments the caller cannot foresee, so a timer looks for one every 5 ms and
  // agrees. It has to run until the action has settled, for a question left open would keep the
  // action waiting.
  const agreeing = setInterval(() => overlays.modals[0]?.answer(true), 5)
  await action().catch(tellUnanswered)
  clearInterval(agreeing)
}

/**
 * Method and path as the backend matches them, with * for a changing part. The keys are also the
 * steps that the big test runs through, and reads has a counterpart for each.
 */
const changes = {
  save: `POST ${api}`,
  start: 'POST /act/common/process/start',
  opinion: 'POST /admin/SysApproval',
  decision: 'POST /act/common/process/advance/*',
  tasks: 'PUT /admin/SysApproval/saveApproval',
}
/** what the app would read to find out what has become of each */
const reads = {
  save: `GET ${api}/page`,
  start: 'GET */waitTasks',
  opinion: 'GET /admin/SysApproval/*/*/*',
  decision: 'GET */doneTasks',
  tasks: 'GET /admin/sysbasetaskinfo/page',
}
type Step = keyof typeof changes
/**
 * With acts the backend carries the change out although the answer fails; without it nothing is
 * stored. The last member says whether the lookup that follows fails as well.
 */
const faults: [string, Omit<Fault, 'match'>, stayDown: boolean][] = [
  ['does not arrive', { drop: true }, false],
  ["meets a guest network's page", { page: true }, false],
  ['loses its answer', { acts: true, drop: true }, false],
  ['is given up by the gateway', { acts: true, status: 504 }, false],
  ['loses its answer, and the line stays down', { acts: true, drop: true }, true],
]

// Five steps times five faults make 25 cases, each walking the whole road with one step disturbed,
// such as "all is stored once when the save does not arrive".
it.each(Object.keys(changes).flatMap((step) => faults.map((fault) => [step as Step, ...fault] as const)))(
  'all is stored once when the %s %s',
  async (step, _, fault, stayDown) => {
    const { form, sendOn, stored } = await newForm()
    const formPage = topPage()

    /** Where the app can find out that the step has arrived, one tap is enough; else it says that it does not know. */
    async function through(steps: Step[], action: () => Promise<unknown>, said: () => string) {
      const before = topPage()
      // A call of through covers several requests, but a case disturbs one step. In the call that
      // does not contain it, no fault is set and one tap has to do.
      const fails = steps.includes(step)
      if (fails) {
        client.backend.fault({ match: changes[step], times: 1, ...fault })
        // The tasks are read once before they go out
        if (stayDown && step === 'tasks') client.backend.fault({ match: reads[step], times: 1 })
        // Without times this fault stays until clearFaults. For the tasks, the fault above is used
        // up by the first read and does it no harm, so this one meets the read that follows the
        // lost answer.
        if (stayDown) client.backend.fault({ match: reads[step], drop: true })
      }
      await tap(action)
      // A change that was carried out and can be looked up needs no second tap: "loses its answer"
      // passes this block by. "Does not arrive" has no acts, and a line that stays down hides even
      // a stored change, so both must keep the page, admit the doubt and succeed on the second
      // tap.
      if (fails && (stayDown || !fault.acts)) {
        expect(topPage()).toBe(before)
        expect(said()).toContain('不确定')
        client.backend.clearFaults()
        await tap(action)
      }
      expect(topPage()).not.toBe(before)
    }

    // The message is read through a function because it exists only after the tap. An unanswered
    // save is told in the form's unsent text, an unanswered start in a toast.
    await through(['save', 'start'], sendOn, () => (form.unsent.value ? form.unsentText.value : overlays.toast))
    const page = inTopPage(useConfirmation)
    // Submitting needs the status and the follow-ups loaded, and they arrive independently of each
    // other.
    await vi.waitUntil(() => page.status.value === 'ready' && page.followUps.state.value === 'ready', 30_000)
    const businessId = topPage()!.options.dataId!
    const source = { businessId, createPsmFullId: '', projectId: '', projectName: '' }
    // One configuration gives one task, so the count of 1 further down shows that a repeated
    // request has not added another.
    page.taskList.value = await getTaskConfig({ ...source, configs: (await getLoad()).slice(0, 1) })
    await through(['opinion', 'decision', 'tasks'], page.submit, () => overlays.toast)

    expect(topPage()).not.toBe(formPage)
    expect(overlays.toast).toBe('提交成功')
    // Matching against an array also checks its length: a second document with this remark would
    // fail here. The three counts below do the same for the opinion, the task and the decision.
    expect(await stored()).toMatchObject([{ id: businessId, billStateId: '1' }])
    expect(await rows('/admin/SysApproval', { mainId: businessId })).toHaveLength(1)
    expect(await rows('/admin/sysbasetaskinfo', { sourceId: businessId })).toHaveLength(1)
    expect((await getDoneTasks({ size: 100 })).records.filter(({ dataId }) => dataId === businessId)).toHaveLength(1)
  },
)

/**
 * Lets a row of a table say "type 12, then do this", so that the same test body serves for cases
 * with and without a later change.
 */
const typing = (next: (form: BillForm) => Promise<unknown>) => (form: BillForm) => {
  form.setValue('money', '12')
  return next(form)
}

/**
 * The change is stored, but both its answer and the first attempt to look it up are lost. The form
 * is thus left in doubt until its next try, which finds the line working again.
 */
function loseAnswer(step: Step): void {
  client.backend.fault({ match: changes[step], times: 1, acts: true, drop: true })
  client.backend.fault({ match: reads[step], times: 1, drop: true })
}

it('what is typed after a save without an answer goes into the document that it stored', async () => {
  const { form, stored } = await newForm()
  loseAnswer('save')
  expect(await form.saveData(false)).toBe('failed')
  // The form now differs from what the server holds. The lookup must compare with what was sent,
  // without this figure, or it would miss the document and the next save would make a second one.
  form.setValue('money', '12')
  expect(await form.saveData(false)).toBe('saved')
  expect(await stored()).toMatchObject([{ money: '12', id: form.dataForm.value.id }])
})

// The middle case fails if the form takes the stored 12 for somebody else's change. In the last,
// Number('8.6万') is NaN, which equals nothing, itself included, so comparing by number alone would
// never recognise the form's own value.
it.each([
  ['the same again', '12', '12'],
  ['what was typed since', '12', '13'],
  ['a figure in words', '8.6万', '8.6万'],
])('a change whose answer got lost does not stand in the way of %s', async (_, first, typed) => {
  const { form, stored } = await newForm()
  await form.saveData(false)
  form.setValue('money', first)
  client.backend.fault({ match: `PUT ${api}`, times: 1, acts: true, drop: true })
  client.backend.fault({ match: `GET ${api}/*`, times: 1, drop: true })
  expect(await form.saveData(false)).toBe('failed')
  form.setValue('money', typed)
  expect(await form.saveData(false)).toBe('saved')
  // The versions must agree too, or the next save of this form would start from an outdated one.
  expect(await stored()).toMatchObject([{ money: typed, version: form.dataForm.value.version }])
})

it('what is corrected after a lost answer is stored, though its own request is lost at first', async () => {
  const { form, stored } = await newForm()
  await form.saveData(false)
  // First 12 is stored without the form learning of it, then 13 is lost on its way out. The third
  // save must recognise 12 as its own and still send 13, though two different changes are open by
  // then.
  for (const [money, acts] of [
    ['12', true],
    ['13', false],
  ] as const) {
    form.setValue('money', money)
    client.backend.fault({ match: `PUT ${api}`, times: 1, acts, drop: true })
    if (acts) client.backend.fault({ match: `GET ${api}/*`, times: 1, drop: true })
    expect(await form.saveData(false)).toBe('failed')
  }
  expect(await form.saveData(false)).toBe('saved')
  expect(await stored()).toMatchObject([{ money: '13' }])
})

it('a change that the browser has sent twice counts, though its second sending is refused', async () => {
  const { form, stored } = await newForm()
  await form.saveData(false)
  // Emptied so that the check below sees a message of this save and not one left from before.
  overlays.toast = ''
  // Stores the change and yet answers that the document was updated already, as the server does
  // when the same request reaches it a second time. The form has to see that the update was its
  // own.
  client.backend.fault({ match: `PUT ${api}`, times: 1, acts: true, code: 1, msg: '单据已有更新' })
  form.setValue('money', '12')
  expect([await form.saveData(false), overlays.toast]).toEqual(['saved', ''])
  expect(await stored()).toMatchObject([{ money: '12' }])
})

it.each<[string, object, (form: BillForm) => void]>([
  ['that each save confirms', { resends: true }, () => {}],
  ['with a value where the server had left the field out', {}, (form) => form.setValue('money', '12')],
])('a change %s is known again after a lost answer', async (_, settings, type) => {
  // Posted directly and without money, so the second case types into a field that the stored
  // record may not even carry. The lookup is left undisturbed here, hence "saved" at the first
  // try.
  const { id } = await post<Rec>(api, { billStateId: '0', billDate: '2026-01-02', remark: '弱网' })
  const form = await openForm({ ...bill, form: settings } as AnyBill, api, { operateType: 'edit', id })
  type(form)
  client.backend.fault({ match: `PUT ${api}`, times: 1, acts: true, drop: true })
  expect(await form.saveData(false)).toBe('saved')
})

it('whoever waits for a lost change to be looked up may leave', async () => {
  const { form } = await newForm()
  await form.saveData(false)
  form.setValue('money', '12')
  const page = topPage()
  // Empties the log in place, so that the wait below is ended by the lookup after the lost change
  // and not by a read from opening or saving before.
  client.sent.length = 0
  client.backend.fault({ match: `PUT ${api}`, times: 1, drop: true })
  // Holds the lookup open for half a second, the time in which the user leaves.
  client.backend.fault({ match: `GET ${api}/*`, times: 1, delay: 500 })
  const saving = form.saveData(false)
  await vi.waitUntil(() => client.sent.some(({ call }) => call.startsWith(`GET /api${api}/`)), 30_000)
  // Not awaited, because leaving asks a question first and would wait for the answer given in the
  // next line.
  void goBack()
  await answer(true)
  await vi.waitUntil(() => topPage() !== page, 30_000)
  // Lets the save end inside this case, so that its late requests do not run into the faults or
  // pages of the next one.
  await saving
})

// The stored money stays '5' in all three rows: the 12 typed afterwards must be refused with a
// message, not silently dropped and not written into a completed document.
it.each([
  ['is left once it was found', async (form: BillForm) => form.submitHandle(), 'saved', '5', ''],
  ['takes no later change as a draft', typing((form) => form.saveData(false)), 'refused', '5', '之后的修改没有保存'],
  ['takes no other completion', typing((form) => form.submitHandle()), 'refused', '5', '之后的修改没有保存'],
])('a completed document of which nobody was told %s', async (_, next, outcome, money, says) => {
  const { form, stored } = await newForm()
  form.setValue('money', '5')
  // Saved once beforehand, so that completing is a PUT on a known document and meets the two
  // faults below.
  await form.saveData(false)
  client.backend.fault({ match: `PUT ${api}`, times: 1, acts: true, drop: true })
  client.backend.fault({ match: `GET ${api}/*`, times: 1, drop: true })
  // Completing asks for consent, so the promise is kept and awaited after the answer; awaiting it
  // at once would never end.
  const completed = form.submitHandle()
  await answer(true)
  expect(await completed).toBe('failed')
  overlays.toast = ''
  expect(await next(form)).toBe(outcome)
  expect(overlays.toast).toContain(says)
  expect(await stored()).toMatchObject([{ billStateId: '4', money }])
})

it('is known as completed, though the form has learned a new version on the way there', async () => {
  const { form } = await newForm()
  await form.saveData(false)
  const loseAnswers = () => {
    client.backend.fault({ match: `PUT ${api}`, times: 1, acts: true, drop: true })
    client.backend.fault({ match: `GET ${api}/*`, times: 1, drop: true })
  }
  form.setValue('money', '12')
  loseAnswers()
  expect(await form.saveData(false)).toBe('failed')
  form.setValue('money', '13')
  // The first read comes
  client.backend.fault({ match: `GET ${api}/*`, times: 1, delay: 1 })
  // Set after the delayed read, as the order counts: the first read gets through and teaches the
  // form the version that holds 12, then the completion loses its answer and the read after it is
  // dropped.
  loseAnswers()
  const completed = form.submitHandle()
  await answer(true)
  expect(await completed).toBe('failed')
  overlays.toast = ''
  expect([await form.submitHandle(), overlays.toast]).toEqual(['saved', ''])
})

it('is known as completed, though that has moved on what nobody can type and its lines hold more than is stored', async () => {
  const { id } = await post<Rec>(api, { billStateId: '0', deviceState: '1', details: [{ name: '钢筋' }] })
  // Gives each line a field that is not among its columns. What the form holds then differs from
  // what is stored, and a plain comparison of the lines would call them different documents.
  const adds = async ({ details }: Query) => ({ details: (details as Query[]).map((line) => ({ ...line, most: '9' })) })
  const objOpt = { ...bill.objOpt, deviceState: fixed(code('设备状态', 'device_state')) }
  const form = await openForm({ ...bill, objOpt, form: { adds } } as AnyBill, api, { operateType: 'edit', id })
  client.backend.fault({ match: `PUT ${api}`, times: 1, acts: true, drop: true })
  client.backend.fault({ match: `GET ${api}/*`, times: 1, drop: true })
  const completed = form.submitHandle()
  await answer(true)
  expect(await completed).toBe('failed')
  // Moves a fixed field from 1 to 2 after the completion. Nobody can type it, so the difference
  // must not pass for somebody else's edit.
  await put(api, { id, deviceState: '2' })
  expect(await form.submitHandle()).toBe('saved')
})

it('what somebody else has stored meanwhile is not written over, however often one tries', async () => {
  const { form, stored } = await newForm()
  await form.saveData(false)
  // Writes past the form, which goes on holding the version from before.
  await put(api, { ...form.dataForm.value, money: '7' })
  form.setValue('money', '12')
  client.backend.fault({ match: `PUT ${api}`, times: 1, drop: true })
  // The first try is lost and the later ones arrive. Having a lost request of its own must not
  // lead the form to take the foreign 7 for its own change and write 12 over it.
  for (let i = 0; i < 3; i++) expect(await form.saveData(false)).toBe('failed')
  expect(overlays.toast).toContain('已有更新')
  expect(await stored()).toMatchObject([{ money: '7' }])
})

// Three answers that report success without giving the stored record. The fault has no times, and
// P* covers both the first POST and the PUTs after it, so no save of this case ever gets a full
// answer.
it.each([true, null, { details: null }])('is stored once, and again and again, where saves answer %j', async (data) => {
  const { form, stored } = await newForm()
  client.backend.fault({ match: `P* ${api}`, acts: true, code: 0, data })
  for (const money of ['1', '2', '3']) {
    form.setValue('money', money)
    // What a save has not said is read before anybody goes on
    const isLost = money === '2'
    // In the second round the read that should fill the gap is lost too. The save must then report
    // failure although 2 is stored, and loading the document again puts the form right for 3.
    if (isLost) client.backend.fault({ match: `GET ${api}/*`, times: 1, drop: true })
    expect(await form.saveData(false)).toBe(isLost ? 'failed' : 'saved')
    if (isLost) await form.loadData()
  }
  // The details are still there: neither a missing list nor an explicit null in an answer may
  // empty the lines of the form.
  expect(await stored()).toMatchObject([{ money: '3', details: [{ name: '钢筋' }] }])
})

// In the first row the answer returns no lines at all, in the second it returns the line with its
// inner list set to null.
it.each([
  ['lines', undefined, []],
  ['lists inside lines', [{ id: '8', name: '基础' }], [{ id: '7', name: '钢筋', parts: null }]],
])('%s stay that the answer to a save has left out', async (_, parts, answered) => {
  const objOpt = { ...bill.objOpt, details: lines('明细', { name: '名称', parts: lines('部位', { name: '名称' }) }) }
  const details = [{ id: '7', name: '钢筋', ...(parts && { parts }) }]
  const { id } = await post<Rec>(api, { billStateId: '0', details })
  const form = await openForm({ ...bill, objOpt } as AnyBill, api, { operateType: 'edit', id })
  const data = { version: '2', details: answered }
  client.backend.fault({ match: `PUT ${api}`, times: 1, acts: true, code: 0, data })
  // Two saves are needed to show the harm. The first gets the thinned answer; had the form taken
  // it over, the second would send the missing lines as deleted.
  for (const money of ['1', '2']) {
    form.setValue('money', money)
    await form.saveData(false)
  }
  expect(await get<Rec>(`${api}/${id}`)).toMatchObject({ money: '2', details })
})

it('the same thing entered twice makes two documents', async () => {
  const first = await newForm()
  // This form now holds the id of the first document. When the second form looks for its own lost
  // save, the same content turns up, and findStored passes it over because of heldIds.
  await first.form.saveData(true)
  const { form, stored } = await newForm(first.remark)
  client.backend.fault({ match: changes.save, times: 1, drop: true })
  expect(await form.saveData(true)).toBe('failed')
  await form.saveData(true)
  expect(await stored()).toHaveLength(2)
})

it('a twin from an earlier day is not taken for the document that did not arrive', async () => {
  const { form, remark, stored } = await newForm()
  // Posted past the forms, so its id is not among those held. The content is the same and isSame
  // ignores createTime, which leaves the day as what tells the twin apart.
  const { id } = await post<Rec>(api, form.dataForm.value)
  await put(api, { id, createTime: '2020-01-01 08:00:00' })
  // The list is read before the fault is in place, since stored() uses the very address that the
  // fault then answers. For the same reason the faults are cleared before the final count.
  client.backend.fault({ match: reads.save, code: 0, data: { records: await stored() } })
  client.backend.fault({ match: changes.save, times: 1, drop: true })
  expect(await form.saveData(true)).toBe('failed')
  await tap(() => form.saveData(true))
  client.backend.clearFaults()
  expect(await rows(api, { remark })).toHaveLength(2)
})

it('a document that the server has reworded is not stored again unasked', async () => {
  const { form, stored } = await newForm()
  loseAnswer('save')
  await form.saveData(true)
  const [{ id }] = await stored()
  // One line was sent and none is stored now, so the lengths differ and the lookup finds no match,
  // though the document is there.
  await put(api, { id, details: [] })
  const again = form.saveData(true)
  // answer gives back the text of the question, here the warning of a duplicate. Declining must
  // leave the one document alone.
  expect(await answer(false)).toContain('重复')
  expect(await again).toBe('failed')
  expect(await stored()).toHaveLength(1)
})

it('nor is one that was stored, and is not to be found', async () => {
  const { form, stored } = await newForm()
  // The save reports success without an id, and the list comes back empty. The form knows that
  // something was stored but not where, so a repeat needs the user's consent.
  client.backend.fault({ match: changes.save, acts: true, code: 0, data: true })
  client.backend.fault({ match: reads.save, code: 0, data: { records: [] } })
  expect(await form.saveData(false)).toBe('failed')
  const again = form.saveData(false)
  expect(await answer(false)).toContain('重复')
  expect(await again).toBe('failed')
  client.backend.clearFaults()
  expect(await stored()).toHaveLength(1)
})

it('where the server will not say what it has, the user decides about a repeat', async () => {
  const { form } = await newForm()
  client.backend.fault({ match: changes.save, times: 1, drop: true })
  // This fault stays for the whole case, so no try can settle the doubt by looking. The dropped
  // save is used up at once, which is why the agreed repeat gets through.
  client.backend.fault({ match: reads.save, code: 1, msg: '没有权限' })
  await form.saveData(true)
  const declined = form.saveData(true)
  expect(await answer(false)).toContain('重复')
  expect(await declined).toBe('failed')
  const agreed = form.saveData(true)
  await answer(true)
  expect(await agreed).toBe('saved')
})

it('no draft is stored over an approval whose start got no answer', async () => {
  const { form, sendOn, stored } = await newForm()
  // The save before it goes through, and the approval does begin. The form merely does not hear of
  // it and still looks like a draft.
  loseAnswer('start')
  await tap(sendOn)
  form.setValue('money', '12')
  expect(await form.saveData(true)).toBe('refused')
  expect(overlays.toast).toContain('之后的修改没有保存')
  expect(await stored()).toMatchObject([{ billStateId: '1' }])
  // The form catches up with the state by itself, some time after the refusal, so the test waits
  // for it.
  await vi.waitUntil(() => form.dataForm.value.billStateId === '1', 30_000)
})

it('takes up "流转" again where its save has got no answer', async () => {
  const { form, sendOn } = await newForm()
  const formPage = topPage()
  client.backend.fault({ match: changes.save, times: 1, drop: true })
  await tap(sendOn)
  expect([topPage(), Boolean(form.unsent.value)]).toEqual([formPage, true])
  await tap(async () => {
    // The retry hands back no promise to wait for here. Waiting for the page inside tap keeps the
    // timer agreeing to questions until the road is done.
    form.unsent.value!()
    await vi.waitUntil(() => topPage() !== formPage, 30_000)
  })
  // Shows that the retry went on to the step the user had asked for and did not stop at the save.
  expect(topPage()!.options.advanceType).toBe('advance')
})
