/** What users complete shows wherever others look for it. */
import { expect, it } from 'vitest'
import { get, post, put } from '@/api/client'
import type { PageResult } from '@/api/types'
import { signIn } from '@/bill/testForm'
import { useClient } from '../../tests/client'
import type { Row } from '../core/http'
import { SUPPLIER } from '../services/accounts/data'

useClient()

/**
 * Asks for up to 1000 records, so that find and filter look beyond a short first page. A size in
 * the query would win, as it is spread last.
 */
const rows = async (path: string, query: Record<string, unknown> = {}) =>
  (await get<PageResult<Row>>(path, { size: 1000, ...query })).records
const HIS = '江州鑫源钢铁贸易有限公司'
/**
 * Sent along with a bill to complete it in the same request, so the tests need no approval steps.
 */
const completed = { billStateId: '4', billState: '已完成' }

it('an approved contract enters its ledger, where a change replaces it, and is shown to its supplier', async () => {
  await signIn('admin')
  const contract = (await rows('/pmba/PmBaMacontract/page')).find(
    ({ billStateId, supplier }) => billStateId === '0' && supplier === HIS,
  )!
  // The new name serves as the handle by which the contract is found in the ledger, where its
  // contractId is read.
  await put('/pmba/PmBaMacontract', { id: contract.id, ...completed, contractName: '螺纹钢采购合同' })
  const entered = () => rows('/pmba/PmBaMacontractFinal/page', { contractName: '螺纹钢采购合同' })
  const [{ contractId }] = await entered()
  await post('/pmba/PmBaMacontractAdjust', { ...completed, contractId, money: '12.00', versionNumber: 'V2.0' })
  // An array of one also checks the length, so a second row beside the old one would fail. The
  // supplier was not sent with the change and must have been kept from the contract.
  expect(await entered()).toMatchObject([{ money: '12.00', versionNumber: 'V2.0', supplier: HIS }])

  await signIn(SUPPLIER)
  const own = await rows('/supplier/ContractAccount/allContractPage')
  expect(own.filter(({ id }) => id === contractId)).toMatchObject([{ money: '12.00' }])
})

it('a payment counts in the receivables of its supplier', async () => {
  // Leaves the supplier signed in, which is why the payer has to sign in again before posting the
  // payment.
  const receivable = async (contractCode: unknown) => {
    await signIn(SUPPLIER)
    return (await rows('/supplier/Receivable/page')).find((row) => row.contractCode === contractCode)!
  }
  await signIn('sunqian')
  const payable = (await rows('/fi/FiPayProject/getPayRegPageList', { showAll: false })).find(
    ({ supplier }) => supplier === HIS,
  )!
  const before = await receivable(payable.contractCode)
  await signIn('sunqian')
  await post('/fi/FiPayProjectRegDetail', { mainId: payable.id, amountPay: '100.00' })
  const after = await receivable(payable.contractCode)
  // Compares differences, since the sample contract may have payments already. What is paid must
  // move from one amount to the other.
  expect(Number(after.amountPaid) - Number(before.amountPaid)).toBeCloseTo(100)
  expect(Number(before.amountAwaitPaid) - Number(after.amountAwaitPaid)).toBeCloseTo(100)
})

it('an approved plan cost is the one in the ledger and on the board of its project', async () => {
  await signIn('admin')
  const plans = (funFlag: string) => rows('/pmba/PmBaPlanCost/getPageList', { funFlag })
  const { id, projectId } = (await plans('new')).find(({ billStateId }) => billStateId === '0')!
  await put('/pmba/PmBaPlanCost', { id, ...completed, amount: '7000000.00' })
  // Exactly one final row may remain for the project, whether or not it had a plan cost before.
  expect((await plans('final')).filter((row) => row.projectId === projectId)).toMatchObject([{ amount: '7000000.00' }])
  // The board takes planCost from the final rows and shows millions, so 7,000,000 yuan come back
  // as 7.
  expect(await get('/mdb/KanbanProject/getProjectImage', { projectId })).toMatchObject({ internalLendingAmount: 7 })
})

it('a closed case is closed in the ledger of cases', async () => {
  await signIn('admin')
  const ledger = () => rows('/la/LaCaseFinal/caseAccount')
  const open = (await ledger()).find(({ caseState }) => caseState === '审理中')!
  // caseFinalId ties the registration to the ledger entry, which must keep its id and change its
  // state.
  await post('/la/LaCaseClosingRegistration', { ...completed, caseFinalId: open.id })
  expect((await ledger()).find(({ id }) => id === open.id)).toMatchObject({ caseState: '已审结', ifConclude: '1' })
})

it('a crane that was accepted waits for its acceptance no longer', async () => {
  await signIn('admin')
  const devices = () => rows('/pmsafe/SeEquipmentAcceptanceCheck/checkpage', { flag: 'true' })
  const crane = (await devices()).find(({ deviceState }) => deviceState === '1')!
  // The id of the listed row is blanked, so the crane is recognised by its deviceMobilizationId,
  // here and in the lookup that follows.
  await post('/pmsafe/SeEquipmentAcceptanceCheck', { ...crane, ...completed, id: '' })
  const after = (await devices()).find((device) => device.deviceMobilizationId === crane.deviceMobilizationId)
  expect(after!.deviceState).not.toBe('1')
})

// The second value is the number of times the report is listed for the leader. Array(0) gives an
// empty list, so the same checks cover the report that stays hidden.
it.each([
  ['0', 1],
  ['1', 0],
])('a report with publicOrNot %s reaches the leader of its author %i times', async (publicOrNot, times) => {
  await signIn('zhoumin')
  const { id } = await post<Row>('/hr/HrReportDaily', { publicOrNot, hrReportDailyDetailList: [] })
  await signIn('liguodong')
  const received = async () => (await rows('/hr/HrReportDaily/page', { sign: 2 })).filter((row) => row.id === id)
  expect((await received()).map(({ signExamine }) => signExamine)).toEqual(Array(times).fill('1'))
  // Opening the report as the leader is what turns signExamine from 1 to 0; listing it alone must
  // not, as the check before this shows it still at 1.
  await get(`/hr/HrReportDaily/${id}`)
  expect((await received()).map(({ signExamine }) => signExamine)).toEqual(Array(times).fill('0'))
})

it('one lends roles of one’s own', async () => {
  await signIn('zhoumin')
  const own = await rows('/admin/role/getRoleListByCurrUserId')
  // toEqual compares the whole list in order, so a role the user does not hold would fail the
  // test.
  expect(own.map(({ roleName }) => roleName)).toEqual(['材料员', '普通员工'])
})
