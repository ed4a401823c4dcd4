/*
 * Tests the suppliers' documents against the simulated backend behind `useClient`. Records are
 * read or posted through the API, opened with `openForm`, changed through the form and judged by
 * its values, its errors or the requests in `client.sent`. The functions of the supplier file are
 * called directly, without a form. Faults replace, delay or drop answers of the backend, so each
 * has to be laid before the request it is meant for. All tests share one client and one sign-in,
 * and forms are closed after each test.
 */
import { afterEach, beforeAll, expect, it, vi } from 'vitest'
import { get, post } from '@/api/client'
import type { PageResult } from '@/api/types'
import type { AnyBill } from '@/bill/define'
import { choose, closeForms, openForm, signIn } from '@/bill/testForm'
import { useClient } from '../../../../../tests/client'
import letter from '../PmBaLiaison/bill'
import prequalification from '../pmbaprequalification/bill'
import { contracts, interestsOf, statisticsOf } from '../Pmbaqualified/supplierFile'
import authorisation from '../PmBaSubcontractorAuth/bill'
import misconduct from '../pmbasupplierbottom/bill'
import evaluation from '../pmbasupplierevaluation/bill'
import entry from '../subcontractorinto/bill'
import exit from '../subcontractorexit/bill'

type Row = Record<string, string>
const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

/**
 * The `!` only quiets the type checker: on an empty page this yields undefined, which a spread
 * turns into no fields at all, while reading `.id` from it throws.
 */
const first = async (api: string, query: Row = {}) => (await get<PageResult<Row>>(`${api}/page`, query)).records[0]!
/**
 * The path ends in the last segment of the API, not in the folder's name:
 * '/pmba/pmbasubcontractorexit' opens as '/pm/ba/pmbasubcontractorexit'.
 */
const open = (bill: AnyBill, query?: Row) => openForm(bill, `/pm/ba/${bill.api.split('/').at(-1)}`, query)

// Each row overrides fields of a stored draft and lists the error keys in the order in which the
// form reports them. Lines count from 0, so 'details.1.itemDesc' is the second line, which has a
// project but no description. An empty `dept` is not reported.
it.each([
  [prequalification, {}, []],
  [prequalification, { details: [] }, ['details']],
  [prequalification, { details: [{ itemDesc: '1' }, { evaluationProject: '业绩' }] }, ['details.1.itemDesc']],
  [misconduct, { details: null, user: '', dept: '' }, ['user', 'details']],
])('assessment %#: what is missing', async (bill, values, missing) => {
  // The rest of the draft is kept, so that nothing but the overridden fields can be missing.
  const { id } = await post<Row>(bill.api, { ...(await first(bill.api, { billStateId: '0' })), ...values })
  const form = await open(bill, { id: id! })
  await form.dataFormValid()
  expect(Object.keys(form.errors.value)).toEqual(missing)
})

it('another subcontractor enters with somebody else, and under the main project of the site', async () => {
  const came = { supplierId: '1', supplier: '安泰劳务', supplierManager: '周工', post: '队长', contact: '13800000000' }
  const { id } = await post<Row>(entry.api, { billStateId: '0', projectId: '7', parentProjectId: '70', ...came })
  const form = await open(entry, { operateType: 'edit', id: id! })
  // Going to supplier 2 empties the representative through `changes.supplier.clears`. Going back
  // to supplier 1 has to restore him, which the last expectation checks by spreading `came` once
  // more.
  await choose(form, 'supplier', { id: '2', name: '宏远劳务' })
  expect(form.dataForm.value).toMatchObject({ supplierId: '2', supplierManager: '', post: '', contact: '' })
  await choose(form, 'supplier', { id: '1', name: '安泰劳务' })
  // The project's `mainId` becomes `parentProjectId`, here 70 to 80. Without that the entry would
  // stay under the main project of the former site.
  await choose(form, 'projectName', { id: '8', projectAbbreviation: '厂房', mainId: '80' })
  expect(form.dataForm.value).toMatchObject({ ...came, projectId: '8', parentProjectId: '80' })
})

it("a letter's receiving unit follows its project and its type", async () => {
  const project = await first('/pmproject/PmProjectInfo')
  const form = await open(letter)
  const unit = () => ['acceptOgnType', 'acceptOgn', 'acceptOgnCreditCode'].map((key) => form.dataForm.value[key])
  // The unit is read from the project by a request, so the form has to settle before the three
  // values are compared.
  async function typed(type: string) {
    form.setValue('acceptOgnType', type)
    await form.settled()
    return unit()
  }
  await choose(form, 'projectName', project)
  expect(await typed('0')).toEqual(['0', project.owner, project.ownerId])
  expect(await typed('1')).toEqual(['1', '', ''])
  // Type '1' takes nothing from the project; its unit is chosen by hand and brings its own credit
  // code.
  await choose(form, 'acceptOgn', { id: '1', name: '安泰劳务', creditCode: '91' })
  expect(unit()).toEqual(['1', '安泰劳务', '91'])
  expect(await typed('2')).toEqual(['2', project.supervise, project.superviseId])
  // A different id is enough to make it another project, which empties type and unit together.
  // Choosing the first project again brings back both, with type '2'.
  await choose(form, 'projectName', { ...project, id: 'another' })
  expect(unit()).toEqual(['', '', ''])
  await choose(form, 'projectName', project)
  expect(unit()).toEqual(['2', project.supervise, project.superviseId])

  expect(await typed('3')).toEqual(['3', project.design, project.designId])
  await choose(form, 'projectName', { ...project, id: 'another' })
  // With the project unreadable, the chosen type stays and the unit is left empty.
  client.backend.fault({ match: 'GET /pmproject/PmProjectInfo/*', status: 500 })
  expect(await typed('0')).toEqual(['0', '', ''])
})

it('a letter to another type of unit does not get the one that was still on its way', async () => {
  const project = await first('/pmproject/PmProjectInfo')
  const form = await open(letter)
  form.setValue('acceptOgnType', '0')
  // The delay holds the owner's data back long enough to change the type in between.
  client.backend.fault({ match: `GET /pmproject/PmProjectInfo/${project.id}`, delay: 100 })
  const chosen = choose(form, 'projectName', project)
  // `projectId` is set before the delayed answer arrives. Polling every millisecond catches that
  // moment, so the type changes while the request is still open.
  await vi.waitUntil(() => form.dataForm.value.projectId === project.id, { interval: 1 })
  form.setValue('acceptOgnType', '1')
  // Both waits are needed: judged earlier, the unit would be empty merely because the late answer
  // had not come yet.
  await chosen
  await form.settled()
  expect(form.dataForm.value).toMatchObject({ acceptOgnType: '1', acceptOgn: '', acceptOgnCreditCode: '' })
})

it('a letter can be begun though the projects did not come', async () => {
  // Laid before the form opens, so that a request made while opening already fails.
  client.backend.fault({ match: 'GET /pmproject/PmProjectInfo/*', status: 500 })
  const form = await open(letter)
  expect([form.editable.value, form.dataForm.value.projectName]).toEqual([true, ''])
})

it.each([
  ['0', true],
  ['1', false],
  ['4', false],
])('a letter in state %s can be deleted: %s', async (billStateId, deletes) => {
  const { id } = await post<Row>(letter.api, { billStateId })
  expect((await open(letter, { id: id! })).deletes.value).toBe(deletes)
})

it("a supplier's authorisation is changed and completed by somebody else", async () => {
  const form = await open(authorisation, { id: (await first(authorisation.api, { billStateId: '0' })).id! })
  // Guards the premise: if the signed-in user were the author, the next line would prove nothing
  // about somebody else.
  expect(form.dataForm.value.createUserId).not.toBe(form.at().post.userId)
  expect([form.editable.value, form.submits.value]).toEqual([true, true])
  // The third argument stands for the chosen record, from which the credit code is taken.
  form.setValue('authOgn', '安泰劳务', { creditCode: '91' })
  await form.settled()
  expect(form.dataForm.value.authOgnCreditCode).toBe('91')
})

it.each(['1', '3'])('an authorisation in state %s is not completed past its approval', async (billStateId) => {
  const { id } = await post<Row>(authorisation.api, { billStateId })
  expect((await open(authorisation, { id: id! })).submits.value).toBe(false)
})

const steel = { id: '1', creditCode: '91330100MA2KXY5T3H' }
/**
 * Code 0 makes this a successful answer with the given data. It meets every GET whose call
 * contains the text, until the faults are cleared.
 */
const says = (call: string, data: unknown) => client.backend.fault({ match: `GET *${call}*`, code: 0, data })
/**
 * Without a ledger request the parameters are empty and `get` returns null. An expected ''
 * therefore means that the filter was sent empty, not that nothing was asked.
 */
const ledgerQuery = () =>
  new URLSearchParams(client.sent.find(({ call }) => call.includes('/mdb/'))?.call.split('?')[1])

// The filter joins the parent's path and the company's id: '/1.ogn' and '7' give '/1.ogn/7.'.
// Without a parent path it is empty.
it.each([
  [{ orgId: '7', fullParentId: '/1.ogn' }, '/1.ogn/7.'],
  [{ orgId: '7', fullParentId: null }, ''],
])('the file asks for the contracts of the company %j', async (node, filter) => {
  says('getOrgList', [node])
  await contracts.load(steel)
  expect(ledgerQuery().get('projectDepartmentFullId')).toBe(filter)
})

it('the file leaves contracts out without a company, and asks nothing without a credit code', async () => {
  says('getOrgList', [])
  expect(await contracts.load(steel)).toBeNull()
  // Takes away the empty company list, so that the rejections below can only come from the missing
  // credit code.
  client.backend.clearFaults()
  for (const load of [contracts.load, statisticsOf, interestsOf])
    await expect(load({ ...steel, creditCode: '' })).rejects.toThrow('供方信息不全')
  // Covers the first load as well: without a company the ledger is not asked either.
  expect(client.sent.filter(({ call }) => /\/(mdb|pmba)\//.test(call))).toEqual([])
})

it("a yearly evaluation shows no other year's lines", async () => {
  const { id } = await first(evaluation.api)
  // The text must keep this spelling, since it is matched against the path of the request. The
  // answer mixes two evaluations, so the form itself has to drop the line whose `mainId` is '7'.
  says('Deatail/page', {
    records: [
      { mainId: id, year: '2025' },
      { mainId: '7', year: '2024' },
    ],
  })
  expect((await open(evaluation, { id: id! })).linesOf('details')).toMatchObject([{ year: '2025' }])
})

it('a yearly evaluation is corrected without its lines, which are records of their own', async () => {
  const form = await open(evaluation, { id: (await first(evaluation.api, { billStateId: '0' })).id! })
  const lines = form.linesOf('details').length
  // Without lines at the start, the comparison at the end would hold even if saving lost them.
  expect(lines).toBeGreaterThan(0)
  form.setValue('name', '按履约台账评价')
  expect(await form.saveData(false)).toBe('saved')
  const { body } = client.sent.find(({ call }) => call.startsWith('PUT'))!
  expect(JSON.parse(body!)).not.toHaveProperty('details')
  // Saving must neither drop the lines from the form nor leave it looking changed, hence
  // 'unchanged' for the second attempt.
  expect([form.linesOf('details').length, await form.saveData(false)]).toEqual([lines, 'unchanged'])
})

it('a corrected evaluation whose answer got lost can be saved again', async () => {
  const form = await open(evaluation, { id: (await first(evaluation.api, { billStateId: '0' })).id! })
  form.setValue('name', '按过程记录评价')
  // The change takes effect but its answer is dropped, and so is the following read, so the form
  // cannot learn that it was saved. Both faults work once, which lets the second attempt through.
  client.backend.fault({ match: `PUT ${evaluation.api}`, times: 1, acts: true, drop: true })
  client.backend.fault({ match: `GET ${evaluation.api}/*`, times: 1, drop: true })
  expect([await form.saveData(false), await form.saveData(false)]).toEqual(['failed', 'saved'])
})

it('interests that nobody can name get no tag', async () => {
  // Of the codes 0, 99 and 2 only the first and last have names, so two tags remain, in the order
  // of the codes. The unknown '404' leaves its group empty instead of showing a bare code.
  says('getByCreditCode', [{ biddingType: '0,99,2', projectType: '404', estimatedAmountEnd: 80 }])
  expect(await interestsOf(steel)).toEqual({
    tags: { 招标名称: [], 项目属地: [], 招标类型: ['劳务分包', '材料采购'], 项目类别: [] },
    estimate: '万元-80万元',
  })
})

it('a supplier who has set no interests has no estimate', async () => {
  says('getByCreditCode', [])
  expect((await interestsOf(steel)).estimate).toBe('')
})

it('a site exit that came without a contact can be decided, and is not sent on by its author', async () => {
  // `post` and `contact` are required only while the form is editable. The first task therefore
  // cancels on the gaps, whereas the second goes on with the same record.
  const draft = { ...(await first(exit.api, { billStateId: '0' })), post: '', contact: '' }
  const { id } = await post<Row>(exit.api, { ...draft, billStateId: '1' })
  const sendOn = async (nodeKey: string) => (await open(exit, { id: id!, taskId: '1', nodeKey })).advance()
  expect([await sendOn('userTask1'), await sendOn('userTask2')]).toMatchObject([{ cancel: true }, { cancel: false }])
})
