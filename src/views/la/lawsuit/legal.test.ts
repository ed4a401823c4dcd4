import { afterEach, beforeAll, expect, it } from 'vitest'
import { get, post } from '@/api/client'
import type { BillRecord, PageResult } from '@/api/types'
import type { AnyBill } from '@/bill/define'
import { closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { useTexts } from '@/bill/useTexts'
import { overlays } from '@/platform/dialog'
import { useClient } from '../../../../tests/client'
import appeal from '../LaAppealRegister/bill'
import change from '../LaAttachmentChange/bill'
import register from '../LaAttachmentRegister/bill'
import renewal from '../LaAttachmentRenewal/bill'
import substitution from '../LaAttachmentSubstitution/bill'
import unsealing from '../LaAttachmentUnseal/bill'
import attorney from '../LaAttorneyjudge/bill'
import authority from '../LaAuthorizeManagement/bill'
import closing from '../LaCaseClosingRegistration/bill'
import evaluation from '../LaCaseEvaluation/bill'
import execution from '../LaCaseExecutionRegistration/bill'
import first from '../LaFirstInstance/bill'
import forensics from '../LaForensicInformationRegistration/bill'
import letter from '../LaLawyerLetter/bill'
import remand from '../LaRemandRetrial/bill'

const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

/** The user's own copy of a completed sample, with these changes. */
async function draft(bill: AnyBill, changes: object = {}) {
  const { records } = await get<PageResult<BillRecord>>(`${bill.api}/page`, { billStateId: '4' })
  const { id: _, ...sample } = records[0]!
  const { id } = await post<BillRecord>(bill.api, { ...sample, billStateId: '0', ...changes })
  return openForm(bill, bill.api, { operateType: 'edit', id })
}

const party = { cisPosition: '第一', ifDisputing: 1, disputingIdentity: '1', disputingName: '恒泰', priority: '1' }
const agent = { personname: '许明哲', authorizetype: 'unknown', phone: '139', ognname: '正衡' }

it.for<[string, AnyBill, object, string[]]>([
  ['a party needs no identity number', remand, { laFirstPlaintiffList: [party] }, []],
  [
    'a party needs a name',
    remand,
    { laFirstDefendantList: [{ ...party, disputingName: null }] },
    ['laFirstDefendantList.0.disputingName'],
  ],
  [
    'a third party says whether it has a claim',
    remand,
    { laFirstThirdList: [party] },
    ['laFirstThirdList.0.haveIndependent'],
  ],
  ['a first instance takes its parties as they are', first, { laFirstThirdList: [{ cisPosition: '第一' }] }, []],
  ['a renewal has no end date of its own', renewal, {}, []],
  ['each renewed account has a new end', renewal, { details: [{ bankAccount: '1' }] }, ['details.0.afendDate']],
  [
    'each item has a grade',
    evaluation,
    { details: [{ evaluationId: '9' }, { evaluationItem: '时效' }] },
    ['details.1.evaluationId'],
  ],
  ['an agent has an identity card', authority, { details: [agent] }, ['details.0.idcard']],
  ['a substitution has the text of its kinds', substitution, { replacementType: null }, ['replacementTypeId']],
  ['that text will do without codes', substitution, { replacementTypeId: null, detailsReal: null }, []],
])('%s', async ([, bill, changes, errors]) => {
  const form = await draft(bill, changes)
  await form.dataFormValid()
  expect(Object.keys(form.errors.value)).toEqual(errors)
})

it.for<[string, AnyBill, string, string, string]>([
  ['servicedate', execution, 'executionstatus', '1', '2'],
  ['expiryDate', closing, 'isimplement', '1', '0'],
  ['projectname', letter, 'involvedprojects', '1', '0'],
])('the need for %s follows what is chosen', async ([needed, bill, key, without, needing]) => {
  const form = await draft(bill, { [needed]: null, [key]: without })
  expect(await form.dataFormValid()).toBe(true)
  form.setValue(key, needing)
  expect(Object.keys(form.errors.value)).toEqual([needed])
})

it.for<[string, AnyBill, object]>([
  ['involvedprojects', letter, { projectname: '滨江三院', project: '7' }],
  ['isimplement', closing, { expiryDate: '2027-01-31' }],
])('what only a yes to %s asks for stands again with it, and is not stored beside a no', async ([key, bill, asked]) => {
  const form = await draft(bill, { [key]: '0', ...asked })
  form.setValue(key, '1')
  expect(form.isVisible(Object.keys(asked)[0]!)).toBe(false)
  form.setValue(key, '0')
  expect(form.dataForm.value).toMatchObject(asked)
  form.setValue(key, '1')
  await form.saveData(false)
  const none = Object.fromEntries(Object.keys(asked).map((one) => [one, '']))
  expect(await stored(bill.api, form.dataForm.value.id)).toMatchObject(none)
})

it.for<[string, AnyBill, object]>([
  ['至少需要一条鉴定报告附件信息', forensics, { attachment: '', attachment1: '7', conclusion: '' }],
  ['当前存在必填信息未填写，请填写！', forensics, { conclusion: '' }],
  ['请至少添加一条评价明细.', attorney, { laAttorneyjudgeDatail: null, evaluation: '' }],
  ['请至少添加一条代理人信息', authority, { details: [], casecode: '' }],
])('refuses approval with "%s"', async ([says, bill, changes]) => {
  const form = await draft(bill, changes)
  expect(await form.start()).toEqual({ cancel: true })
  expect(overlays.toast).toBe(says)
})

it.for<[string, AnyBill, boolean]>([
  ['change', change, true],
  ['register', register, false],
  ['unsealing', unsealing, false],
  ['first instance', first, false],
  ['second instance', appeal, false],
  ['closing', closing, false],
  ['case evaluation', evaluation, false],
])('a %s without a date is stored with one or without, as its kind says', async ([, bill, dated]) => {
  const form = await draft(bill, { billDate: '' })
  form.setValue('remarks', '补充')
  expect(await form.saveData(false)).toBe('saved')
  expect((await stored<BillRecord>(bill.api, form.dataForm.value.id)).billDate !== '').toBe(dated)
})

it('shows the kinds of preserved assets in their order, and sends codes and parties back as they came', async () => {
  const form = await draft(first, { saveNature: '3,4,1', laFirstThirdList: [{ ...party, unknown: null }] })
  const before = await stored<Record<string, unknown>>(first.api, form.dataForm.value.id)
  expect(form.at().page).toEqual({ saveNature: '股权，其他资产，房产' })
  form.setValue('judge', '方静如')
  expect(await form.saveData(false)).toBe('saved')
  const { saveNature, laFirstThirdList } = before
  expect(await stored(first.api, form.dataForm.value.id)).toMatchObject({
    saveNature,
    laFirstThirdList,
    judge: '方静如',
  })
})

it('does not say that nothing was preserved while the words for it cannot be read', async () => {
  client.backend.fault({ match: 'GET /admin/dict/type/la_bqzclx', drop: true })
  const form = await draft(first, { saveNature: '1' })
  expect(form.isVisible('saveNature')).toBe(false)
  client.backend.clearFaults()
  await form.loadData()
  await form.complete()
  expect([form.isVisible('saveNature'), form.at().page]).toEqual([true, { saveNature: '房产' }])
})

it('names the state of an execution that was ended elsewhere, and offers it to nobody', async () => {
  const form = await draft(execution, { executionstatus: '4' })
  const { kind } = form.columns.find(({ key }) => key === 'executionstatus')!
  const texts = useTexts(form.columns)
  await expect.poll(() => texts.show(kind, form.dataForm.value.executionstatus)).toBe('终结本次执行')
  const offered = texts.entries(kind).filter(({ unoffered }) => !unoffered)
  expect(offered.map(({ label }) => label)).toEqual(['未执行', '执行中', '中止执行', '执行完毕'])
})

it('is edited as a draft, and an approver only sends it on', async () => {
  expect((await draft(register)).isReadOnly('bankAccount')).toBe(false)
  for (const billStateId of ['1', '4']) {
    const { records } = await get<PageResult<BillRecord>>(`${register.api}/page`, { billStateId })
    const form = await openForm(register, register.api, { dataId: records[0]!.id, nodeKey: 'usertask2' })
    expect(form.isReadOnly('bankAccount')).toBe(true)
    if (billStateId === '1') expect(await form.advance()).toMatchObject({ cancel: false })
  }
})
