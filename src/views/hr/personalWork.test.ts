import { afterEach, beforeAll, expect, it } from 'vitest'
import { post } from '@/api/client'
import type { AnyBill } from '@/bill/define'
import { choose, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import { getCurrPsmInfo } from '@/store/who'
import { today } from '@/util/date'
import { useClient } from '../../../tests/client'
import filing from './HrCertificateFiling/bill'
import change from './HrCycleprojectPersonChange/bill'
import award from './HrIndividualAwardRegistration/bill'
import leave from './personwork/personleave/bill'

const client = useClient()
beforeAll(() => signIn('fengyaqin'))
afterEach(closeForms)

async function draft(bill: AnyBill, record: object) {
  const { id } = await post<{ id: string }>(bill.api, { billStateId: '0', ...record })
  return openForm(bill, bill.api, { operateType: 'edit', id })
}
type Form = Awaited<ReturnType<typeof draft>>
async function wrongIn(form: Form): Promise<string[]> {
  await form.dataFormValid()
  return Object.keys(form.errors.value)
}

const month = { year: '2026', month: '3', constructionNode: '主体结构', detailPosList: [{ pos: '施工员' }] }
it.each([
  [[month], []],
  [null, ['detailList']],
  [[month, { ...month, detailPosList: null }], ['detailList']],
  [[{ ...month, month: '' }], ['detailList.0.month']],
])('a staffing plan with the months %j', async (detailList, wrong) => {
  expect(await wrongIn(await draft(change, { project: '滨江三院', detailList }))).toEqual(wrong)
})

it('the author of a staffing plan that has a month without posts reads the way out', async () => {
  const form = await draft(change, { project: '滨江三院', detailList: [{ ...month, detailPosList: [] }] })
  await form.dataFormValid()
  expect(form.errors.value.detailList).toBe('有的月份还没有岗位需求\n此处不能修改，请在网页端修改')
})

const filed = { filingMode: '0', filingDept: '0' }
it.each([
  [[{ ...filed, isLock: '1' }], []],
  [[{ ...filed, isLock: 0 }], ['hrCertificateFilingDetailList.0.unlockDate']],
])('a filing with the certificates %j', async (hrCertificateFilingDetailList, wrong) => {
  const form = await draft(filing, { filingDate: '2026-03-01', filingType: '0', hrCertificateFilingDetailList })
  expect(await wrongIn(form)).toEqual(wrong)
})

it('a filing without certificates says so, and is kept as a draft of today', async () => {
  const form = await draft(filing, { filingDate: '2026-03-01' })
  form.setValue('filingDate', '')
  await form.dataFormValid()
  expect(overlays.toast).toBe('请至少添加一条证书信息')
  await form.saveData(false)
  expect(await stored(filing.api, form.dataForm.value.id)).toMatchObject({ filingDate: today() })
})

it('a leave has the department of the post, and without one it is picked', async () => {
  expect((await openForm(leave, '/hr/personwork/personleave')).isReadOnly('dept')).toBe(true)
  const form = await draft(leave, { dept: null, deptId: null })
  expect(form.isReadOnly('dept')).toBe(false)
  const { dpt: name, dptId: orgId } = getCurrPsmInfo()!
  await choose(form, 'dept', { orgId, name })
  expect(form.isReadOnly('dept')).toBe(false)
  await choose(form, 'dept', { orgId: 7, name: '合约成本部' })
  expect(form.dataForm.value).toMatchObject({ dept: '合约成本部', deptId: '7' })
})

it("a new award opens also when its winner's post cannot be read", async () => {
  client.backend.fault({ match: 'GET /hr/person/getStationBypersonId', msg: '无权访问', times: 1 })
  expect((await openForm(award, award.api)).dataForm.value).toMatchObject({ personName: '冯雅琴', posName: '' })
})

it('a lent award needs its borrower, who goes when it is returned', async () => {
  const form = await draft(award, { awardState: '2', borrowOrg: '合约成本部', borrowOrgId: '7' })
  const borrowing = async () => (await wrongIn(form)).filter((key) => /^(borrow|lend|return)/.test(key))
  expect(await borrowing()).toEqual(['borrowPerson', 'lendDate', 'returnDate'])
  for (const [state, borrowOrgId] of [
    ['3', '7'],
    ['1', ''],
  ]) {
    form.setValue('awardState', state)
    await new Promise((done) => setTimeout(done))
    expect(form.dataForm.value.borrowOrgId).toBe(borrowOrgId)
    expect(await borrowing()).toEqual([])
  }
})
