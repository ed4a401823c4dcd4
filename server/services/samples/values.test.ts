// @vitest-environment node
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { amount, code, date, lines, own, project, supplier } from '../../../src/bill/kinds'
import { sum } from '../../core/amounts'
import { isRecord, rowsOf } from '../../core/http'
import type { Scene } from './scene'
import { fill } from './values'

/**
 * A fixed moment, so that the days reckoned from it do not depend on when the test runs.
 */
const created = dayjs('2025-11-18 10:00')
/**
 * The amount of 1 is far from what the goods below add up to, so the first test can only pass if
 * `fill` replaces it with the total of the lines.
 */
const scene: Scene = {
  key: '/material/PmMiMrInStock 3',
  document: '材料入库',
  project: { id: '11', mainId: '10', projectAbbreviation: '滨江三院迁建工程' },
  supplier: { id: '31', name: '江州鑫源钢铁贸易有限公司', creditCode: '91330100MA2KXY5T3H' },
  contract: {
    id: '21',
    rateTax: '13',
    money: '500000.00',
    details: [
      { material: '热轧带肋钢筋', spec: 'HRB400E', unit: '吨', number: '120', price: '3842' },
      { material: '热轧光圆钢筋', spec: 'HPB300', unit: '吨', number: '40', price: '3905.5' },
    ],
  },
  person: {},
  people: [{ name: '石磊' }, { name: '杜梅' }, { name: '龙飞' }],
  author: { user: '周敏', dpt: '', pos: '', ognFullName: '' } as Scene['author'],
  created,
  day: created,
  amount: 1,
}

it('tells one story in all fields of a document', () => {
  // `fill` writes the running day and the sum into the scene that it gets, so each test hands over
  // a copy.
  const row = fill(
    {
      projectName: project('项目名称'),
      supplierName: supplier('供方单位', { creditCode: 'creditCode' }),
      startDate: date('计划开始日期'),
      endDate: date('计划结束日期'),
      money: amount('入库金额'),
      net: amount('不含税金额'),
      tax: amount('税额'),
      details: lines('明细', {
        material: '物资名称',
        number: '数量',
        price: amount('含税单价'),
        sum: amount('含税金额'),
      }),
    },
    { ...scene },
  )
  // No column asks for the two project ids; they come with `projectName`. The credit code is
  // copied from the picked supplier.
  expect(row).toMatchObject({ projectId: '11', parentProjectId: '10', creditCode: '91330100MA2KXY5T3H' })
  // Both are written as YYYY-MM-DD, so comparing the texts compares the days.
  expect(String(row.endDate) > String(row.startDate)).toBe(true)
  expect(Number(row.net) + Number(row.tax)).toBeCloseTo(Number(row.money), 2)

  const details = Array.isArray(row.details) ? row.details.filter(isRecord) : []
  expect(details.map(({ material }) => material)).toEqual(['热轧带肋钢筋', '热轧光圆钢筋'])
  for (const { number, price, sum } of details) expect(Number(sum)).toBeCloseTo(Number(number) * Number(price), 2)
  expect(details.reduce((total, { sum }) => total + Number(sum), 0)).toBeCloseTo(Number(row.money), 2)
})

it("takes lines from an area's rows or makes them up, where they are not about goods", () => {
  // The loader of `chart` rejects, so nothing here may depend on loading it.
  const row = fill(
    {
      chart: own('图表', () => Promise.reject(new Error('never loaded'))),
      sex: code('性别', 'hr_gender', 'sexName'),
      money: amount('报销金额'),
      people: lines('人员', { name: '姓名' }),
      costs: lines('费用', { item: '费用名称', money: amount('金额') }),
    },
    { ...scene, amount: 900, lines: { costs: [{ item: '住宿' }, { item: '车票' }] } },
  )
  expect(row).not.toHaveProperty('chart')
  // The name has to be the label of the very code that was drawn: 0 gives the first, 1 the second.
  expect(row.sexName).toBe(['男', '女'][Number(row.sex)])
  const names = rowsOf(row.people).map(({ name }) => name)
  // Asks for at least two people and for no name twice.
  expect(new Set(names).size).toBe(Math.max(2, names.length))
  expect(rowsOf(row.costs).map(({ item }) => item)).toEqual(expect.arrayContaining(['住宿', '车票']))
  // Two given rows make two lines, which share 900 as 600 and 300, so lines and header agree.
  expect([sum(rowsOf(row.costs), 'money').toNumber(), Number(row.money)]).toEqual([900, 900])
})
