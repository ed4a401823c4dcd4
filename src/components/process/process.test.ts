/*
 * Takes documents through approval against the backend of the test client: a form's bar starts the
 * approval, the confirmation page stores an opinion, advances the task and gives out follow-up
 * tasks. Faults laid on single requests refuse, delay or lose them, and the tests then compare the
 * writes sent, the opinions on record and the page on top. `confirmed` brings a new document to
 * its confirmation page, and `reopened` opens that page anew, so that what it knows must come from
 * storage or the server.
 */
import { afterEach, beforeAll, describe, expect, it, onTestFinished, vi } from 'vitest'
import { addObj, fetchList, putObj, type TaskConfig } from '@/api/activiti/approval'
import { act, getExecutors, getNextTaskNodes, type NextNode } from '@/api/activiti/process'
import type { DispatchedTask } from '@/api/activiti/work'
import { labelOf } from '@/api/admin/dict'
import { get, post } from '@/api/client'
import type { BillRecord, PageResult, ProcessTask, SysApproval } from '@/api/types'
import { answer, closeForms, inPage, inTopPage, signIn } from '@/bill/testForm'
import { bus } from '@/platform/bus'
import { overlays } from '@/platform/dialog'
import { goBack, openPage, PageLeft, topPage } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { openTask } from '@/views/activiti/openTask'
import { useClient } from '../../../tests/client'
import { peopleIn } from './executors'
import { keptWith } from './keptWith'
import { useConfirmation } from './useConfirmation'
import { useGivingOut } from './useGivingOut'
import { useProcessBar, type ProcessBarProps } from './useProcessBar'
import { verdicts } from './verdicts'

const client = useClient()
const form = '/views/pmproject/PmStartReport/form'
const confirmation = '/components/process/processConfirmation'

beforeAll(() => signIn('zhoumin'))
afterEach(closeForms)

const newDocument = () =>
  post<BillRecord>('/pmproject/PmStartReport', { billStateId: '0', projectName: '滨江三院迁建工程' })
const goOn = async () => ({ cancel: false })
const barOf =
  (dataForm: BillRecord, props: Partial<ProcessBarProps> = {}) =>
  () =>
    useProcessBar({ processDefKey: 'PmStartReport', dataForm, start: goOn, advance: goOn, ...props })
/**
 * Cuts the first id of ten or more digits out of each call, so that calls compare as fixed text:
 * 'POST /api/act/common/process/advance/1234567890' becomes 'POST
 * /api/act/common/process/advance'. Reads are left out, and the order is that of sending.
 */
const writes = () =>
  client.sent.map(({ call }) => call.replace(/\/\d{10,}/, '')).filter((call) => !call.startsWith('GET'))

/** Starts an approval and opens its confirmation page, as the menu of a form does. */
/** On the confirmation page, with its follow-up tasks unless they are `late`. */
async function confirmed({ late = false } = {}) {
  const document = await newDocument()
  const { act } = inPage(form, { id: document.id }, barOf(document))
  // The action waits for its dialog, so it is awaited only after the dialog has been answered;
  // awaiting it at once would never end.
  const acted = act('advance')
  await answer(true)
  await acted
  expect(topPage()?.path).toBe(confirmation)
  const page = inTopPage(useConfirmation)
  await vi.waitUntil(() => page.status.value !== 'loading' && (late || page.followUps.state.value !== 'loading'))
  // Forgets the requests made on the way here, among them the start. What `writes` lists
  // afterwards is the test's own doing.
  client.sent.length = 0
  return { document, page }
}

describe('the actions of a document', () => {
  // The table of cases is built before `beforeAll` has signed the user in. That is why this and
  // the queries below are functions, called only when a case runs.
  const mine = () => useUserStore().userInfo.psmList[0]!.psmId
  const first = { taskId: '1', nodeKey: 'usertask1' }
  const later = { taskId: '1', nodeKey: 'userTask2' }
  it.each<[string, Partial<BillRecord>, () => Record<string, string>, string]>([
    ['a draft of the user', { billStateId: '0' }, () => ({}), '流转'],
    ['a draft of another', { billStateId: '0', createUserId: 'other' }, () => ({}), ''],
    ['at the first node', { billStateId: '1' }, () => ({ ...first, psmId: mine() }), '流转 终止 转办 查看流程图'],
    ['at a later node', { billStateId: '1' }, () => ({ ...later, psmId: mine() }), '流转 回退 终止 转办 查看流程图'],
    ['for a post of another', { billStateId: '1' }, () => ({ ...later, psmId: '7' }), '终止 转办 查看流程图'],
    ['for no post', { billStateId: '1' }, () => ({ ...later, psmId: '' }), '终止 转办 查看流程图'],
    ['to be signed', { billStateId: '1' }, () => ({ taskId: '1', nodeKey: 'CONTRACTSIGN' }), '查看流程图'],
    ['to be read', { billStateId: '1' }, () => ({ ...later, mode: 'view' }), '查看流程图'],
    ['completed', { billStateId: '4' }, () => later, '查看流程图'],
  ])('%s', (_, record, query, shown) => {
    // The user counts as the creator unless the case names another, since `record` is spread last.
    const dataForm = { id: '1', createUserId: useUserStore().userInfo.id, ...record } as BillRecord
    const { entries } = inPage(form, query(), barOf(dataForm))
    expect(entries.value.map(({ text }) => text).join(' ')).toBe(shown)
  })

  it('start one approval, however often the menu is opened', async () => {
    const document = await newDocument()
    const menu = inPage(form, { id: document.id }, barOf(document))
    const formPage = topPage()
    void menu.act('advance')
    // A second bar on the same page, while the first action still waits for its dialog. Both must
    // share one start, so the guard cannot lie within a single bar.
    const acted = inTopPage(barOf(document)).act('advance')
    await answer(true)
    await acted
    await vi.waitUntil(() => topPage() !== formPage)
    expect(writes().filter((call) => call.endsWith('/start'))).toHaveLength(1)

    history.back()
    await vi.waitUntil(() => topPage() === formPage)
    // Back on the form, yet another bar leads to the confirmation without a dialog, for the task
    // started here is kept with the page. The count of starts stays at 1.
    await inTopPage(barOf(document)).act('advance')
    expect(topPage()?.path).toBe(confirmation)
    expect(writes().filter((call) => call.endsWith('/start'))).toHaveLength(1)
  })
})

/** Puts a browser or a line with ways of its own between the app and the server. */
function across(line: (url: string, send: () => Promise<Response>) => Promise<Response>): void {
  // Takes the fetch in place before the spy covers it; `send` would otherwise run into the spy
  // again and never reach the server.
  const { fetch } = globalThis
  const spy = vi.spyOn(globalThis, 'fetch')
  spy.mockImplementation((url, init) => line(String(url), () => fetch(url, init)))
  onTestFinished(() => spy.mockRestore())
}

describe('an action', () => {
  const task = { taskId: '1', nodeKey: 'userTask2' }
  const waiting = { id: '1', billStateId: '1' } as BillRecord

  it.each(['back', 'abort', 'transfer'] as const)('"%s" asks before it loses what was typed', async (key) => {
    const { act } = inPage(form, task, barOf(waiting, { unsaved: () => true }))
    const formPage = topPage()
    // Declining has to leave the form on top and the action usable, so the same key is tried again
    // and then confirmed.
    const declined = act(key)
    expect(await answer(false)).toContain('未保存')
    await declined
    expect(topPage()).toBe(formPage)
    const confirmed = act(key)
    await answer(true)
    await confirmed
    expect(topPage()?.path).toBe(confirmation)
  })

  it.each([
    ['starts nothing', { billStateId: '0' }, {}],
    ['opens nothing', waiting, task],
  ])('%s for a page that was left while its document was stored', async (_, record, query) => {
    // The promise below hangs until `stored` is called, which holds the action at the point where
    // the form is storing its document.
    let stored = () => {}
    const storing = new Promise<void>((resolve) => (stored = resolve)).then(goOn)
    const dataForm = { ...record, createUserId: useUserStore().userInfo.id } as BillRecord
    const { act } = inPage(form, query, barOf(dataForm, { start: () => storing, advance: () => storing }))
    const acted = act('advance')
    await goBack()
    const under = topPage()
    // Storing ends only after the page has been left. The action must then reject with PageLeft
    // and neither open a page nor a dialog over whatever is on top now.
    stored()
    await expect(acted).rejects.toThrow(PageLeft)
    expect(topPage()).toBe(under)
    expect(overlays.modals).toEqual([])
  })

  it('that starts an approval is told to the lists, and known after a reload', async () => {
    const told = vi.fn()
    bus.on('processBack', told)
    const { page } = await confirmed()
    bus.off('processBack', told)
    expect(told).toHaveBeenCalledTimes(1)
    // Throws away the loaded modules, so the import below builds the map of started tasks from
    // what was kept, as a reload would.
    vi.resetModules()
    const { isStartedHere } = await import('./pageTask')
    expect(isStartedHere(page.taskId)).toBe(true)
  })
})

describe('a decision', () => {
  // These are calls as `writes` gives them, with '/api' and without ids. The patterns given to
  // `fault` leave out '/api'.
  const opinion = 'POST /api/admin/SysApproval'
  const advance = 'POST /api/act/common/process/advance'
  const tasks = 'PUT /api/admin/SysApproval/saveApproval'

  // If the action fails, the second submit sends the action and the tasks but not the opinion
  // again. If giving out fails, it sends only the tasks. The lists hear of it once, when
  // everything is through.
  it.each([
    ['the action', 'POST /act/common/process/advance/*', [opinion, advance, advance, tasks]],
    ['giving out tasks', 'PUT /admin/SysApproval/saveApproval', [opinion, advance, tasks, tasks]],
  ])('repeats only what has not succeeded when %s failed', async (_, match, sent) => {
    const { page } = await confirmed()
    const confirmationPage = topPage()
    page.taskList.value = [{ id: '1', actionName: '资料归档' } as TaskConfig]
    const back = vi.fn()
    bus.on('processBack', back)
    client.backend.fault({ match, times: 1, code: 1, msg: '请稍后' })
    await expect(page.submit()).rejects.toThrow('请稍后')
    expect(topPage()).toBe(confirmationPage)
    await page.submit()
    expect(topPage()).not.toBe(confirmationPage)
    bus.off('processBack', back)
    expect(writes()).toEqual(sent)
    expect(back).toHaveBeenCalledTimes(1)
  })

  it('counts, and so does the start before it, though the browser has sent both twice', async () => {
    across(async (url, send) => {
      // Sends these requests twice and hands on the second answer, so the app sees only what the
      // server says to the repeat. Neither that answer nor a second opinion on record may show.
      if (/\/(start|advance\/\d+)$/.test(url)) await send()
      return send()
    })
    overlays.toast = ''
    const { document, page } = await confirmed()
    expect(overlays.toast).toBe('')
    await page.submit()
    expect(overlays.toast).toBe('提交成功')
    expect(await record(document.id)).toEqual(['同意'])
  })

  it('is made once, though a chat card still leads to its task', async () => {
    const { document, page } = await confirmed()
    await page.submit()
    const address = { taskId: page.taskId, nodeKey: 'userTask2' }
    const { entries } = inPage(form, address, barOf({ ...document, billStateId: '1' }))
    // The address still names the task, but once decided it no longer counts, and only the chart
    // is left to look at.
    expect(entries.value.map(({ text }) => text)).toEqual(['查看流程图'])
    // Handed on, it has come back under its own id
    const [post] = useUserStore().userInfo.psmList
    // Opening the same id as a waiting task makes it count again; without that, a task handed back
    // could not be acted on.
    openTask({ ...address, routePath: '/pmproject/PmStartReport/index', executorPsmId: post!.psmId } as ProcessTask)
    const again = inTopPage(barOf({ ...document, billStateId: '1' }))
    expect(again.entries.value.map(({ text }) => text)).toContain('流转')
  })

  // With `acts: true` the advance is carried out and only its answer is lost; tests set `acts:
  // false` where it is lost before it has any effect. To the page both look the same.
  const acts = { match: 'POST /act/common/process/advance/*', times: 1, acts: true, drop: true }
  // The verdicts of all opinions stored for the document. An empty list means that none was left
  // behind, and a second entry would betray a duplicate.
  const record = async (mainId: string) =>
    (await fetchList({ mainId })).records.map(({ commonWord }) => labelOf(verdicts, commonWord))
  /** As after a look at the document, or a reload. */
  async function reopened(address = topPage()!.address) {
    openPage(address)
    const again = inTopPage(useConfirmation)
    await vi.waitUntil(() => again.status.value !== 'loading')
    return again
  }

  // Each change makes the submit fail in its own way: the task is aborted past the page, the next
  // node loses its people, or the only chosen node is unticked by choosing it again.
  it.each<[string, string, (page: ReturnType<typeof useConfirmation>) => unknown]>([
    [
      'whose task was decided elsewhere',
      '该任务已经处理过了',
      ({ taskId, dataForm }) =>
        act('abort', taskId, { processDefKey: '', dataId: dataForm.value.mainId!, taskInfoParams: [] }),
    ],
    [
      'that leaves its document to nobody',
      '请选择“部门负责人审批”的处理人',
      ({ userTaskInfos }) => (userTaskInfos.value[0]!.executors = []),
    ],
    [
      'that sends its document nowhere',
      '请选择下一节点',
      ({ choose, userTaskInfos }) => choose(userTaskInfos.value[0]!),
    ],
  ])('%s leaves no opinion in the record', async (_, said, change) => {
    const { document, page } = await confirmed()
    await change(page)
    await page.submit()
    expect(overlays.toast).toContain(said)
    expect(await record(document.id)).toEqual([])
  })

  it('is not made in the words of a colleague who has not sent his own', async () => {
    const { document, page } = await confirmed()
    const { mainId, taskId } = page.dataForm.value
    const approvalDetails = [{ id: '1', reviewContent: '资质', reviewConclusion: '过期' }]
    const left = { user: '李国栋', commonWord: '2', approvalOpinion: '不行', approvalDetails }
    // Stores an opinion for the same document and task under another name, without deciding the
    // task. Reopening finds it there.
    await addObj({ mainId, taskId, ...left } as SysApproval)
    await (await reopened()).submit()
    const { records } = await fetchList({ mainId: document.id })
    const { name, psmList } = useUserStore().userInfo
    const own = { user: name, psmFullName: psmList[0]!.psmFullName, commonWord: '0', approvalOpinion: '同意' }
    // Exactly one record may remain, with the user's own name, post and verdict. The question of
    // the colleague's opinion stays, but his conclusion is emptied.
    expect(records).toEqual([expect.objectContaining(own)])
    expect(records[0]!.approvalDetails).toMatchObject([{ reviewContent: '资质', reviewConclusion: '' }])
  })

  it('is not made in the words that a colleague has stored since it was lost', async () => {
    const { document, page } = await confirmed()
    // The opinion is stored and the advance is lost without effect, so the record waits on the
    // server, where the colleague then turns it into '2'. The second submit has to write its own
    // words again and not rely on the first time.
    client.backend.fault({ ...acts, acts: false })
    await expect(page.submit()).rejects.toThrow(Error)
    const { records } = await fetchList({ mainId: document.id })
    await putObj({ ...records[0]!, commonWord: '2' })
    await page.submit()
    expect(await record(document.id)).toEqual(['同意'])
  })

  it('that was lost is over for whoever has read that a colleague was first', async () => {
    const { document, page } = await confirmed()
    client.backend.fault({ ...acts, acts: false })
    await expect(page.submit()).rejects.toThrow(Error)
    await act('abort', page.taskId, { processDefKey: '', dataId: document.id, taskInfoParams: [] })
    // An empty list of done tasks means that the decision was not the user's own. Once he has been
    // told so, going back must not put another message in its place.
    client.backend.fault({ match: 'GET */doneTasks', code: 0, data: { records: [], total: 0 } })
    await page.submit()
    await goBack()
    expect(overlays.toast).toContain('该任务已经处理过了')
  })

  it('leaves the words of a colleague who has decided, however late that is heard', async () => {
    const { document, page } = await confirmed()
    const { mainId, taskId } = page.dataForm.value
    await addObj({ mainId, taskId, user: '李国栋', commonWord: '2' } as SysApproval)
    const again = await reopened()
    await act('abort', taskId!, { processDefKey: '', dataId: mainId!, taskInfoParams: [] })
    // Set only after reopening, so that it slows down the check within the submit. However late
    // that answer comes, the colleague's opinion must still be the one on record.
    client.backend.fault({ match: 'GET */waitTasks', delay: 3500 })
    await again.submit()
    expect(overlays.toast).toContain('该任务已经处理过了')
    expect(await record(document.id)).toEqual(['不同意'])
  })

  // In both cases it stays unknown whether the task still waits: 101 tasks with none among the
  // records is an incomplete list, and a lost answer says nothing. Only a clear no may stop a
  // decision.
  it.each([
    ['holds more tasks than were read', { code: 0, data: { records: [], total: 101 } }],
    ['does not come', { drop: true }],
  ])('goes out though the list of what waits %s', async (_, fault) => {
    const { document, page } = await confirmed()
    client.backend.fault({ match: 'GET */waitTasks', ...fault })
    await page.submit()
    expect(await record(document.id)).toEqual(['同意'])
  })

  it('does not wait for a list that never comes', async () => {
    const { document, page } = await confirmed()
    // The request neither succeeds nor fails, so the submit has to give up waiting by itself;
    // otherwise this test would run out of time.
    across((url, send) => (url.includes('/waitTasks') ? new Promise(() => {}) : send()))
    await page.submit()
    expect(await record(document.id)).toEqual(['同意'])
  })

  it('is made anew where another one has changed the way of the document', async () => {
    // Only the first answer is empty, so the page opens without any node. The refused submit
    // leaves it with the present nodes to choose from, and the next one goes through.
    client.backend.fault({ match: 'GET */next-taskNodes/*', times: 1, code: 0, data: null })
    const { document, page } = await confirmed()
    await expect(page.submit()).rejects.toThrow('请选择下一节点')
    expect(page.userTaskInfos.value.map(({ taskTitle }) => taskTitle)).toEqual(['部门负责人审批'])
    await page.submit()
    expect(await record(document.id)).toEqual(['同意'])
  })

  it('keeps the answers to its questions, though they do not come back with the stored opinion', async () => {
    const question = { id: '1', reviewContent: '资质', reviewType: 1 }
    const opinion = { match: 'GET /admin/SysApproval/*/*/*', code: 0, data: { id: '7', approvalDetails: [question] } }
    client.backend.fault(opinion)
    const { page } = await confirmed()
    const answered = { commonWord: '2', approvalDetails: [{ ...question, reviewConclusion: '过期' }] }
    Object.assign(page.dataForm.value, answered)
    // The answer to storing comes back without verdict and questions. Taking it over as it stands
    // would wipe out what was typed.
    const data = { id: '7', commonWord: null, approvalDetails: null }
    client.backend.fault({ match: 'PUT /admin/SysApproval', code: 0, data })
    client.backend.fault({ ...acts, acts: false })
    await expect(page.submit()).rejects.toThrow(Error)
    const { address } = topPage()!
    // Opened for another action on the same task, the page still has the answers to the questions.
    // The first address is then opened again to repeat the lost decision.
    const { approvalDetails } = (await reopened(address.replace('=advance', '=back'))).dataForm.value
    expect(approvalDetails).toMatchObject(answered.approvalDetails)
    await (await reopened(address)).submit()
    const stored = client.sent.filter(({ call }) => call === 'PUT /api/admin/SysApproval')
    // The list is matched in full length: two writes, both with the verdict and the answered
    // question.
    expect(stored.map(({ body }) => JSON.parse(body!))).toMatchObject([answered, answered])
  })

  it('that has arrived without an answer is not rewritten by a second thought', async () => {
    const { document, page } = await confirmed()
    client.backend.fault(acts)
    // The look into the done tasks is lost as well, so the first submit cannot learn that its
    // advance has arrived, and fails.
    client.backend.fault({ match: 'GET */doneTasks', times: 1, drop: true })
    await expect(page.submit()).rejects.toThrow(Error)
    // The verdict changes after the first one has taken effect. The second submit must find that
    // out, leave the record as it is and say so.
    page.judge('2')
    await page.submit()
    expect(overlays.toast).toBe('审批已经提交，之后的修改没有生效')
    expect(await record(document.id)).toEqual(['同意'])
  })

  it.each([
    ['has arrived keeps him on the page until its tasks are given out', { acts: true }, true, ''],
    ['has not arrived leads back to where it can be repeated', { acts: false }, false, '流转'],
  ])('that was lost and %s', async (_, fault, stays, said) => {
    const { page } = await confirmed()
    const confirmationPage = topPage()
    page.taskList.value = [{ id: '1', actionName: '资料归档' } as TaskConfig]
    client.backend.fault({ ...acts, ...fault })
    // Drops two requests for task lists as well, so the submit fails without knowing what became
    // of the decision. Going back settles it: a decision that has arrived holds him here for his
    // follow-up task, one that has not lets him leave.
    client.backend.fault({ match: 'GET *Tasks', times: 2, drop: true })
    await expect(page.submit()).rejects.toThrow(Error)
    overlays.toast = ''
    await goBack()
    expect([page.decided.value, topPage() === confirmationPage]).toEqual([stays, stays])
    expect(overlays.toast).toContain(said)
  })

  it('keeps the people and tasks chosen for it, as long as the server offers the same', async () => {
    const { page } = await confirmed()
    const people = [{ id: '1', name: '马成', orgType: '4' }]
    page.userTaskInfos.value[0]!.executors = people
    page.taskList.value = [{ id: '1', actionName: '资料归档' } as TaskConfig]
    const again = await reopened()
    expect(again.userTaskInfos.value[0]!.executors).toEqual(people)
    // The follow-up tasks may arrive later than the nodes, so they are waited for separately.
    await vi.waitUntil(() => again.taskList.value.length)
    client.backend.fault({
      match: 'GET */next-taskNodes/*',
      code: 0,
      data: { userTaskInfos: [{ nodeKey: 'userTask9', executors: null }] },
    })
    // The people were chosen for another node. As the server now offers only this one, they are
    // dropped and its null executors become an empty list.
    expect((await reopened()).userTaskInfos.value).toEqual([{ nodeKey: 'userTask9', executors: [] }])
  })

  it.each([
    ['has not given them out', { drop: true }],
    ['may have given them out', { acts: true, drop: true }],
  ])('gives out its tasks once, though the app is ended when it %s', async (_, fault) => {
    const { document, page } = await confirmed()
    const { id: mainUserId, name: mainUserName } = useUserStore().userInfo
    // The id of the document makes the name unique, so the search at the end counts the tasks of
    // this case alone.
    const task = { id: '1', actionName: `归档 ${document.id}`, mainUserId, mainUserName } as TaskConfig
    page.taskList.value = [task]
    client.backend.fault({ match: 'PUT */saveApproval', times: 1, ...fault })
    client.backend.fault({ match: 'GET /admin/sysbasetaskinfo/page', times: 1 })
    client.backend.fault({ match: 'GET /admin/sysbasetaskinfo/page', times: 1, drop: true })
    await expect(page.submit()).rejects.toThrow(Error)
    // The submit has thrown, yet the decision itself is made: only giving out the tasks is still
    // open, and that must survive the reopening below.
    expect(page.decided.value).toBe(true)

    const again = await reopened()
    expect(again.decided.value).toBe(true)
    expect(again.taskList.value).toEqual([task])
    await again.submit()
    expect(overlays.toast).toBe('提交成功')
    const given = await get<PageResult<DispatchedTask>>('/admin/sysbasetaskinfo/page', { taskName: task.actionName })
    expect(given.records).toHaveLength(1)
  })

  it('does not forget the remembered tasks when they have not arrived', async () => {
    client.backend.fault({ match: 'GET */initTaskConfig', times: 1, drop: true })
    const { page } = await confirmed()
    await vi.waitUntil(() => page.followUps.state.value === 'failed')
    await page.submit()
    const { body } = client.sent.find(({ call }) => call.endsWith('saveApproval'))!
    // The tasks were never read, so the empty list is sent with `rememberConfigTask` off. Sent
    // with it on, it would replace the tasks remembered on the server.
    expect(JSON.parse(body!)).toMatchObject({ rememberConfigTask: false, task: [] })
  })

  it('gives out no tasks that came too late to be seen', async () => {
    const task = { id: '1', actionName: '资料归档' }
    client.backend.fault({ match: 'GET */initTaskConfig', times: 1, delay: 300, code: 0, data: [task] })
    const { page } = await confirmed({ late: true })
    // This submit begins while the tasks are still loading. It sends nothing and leaves them in
    // the list, so that the approver sees them before his second submit gives them out.
    await page.submit()
    expect(writes()).toEqual([])
    expect(page.taskList.value).toEqual([task])
    await page.submit()
    expect(writes()).toEqual([opinion, advance, tasks])
  })

  it('is not sent before the next nodes are known', async () => {
    client.backend.fault({ match: 'GET /act/common/process/next-taskNodes/*', times: 1, status: 500 })
    const { page } = await confirmed()
    await page.submit()
    expect(writes()).toEqual([])
    // Loading again is enough to get the nodes, as the fault applies to one request only.
    await page.load()
    expect(page.userTaskInfos.value.map(({ taskTitle }) => taskTitle)).toEqual(['部门负责人审批'])
  })

  const REFUSED = { code: 1, msg: '服务不可用' }
  const EMPTY = { status: 200, code: 0 }
  // A refusal and an answer without data are treated alike: the page falls back to verdict '0' and
  // no questions, and all three writes still go out.
  it.each([
    ['GET /pmcommon/basetaskinfoconfig/*', REFUSED],
    ['GET /pmcommon/basetaskinfoconfig/*', EMPTY],
    ['GET /admin/SysApproval/*/*/*', EMPTY],
  ])('is made though %s is answered with %j', async (match, fault) => {
    client.backend.fault({ match, ...fault })
    const { page } = await confirmed()
    expect(page.dataForm.value).toMatchObject({ commonWord: '0', approvalDetails: [] })
    await page.submit()
    expect(writes()).toEqual([opinion, advance, tasks])
  })

  it('that its starter leaves unmade is said to wait for him', async () => {
    await confirmed()
    await goBack()
    expect(overlays.toast).toContain('待办')
  })

  it('decides the document of its address, also after a reload', async () => {
    const { document } = await confirmed()
    const { address } = topPage()!
    // The page opened from the address alone has to find its document again; the state read from
    // the server shows that the right one was advanced.
    openPage(address)
    const page = inTopPage(useConfirmation)
    await vi.waitUntil(() => page.status.value === 'ready')
    await page.submit()
    const { billState } = await get<BillRecord>(`/pmproject/PmStartReport/${document.id}`)
    expect(billState).toBe('处理中')
  })

  it('is put into the words of its verdict, until the approver finds his own', async () => {
    const { page } = await confirmed()
    page.judge('2')
    expect(page.dataForm.value).toMatchObject({ commonWord: '2', approvalOpinion: '不同意' })
    // From here the words are his own, so the next `judge` changes only the verdict. Before this,
    // the text followed the verdict.
    page.dataForm.value.approvalOpinion = '过磅单看不清'
    page.judge('1')
    expect(page.dataForm.value).toMatchObject({ commonWord: '1', approvalOpinion: '过磅单看不清' })
  })

  it('waits with its task and for its writer alone, until it is made', async () => {
    const { page } = await confirmed()
    const { address } = topPage()!
    const fresh = { commonWord: '0', approvalOpinion: '同意' }
    page.judge('2')
    page.dataForm.value.approvalOpinion = '过磅单看不清'
    await goBack()

    // Another document has another task, and what was written for the first one does not show up
    // there.
    expect((await confirmed()).page.dataForm.value).toMatchObject(fresh)
    const user = useUserStore()
    const writer = user.userInfo
    user.userInfo = { ...writer, id: 'another' }
    // The id of the user is part of the key under which the opinion is kept. The writer is put
    // back even when reopening fails, or later tests would run as somebody else.
    const ofAnother = await reopened(address).finally(() => (user.userInfo = writer))
    expect(ofAnother.dataForm.value).toMatchObject(fresh)
    const ofAnotherAction = await reopened(address.replace('=advance', '=back'))
    expect(ofAnotherAction.dataForm.value).toMatchObject(fresh)

    const again = await reopened(address)
    expect(again.dataForm.value).toMatchObject({ commonWord: '2', approvalOpinion: '过磅单看不清' })
    await again.submit()
    // Keys of kept opinions contain the id of the task, so none may be left in the session storage
    // once the decision is made.
    expect(Object.keys(sessionStorage).filter((name) => name.includes(page.taskId))).toEqual([])
  })

  it('goes to one group of nodes', async () => {
    const { page } = await confirmed()
    const node = (group: string, checked: boolean): NextNode => ({
      nodeKey: group,
      taskTitle: '',
      group,
      executors: [],
      checked,
    })
    // Nodes 1 and 2 form one group, node 3 another. Choosing the first turns false, false, true
    // into true, true, false: its whole group is ticked and the other one let go.
    page.userTaskInfos.value = [node('1', false), node('1', false), node('2', true)]
    page.choose(page.userTaskInfos.value[0]!)
    expect(page.userTaskInfos.value.map(({ checked }) => checked)).toEqual([true, true, false])
  })
})

it('a follow-up task that somebody else gives out in the same moment is not taken for the own one', async () => {
  const base = '/admin/sysbasetaskinfo'
  const { id: mainUserId, name: mainUserName } = useUserStore().userInfo
  const task = { id: '1', actionName: '同名任务', mainUserId, mainUserName } as TaskConfig
  const given = { businessId: '1', createPsmFullId: '', projectId: '', projectName: '', task: [task] }
  const { giveOut } = useGivingOut(keptWith('1').part('given'))
  client.backend.fault({ match: 'PUT /admin/SysApproval/saveApproval', times: 1, delay: 500, drop: true })
  // The expectation is attached at once, so the rejection has a handler whenever it comes; it is
  // awaited further below.
  const failed = expect(giveOut({ ...given, rememberConfigTask: false })).rejects.toThrow(Error)
  // The next fault may come only when the tasks are on their way. Laid earlier, it would also hit
  // any look at the list taken before sending.
  await vi.waitUntil(() => writes().some((call) => call.endsWith('saveApproval')))
  client.backend.fault({ match: `GET ${base}/page`, drop: true })
  await failed
  client.backend.clearFaults()
  // Same name and same executor, but given out by somebody else. The repeat must not take this for
  // its own lost task and skip it, so two tasks stand at the end.
  await post(base, { taskName: task.actionName, submitUserId: 'other', executeUserId: mainUserId })
  await giveOut({ ...given, rememberConfigTask: false })
  const { records } = await get<PageResult<DispatchedTask>>(`${base}/page`, { taskName: task.actionName })
  expect(records.map(({ submitUserId }) => submitUserId).sort()).toEqual([mainUserId, 'other'].sort())
})

/**
 * Covers a single fetch, so the call under test has to be the next request made.
 */
const answersOnce = (data: unknown) =>
  vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(Response.json({ code: 0, data }))

it.each(['children', 'childData'])('a chosen unit stands for its people under %s, each once', async (below) => {
  const person = (id: string) => ({ id, name: id, orgType: '4' })
  const team = { id: 'b', name: '', orgType: '3', [below]: [person('1'), person('2')] }
  // Person 1 stands below the chosen unit and again at the top, chosen himself, but is counted
  // once. Person 2 comes in through the unit two levels up, and person 3 is neither chosen nor
  // below it.
  answersOnce([{ id: 'a', name: '', orgType: '2', [below]: [team] }, person('1'), person('3')])
  const tree = await getExecutors('userTask2', '1', 'executor_range')
  expect(peopleIn(tree, new Set(['a', '1'])).map(({ id }) => id)).toEqual(['1', '2'])
})

it('lists of nodes and executors that arrive as null are empty', async () => {
  // Null stands at both levels here, for the executors within a node and for a whole list, and
  // either must become an empty list that can be looped over.
  answersOnce({ userTaskInfos: [{ nodeKey: 'end', executors: null }], noticeInfos: null })
  expect(await getNextTaskNodes('advance', '1')).toEqual({
    userTaskInfos: [{ nodeKey: 'end', executors: [] }],
    noticeInfos: [],
  })
})
