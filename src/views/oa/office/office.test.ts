/*
 * Drives the office bills through their forms: a case stores or adds a record, opens it, acts as a
 * user would and reads the errors, the field states, the calls sent or the stored record.
 * `overlays.toast` and `client.sent` are shared, so cases clear them where an earlier trace would
 * mislead. Room bookings, meeting times and offered kinds are tested on their functions directly.
 */
import dayjs from 'dayjs'
import { afterEach, beforeAll, describe, expect, it } from 'vitest'
import { get, post } from '@/api/client'
import type { PageResult } from '@/api/types'
import type { AnyBill } from '@/bill/define'
import { answer, answerPicker, choose, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import type { BillForm } from '@/bill/form/useBillForm'
import { overlays } from '@/platform/dialog'
import { getCurrPsmInfo } from '@/store/who'
import { useClient } from '../../../../tests/client'
import certificates from '../OaCertificatesBorrow/bill'
import received from '../OaDocumentReceive/bill'
import sent from '../OaDocumentSend/bill'
import bulletin from '../oaelectronicbulletin/bill'
import power from '../OaGeneralPowerOfAttorney/bill'
import meeting from '../OaMetting/bill'
import { bookTaken } from '../OaMetting/bookedRoom'
import { whenHeld } from '../OaMetting/whenHeld'
import reception from '../OaOfficialReceptions/bill'
import loan from '../OaSealBorrowApply/bill'
import engraving from '../OaSealEngrave/bill'
import requisition from '../OaSealRequisition/bill'
import use from '../OaSealUseApply/bill'
import { offeredKinds } from '../OaSealUseParam/offeredKinds'

const client = useClient()
// Must come before the forms: the reception case expects the signed-in user as applicant.
beforeAll(() => signIn('admin'))
afterEach(closeForms)

const add = (bill: AnyBill) => openForm(bill, bill.api)
/**
 * Stores the values as a draft and opens that record for editing. `values` is spread after the
 * state, so { billStateId: '1' } wins over '0'; `query` can add a task in the same way.
 */
async function open(bill: AnyBill, values: object, query: Record<string, string> = {}): Promise<BillForm> {
  const { id } = await post<{ id: string }>(bill.api, { billStateId: '0', ...values })
  return openForm(bill, bill.api, { operateType: 'edit', id, ...query })
}
async function errorsOf(form: BillForm) {
  // Validation fills `errors`, so they are read after it; its own result is not needed.
  await form.dataFormValid()
  return form.errors.value
}

describe('the handling step', () => {
  const inApproval = { billStateId: '1' }
  // A task arrives in the query, not in the record, so one stored state can be opened with or
  // without it.
  const taskAt = (nodeKey: string) => ({ nodeKey, taskId: '9' })

  it.each([
    ['requisitionPerson', requisition],
    ['sealLendDate', loan],
    ['useDate', use],
    ['signPerson', sent],
  ] as [string, AnyBill][])('opens %s at the second node only', async (key, bill) => {
    // Visibility is asked first, since a hidden field counts as hidden whether or not it is
    // read-only.
    const stateOf = (form: BillForm) => (!form.isVisible(key) ? 'hidden' : form.isReadOnly(key) ? 'shown' : 'open')
    // A draft, an approval without a task, one at the second node, and state '2' with that same
    // task. Only the third opens the field, so state and task must both fit.
    expect([
      stateOf(await open(bill, {})),
      stateOf(await open(bill, inApproval)),
      stateOf(await open(bill, inApproval, taskAt('userTask2'))),
      stateOf(await open(bill, { billStateId: '2' }, taskAt('userTask2'))),
    ]).toEqual(['hidden', 'shown', 'open', 'shown'])
  })

  it('asks the applicant who will manage a seal, and the approver who collects it', async () => {
    const named = { sealEngraveId: '1', sealEngrave: '公章', requisitionDate: '2025-03-01' }
    // Comparing the whole object also shows that a draft does not yet ask for `requisitionPerson`.
    // The bill requires `manageDeptId`, but the error stands under `manageDept`, the field on
    // display.
    expect(await errorsOf(await open(requisition, named))).toEqual({ manageDept: '管理部门不能为空' })
    expect(await errorsOf(await open(requisition, { ...named, ...inApproval }, taskAt('userTask2')))).toEqual({
      manageDept: '管理部门不能为空',
      requisitionPerson: '领用人不能为空',
    })
  })

  it('lets any approver of a received document write the opinion that it needs', async () => {
    // The third node, unlike the cases above, shows that the opinion is not tied to the second.
    const form = await open(received, inApproval, taskAt('userTask3'))
    expect([form.isReadOnly('opinion'), form.isReadOnly('title')]).toEqual([false, true])
    expect(await errorsOf(form)).toHaveProperty('opinion')
    expect((await open(received, inApproval)).isReadOnly('opinion')).toBe(true)
  })
})

/**
 * Swapped, they make a reversed interval; the same one twice shows that equal ends are allowed.
 */
const [morning, evening] = ['2025-05-02 09:00:00', '2025-05-02 18:00:00']
// Where a field has a name and an id, the id decides: a name alone is refused with the request to
// choose again, an id alone passes. A row without a message expects no error under its key.
it.each([
  ['project', { kind: '1' }, engraving, '所属项目不能为空'],
  ['project', { kind: '2' }, engraving, undefined],
  ['oaCertificatesBorrowDetailList', {}, certificates, '借用证书不能为空'],
  ['content', {}, bulletin, '公告内容不能为空'],
  ['userName', { userName: '何静' }, bulletin, '发布人员不能为空\n请重新选择'],
  ['userName', { userId: '3' }, bulletin, undefined],
  ['sealEngrave', { sealEngraveId: '1' }, requisition, undefined],
  ['sealRegister', { sealRegisterId: '1' }, loan, undefined],
  ['sealRegister', { sealRegister: '公章' }, use, '印章名称不能为空\n请重新选择'],
  ['contactPerson', { contactPersonId: '1' }, certificates, undefined],
  [
    'oaCertificatesBorrowDetailList.0.certificatesName',
    { oaCertificatesBorrowDetailList: [{ useType: '0' }] },
    certificates,
    undefined,
  ],
  ['supplies', { supplieNames: '白板' }, meeting, undefined],
  ['number', { number: '十二' }, meeting, '参会人数只能输入数字'],
  ['number', { number: '12' }, meeting, undefined],
  ['end', { start: evening, end: morning }, meeting, '会议结束时间不能早于会议开始时间'],
  ['endDate', { startDate: evening, endDate: morning }, reception, '接待结算时间不能早于接待开始时间'],
  ['endDate', { startDate: morning, endDate: morning }, reception, undefined],
  [
    'receiveEndDate',
    { receiveStartDate: '2025-05-02', receiveEndDate: '2025-05-01' },
    power,
    '截止时间不能早于起始时间',
  ],
] as [string, object, AnyBill, string?][])('judges %s of %j', async (key, values, bill, says) => {
  // Looks at the one key, because such sparse records leave other required fields empty.
  expect((await errorsOf(await open(bill, values)))[key]).toBe(says)
})

describe('a document that is sent', () => {
  // Leading zeros survive, so the number stays text. A letter, a decimal point and an empty input
  // are refused alike: the field is emptied and the message shown.
  it.each([
    ['0012', '0012', ''],
    ['12a', '', '发文号只能输入数字'],
    ['12.5', '', '发文号只能输入数字'],
    ['', '', '发文号只能输入数字'],
  ])('checks the number "%s" when its input is left', async (typed, kept, says) => {
    const form = await open(sent, {})
    // A message left by an earlier case would fail the row that expects none.
    overlays.toast = ''
    form.setValue('no', typed)
    form.leaveField('no')
    expect([form.dataForm.value.no, overlays.toast]).toEqual([kept, says])
  })

  it('keeps its stored word until the type changes; a post without department is offered no other', async () => {
    const form = await open(sent, { documentTye: 12, reference: '云岳安' })
    const { kind } = sent.objOpt.reference
    const words = async (dptId: string) => {
      // Copies both levels to replace the department, leaving the form's own context untouched.
      const at = { ...form.at(), post: { ...form.at().post, dptId } }
      return kind.is === 'options' ? (await kind.load(form.dataForm.value, at)).map(({ label }) => label) : []
    }
    // Drops the calls made while opening, so what follows counts those of `load`.
    client.sent.length = 0
    // The elements are evaluated in order, so the calls are read after loading has ended: without
    // a department the stored word is offered and nothing is sent.
    expect([await words(''), client.sent]).toEqual([['云岳安'], []])
    expect(await words('7')).toEqual(expect.arrayContaining(['云岳办', '云岳安']))
    expect(client.sent[0]!.call).toContain('deptId=7&mainId=12')

    const after = (type: string) => {
      form.setValue('documentTye', type)
      return form.dataForm.value.reference
    }
    // The order matters: '13' empties the word, and the return to the stored type '12' brings it
    // back.
    expect([after('13'), after('12')]).toEqual(['', '云岳安'])
  })
})

it('keeps the applicant of a reception when the chosen user is no employee', async () => {
  const form = await add(reception)
  const { userId, user } = getCurrPsmInfo()!
  await choose(form, 'applyPerson', { name: '访客', personId: null })
  expect(overlays.toast).toBe('未查到该人员的员工信息')
  // The refused choice leaves id and name as they were, so the two still belong together.
  expect(form.dataForm.value).toMatchObject({ applyPersonId: userId, applyPerson: user })
  await choose(form, 'applyPerson', { name: '何静', personId: '5', userId: '6' })
  // The id is the `personId` '5', not the `userId` '6'.
  expect(form.dataForm.value).toMatchObject({ applyPersonId: '5', applyPerson: '何静' })
})

it("drops the contact's number with another contact, and keeps it with the same one", async () => {
  const form = await open(certificates, { contactPersonId: '1', contactPerson: '何静', contactPersonPhone: '138' })
  // Both steps share one form, so the same contact comes first, while there is still a number to
  // keep.
  for (const [id, left] of [
    ['1', '138'],
    ['2', ''],
  ]) {
    await choose(form, 'contactPerson', { person: { id }, sysMyInform: { name: '何静' } })
    expect(form.dataForm.value).toMatchObject({ contactPersonId: id, contactPersonPhone: left })
  }
})

it.each([reception, power])('deletes only a draft of $api, and asks first', async (bill) => {
  expect((await open(bill, { billStateId: '1' })).deletes.value).toBe(false)
  const form = await open(bill, {})
  expect(form.deletes.value).toBe(true)
  client.sent.length = 0
  // The deletion waits for the answer, so both run together; awaited alone it would not finish.
  await Promise.all([form.deleteHandle(), answer(false)])
  expect(client.sent).toEqual([])
  await Promise.all([form.deleteHandle(), answer(true)])
  expect(client.sent[0]!.call).toContain(`${bill.api}/ids`)
})

it('stores files that it could not resolve as they were', async () => {
  const form = await open(power, { attachment: '404,405' })
  // The stored remark proves that the save went through, so the attachment was really sent or kept
  // by it.
  form.setValue('remark', '补充')
  await form.saveData(false)
  expect(await stored(power.api, form.dataForm.value.id)).toMatchObject({ attachment: '404,405', remark: '补充' })
})

it.each([
  ['', expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)],
  [morning, morning],
])('sends a bulletin whose release time is "%s" with one', async (given, releaseTime) => {
  const form = await open(bulletin, { releaseTime: given })
  // Read before saving, to show that the stored time is the one displayed and not a newer one.
  const shown = form.dataForm.value.releaseTime
  form.setValue('title', '放假')
  await form.saveData(false)
  expect(shown).toEqual(releaseTime)
  expect(await stored(bulletin.api, form.dataForm.value.id)).toMatchObject({ releaseTime: shown })
})

it('invites each person to a meeting once, however he was chosen', async () => {
  const form = await add(meeting)
  const list = 'oaMettingRangeList'
  const groups = (await get<PageResult<object>>('/admin/sysusergroup/page')).records.slice(0, 2)
  // The picker is answered while `addLines` waits for it.
  await Promise.all([form.addLines(list, '群组'), answerPicker(groups)])
  const names = () => form.linesOf(list).map(({ name }) => name)
  expect(names()).toEqual(['李国栋', '刘建华', '徐海涛', '马成', '周敏'])

  // Given the `userId` of the first line, so he counts as listed whatever his `orgId` says.
  const listed = { orgId: '1', userId: form.linesOf(list)[0]!.orgId, name: '李国栋' }
  await Promise.all([form.addLines(list, '人员'), answerPicker([listed, { orgId: '2', userId: '3', name: '何静' }])])
  // Past the five earlier lines stands one new person, whose `orgId` comes from the `userId` '3',
  // not from '2'.
  expect(form.linesOf(list).slice(5)).toMatchObject([{ orgId: '3', name: '何静', businessType: '1' }])
})

it('asks before it takes a room from another meeting, and only then', async () => {
  const booking = { mettingId: '8', metting: '小会议室', start: morning, end: evening }
  const { id } = await post<{ id: string }>(meeting.api, { ...booking, billStateId: '1', name: '例会' })
  const asked: string[] = []
  // `push` returns the new length, at least 1, so this notes the question and always answers no.
  const ask = async (question: string) => asked.push(question) < 1
  const night = '2025-05-02 22:00:00'
  // In turn: the same meeting, another room, a start at the very end of the booking, and an
  // overlap from 17:30 to 18:00.
  const others = [
    { id },
    { mettingId: '9' },
    { start: evening, end: night },
    { start: '2025-05-02 17:30:00', end: night },
  ]
  const booked = others.map((other) => bookTaken({ ...booking, id: '', ...other }, { ask }))
  // The first three pass without a question; the last is false because `ask` said no.
  expect(await Promise.all(booked)).toEqual([true, true, true, false])
  expect(asked).toEqual(['小会议室在该时间已有“例会”，是否仍要预订?'])

  // A failed lookup rejects and is not taken for a free room.
  client.backend.fault({ match: 'GET /oa/OaMetting/homepage', times: 1, drop: true })
  await expect(bookTaken({ ...booking, id: '' }, { ask })).rejects.toThrow()
})

it.each([
  [morning, evening, '5月2日 周五 09:00-18:00'],
  [morning, '', '5月2日 周五 09:00'],
  ['2024-12-31 22:00:00', '2025-01-01 01:00:00', '2024年12月31日 周二 22:00 至 1月1日 01:00'],
])('tells when a meeting from %s to "%s" is held', (start, end, text) => {
  // The second argument is the present: a start in its year omits the year, one in 2024 names it.
  // An end on another day gets its own date.
  expect(whenHeld({ start, end }, dayjs(morning))).toBe(text)
})

it('offers the kinds of seal that the register names and the dictionary knows', () => {
  const dictionary = ['公章', '项目部章', '法人章'].map((label, value) => ({ label, value: String(value) }))
  // 2 matches '2' as text; null, '' and '9' find no entry and drop out. The register's order
  // holds, and '1', applied for but not held, does not appear.
  expect(offeredKinds([2, null, '', '9', '0'], dictionary, '0,1')).toEqual([
    { label: '法人章', marked: false },
    { label: '公章', marked: true },
  ])
})
