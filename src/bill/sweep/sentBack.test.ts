import { afterEach, beforeAll, expect, it } from 'vitest'
import { getPage, post } from '@/api/client'
import type { BillRecord } from '@/api/types'
import { useClient } from '../../../tests/client'
import type { AnyBill } from '../define'
import { closeForms, openForm, openIn, signIn, stored } from '../testForm'

useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

const bills = import.meta.glob<AnyBill>('/src/views/**/bill.ts', { import: 'default' })

/** Documents whose author corrects what came back to their first node. */
const corrected = {
  pmproject:
    'PmPostponeReport PmReturnReport PmRevokeReport PmOwnerVisa PmStartReport PmStopReport pmOwnerOrder PmOwnerAdjust',
  'project/basic': 'startOrder',
  'pm/ba':
    'PmBaJobcontract PmBaJobcontractAdjust PmBaJobcontractStop PmBaJobcontractFinsettle PmBaJobcontractClaim ' +
    'PmBaJobcontractIncome PmBaJobcontractBenefit PmBaProjectSealingAccountRegister FiInternalFundReallocation ' +
    'PmBaMacontractSettle PmBaSubcontractComplete PmBaBidInfoIssue pmbaprequalification pmbasupplierbottom ' +
    'PmBaCostLock PmBaCostPredict PmBaCostUnlock',
  hr: 'HrPersonPartime hrbusinessagent HrContractRenewal HrContractChange',
  oa:
    'OaIncomeContractFinsettle OaSpendContractFinsettle OaIncomeContractReceivable OaSpendContractPayable ' +
    'OaIncomeContractChange OaSpendContractChange OaIncomeContractStop OaSpendContractStop',
  la:
    'LaFirstInstance LaFirstRehear LaRemandRetrial LaAppealRegister LaTwoRehear LaCaseTrialMinutes ' +
    'LaForensicInformationRegistration LaCaseExecutionRegistration LaCaseClosingRegistration LaCaseEvaluation ' +
    'LaAttachmentRegister LaAttachmentChange LaAttachmentRenewal LaAttachmentUnseal',
  generator:
    'PmMarketBiddingStart PmMarketBiddingInfo PmMarketBiddingDisclose pmMarketBiddingResult pmAwardRegistration',
  'financialcapital/cost': 'directEnrolled indirectEnrolled',
}
const folders = Object.entries(corrected).flatMap(([area, names]) => names.split(' ').map((name) => `/${area}/${name}`))

it.each(folders)('%s opens to its author as a draft does once it was sent back, and goes on', async (folder) => {
  const bill = await bills[`/src/views${folder}/bill.ts`]!()
  const [draft] = (await getPage<BillRecord>(`${bill.api}/page`, { billStateId: '0' })).records
  const { id } = await post<BillRecord>(bill.api, { ...draft, billStateId: '1' })
  const open = (id: string, task = {}) => openForm(bill, folder, { operateType: 'edit', id, ...task })

  const usual = openIn(await open(draft!.id))
  expect(openIn(await open(id, { taskId: '1', nodeKey: 'userTask3' }))).toEqual([])
  const form = await open(id, { taskId: '1', nodeKey: bill.startNodeKey ?? 'userTask1' })
  expect(openIn(form)).toEqual(usual)

  const typed = form.columns.find(({ key, kind }) => ['text', 'long', 'date'].includes(kind.is) && usual.includes(key))!
  const value = typed.kind.is === 'date' ? '2026-01-02' : '已更正'
  form.setValue(typed.key, value)
  await form.settled()
  expect([(await form.advance()).cancel, form.errors.value]).toEqual([false, {}])
  expect(await stored(bill.api, id)).toMatchObject({ [typed.key]: value, billStateId: '1' })
})
