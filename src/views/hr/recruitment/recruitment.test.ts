import { afterEach, beforeAll, expect, it } from 'vitest'
import { post, put } from '@/api/client'
import type { Talent } from '@/api/hr/recruitment'
import { columnsIn } from '@/bill/columns'
import { closeForms, openForm, signIn } from '@/bill/testForm'
import { getCurrPsmInfo } from '@/store/who'
import { useClient } from '../../../../tests/client'
import { ageOf, readResume } from '../HrPlanRecruitDetail/resume'
import demand from '../HrRecruit/bill'
import { careerOf } from '../HrTalentsHighSeas/career'
import { defaultFilter, noFilter } from './filter'
import { board, pool, type Market } from './markets'
import { locationFormatter, salaryOf } from './texts'
import { useMarket } from './useMarket'

const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

const asked = (): unknown => JSON.parse(client.sent.at(-1)!.body!)

it('keeps an area for the next page, and for nothing else', async () => {
  const { list, narrow, sortGetData } = useMarket(pool)
  await narrow({ ...noFilter(), nativePlaceSecondIndex: '16', age: ['30,35', '36,45'] })
  list.state.value = 'more'
  await list.more()
  const ageList = [
    { startValue: '30', endValue: '35' },
    { startValue: '36', endValue: '45' },
  ]
  expect(asked()).toMatchObject({ current: 2, size: 20, destinationAreaIdLike: '16', ageList })
  await sortGetData(1)
  expect(asked()).toMatchObject({ current: 1, destinationAreaIdLike: '', ageList, orderByParam: 1 })
})

it.each<[string, Market, object]>([
  ['board', board, { deliverData: 1, desiredPosition: '', orderByParam: 0 }],
  ['pool', pool, { inviteData: 1, desiredPosition: '安全', orderByParam: 1 }],
])('the third view of the %s, and a second tap on it', async (_, market, query) => {
  const { narrow, sortGetData, showView } = useMarket(market)
  await narrow({ ...noFilter(), sign: 1, desiredPosition: '安全' })
  await sortGetData(1)
  await showView(2)
  expect(asked()).toMatchObject({ ...query, sign: '', dataType: '' })
  await showView(2)
  expect(asked()).toMatchObject({ sign: 0, [Object.keys(query)[0]!]: '' })
})

it('drops an answer that another view has overtaken', async () => {
  const { list, getDataList, showView } = useMarket(board)
  client.backend.fault({ match: 'POST /hr/HrPlanRecruit/getRecruitmentList', delay: 200, times: 1 })
  await Promise.all([getDataList(), showView(1)])
  expect(list.empty.value).toBe(true)
})

it.each([
  [-3, new Date(2025, 4, 31), '2025-03-03', '2025-05-31'],
  [3, new Date(2025, 10, 30), '2025-11-30', '2026-03-02'],
])('dates that reach %i months roll over', (months, today, issueDateStart, issueDateEnd) => {
  expect(defaultFilter(months, today)).toMatchObject({ issueDateStart, issueDateEnd })
})

it('reads salaries and regions', () => {
  const bands = [{ value: '1', label: '5千-8千', description: '5000,8000' }]
  expect([800, '8500', ['5000,8000', '1,2'], null].map((one) => salaryOf(one, bands))).toEqual([
    '0.8K',
    '8.5K',
    '5千-8千',
    '',
  ])
  expect(locationFormatter('/浙江/杭州,/江苏/南京')).toEqual(['浙江.杭州', '江苏.南京'])
})

it.each([
  ['7', '7', '文体中心'],
  ['7', '8', '*********'],
  [undefined, undefined, '*********'],
])('a project of organisation %s, read from %s', (createOgnId, reader, title) => {
  const project = { projectName: '文体中心', startDate: '2021-03-01', endDate: null, posName: '安全员' }
  const talent = { createOgnId, sysMyProjectresumeList: [project] } as unknown as Talent
  expect(careerOf(talent, reader, { degrees: [], units: [] }).项目履历).toMatchObject([{ title, period: '2021/03-' }])
})

it.each([
  ['1990-11-19', 35],
  ['1990-11-20', 34],
  [null, ''],
])('who was born on %s is %s', (birthdate, age) => expect(ageOf(birthdate, '2025-11-19')).toBe(age))

it('begins a first résumé even when the personnel files do not answer', async () => {
  client.backend.fault({ match: 'GET /admin/SysMyInform/getMyInformLogin', msg: '没有档案', times: 1 })
  expect(await readResume('edit')).toMatchObject({ id: '', userName: '林远航', age: '' })
})

it('never turns the own résumé into a delivered one', async () => {
  const { id } = await post<{ id: string }>('/hr/HrResumeContent', { userId: getCurrPsmInfo()?.userId, dataType: 0 })
  await put('/hr/HrResumeContent', { id, createTime: '2020-01-01 08:00:00' })
  const createTime = expect.not.stringContaining('2020')
  expect(await readResume('add', '42')).toMatchObject({ id: '', dataType: 1, mainId: '42', createTime })
  expect(await readResume('edit', '42')).toMatchObject({ id, dataType: 0, mainId: '' })
  expect(await readResume('view', '42')).toBeUndefined()
})

it('a demand takes further posts, and one that follows a template keeps its name', async () => {
  const key = 'hrRecruitDetailList'
  const values = { billStateId: '0', [key]: [{ pos: '施工员', posTemplateId: 7 }, { pos: '资料员' }] }
  const { id } = await post<{ id: string }>(demand.api, values)
  const form = await openForm(demand, demand.api, { operateType: 'edit', id })
  await form.addLines(key)
  const [pos] = columnsIn(form.columns.find((column) => column.key === key)!.kind)
  expect(form.linesOf(key).map((line) => form.isTyped(key, pos!, line))).toEqual([false, true, true])
})
