import { afterEach, beforeAll, expect, test } from 'vitest'
import { post } from '@/api/client'
import type { BillRecord } from '@/api/types'
import type { AnyBill, At, Query } from '@/bill/define'
import { choose, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { useTexts, valueIn } from '@/bill/useTexts'
import { useClient } from '../../../tests/client'
import staffing from '../hr/HrCycleprojectPersonPlan/bill'
import award from './pmAwardRegistration/bill'
import disclosure from './PmMarketBiddingDisclose/bill'
import info from './PmMarketBiddingInfo/bill'
import { areas, places } from './PmMarketBiddingInfo/regions'
import result from './pmMarketBiddingResult/bill'
import start from './PmMarketBiddingStart/bill'

const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

async function draftOf(bill: AnyBill, record: Query = {}) {
  const { id } = await post<BillRecord>(bill.api, { billStateId: '0', ...record })
  return openForm(bill, bill.api.replace('market', 'generator'), { operateType: 'edit', id })
}

const [month, joint] = ['progressMonthRatio', 'progressJointRatio']
const progress = [month, joint, 'jointPayDate']
const noCash = ['nocashpayType', 'nocashpayRatio']
const guarantees = ['advanceChargeTypeRaio', 'appointmentTypeRaio']
const reasons = ['abandonReason', 'periodBreachLimitRatio', 'contractTerms']

test.for<[terms: Query, among: string[], ofStart: string[], ofDisclosure: string[]]>([
  [{}, progress, [], [month, joint]],
  [{ progressType: '0' }, progress, [month, joint], [month, joint]],
  [{ progressType: '0', [month]: '80' }, progress, [month], [month]],
  [{ progressType: '0', [joint]: 0 }, progress, [joint, 'jointPayDate'], [joint, 'jointPayDate']],
  [{ progressType: '1', [month]: '80' }, progress, [month, joint], [month, joint]],
  [{ progressType: '2' }, progress, [], []],
  [{}, noCash, [], ['nocashpayType']],
  [{ nocashpayPart: '0' }, noCash, noCash, noCash],
  [{ nocashpayPart: '1' }, noCash, [], []],
  [{}, ['appointmentType', ...guarantees], ['appointmentType', ...guarantees], []],
  [{ advanceChargeType: '0', appointmentType: '3' }, guarantees, [guarantees[0]!], [guarantees[0]!]],
  [{ advanceChargeType: '4', appointmentType: '2' }, guarantees, [guarantees[1]!], [guarantees[1]!]],
  [{ abandon: '0', whetherPeriodBreachLimit: '0', nostopWork: '0' }, reasons, reasons, reasons],
  [{ abandon: '1', whetherPeriodBreachLimit: '1', nostopWork: '1' }, reasons, [], []],
])('terms %o', async ([terms, among, ...expected]) => {
  const required: string[][] = []
  for (const bill of [start, disclosure]) {
    const form = await draftOf(bill, terms)
    required.push(among.filter((key) => form.isRequired(key)))
  }
  expect(required).toEqual(expected)
})

test('a joint bid or tender needs its partner as soon as it is chosen', async () => {
  const form = await draftOf(info, { tenderer: '1', tenderee: '0' })
  const required = () => ['tendererCompany', 'tendereeCompany'].map((key) => form.isRequired(key))
  expect(required()).toEqual([false, true])
  form.setValue('tenderer', '0')
  form.setValue('tenderee', '1')
  expect(required()).toEqual([true, false])
})

test('a partner goes with the joint tender or bid', async () => {
  const partners = { tendereeCompany: '城投', tendereeCompanyId: '1', tendererCompany: '路桥', tendererCompanyId: '2' }
  const form = await draftOf(info, { tenderer: '0', tenderee: '0', ...partners })
  const shown = () => ['tendererCompany', 'tendereeCompany'].filter((key) => form.isVisible(key))
  form.setValue('tenderee', '1')
  expect(shown()).toEqual(['tendererCompany'])
  await form.saveData(false)
  expect(await stored(info.api, form.dataForm.value.id)).toMatchObject({
    ...partners,
    tendereeCompany: '',
    tendereeCompanyId: '',
  })
  form.setValue('tenderer', '1')
  expect(shown()).toEqual([])
  form.setValue('tenderer', '0')
  expect([shown(), form.dataForm.value]).toMatchObject([['tendererCompany'], { tendererCompanyId: '2' }])
})

test.for<[Query, string[]]>([
  [{}, ['provinceId', 'qualificationId']],
  [{ province: '高新区', qualification: '特级' }, []],
])('a lead needs its place and its qualification, if only by name: %o', async ([named, lacking]) => {
  const filled = { projectName: '厂房', initDate: '2025-03-01', owner: '水务集团', tenderer: '1', tenderee: '1' }
  const form = await draftOf(info, { ...filled, ...named })
  await form.dataFormValid()
  expect(Object.keys(form.errors.value)).toEqual(lacking)
})

test("a lead's places are those of its area, and bring it along", async () => {
  const form = await draftOf(info, { area: '云州市' })
  const { kind } = form.columns.find(({ key }) => key === 'provinceId')!
  const texts = useTexts(form.columns)
  texts.follow(() => form.dataForm.value, form.at)
  await expect.poll(() => texts.entries(kind).map(({ label }) => label)).toEqual(['云溪区', '临江区'])
  const [place] = texts.entries(kind)
  form.setValue('provinceId', place!.value, { ...place })
  await expect.poll(() => form.dataForm.value.areaId).toBeTruthy()
  form.setValue('areaId', 'another')
  expect(form.dataForm.value.provinceId).toBe('')
})

test("a lead's areas and places come after a lost answer", async () => {
  const at = { query: {} } as At
  client.backend.fault({ match: 'POST /admin/basedatainfodetail/match', times: 1, drop: true })
  await expect(Promise.all([areas({}, at), places({}, at)])).rejects.toThrow()
  expect(await areas({}, at)).not.toEqual([])
})

test('an award stores the scale of another project', async () => {
  const form = await draftOf(award, { projectId: '1', projectScale: '3 栋' })
  await choose(form, 'projectName', { id: '2', projectAbbreviation: '厂房', floorage: 12000, floorageUnit: 0 })
  expect(form.dataForm.value.projectScale).toBe('12000平方米')
})

test("another owner does not inherit the former one's industry", async () => {
  const form = await draftOf(info, { ownerId: '1', owner: '水务集团', insdustryId: '6', insdustryType: '水利' })
  await choose(form, 'owner', { id: '2', name: '卫健投资', ownerKind: '0' })
  expect(form.dataForm.value).toMatchObject({ ownerId: '2', ownerKind: '0', insdustryId: '', insdustryType: '' })
})

test.for([start, result, disclosure])('a draft stays with the project that it was made for: %#', async (bill) => {
  const form = await draftOf(bill, { projectId: '7', projectName: '厂房' })
  expect([form.isReadOnly('projectName'), form.isReadOnly('projectManager')]).toEqual([true, false])
})

test.for<[AnyBill, Query, string, string]>([
  [info, { projectScale: '1.865', projectScaleUnitId: '1' }, 'projectScale', '1.865'],
  [staffing, { constructionArea: '1.865', floorageUnit: '1' }, 'scale', '1.865 米'],
])('a road of 1.865 is not cut to 1.86: %#', async ([bill, record, key, shown]) => {
  const form = await draftOf(bill, record)
  const texts = useTexts(form.columns)
  const column = form.columns.find((one) => one.key === key)!
  const text = () => valueIn(form.dataForm.value, column, form.columns, texts)
  await expect.poll(() => texts.show(column.kind, text())).toBe(shown)
})

test.for<[AnyBill, Query, string, string]>([
  [disclosure, { projectScale: '12000', projectScaleUnit: '1' }, 'argueAddress', '12000米'],
  [disclosure, { projectScale: '3.5万平方米', projectScaleUnit: '0' }, 'argueAddress', '3.5万平方米'],
  [award, { floorage: 12000, floorageUnit: '0', projectScale: '', proState: '2' }, 'remark', '12000平方米'],
  [award, { floorage: null, projectScale: '3 栋', proState: '2' }, 'remark', '3 栋'],
])('the scale is put together for display only: %#', async ([bill, record, typed, shown]) => {
  const form = await draftOf(bill, record)
  const texts = useTexts(form.columns)
  const scale = form.columns.find(({ key }) => key === 'scale')!
  await expect.poll(() => valueIn(form.dataForm.value, scale, form.columns, texts)).toBe(shown)

  form.setValue(typed, '已改')
  await form.saveData(false)
  const saved = await stored(bill.api, form.dataForm.value.id)
  expect(saved).toMatchObject({ ...record, [typed]: '已改' })
  expect(saved).not.toHaveProperty('scale')
})
