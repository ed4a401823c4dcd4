import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { get, put } from '@/api/client'
import type { BillRecord, PageResult } from '@/api/types'
import { getInitDelivery } from '@/api/supplier/records'
import type { AnyBill } from '@/bill/define'
import { useBillForm } from '@/bill/form/useBillForm'
import { answer, choose, closeForms, inPage, openForm, signIn, stored } from '@/bill/testForm'
import { useBillList, type Row } from '@/bill/list/useBillList'
import { overlays } from '@/platform/dialog'
import { topPage } from '@/platform/pages'
import { getUserInfo } from '@/store/who'
import { today } from '@/util/date'
import { entry } from '@/views/oa/OaSchedule/entry'
import { useClient } from '../../../tests/client'
import accounts from './ContractAccount/bill'
import { purchase } from './ContractAccount/forms'
import output from './OutputValue/bill'
import claims from './PmBaContractClaim/bill'
import finalSettlements from './PmBaContractFinsettle/bill'
import machinery from './PmBaMechanicalSettlement/bill'
import letters from './PmBaLiaison/bill'
import authorisations from './PmBaSubcontractorAuth/bill'
import projects from './PmProjectInfo/bill'
import todos from './PmProjectReignNotice/bill'
import visas from './PmSubVisa/bill'
import rewards from './PmRewardPunishment/bill'
import orders from './PmSubOrder/bill'
import ordered from './PmMiMrOrder/bill'
import approvals from './SupplierApproval/bill'
import deliveries from './SupplierDelivery/bill'
import openings from './SupplierInitFundsAccount/bill'

const client = useClient()
const page = async (api: string) =>
  (await get<PageResult<BillRecord & { creditCode: string }>>(`${api}/page`, { size: 99 })).records

async function listOf(bill: AnyBill, folder: string, query: Record<string, string> = {}) {
  const rows = inPage(`/views/supplier/${folder}/index`, query, () => useBillList(bill))
  await vi.waitUntil(() => rows.list.rows.value.length, 30_000)
  return rows
}

beforeEach(() => signIn('hezhiping'))
afterEach(closeForms)

it('gives a supplier his own records and no others', async () => {
  const his = (await page('/supplier/PmSubOrder')).map(({ id }) => id)
  await signIn('admin')
  const all = await page(orders.api)
  const foreign = all.find(({ id }) => !his.includes(id))!
  expect(his).toEqual(all.filter(({ creditCode }) => creditCode === '91330100MA2KXY5T3H').map(({ id }) => id))

  await signIn('hezhiping')
  await expect(get(`/supplier/PmSubOrder/${foreign.id}`)).rejects.toThrow('数据不存在')
})

it.each([
  ['/pmba/PmBaMacontractSettle', '数据不存在'],
  ['/pmba/PmBaMacontractFinal', '数据不存在'],
  ['/admin/sysuserschedule', '数据不存在'],
  ['/pmba/PmBaJobcontract', '没有访问权限'],
  ['/pmproject/PmProjectInfo', '没有访问权限'],
  ['/hr/person', '没有访问权限'],
])('a record of %s that is not his is out of his reach', async (api, refusal) => {
  const { creditCode } = getUserInfo()
  await signIn('admin')
  const foreign = (await page(api)).find((row) => row.creditCode !== creditCode)!

  await signIn('hezhiping')
  await expect(page(api)).rejects.toThrow('没有访问权限')
  await expect(get(`${api}/${foreign.id}`)).rejects.toThrow(refusal)
  await expect(put(api, foreign)).rejects.toThrow(refusal)
  await expect(get('/admin/SysApproval/page', { mainId: foreign.id })).rejects.toThrow('数据不存在')
})

it.each([
  ['PmProjectInfo', projects],
  ['PmRewardPunishment', rewards],
  ['PmSubOrder', orders],
  ['PmBaContractClaim', claims],
  ['PmBaContractFinsettle', finalSettlements],
  ['PmBaMechanicalSettlement', machinery],
  ['OutputValue', output],
])('%s is read through the portal and offers nothing, also as a draft', async (folder, bill: AnyBill) => {
  const [{ id }] = (await listOf(bill, folder)).list.rows.value
  await signIn('admin')
  await put(bill.api, { id, billStateId: '0' })
  await signIn('hezhiping')
  client.sent.length = 0
  const form = await openForm(bill, `/supplier/${folder}`, { id, operateType: 'edit' })
  expect(client.sent.find(({ call }) => call.includes(id))?.call).toContain(`/supplier/${folder}/`)
  const { status, canChange, submits, approves } = form
  expect([status.value, canChange.value, submits.value, approves.value]).toEqual(['ready', false, false, false])
})

it.each([
  ['PmSubVisa', visas, false, false],
  ['PmBaContractClaim', claims, true, false],
  ['PmSubOrder', orders, true, true],
])(
  'of the firm’s approval of a %s he sees the records and the menu, or not',
  async (folder, bill: AnyBill, records, menu) => {
    const [{ id }] = (await listOf(bill, folder)).list.rows.value
    await signIn('admin')
    await put(bill.api, { id, billStateId: '1' })
    await signIn('hezhiping')
    const form = await openForm(bill, `/supplier/${folder}`, { id, operateType: 'edit' })
    expect([form.inApproval.value, form.approves.value]).toEqual([records, menu])
  },
)

it.each([
  ['PmRewardPunishment', rewards, ({ billStateId }: Row) => billStateId === '4'],
  ['PmProjectReignNotice', todos, ({ state }: Row) => state !== '1'],
  ['SupplierApproval', approvals, ({ approvalState }: Row) => approvalState !== '4'],
])('%s holds only what its counter counts when that opened it', async (folder, bill: AnyBill, counts) => {
  const all = (await listOf(bill, folder)).list.rows.value
  const counted = (await listOf(bill, folder, { label: 'any' })).list.rows.value
  expect(counted).toEqual(all.filter(counts))
  expect(counted.length).toBeLessThan(all.length)
})

it.each([
  [1, '4', 'form', 'view'],
  ['3', '1', 'form1', 'edit'],
  ['5', '4', 'form2', 'view'],
  ['6', '0', 'form3', 'edit'],
  ['7', '4', 'index', undefined],
  [null, '4', 'index', undefined],
])('a contract of type %s in state %s leads to %s', async (contractTypeId, billStateId, name, operateType) => {
  const rows = await listOf(accounts, 'ContractAccount')
  rows.openRow({ ...rows.list.rows.value[0], id: '9', contractTypeId, billStateId })
  const { path, options } = topPage()!
  expect([path, options]).toEqual([
    `/views/supplier/ContractAccount/${name}`,
    operateType ? { operateType, mainId: '9' } : {},
  ])
})

it('a delivery note is made of an order line, stored as it stands, and is then his to complete', async () => {
  const due = async () => (await listOf(ordered, 'PmMiMrOrder')).list.rows.value
  const line = (await due())[0]!
  const prepared = await getInitDelivery(line)
  client.sent.length = 0
  const note = inPage('/views/supplier/SupplierDelivery/form', { operateType: 'add' }, () => useBillForm(deliveries), {
    ...prepared,
    id: line.id,
    billStateId: '4',
  })
  await vi.waitUntil(() => note.status.value === 'ready')
  expect(await note.saveData(true)).toBe('saved')
  expect(client.sent.map(({ call }) => call)).toContain('POST /api/supplier/SupplierDelivery')
  expect((await due()).map(({ id }) => id)).not.toContain(line.id)

  const draft = (await listOf(deliveries, 'SupplierDelivery')).list.rows.value[0]!
  const form = await openForm(deliveries, '/supplier/SupplierDelivery', { id: draft.id, operateType: 'edit' })
  expect(form.linesOf('details')).toMatchObject([{ material: line.material, orderNumber: line.orderNumber }])
  const submitted = form.submitHandle()
  await answer(true)
  expect(await submitted).toBe('saved')
  expect(await stored(deliveries.api, draft.id)).toMatchObject({ billStateId: '4', deliveryDate: today() })
})

it.each([
  ['SupplierDelivery', deliveries, ['deliveryDate', 'supplierManagerPhone', 'batchFlag', 'carCard', 'remark']],
  ['SupplierInitFundsAccount', openings, ['billDate', 'amountPayable', 'remark']],
])('of %s he changes his own drafts alone, and only what is his to say', async (folder, bill: AnyBill, keys) => {
  const { rows } = (await listOf(bill, folder)).list
  const open = (test: (row: Row) => boolean) =>
    openForm(bill, `/supplier/${folder}`, { id: rows.value.find(test)!.id, operateType: 'edit' })
  const own = await open(({ billStateId }) => billStateId === '0')
  expect([
    own.columns.flatMap(({ key, kind }) => (kind.is === 'lines' || own.isReadOnly(key) ? [] : key)),
    own.submits.value,
  ]).toEqual([keys, true])

  await signIn('admin')
  await put(bill.api, { id: own.dataForm.value.id, createUserId: '1' })
  await signIn('hezhiping')
  const other = await openForm(bill, `/supplier/${folder}`, { id: own.dataForm.value.id, operateType: 'edit' })
  expect([other.canChange.value, other.submits.value]).toEqual([false, false])
})

it.each([
  ['his own', true, false],
  ['the firm’s', false, true],
])('the reply to a claim shows on a draft of %s: %s', async (_, isOwn, shows) => {
  const [{ id }] = (await listOf(claims, 'PmBaContractClaim')).list.rows.value
  const createUserId = isOwn ? getUserInfo().id : '1'
  await signIn('admin')
  await put(claims.api, { id, billStateId: '0', createUserId })
  await signIn('hezhiping')
  const form = await openForm(claims, '/supplier/PmBaContractClaim', { id, operateType: 'edit' })
  expect(['replyDate', 'replayResult', 'amountReply', 'replyOpinion'].map(form.isVisible)).toEqual(Array(4).fill(shows))
})

it('his appointment is recognised when its answer was lost', async () => {
  client.backend.fault({ match: `POST ${entry.api}`, acts: true, drop: true, times: 1 })
  const form = await openForm(entry, '/oa/OaSchedule')
  form.setValue('title', '核对上月的磅单')
  client.sent.length = 0
  expect(await form.saveData(true)).toBe('saved')
  expect(client.sent.filter(({ call }) => call === `POST /api${entry.api}`)).toHaveLength(1)
})

it('a new authorisation has no date but its own', async () => {
  const form = await openForm(authorisations, '/supplier/PmBaSubcontractorAuth')
  form.setValue('authMatter', '签收材料')
  expect(await form.saveData(true)).toBe('saved')
  const sent = client.sent.find(({ call }) => call === `POST /api${authorisations.api}`)!
  expect(JSON.parse(sent.body!)).toMatchObject({ authDate: today(), authMatter: '签收材料' })
  expect(sent.body).not.toContain('billDate')
})

it.each([
  ['0', '该项目授权中.'],
  ['4', '该项目已授权.'],
  ['1', undefined],
])('a project whose other authorisation is in state %s: %s', async (billStateId, refusal) => {
  const [other] = await page(authorisations.api)
  await put(authorisations.api, { ...other, billStateId })
  const project = { id: other.projectId, projectAbbreviation: '三院' }
  const form = await openForm(authorisations, '/supplier/PmBaSubcontractorAuth')
  await choose(form, 'projectName', project)
  expect(form.dataForm.value.projectName || overlays.toast).toBe(refusal ?? '三院')
  // He can go on choosing where he was refused
  expect(topPage()!.layers).toHaveLength(refusal ? 1 : 0)
  if (refusal) await choose(form, 'projectName', { id: 'another', projectAbbreviation: '会展中心' })
  expect(form.dataForm.value.projectName).toBe(refusal ? '会展中心' : '三院')
})

it.each<[AnyBill, string, string, boolean]>([
  [letters, 'PmBaLiaison', 'userTask1', true],
  [letters, 'PmBaLiaison', 'userTask2', false],
  [authorisations, 'PmBaSubcontractorAuth', 'userTask3', false],
  [purchase, 'ContractAccount', 'userTask1', true],
])('says why it came back, and only to whoever sent it: %#', async (bill, folder, nodeKey, shows) => {
  const data = { records: [{ user: '刘建华', approvalOpinion: '请附图纸', nodeKey: 'userTask9' }] }
  client.backend.fault({ match: 'GET /admin/SysApproval/page*', code: 0, data })
  client.backend.fault({ match: `GET ${bill.api}/5`, code: 0, data: { id: '5', billStateId: '1' } })
  const form = await openForm(bill, `/supplier/${folder}`, { id: '5', taskId: '1', nodeKey })
  expect([form.isVisible('sentBack'), form.beside.value.opinion]).toEqual(
    shows ? [true, '刘建华：请附图纸'] : [false, undefined],
  )
})

it('an authorisation does not stand in its own way, and reaches the firm with the name of its unit', async () => {
  const [own] = await page(authorisations.api)
  await put(authorisations.api, { ...own, billStateId: '0' })
  const form = await openForm(authorisations, '/supplier/PmBaSubcontractorAuth', { id: own.id, operateType: 'edit' })
  await choose(form, 'projectName', { id: own.projectId, projectAbbreviation: '三院' })
  form.setValue('authOgn', '安泰劳务', { creditCode: '9133' })
  expect(await form.saveData(true)).toBe('saved')

  await signIn('admin')
  expect(await stored('/pmba/PmBaSubcontractorAuth', own.id)).toMatchObject({
    projectName: '三院',
    authOgn: '安泰劳务',
    authOgnCreditCode: '9133',
  })
})
