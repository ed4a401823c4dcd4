/*
 * Checks the chart builders by what they return, without drawing: when a chart counts as empty,
 * which axes and marks months get, how rankings are sorted, what rings total and what the map
 * shows and tells. Most expectations use `toMatchObject`, which passes over keys that are not
 * named, so a configuration can grow without breaking them.
 */
import { describe, expect, it } from 'vitest'
import { moneySort, ontheProject, projectBar, shortLabel } from './categories'
import { listsOf } from './fromAddress'
import { projectMap, type District } from './map/projectMap'
import { outputValue, problemEcarts, yearCollect } from './monthly'
import { equipmentPie, projectPie, riskPie, riskRadar } from './shares'

/**
 * Values may be numbers or text, as both occur in the figures that the builders take.
 */
const named = (...entries: [string, number | string][]) => entries.map(([name, value]) => ({ name, value }))

// Each row holds a chart without figures and one whose figure is zero or, for the pairs, one that
// has a name alone.
it.each([
  ['receivables', yearCollect({ bar1: [] }), yearCollect({ line: [0] })],
  ['pairs', ontheProject({}), ontheProject({ xName: ['甲'] })],
  ['ranking', moneySort({}), moneySort({ xName: ['甲'], data: [0] })],
  ['ring', riskPie([]), riskPie(named(['甲', 0]))],
  ['radar', riskRadar([]), riskRadar([0])],
])('%s: no figures is empty, a zero is not', (_, without, zero) => {
  expect([without.empty, zero.empty]).toEqual([true, false])
})

describe('months', () => {
  it('gives a count beside amounts its own axis', () => {
    // With the flag the count goes to axis 1, where 2 is not flattened beside 21430; without it
    // both series share axis 0.
    const list = { barValue: [21430], lineValue: [2] }
    expect(problemEcarts(list, ['金额', '数量'], true).option).toMatchObject({
      yAxis: [{ name: '万元' }, { name: '个', max: 'dataMax' }],
      series: [{ data: [21430] }, { data: [2], yAxisIndex: 1 }],
    })
    expect(problemEcarts(list, ['未整改', '新增']).option).toMatchObject({
      yAxis: [{}],
      series: [{}, { yAxisIndex: 0 }],
    })
  })

  it('marks the extremes and the average of the months that have a figure', () => {
    // The blank month is left out and text counts as a number: (9 + 100 + 1) / 3 is 36.67.
    // Negative figures count too, (-4 + 0) / 2 being -2, and the missing third list gives blanks.
    const { legend } = outputValue({ bar1: ['9', '', '100', 1], bar2: [-4, 0] })
    expect(legend?.map(({ figures }) => figures)).toEqual([
      [100, 1, 36.67],
      [0, -4, -2],
      ['', '', ''],
    ])
  })

  it.each([
    [undefined, {}],
    ['{"bar1":[1,', {}],
    ['{"bar1":[1,null],"bar2":7}', { bar1: ['1', ''], bar2: [] }],
  ])('reads %s from an address', (text, lists) => expect(listsOf(text)).toEqual(lists))
})

describe('rankings', () => {
  it.each([
    ['水务集团', '水务集团'],
    ['市政分公司', '市政分公...'],
  ])('labels %s as %s', (name, label) => expect(shortLabel(name)).toBe(label))

  it('sorts regions as numbers from the bottom up, equal ones as they came', () => {
    // "5" and 5 are equal as numbers, so the stable sort keeps 甲 before 丙; as text "10" would come
    // first.
    const list = named(['甲', '5'], ['乙', '10'], ['丙', 5])
    expect(projectBar(list, '项目数量').option).toMatchObject({
      xAxis: { name: '' },
      yAxis: { data: ['甲', '丙', '乙'] },
    })
    expect(projectBar(list, '项目金额').option).toMatchObject({ xAxis: { name: '万元' } })
    // The list handed in must keep its own order, since others may still use it.
    expect(list[1].name).toBe('乙')
  })
})

describe('rings', () => {
  // Whole totals are expected with a comma, the broken one without, and text that is no number
  // adds nothing.
  it.each([
    [['3', '12', '1000'], '1,015'],
    [[1000.1, 0.2], '1000.3'],
    [['', 'x'], '0'],
  ])('totals %j as %s', (values, total) =>
    expect(riskPie(values.map((value) => ({ name: '风险', value }))).ring?.total).toBe(total),
  )

  // 1 of 4 is 25%. Where the total is zero, 0% has to appear and not the NaN of 0 / 0.
  it.each([
    [projectPie(named(['甲', '1'], ['乙', 3])), ['25%', '75%']],
    [equipmentPie(named(['甲', 0], ['乙', 0])), ['0%', '0%']],
    [riskPie(named(['甲', 1], ['甲', 2])), [2, 2]],
  ])('writes its figures beside the names (%#)', ({ legend }, figures) =>
    expect(legend?.flatMap((entry) => entry.figures)).toEqual(figures),
  )

  it.each([projectPie, riskPie])('gives no two slices the same hue (%#)', (pie) => {
    // Thirty slices go well beyond the nine entries of `HUES`, so a palette that merely repeats
    // would fail here.
    const { legend } = pie(Array.from({ length: 30 }, (_, value) => ({ name: `主体${value}`, value })))
    expect(new Set(legend?.map(({ hue }) => hue)).size).toBe(30)
  })
})

describe('map', () => {
  // The last entry has no centre and so is no province. The one before it carries markup in its
  // name, to see it escaped in the tooltip.
  const districts: District[] = [
    { name: '内蒙古自治区', center: [111, 40], adcode: 150000 },
    { name: '浙江省', center: [120, 30], adcode: 330000 },
    { name: '上海市', center: [121, 31], adcode: 310000 },
    { name: '西藏自治区', center: [91, 29], adcode: 540000 },
    { name: '<img src=x>', center: [100, 30], adcode: 1 },
    { name: '', adcode: '100000_JD' },
  ]

  it('puts points on exactly named provinces, large ones on the largest, and no other name next to a point', () => {
    // 西藏 is not the full name, so its 99 marks nothing and the region only gets a label. Of the
    // two entries for 浙江省 the first counts, which leaves 10 as the largest: two points of size 15,
    // and 9 gets size 8. 上海市 lies one degree from 浙江省 both ways and goes without a label.
    const list = named(['内蒙古自治区', '10'], ['西藏', 99], ['浙江省', 10], ['浙江省', 50], ['<img src=x>', 9])
    expect(projectMap(districts, list, '项目数量').option.series).toMatchObject([
      { data: [{ value: [111, 40, 10], symbolSize: 15 }, { value: [120, 30, 10], symbolSize: 15 }, { symbolSize: 8 }] },
      { data: [{ name: '西藏自治区' }] },
    ])
  })

  it.each([
    ['浙江省', '浙江省:<br>项目数量:7'],
    ['西藏自治区', '西藏自治区:<br>项目数量:0'],
    ['<img src=x>', '&#60;img src=x&#62;:<br>项目数量:0'],
    ['南海诸岛', ''],
  ])('tells of %s', (name, text) => {
    // The library's type allows several forms of tooltip, so the cast picks the one with a
    // formatter function.
    const { formatter } = projectMap(districts, named(['浙江省', 7]), '项目数量').option.tooltip as {
      formatter(item: object): string
    }
    // A district without an entry tells 0, whereas a name that is not among the districts gives an
    // empty text.
    expect(formatter({ name })).toBe(text)
  })
})
