import { afterEach, beforeAll, describe, expect, it } from 'vitest'
import { remote } from '@/api/admin/dict'
import { post, put } from '@/api/client'
import type { BillRecord } from '@/api/types'
import type { AnyBill } from '@/bill/define'
import type { BillForm } from '@/bill/form/useBillForm'
import { answer, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import startOrder from '@/views/project/basic/startOrder/bill'
import { useClient } from '../../../../../tests/client'
import payable from '../PmBaContractPayable/bill'
import contract from '../PmBaJobcontract/bill'
import change from '../PmBaJobcontractAdjust/bill'
import claim from '../PmBaJobcontractClaim/bill'
import income from '../PmBaJobcontractIncome/bill'
import report from '../PmBaJobcontractSettle/bill'

const client = useClient()
const path = '/pm/ba/PmBaJobcontract'
beforeAll(() => signIn('zhoumin'))
afterEach(closeForms)

/** A draft in which everything that is required stands. */
const draftOf = (bill: AnyBill, record: object): Promise<BillRecord> =>
  post<BillRecord>(bill.api, {
    ...Object.fromEntries((bill.form?.required ?? []).map((key: string) => [key, '1'])),
    billStateId: '0',
    ...record,
  })
const puts = () => client.sent.filter(({ call }) => call.startsWith('PUT'))

describe('the contract total', () => {
  const contractId = 'total'
  beforeAll(() => post(report.api, { contractId, billStateId: '4', amountReply: '2345678.20' }))

  it('is enough for a report that reaches it, and asks for one cent more', async () => {
    const { id } = await draftOf(report, { contractId, amountReply: '1234567.10', money: '3580245.30', details: [] })
    const form = await openForm(report, path, { operateType: 'edit', id })
    expect([form.isMarked('money'), (await form.start()).cancel]).toEqual([false, false])

    form.setValue('amountReply', '1234567.11')
    expect(form.isMarked('money')).toBe(true)
    client.sent.length = 0
    const started = form.start()
    expect(await answer(false)).toBe('合同累计预结金额3580245.31大于合同总价3580245.30，是否继续发起流转?')
    expect([(await started).cancel, puts()]).toEqual([true, []])

    const completed = form.submitHandle()
    expect(await answer(true)).toContain('此操作将完成')
    expect(await answer(false)).toContain('是否继续发起提交?')
    expect([await completed, puts()]).toEqual(['refused', []])
  })

  it('tells whoever opens an exceeding report from a task', async () => {
    const { id } = await draftOf(report, { contractId, amountReply: '1', money: '100', details: [] })
    await openForm(report, path, { dataId: id, nodeKey: 'userTask2', taskId: '1' })
    expect(await answer(true)).toBe('合同累计批复金额2345679.2大于合同总价100')
  })

  it('cannot be changed below what has been settled, and the form lets it be corrected', async () => {
    const { id } = await draftOf(change, { mainContractId: contractId, money: '2345678.19' })
    const form = await openForm(change, path, { operateType: 'edit', id })
    client.sent.length = 0
    expect([(await form.start()).cancel, client.sent]).toEqual([false, []])
    form.setValue('changeResaon', '核减')
    expect([await form.saveData(true), puts()]).toEqual(['refused', []])
    const refused = form.submitHandle()
    await answer(true)
    expect([await refused, overlays.toast, form.dataForm.value.billStateId]).toEqual([
      'refused',
      '变更后合同总金额2345678.19小于合同预结金额2345678.2，请重新录入.',
      '0',
    ])
    form.setValue('money', '2345678.20')
    const completed = form.submitHandle()
    await answer(true)
    expect(await completed).toBe('saved')
    expect(await stored(change.api, id)).toMatchObject({ billStateId: '4', money: '2345678.20' })
  })
})

it('a report keeps the amounts and files of the server, and goes back with its floor area in words', async () => {
  const { id } = await draftOf(report, { floorage: '8600', floorageUnit: '0' })
  const form = await openForm(report, path, { operateType: 'edit', id })
  expect(['settleDate', 'amountReply', 'attachment'].map((key) => form.isReadOnly(key))).toEqual([false, true, true])
  form.setValue('batchReason', '按月批复')
  await form.saveData(false)
  const [unit] = await remote('market_metering_segment')
  expect(await stored(report.api, id)).toMatchObject({ projectScale: `8600${unit!.label}` })

  client.backend.fault({ match: 'GET /admin/dict/type/market_metering_segment', times: 1, status: 500, msg: '' })
  const again = await openForm(report, path, { operateType: 'edit', id })
  again.setValue('batchReason', '按季批复')
  expect(await again.saveData(false)).toBe('saved')
  expect(await stored(report.api, id)).toMatchObject({ projectScale: `8600${unit!.label}` })
})

it('a report keeps the floor area that it has while the word for its unit cannot be read', async () => {
  const { id } = await draftOf(report, { floorage: '8600', floorageUnit: '0', projectScale: '8600平方米' })
  client.backend.fault({ match: 'GET /admin/dict/type/market_metering_segment', drop: true })
  const form = await openForm(report, path, { operateType: 'edit', id })
  form.setValue('batchReason', '按月批复')
  expect(await form.saveData(false)).toBe('saved')
  client.backend.clearFaults()
  expect(await stored(report.api, id)).toMatchObject({ projectScale: '8600平方米', batchReason: '按月批复' })
})

it.each([
  ['follows the month that is chosen', income, { year: '2025', month: '12', accountingPeriod: '2025-12' }, '2026-03'],
  ['comes alone, until its month is whole', report, { accountingPeriod: '2026-11' }, '2026-03'],
  ['of a payable follows its corrected month', payable, { year: '2026', month: '12' }, '2026-03'],
] as [string, AnyBill, object, string][])('the period %s', async (_, bill, came, expected) => {
  const { id } = await draftOf(bill, { details: [], ...came })
  const form = await openForm(bill, path, { operateType: 'edit', id })
  const before = form.dataForm.value.accountingPeriod
  for (const year of ['', '2026']) {
    form.setValue('year', year)
    await form.settled()
    if (!form.dataForm.value.month) expect(form.dataForm.value.accountingPeriod).toBe(before)
  }
  form.setValue('month', '3')
  await form.saveData(false)
  expect(await stored(bill.api, id)).toMatchObject({ year: '2026', month: '3', accountingPeriod: expected })
})

it('a report that came with year and month alone is read by its approvers with its period', async () => {
  const { id } = await draftOf(report, { year: '2026', month: '3', details: [] })
  const form = await openForm(report, path, { operateType: 'edit', id })
  await form.saveData(false)
  expect(await stored(report.api, id)).toMatchObject({ accountingPeriod: '2026-03' })
})

describe('what a no leaves without meaning', () => {
  const joint = { tendereeCompany: '安泰建设', tendereeCompanyId: '7' }
  const cash = { nocashpayType: '0', nocashpayRatio: '20' }

  it.each([
    ['tenderee', contract, joint],
    ['nocashpayPart', contract, cash],
    ['whetherPeriodBreachLimit', change, { periodBreachLimitRatio: '5' }],
    [
      'advanceCharge',
      startOrder,
      { advanceChargeRatio: '10', advanceChargeTypeId: '0', advanceChargeType: '银行保函' },
    ],
  ] as [string, AnyBill, Record<string, string>][])(
    'to %s stands again with a yes, and is not stored',
    async (question, bill, came) => {
      const { id } = await draftOf(bill, { money: '1', [question]: null, ...came })
      const form = await openForm(bill, path, { operateType: 'edit', id })
      const [key] = Object.keys(came) as [string]
      form.setValue(question, '1')
      expect(form.isVisible(key)).toBe(false)
      form.setValue(question, '0')
      expect([form.isVisible(key), form.dataForm.value]).toMatchObject([true, came])
      form.setValue(question, '1')
      await form.saveData(false)
      expect(await stored(bill.api, id)).toMatchObject(Object.fromEntries(Object.keys(came).map((one) => [one, ''])))
    },
  )

  it('lets the author name the partner whenever the answer is yes and there is none', async () => {
    const { id } = await draftOf(contract, {
      tenderee: null,
      tendereeCompany: null,
      tenderer: '0',
      tendererCompany: '',
    })
    const open = () => openForm(contract, path, { operateType: 'edit', id })
    const typed = ({ isReadOnly }: BillForm) => ['tendereeCompany', 'tendererCompany'].filter((key) => !isReadOnly(key))
    const form = await open()
    expect(typed(form)).toEqual(['tendererCompany'])
    form.setValue('tenderee', '0')
    form.setValue('tendererCompany', '安泰建设')
    await form.saveData(false)
    expect(typed(await open())).toEqual(['tendereeCompany'])
  })
})

it('asks an owner for his part only while the income has no sum of its own', async () => {
  const { id } = await draftOf(income, { amountSettleIncome: 0, details: [{ owner: '水务集团' }] })
  const form = await openForm(income, path, { operateType: 'edit', id })
  expect(await form.dataFormValid()).toBe(false)
  expect(form.errors.value).toEqual({
    'details.0.amountSettleIncome': '本期批量应收不能为空\n此处不能填写，请在网页端补填',
  })
  form.setValue('amountSettleIncome', '100')
  expect(form.errors.value).toEqual({})
})

describe('the reply to a claim', () => {
  it.each([
    ['its author, writing', '0', true, {}, 'hidden'],
    ['somebody else', '0', false, {}, 'shown'],
    ['its author, later', '1', true, {}, 'shown'],
    ['its author at another node', '1', true, { nodeKey: 'userTask1' }, 'hidden'],
    ['the approver at the reply', '1', false, { nodeKey: 'userTask2' }, 'editable'],
    ['another approver', '1', false, { nodeKey: 'userTask3' }, 'shown'],
    ['the approver of a paused claim', '2', false, { nodeKey: 'userTask2' }, 'shown'],
  ])('for %s', async (_, billStateId, own, query, expected) => {
    const draft = await draftOf(claim, {})
    const { id } = await put<BillRecord>(claim.api, {
      ...draft,
      billStateId,
      createUserId: own ? draft.createUserId : '1',
    })
    const form = await openForm(claim, path, { dataId: id, ...('nodeKey' in query && { taskId: '1' }), ...query })
    const shown = form.isVisible('amountReply')
    expect(shown ? (form.isReadOnly('amountReply') ? 'shown' : 'editable') : 'hidden').toBe(expected)
    expect([form.isVisible('replyAttachment'), form.isReadOnly('replyAttachment')]).toEqual([shown, true])
  })

  it('leaves the claim itself to its author, whose list opens it for viewing', async () => {
    const { id } = await draftOf(claim, { applyDate: '', amountApply: '' })
    const form = await openForm(claim, path, { operateType: 'view', id })
    for (const [key, value] of Object.entries({ applyDate: '2026-03-01', amountApply: '500' })) {
      expect(form.isReadOnly(key)).toBe(false)
      form.setValue(key, value)
    }
    const completed = form.submitHandle()
    await answer(true)
    expect(await completed).toBe('saved')
    expect(await stored(claim.api, id)).toMatchObject({ billStateId: '4', amountApply: '500' })
    expect((await openForm(claim, path, { operateType: 'view', id })).canChange.value).toBe(false)
  })
})
