import { afterEach, beforeAll, describe, expect, it } from 'vitest'
import { get, post } from '@/api/client'
import type { BillRecord, PageResult } from '@/api/types'
import { columnsIn, isBlock } from '@/bill/columns'
import type { AnyBill, Query } from '@/bill/define'
import { closeForms, openForm, signIn, stored } from '@/bill/testForm'
import type { BillForm } from '@/bill/form/useBillForm'
import { today } from '@/util/date'
import { useClient } from '../../../../tests/client'
import borrow from '../HrContractBorrow/bill'
import change from '../HrContractChange/bill'
import renewal from '../HrContractRenewal/bill'
import restart from '../HrContractRestart/bill'
import sign from '../HrContractSign/bill'
import batch from '../HrContractSignBatch/bill'
import supplement from '../HrContractSupplement/bill'
import identity from '../HrIdentityChange/bill'
import ledger from '../HrIdentityChangebook/bill'
import departure from '../HrPersonDeparture/bill'
import induction from '../HrPersonInduction/bill'
import promotion from '../HrPersonPromotion/bill'
import probation from '../HrProbationAssessment/bill'
import { getContractEndDate } from './terms'

const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

/** A copy of a sound draft with these values, opened from its list or for a node. */
async function opened(bill: AnyBill, values: Query = {}, nodeKey?: string): Promise<BillForm> {
  const { records } = await get<PageResult<BillRecord>>(`${bill.api}/page`, { size: 1 })
  const { id } = await post<BillRecord>(bill.api, { ...records[0], id: '', billStateId: '0', ...values })
  return openForm(bill, bill.api, nodeKey ? { dataId: id, nodeKey, taskId: '1' } : { operateType: 'edit', id })
}
async function wrongIn(form: BillForm): Promise<string[]> {
  await form.dataFormValid()
  return Object.keys(form.errors.value)
}
const storedOf = (form: BillForm) => stored<Query>(form.bill.api, form.dataForm.value.id)

it.each([
  ['2024-03-01', '3', '2027-03-01'],
  ['2024-01-31', '2', '2026-01-31'],
  ['2024-02-29', '1', '2025-02-28'],
  ['2024-02-29', '4', '2028-02-29'],
  ['2096-02-29', '4', '2100-02-28'],
  ['2023-02-28', '1', '2024-02-28'],
  ['2024-05-20', '0', '2024-05-20'],
  ['', '3', 'as it was'],
  ['2024-05-20', '', 'as it was'],
  ['2024-05-20', '1.5', 'as it was'],
])('a contract from %j for %j years ends %s', (contractStarteDate, termOfContract, end) => {
  expect(getContractEndDate({ contractStarteDate, termOfContract, contractEndDate: 'as it was' })).toBe(end)
})

const running = {
  contractType: '1',
  termOfContract: '3',
  contractStarteDate: '2024-02-29',
  contractEndDate: '2027-02-28',
}
it.each<[string, AnyBill, Query, string, string]>([
  ['renewal', renewal, { termOfContract: '4' }, '4', '2028-02-29'],
  ['renewal', renewal, { contractStarteDate: '2025-06-01' }, '3', '2028-06-01'],
  ['renewal', renewal, { contractEndDate: '2030-01-01' }, '3', '2027-02-28'],
  ['renewal', renewal, { contractType: '0' }, '', ''],
  ['renewal', renewal, { contractType: '2', contractEndDate: '2030-01-01' }, '', '2030-01-01'],
  ['change', change, { termOfContract: '1' }, '1', '2025-02-28'],
  ['change', change, { contractType: '0' }, '3', '2027-02-28'],
])('the end of a %s follows what is chosen (%#)', async (_, bill, chosen, termOfContract, contractEndDate) => {
  const form = await opened(bill, running)
  for (const [key, value] of Object.entries(chosen)) {
    form.setValue(key, value)
    await form.saveData(false)
  }
  expect(await storedOf(form)).toMatchObject({ termOfContract, contractEndDate })
})

it('a type that is confirmed as it stands leaves the end that was picked beside it', async () => {
  const form = await opened(renewal, { ...running, contractType: '2', termOfContract: '' })
  form.setValue('contractEndDate', '2030-01-01')
  form.setValue('contractType', '2')
  await form.saveData(false)
  expect(await storedOf(form)).toMatchObject({ contractEndDate: '2030-01-01' })
})

it.each([
  ['as it came', undefined, '2027-03-01'],
  ['by a start that was picked meanwhile', '2025-06-01', '2028-06-01'],
])('a type that was mistaken for a moment leaves the end of a renewal %s', async (_, contractStarteDate, end) => {
  const form = await opened(renewal, { ...running, contractEndDate: '2027-03-01' })
  form.setValue('contractType', '0')
  await form.settled()
  if (contractStarteDate) form.setValue('contractStarteDate', contractStarteDate)
  form.setValue('contractType', '1')
  await form.settled()
  expect(form.dataForm.value).toMatchObject({ termOfContract: '3', contractEndDate: end })
})

const noTerm = (contractType: string) => ({ contractType, termOfContract: '' })
const noTrial = (isTrial: string) => ({ isTrial, trialStarteDate: '', trialEndDate: null })
const noAgency = (attributeId: string) => ({ attributeId, laborDispatchUnit: '' })
const trialDates = ['trialStarteDate', 'trialEndDate']
const endedBefore = { isTrial: '0', trialStarteDate: '2026-12-28', trialEndDate: '2026-12-27' }
type Case = [bill: AnyBill, values: Query, wrong: string[]]
const cases: Case[] = [
  ...[sign, batch, renewal, change, supplement, restart].flatMap((bill): Case[] => [
    [bill, noTerm('1'), ['termOfContract']],
    [bill, noTerm('0'), []],
  ]),
  ...[sign, batch].flatMap((bill): Case[] => [
    [bill, noTrial('0'), trialDates],
    [bill, noTrial('1'), []],
    [bill, endedBefore, ['trialEndDate']],
  ]),
  ...[induction, batch].flatMap((bill): Case[] => [
    [bill, noAgency('1'), ['laborDispatchUnit']],
    [bill, noAgency('0'), []],
  ]),
  [induction, { isRestart: 0, restartDate: '' }, ['restartDate']],
  [identity, { hrIdentityChangeDetailList: [] }, ['hrIdentityChangeDetailList']],
  [batch, { hrContractSignBatchDetailList: null }, ['hrContractSignBatchDetailList']],
  [borrow, { hrContractBorrowDetailList: [] }, ['hrContractBorrowDetailList']],
]
it.each(cases.map(([bill, values, wrong]) => [bill.api, values, wrong, bill] as const))(
  '%s with %j lacks %j',
  async (_, values, wrong, bill) => expect(await wrongIn(await opened(bill, values))).toEqual(wrong),
)

describe.each<[string, AnyBill, string]>([
  ['hrPersonDepartureDetailList', departure, 'remark'],
  ['hrProbationAssessmentEvaluateList', probation, 'workPerformance'],
  ['hrContractRenewalEvaluateList', renewal, 'workPerformance'],
])('the evaluation %s', (list, bill, remark) => {
  const rows = [{ evaluationContentId: '7', evaluationContent: '工作业绩', evaluationResultId: null }]

  it.each([
    ['0', undefined, false],
    ['1', undefined, false],
    ['1', 'userTask1', false],
    ['1', 'userTask2', true],
    ['2', 'userTask2', false],
    ['1', 'userTask3', false],
  ])('in state %s at node %s is filled in and required: %s', async (billStateId, node, open) => {
    const form = await opened(bill, { billStateId, [list]: rows }, node)
    const columns = columnsIn(form.columns.find(({ key }) => key === list)!.kind)
    const typed = columns.filter((column) => form.isTyped(list, column, form.linesOf(list)[0]!))
    expect(typed.map(({ key }) => key)).toEqual(open ? [remark, 'evaluationResultId'] : [])
    expect((await form.start()).cancel).toBe(open)
    expect(form.errors.value).toEqual(open ? { [`${list}.0.evaluationResultId`]: '评价结果不能为空' } : {})
  })
})

it('a document whose results cannot be read opens only when they can', async () => {
  client.backend.fault({ match: 'GET /hr/hrdictretreatapprove/page', status: 500, times: 1 })
  const form = await opened(departure)
  expect(form.status.value).toBe('failed')
  await form.loadData()
  expect(form.status.value).toBe('ready')
})

it.each([
  ['0', undefined, ['termOfContract', 'attachment']],
  ['1', 'userTask2', ['contractStarteDate', 'contractEndDate', 'attachment']],
  ['1', 'userTask3', []],
])('a change in state %s at node %s lets %j be filled in', async (billStateId, node, open) => {
  const form = await opened(change, { billStateId }, node)
  const keys = ['person', 'termOfContract', 'contractStarteDate', 'contractEndDate', 'attachment']
  expect(keys.filter((key) => !form.isReadOnly(key))).toEqual(open)
})

it('a change keeps the files that nobody has looked up', async () => {
  const form = await opened(change, { attachment: '11,12' })
  form.setValue('changes', '调整工作地点')
  await form.saveData(false)
  expect(await storedOf(form)).toMatchObject({ changes: '调整工作地点', attachment: '11,12' })
})

it('a promotion without its days shows today, and goes into approval so', async () => {
  const days = { billDate: today(), proDate: today() }
  const form = await opened(promotion, { billDate: null, proDate: null })
  expect(form.dataForm.value).toMatchObject(days)
  await form.start()
  expect(await storedOf(form)).toMatchObject(days)
})

it('an approver who sends on a promotion without its day stores none that he has not seen', async () => {
  const form = await opened(promotion, { billStateId: '1', proDate: null }, 'userTask2')
  await form.start()
  expect(await storedOf(form)).toMatchObject({ proDate: null })
})

const terms = ['billDate', 'attributeId', 'laborDispatchUnit', 'isAnnualSalary', 'compensation', 'remark']
it.each<[string[], AnyBill, Query]>([
  [['isIdentityChange', ...terms], sign, noTrial('1')],
  [[...terms, ...trialDates], batch, noTrial('0')],
  [['billDate', 'contact', 'contactPhone', 'returnDate', 'borrowReason'], borrow, { contact: null }],
  [['supplementContent'], supplement, { billDate: null }],
  [['contractType', 'isAnnualSalary', 'compensation', 'restartOpinion'], restart, { contractType: null }],
])('the author of a draft, or of what came back, can change %j', async (open, bill, values) => {
  const typedAt = async (state: Query, node?: string) => {
    const form = await opened(bill, { ...values, ...state }, node)
    const drawn = form.columns.filter((column) => column.kind.is !== 'hidden' && !isBlock(column))
    return drawn.flatMap(({ key }) => (form.isReadOnly(key) ? [] : key)).sort()
  }
  expect(await typedAt({})).toEqual(open.toSorted())
  expect(await typedAt({ billStateId: '1' }, 'userTask1')).toEqual(open.toSorted())
  expect(await typedAt({ billStateId: '1' }, 'userTask2')).toEqual([])
})

const [start, end] = ['2026-01-01', '2026-03-31']
const asked = { isTrial: '', trialStarteDate: '', trialEndDate: '', contractType: '', termOfContract: '' }
it.each<[string, Query, [string, string][], Query]>([
  [
    'a trial that was taken back',
    asked,
    [
      ['isTrial', '0'],
      ['trialStarteDate', start],
      ['trialEndDate', end],
      ['isTrial', '1'],
    ],
    { isTrial: '1', trialStarteDate: '', trialEndDate: '' },
  ],
  [
    'a trial whose dates had come',
    { ...asked, trialStarteDate: start, trialEndDate: end },
    [
      ['isTrial', '1'],
      ['isTrial', '0'],
    ],
    { isTrial: '0', trialStarteDate: start, trialEndDate: end },
  ],
  [
    'a term that was taken back',
    asked,
    [
      ['contractType', '1'],
      ['termOfContract', '3'],
      ['contractType', '0'],
    ],
    { contractType: '0', termOfContract: '' },
  ],
  [
    'a type that was mistaken for a moment',
    { ...asked, contractStarteDate: start, contractEndDate: null },
    [
      ['contractType', '1'],
      ['termOfContract', '3'],
      ['contractType', '0'],
      ['contractType', '1'],
    ],
    { contractType: '1', termOfContract: '3', contractEndDate: '2029-01-01' },
  ],
  [
    'a type without a term, for which no end is worked out',
    { ...asked, contractStarteDate: start, contractEndDate: null },
    [
      ['contractType', '1'],
      ['termOfContract', '3'],
      ['contractType', '0'],
    ],
    { contractType: '0', termOfContract: '', contractEndDate: null },
  ],
  [
    'another term of a contract whose end had been agreed',
    { ...asked, contractStarteDate: start, contractEndDate: '2027-12-31' },
    [
      ['contractType', '1'],
      ['termOfContract', '3'],
    ],
    { termOfContract: '3', contractEndDate: '2027-12-31' },
  ],
  [
    'a type that is chosen twice',
    asked,
    [
      ['contractType', '1'],
      ['termOfContract', '3'],
      ['contractType', '1'],
    ],
    { contractType: '1', termOfContract: '3' },
  ],
  [
    'another kind of employee',
    { attributeId: '1', laborDispatchUnit: '2' },
    [['attributeId', '0']],
    { attributeId: '0', laborDispatchUnit: '' },
  ],
  [
    'a kind that was mistaken for a moment',
    { attributeId: '1', laborDispatchUnit: '2', remark: '' },
    [
      ['attributeId', '0'],
      ['attributeId', '1'],
      ['remark', '补签'],
    ],
    { attributeId: '1', laborDispatchUnit: '2' },
  ],
  [
    'an agency that was chosen before its kind of employee',
    { attributeId: '', laborDispatchUnit: '' },
    [
      ['laborDispatchUnit', '2'],
      ['attributeId', '1'],
    ],
    { attributeId: '1', laborDispatchUnit: '2' },
  ],
  [
    'an agency that was chosen under a mistaken kind',
    { attributeId: '1', laborDispatchUnit: '2' },
    [
      ['attributeId', '0'],
      ['laborDispatchUnit', '3'],
      ['attributeId', '1'],
    ],
    { attributeId: '1', laborDispatchUnit: '3' },
  ],
  [
    'an agency that came with another kind',
    { attributeId: '0', laborDispatchUnit: '2' },
    [
      ['attributeId', '2'],
      ['attributeId', '0'],
    ],
    { attributeId: '0', laborDispatchUnit: '2' },
  ],
])('%s leaves a contract as it is answered', async (_, came, answers, left) => {
  for (const bill of [sign, batch]) {
    const form = await opened(bill, came)
    for (const [key, value] of answers) {
      form.setValue(key, value)
      await form.settled()
    }
    await form.saveData(false)
    expect(await storedOf(form)).toMatchObject(left)
  }
})

it("nothing is stored from the ledger, not even a row of one's own draft", async () => {
  const { id } = await post<BillRecord>(ledger.api, { billStateId: '0', person: '周敏' })
  const form = await openForm(ledger, '/hr/HrIdentityChangebook', { operateType: 'edit', id })
  expect([form.canChange.value, form.submits.value, form.approves.value]).toEqual([false, false, false])
  expect(await form.submitHandle()).toBe('refused')
})
