// @vitest-environment node
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { day } from '../../core/store'
import { startBackend, type Backend } from '../../index'
import { record, text, type Row } from '../../core/http'

const base = '/act/common/process'
const routePath = '/pmproject/PmStartReport/index'
let backend: Backend
/**
 * Each user logs in once for the whole file; ask fills this on first use.
 */
const tokens = new Map<string, string>()

// Without options the back end takes a free port and the normal data. The tests share its tables,
// so those that change something start a document of their own.
beforeAll(async () => void (backend = await startBackend()))
afterAll(() => backend.close())

async function tokenOf(user: string): Promise<string> {
  const answer = await fetch(`${backend.url}/api/auth/oauth/token?grant_type=password`, {
    method: 'POST',
    headers: { Authorization: `Basic ${btoa('korvane-app:korvane-dev')}` },
    body: new URLSearchParams({ username: user, password: user }),
  })
  return text(record(await answer.json()).access_token)
}

/**
 * Success is read from code 0 in the body, not from the HTTP status. Otherwise msg becomes the
 * error text, which is what the toThrow checks below compare.
 */
async function ask(user: string, method: string, path: string, body?: Row): Promise<Row> {
  if (!tokens.has(user)) tokens.set(user, await tokenOf(user))
  // The body stays undefined when none is given, because fetch refuses a GET that has one.
  const answer = await fetch(`${backend.url}/api${path}`, {
    method,
    headers: { Authorization: `Bearer ${tokens.get(user)}`, 'Content-Type': 'application/json' },
    body: body && JSON.stringify(body),
  })
  const { code, msg, data } = record(await answer.json())
  if (code !== 0) throw new Error(text(msg))
  return data as Row
}

interface NextNode {
  nodeKey: string
  checked: boolean
  executors: { id: string; name: string }[]
}

/**
 * Creates a document as zhoumin and starts the process named by key on it. The taskId returned is
 * zhoumin's own first task, which is why the roads below begin with a move by zhoumin. The
 * document is a PmStartReport whatever the key.
 */
async function started(key = 'PmStartReport', document: Row = {}): Promise<{ dataId: string; taskId: string }> {
  const { id } = await ask('zhoumin', 'POST', '/pmproject/PmStartReport', {
    billStateId: '0',
    billCode: '',
    ...document,
  })
  const [definition] = (await ask('zhoumin', 'GET', `${base}/list/${key}`)) as unknown as Row[]
  const { taskId } = await ask('zhoumin', 'POST', `${base}/start`, {
    processDefKey: key,
    dataId: id,
    processDefId: definition.processonDefinitionId,
    taskInfoParams: [{ routePath, executors: [] }],
  })
  return { dataId: text(id), taskId: text(taskId) }
}

/** Acts as the confirmation page does: whatever the server proposes, or another person. */
async function act(user: string, action: string, taskId: string, to?: string): Promise<void> {
  const next = await ask(user, 'GET', `${base}/next-taskNodes/${action}/${taskId}`)
  // Only nodes that the server has ticked are sent back; the others are alternatives.
  const nodes = ((next.userTaskInfos ?? []) as NextNode[]).filter(({ checked }) => checked)
  // Executors are named by post, not by user. The info route describes only its caller, so the
  // other person has to ask for it.
  const psmId = to && (await ask(to, 'GET', '/admin/user/info').then(({ sysUser }) => record(sysUser).mainPsmId))
  await ask(user, 'POST', `${base}/${action}/${taskId}`, {
    taskInfoParams: nodes.map((node) => ({ ...node, executors: psmId ? [psmId] : node.executors.map(({ id }) => id) })),
  })
}

/**
 * Gives undefined when nothing about this document waits for the user. The large page size keeps
 * the samples from pushing the task off the first page.
 */
async function taskFor(user: string, dataId: string): Promise<Row | undefined> {
  const { records } = await ask(user, 'GET', `${base}/waitTasks?size=1000`)
  return (records as Row[]).find((task) => task.dataId === dataId)
}

type Move = [user: string, action: string, to?: string]
/**
 * Each road has a title, its moves, the billStateId expected at the end, and the user it then
 * waits for, '' for nobody. Sent back, for example, a document stays in state '1' and waits for
 * zhoumin again.
 */
const roads: [string, Move[], string, string][] = [
  [
    'is completed after its last node',
    [
      ['zhoumin', 'advance'],
      ['liguodong', 'advance'],
    ],
    '4',
    '',
  ],
  [
    'waits at its first node when sent back',
    [
      ['zhoumin', 'advance'],
      ['liguodong', 'back'],
    ],
    '1',
    'zhoumin',
  ],
  [
    'goes on after a correction',
    [
      ['zhoumin', 'advance'],
      ['liguodong', 'back'],
      ['zhoumin', 'advance'],
      ['liguodong', 'advance'],
    ],
    '4',
    '',
  ],
  [
    'is ended for good',
    [
      ['zhoumin', 'advance'],
      ['liguodong', 'abort'],
    ],
    '3',
    '',
  ],
  [
    'is handed to somebody else',
    [
      ['zhoumin', 'advance'],
      ['liguodong', 'transfer', 'macheng'],
    ],
    '1',
    'macheng',
  ],
  ['goes to whom the author chose', [['zhoumin', 'advance', 'sunqian']], '1', 'sunqian'],
]

describe('a document in approval', () => {
  it.each(roads)('%s', async (_, moves, state, waitsFor) => {
    const { dataId } = await started('PmSubOrder')
    for (const [user, action, to] of moves) {
      // Looked up anew before each move, since a task that has been decided cannot be used again.
      const task = await taskFor(user, dataId)
      await act(user, action, text(task?.taskId), to)
      // Whoever has acted must have nothing left to do here, whichever action it was.
      expect(await taskFor(user, dataId)).toBeUndefined()
    }
    expect(await ask('zhoumin', 'GET', `/pmproject/PmStartReport/${dataId}`)).toMatchObject({ billStateId: state })
    if (waitsFor) expect(await taskFor(waitsFor, dataId)).toMatchObject({ routePath, status: '处理中' })
  })

  it('can be decided once, by those it waits for', async () => {
    const { dataId, taskId } = await started('PmSubOrder')
    await act('zhoumin', 'advance', taskId)
    await expect(act('zhoumin', 'advance', taskId)).rejects.toThrow('该任务已被处理')
    const waiting = text((await taskFor('liguodong', dataId))?.taskId)
    // The task is open, but it waits for liguodong, so somebody else's decision is refused.
    await expect(act('macheng', 'advance', waiting)).rejects.toThrow('您不是当前节点的处理人')
    // A document that is already in state '4' cannot enter approval.
    await expect(started('PmSubOrder', { billStateId: '4' })).rejects.toThrow('已发起过审批')
  })

  it('is not changed by whoever has seen only an earlier version of it', async () => {
    const base = '/pmproject/PmStartReport'
    const { dataId, taskId } = await started('PmSubOrder')
    const read = () => ask('zhoumin', 'GET', `${base}/${dataId}`)
    // Starting the approval is enough to make version '1' outdated, before anybody has decided.
    await expect(ask('zhoumin', 'PUT', base, { id: dataId, version: '1', billStateId: '0' })).rejects.toThrow(
      '已有更新',
    )
    // Current when read, but the advance on the next line makes it old, so writing it back must
    // fail.
    const before = await read()
    await act('zhoumin', 'advance', taskId)
    await expect(ask('zhoumin', 'PUT', base, before)).rejects.toThrow('已有更新')
    // With a fresh read the person it now waits for may write, and the document stays in approval.
    expect(await ask('liguodong', 'PUT', base, { ...(await read()), remark: '改' })).toMatchObject({ billStateId: '1' })
  })

  it('takes one group of next nodes and waits until all of it has decided', async () => {
    const { dataId, taskId } = await started('PmBaSubcontract')
    await act('zhoumin', 'advance', taskId)
    await act('liguodong', 'advance', text((await taskFor('liguodong', dataId))?.taskId))
    const costs = text((await taskFor('wangxuemei', dataId))?.taskId)
    const { userTaskInfos } = await ask('wangxuemei', 'GET', `${base}/next-taskNodes/advance/${costs}`)
    // Two groups are on offer and the first is ticked: userTask4 and userTask5 go together,
    // userTask6 is the other choice.
    expect(userTaskInfos).toMatchObject([
      { nodeKey: 'userTask4', group: '1', checked: true },
      { nodeKey: 'userTask5', group: '1', checked: true },
      { nodeKey: 'userTask6', group: '2', checked: false },
    ])
    // Sends both ticked nodes to sunqian, who thus has two tasks for one document.
    await act('wangxuemei', 'advance', costs, 'sunqian')
    await act('sunqian', 'advance', text((await taskFor('sunqian', dataId))?.taskId))
    // After the first decision the second task is still there. Only when that is decided too does
    // userTask6 open, for chenzhiyuan.
    const last = text((await taskFor('sunqian', dataId))?.taskId)
    await act('sunqian', 'advance', last, 'chenzhiyuan')
    expect(await taskFor('chenzhiyuan', dataId)).toMatchObject({ nodeKey: 'userTask6' })
  })

  it.each(['zhoumin', 'liguodong'])('gives %s something to do from the start', async (user) => {
    const { records } = await ask(user, 'GET', `${base}/waitTasks?size=100`)
    // Compared as text: a time from yesterday sorts before today's date, while "2024-05-02
    // 09:00:00" is longer than "2024-05-02" and sorts after it. Tasks that other tests made today
    // therefore do not count.
    expect((records as Row[]).filter(({ createTime }) => text(createTime) < day()).length).toBeGreaterThan(0)
  })

  it('has been going on before the first login', async () => {
    const { records } = await ask('admin', 'GET', '/pmproject/PmStartReport/page?billStateId=1&projectName=')
    // Documents made by started carry no projectId, so this leaves the samples.
    const samples = (records as Row[]).filter(({ projectId }) => projectId)
    expect(samples.length).toBeGreaterThan(0)
    for (const { id, projectId, projectName } of samples) {
      const project = await ask('admin', 'GET', `/pmproject/PmProjectInfo/${projectId}`)
      expect(project.projectAbbreviation).toBe(projectName)
      const opinions = await ask('admin', 'GET', `/admin/SysApproval/page?mainId=${id}`)
      const { tasks } = await ask('admin', 'GET', `${base}/processChartInfo/${id}`)
      const steps = tasks as Row[]
      // The last task is still undecided and has no opinion yet: three tasks come with two
      // opinions.
      expect(opinions.total).toBe(steps.length - 1)
      // Each task must come from the node before it: for nodes a, b, c the sources of the last two
      // are a and b.
      expect(steps.slice(1).map((step) => step.sourceNodeKey)).toEqual(steps.slice(0, -1).map((step) => step.nodeKey))
    }
  })
})
