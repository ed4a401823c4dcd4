import { afterEach, beforeAll, expect, it } from 'vitest'
import { post, put } from '@/api/client'
import type { BillRecord } from '@/api/types'
import { choose, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import { useClient } from '../../../../tests/client'
import cheque from './FiCheck/bill'
import lending from './FiInternalLending/bill'
import repayment from './FiInternalLoanReturn/bill'

const client = useClient()
const path = '/pm/ba/FiCheck'
beforeAll(() => signIn('zhoumin'))
afterEach(closeForms)

it('takes no more back than a project has received', async () => {
  const loan = await post<BillRecord>(lending.api, { projectId: '7', billStateId: '4', applicationAmount: '1000.00' })
  const own = {
    repaymentType: '0',
    applicationProjectId: '7',
    toLoanId: loan.id,
    toLoanCode: loan.billCode,
    returnDate: '2026-03-01',
  }
  await post(repayment.api, { ...own, billStateId: '4', returnAmount: '400.00' })
  const { id } = await post<BillRecord>(repayment.api, { ...own, billStateId: '0', returnAmount: '600.01' })
  const form = await openForm(repayment, path, { operateType: 'edit', id })
  expect(await form.start()).toEqual({ cancel: true })
  expect(overlays.toast).toBe('已还金额 + 本次申请金额不能大于累计收到金额')
  form.setValue('returnAmount', '600.00')
  client.backend.fault({
    match: 'GET /fi/FiProjectTransfer/getProjectTransferBillList',
    times: 1,
    status: 500,
    msg: '',
  })
  expect([(await form.start()).cancel, (await form.start()).cancel]).toEqual([true, false])
})

it('saves the id of a picked unit, and no figure of the former loan', async () => {
  const { id } = await post<BillRecord>(repayment.api, {
    billStateId: '0',
    repaymentType: '0',
    applicationProjectId: '7',
    toLoanId: '1',
    toLoanCode: 'JD1',
    loanAmount: '900',
    amountRepaid: '100',
  })
  const form = await openForm(repayment, path, { operateType: 'edit', id })
  await choose(form, 'applicationOgn', { orgId: '12', name: '一公司' })
  await choose(form, 'toLoanCode', { id: '2', billCode: 'JD2' })
  await form.saveData(false)
  expect(await stored(repayment.api, id)).toMatchObject({
    applicationOgnId: '12',
    toLoanId: '2',
    loanAmount: '',
    amountRepaid: '',
  })

  // Where the list names no ids, the loan keeps its own, and another one gets none
  await choose(form, 'toLoanCode', { billCode: 'JD2' })
  expect(form.dataForm.value.toLoanId).toBe('2')
  await choose(form, 'toLoanCode', { billCode: 'JD3' })
  expect(form.dataForm.value.toLoanId).toBe('')
})

it('another project does not take over the balance of the former one', async () => {
  const came = { projectId: '7', projectName: '三院', internalCurrentBalance: '900', applicationAmount: '50' }
  const { id } = await post<BillRecord>(lending.api, { billStateId: '0', ...came })
  const form = await openForm(lending, path, { operateType: 'edit', id })
  await choose(form, 'projectName', { id: '7', projectAbbreviation: '三院' })
  expect(form.dataForm.value).toMatchObject(came)
  await choose(form, 'projectName', { id: '8', projectAbbreviation: '厂房' })
  expect(form.dataForm.value).toMatchObject({ internalCurrentBalance: '', applicationAmount: '50' })
})

it.each([
  ['its author, who may leave the cheque open', '0', {}, [false, false]],
  ['its author, with approval behind him', '1', {}, [false, true]],
  ['its author, to whom it comes back', '1', { nodeKey: 'userTask1', taskId: '1' }, [false, false]],
  ['an approver, who fills it in', '1', { nodeKey: 'userTask2', taskId: '1' }, [true, false]],
])('shows a cheque request to %s', async (_, billStateId, query, expected) => {
  const draft = await post<BillRecord>(cheque.api, { applicantCategory: '0', billStateId: '0' })
  const { id } = await put<BillRecord>(cheque.api, { ...draft, billStateId })
  const form = await openForm(cheque, path, 'nodeKey' in query ? { dataId: id, ...query } : { operateType: 'edit', id })
  expect([form.isRequired('checkNo'), form.isReadOnly('checkNo')]).toEqual(expected)
  expect(form.isRequired('projectName')).toBe(true)
  form.setValue('applicantCategory', '1')
  expect(form.isRequired('projectName')).toBe(false)
})
