/*
 * Tests tender notices, their changes, publications and enrolments against the simulated backend
 * behind `useClient`. Records come from its pages or are posted as altered copies of a draft, then
 * opened with the query under test. Results are read from the form's flags and errors, from
 * `overlays.toast` or from the bodies of the requests sent. The last enrolment test takes one
 * record through entering, viewing and withdrawing, so its steps depend on their order.
 */
import dayjs from 'dayjs'
import { afterEach, beforeAll, describe, expect, it } from 'vitest'
import { get, post } from '@/api/client'
import type { PageResult } from '@/api/types'
import type { AnyBill } from '@/bill/define'
import { answer, closeForms, openForm, signIn } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import { today } from '@/util/date'
import { MISSING } from '@/util/prompt'
import { useClient } from '../../../../../tests/client'
import enrolment from '../PmBaBidInfoEnroll/bill'
import { offersOf } from '../PmBaBidInfoEnroll/enrolment'
import notice from '../PmBaBidInfoIssue/bill'
import change from '../PmBaBidInfoIssueAdjust/bill'
import publication from '../PmBaBidInfoPublic/bill'

/**
 * Typed as strings for convenience; a value can still be null, like the `id` of a prepared
 * publication below.
 */
type Row = Record<string, string>
const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

const folderOf = ({ api }: AnyBill) => `/pm/ba/${api.split('/').at(-1)}`
const first = async ({ api }: AnyBill, query: Row) => (await get<PageResult<Row>>(`${api}/page`, query)).records[0]!
const open = (bill: AnyBill, query: Row) => openForm(bill, folderOf(bill), query)
/**
 * A draft posted during preparation can be among these requests, which is why tests that make one
 * read the last entry.
 */
const written = () => client.sent.filter(({ call }) => /^(PUT|POST) .*BidInfo/.test(call))
async function draftOf(bill: AnyBill, values: object): Promise<Row> {
  return post<Row>(bill.api, { ...(await first(bill, { billStateId: '0' })), ...values })
}

// Both null and '' count as missing. A notice passes with an empty quantity and without a deposit
// amount, but an amount of 0 is refused, as is a change with quantity 0.
it.each([
  ['a whole notice', notice, {}, true],
  ['a notice without deposit and quantity', notice, { payDeposit: '0', depositAmount: '', bidNumber: '' }, true],
  ['a notice without explanation', notice, { explainAttachment: '' }, false],
  ['a notice of 0 yuan', notice, { checkAmount: 0 }, false],
  ['a change without contact', change, { bidManager: '' }, true],
  ['a change of quantity 0', change, { bidNumber: 0 }, false],
  ['a change without project', change, { projectId: null }, false],
  ['a change without list', change, { listAttachment: null }, false],
  ['a result with bidders', publication, {}, true],
  ['a result without bidders', publication, { details: null }, false],
])('%s', async (_, bill, values, passes) => {
  const form = await open(bill, { dataId: (await draftOf(bill, values)).id! })
  // Reset first, because a message left by an earlier row would otherwise be taken for this one's.
  overlays.toast = ''
  expect([await form.dataFormValid(), overlays.toast]).toEqual([passes, passes ? '' : MISSING])
})

it('publishes no deposit beside the word that none is due', async () => {
  const form = await open(notice, { id: (await draftOf(notice, { payDeposit: '0', depositAmount: '50000' })).id! })
  // Here '1' says that no deposit is due, so the stored 50000 must not be sent along with it.
  form.setValue('payDeposit', '1')
  await form.saveData(false)
  expect(JSON.parse(written().at(-1)!.body!)).toMatchObject({ payDeposit: '1', depositAmount: '' })
})

it('shows the issuer of an effective notice without "/", and keeps his path', async () => {
  const { id } = await draftOf(notice, { bidIssueId: '77', makeOgn: '集团/一公司' })
  // With an id of its own the page shows that record, and nothing is displayed beside it even
  // though a notice id is given.
  expect((await open(notice, { id: id!, bidIssueId: '77' })).beside.value).toEqual({})
  const form = await open(notice, { bidIssueId: '77' })
  // Only the displayed text loses the '/'. The record keeps the path, as the saved body shows, so
  // saving cannot overwrite it with the shortened name.
  expect(form.beside.value).toEqual({ makeOgn: '集团一公司' })
  form.setValue('bidManager', '周敏')
  await form.saveData(false)
  expect(JSON.parse(written().at(-1)!.body!)).toMatchObject({ makeOgn: '集团/一公司', bidManager: '周敏' })
})

it("finds a publication's second form by its notice, and saves it though opened for viewing", async () => {
  const { id, bidIssueId } = await first(publication, { billStateId: '0' })
  // The query carries the text 'null' as id. It must not reach a request; the record is found by
  // `bidIssueId` instead.
  const form = await open(publication.pages!.form2 as AnyBill, {
    operateType: 'view',
    id: 'null',
    bidIssueId: bidIssueId!,
  })
  expect(client.sent.filter(({ call }) => call.includes('null'))).toEqual([])
  // Opening for viewing does not stop `saveData` here, while submitting remains closed.
  expect([form.submits.value, await form.saveData(false)]).toEqual([false, 'saved'])
  expect(JSON.parse(written()[0]!.body!)).toMatchObject({ id, enrollDate: today() })
})

it('lets whoever opens a prepared publication write and complete it', async () => {
  const { id, bidIssueId } = await first(publication, {})
  const form = await open(publication, { operateType: 'edit', bidIssueId: bidIssueId! })
  expect([id, form.isReadOnly('publicDate'), form.isReadOnly('publicContent')]).toEqual([null, false, false])
  // Submitting waits for a confirmation, so the answer has to run beside it; awaiting the
  // submission first would never end.
  expect(await Promise.all([form.submitHandle(), answer(true)])).toContain('saved')
})

it('leaves a publication that names its author to him, also without his id', async () => {
  const data = { id: '1', billStateId: '0', createUser: '周敏', createUserId: null }
  // The answer names an author but lacks his id, so ownership has to be recognised without
  // comparing ids.
  client.backend.fault({ match: 'GET */getByBidIssueIdOrId', times: 1, code: 0, data })
  const form = await open(publication, { operateType: 'edit', id: '1' })
  // 'ready' rules out that the form is locked merely because loading failed.
  expect([form.status.value, form.editable.value, form.submits.value]).toEqual(['ready', false, false])
})

const tomorrow = dayjs().add(1, 'day').format('YYYY-MM-DD')
// The modes are enrol '1', view '2' and withdraw '3'. Enrolling needs state 2, public state 2 and
// an end date after today: a tender closing today at 18:00 offers nothing, nor does one without a
// date. The sign 'false' removes enrolling and viewing, so '23' shrinks to '3'. Numbers are
// accepted like strings.
it.each([
  [{}, undefined, '1'],
  [{ state: 2, publicState: 2 }, 'true', '1'],
  [{ acEndDate: `${today()} 18:00:00` }, undefined, ''],
  [{ acEndDate: null }, undefined, ''],
  [{ publicState: '3' }, undefined, ''],
  [{}, 'false', ''],
  [{ state: '0' }, undefined, '23'],
  [{ state: '0' }, 'false', '3'],
  [{ state: '1' }, undefined, '2'],
  [{ state: '3' }, undefined, ''],
])('an open tender with %j and sign %s offers the modes "%s"', (values, sign, modes) => {
  const offers = offersOf({ state: '2', publicState: '2', acEndDate: tomorrow, ...values }, sign)
  expect(offers.map(({ distype }) => distype).join('')).toBe(modes)
})

describe('an enrolment', () => {
  let bidIssueId = ''
  beforeAll(async () => void (bidIssueId = (await first(enrolment, { state: '2' })).bidIssueId!))
  // All three modes open with the same query, even with 'view' and the id 'null'; `distype` alone
  // tells them apart.
  const inMode = (distype: string) => open(enrolment, { operateType: 'view', bidIssueId, id: 'null', distype })
  const bidder = { creditCode: '91330100MA2KXY5T3H', supplierManager: '何志平', enrollExplain: '自愿参加' }

  // The number is checked before the required fields: ten digits with nothing else filled in give
  // the message about the format. Only the last row, whose number is accepted, gets as far as the
  // missing fields.
  it.each([
    ['', bidder, '手机号格式错误'],
    ['12857302461', bidder, '手机号格式错误'],
    ['1385730246', {}, '手机号格式错误'],
    ['16657302461', {}, '有必填字段未填写'],
  ])('with the number "%s" and %j is refused', async (supplierManagerPhone, values, says) => {
    const form = await inMode('1')
    Object.assign(form.dataForm.value, { supplierManagerPhone, ...values })
    expect([await form.submitHandle(), overlays.toast]).toEqual(['refused', says])
  })

  it('is handed in, looked at and withdrawn', async () => {
    const enrolling = await inMode('1')
    expect(client.sent.map(({ call }) => call)).toContain(
      `GET /api${enrolment.api}/getByBidIssueIdOrId?bidIssueId=${bidIssueId}`,
    )
    Object.assign(enrolling.dataForm.value, bidder, { supplierManagerPhone: '19957302461' })
    expect(await Promise.all([enrolling.submitHandle(), answer(true)])).toContain('saved')

    const looking = await inMode('2')
    expect([looking.submits.value, looking.canChange.value, looking.isVisible('stopReason')]).toEqual([
      false,
      false,
      false,
    ])

    const leaving = await inMode('3')
    // Withdrawing needs a reason, a field that stays invisible while the enrolment is only viewed.
    expect([await leaving.submitHandle(), Object.keys(leaving.errors.value)]).toEqual(['refused', ['stopReason']])
    leaving.setValue('stopReason', '工期冲突')
    expect(await Promise.all([leaving.submitHandle(), answer(true)])).toContain('saved')

    // The array must match in length too, so viewing and the refused withdrawal have written
    // nothing. Withdrawing updates the enrolment with state '1' instead of creating a second
    // record.
    expect(written().map(({ call, body }) => [call.split(' ')[0], JSON.parse(body!)])).toMatchObject([
      ['POST', { state: '0', billStateId: '4', enrollDate: today(), bidIssueId }],
      ['PUT', { state: '1', billStateId: '4', stopDate: today(), stopReason: '工期冲突' }],
    ])
  })
})
