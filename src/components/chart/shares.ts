/*
 * Builds ring, rose and radar charts from plain figures. The pies go through `ring`, which derives
 * legend and series from the same list by index, so a slice and its legend line share hue and
 * letter. Callers pass in what differs: the shape, the hues and a function that words the legend
 * figure, a percentage in `shares` and the given value in `riskPie`. The radar is built apart and
 * relies on the order of its input.
 */
import type { PieSeriesOption } from 'echarts'
import type { Figure, NameValue } from '@/api/mdb/kanban'
import { HUES, hueAt, inkOn, type Chart } from './chart'

/**
 * Missing or unreadable values count as 0, so one bad slice cannot turn the sum into NaN.
 */
const numberOf = ({ value }: NameValue): number => Number(value) || 0
const totalOf = (list: NameValue[]): number => list.reduce((sum, slice) => sum + numberOf(slice), 0)

/** A slice and its line in the legend bear a letter, for whoever cannot tell hues apart; a number would read as a value. */
const letterAt = (index: number): string => String.fromCharCode(65 + (index % 26)).repeat(1 + Math.floor(index / 26))

function ring(list: NameValue[], shape: PieSeriesOption, figureOf: (slice: NameValue) => Figure, hues = HUES): Chart {
  // A lone slice needs no letter. In a rose of 100 and 30 the limit below is 40, so the letter of
  // 30 goes outside.
  const lettered = list.length > 1
  // A short petal of a rose cannot hold its letter
  const least = shape.roseType ? 0.4 * Math.max(...list.map(numberOf)) : 0
  // In the series `shape` is spread last, so it wins over the defaults, and a nested object in it
  // replaces the default one whole.
  return {
    height: 144,
    empty: !list.length,
    ring: {},
    legend: list.map((slice, index) => ({
      name: slice.name,
      hue: hueAt(index, hues),
      letter: lettered ? letterAt(index) : undefined,
      figures: [figureOf(slice)],
    })),
    option: {
      // The library escapes what it fills into a template
      tooltip: { formatter: '{b} : {c} ({d}%)', extraCssText: 'white-space: normal' },
      series: [
        {
          type: 'pie',
          label: { show: lettered, formatter: ({ dataIndex }) => letterAt(dataIndex), fontSize: 10, fontWeight: 600 },
          labelLine: { length: -16, length2: 0 },
          minShowLabelAngle: 14,
          stillShowZeroSum: false,
          itemStyle: { borderColor: 'var(--surface)', borderWidth: 1.5 },
          data: list.map((slice, index) => ({
            name: slice.name,
            value: numberOf(slice),
            itemStyle: { color: hueAt(index, hues) },
            label:
              numberOf(slice) < least
                ? { position: 'outside', color: 'var(--ink-2)', distanceToLabelLine: 1, overflow: 'none' }
                : { position: 'inside', color: inkOn(hueAt(index, hues)) },
          })),
          ...shape,
        },
      ],
    },
  }
}

export function shares(list: NameValue[], shape: PieSeriesOption, hues = HUES): Chart {
  const total = totalOf(list)
  // Going back through Number drops a trailing zero: 1 of 4 gives 25%, 1 of 3 gives 33.3%. Shares
  // are rounded one by one, so three equal ones add up to 99.9. A total of 0 gives 0% instead of
  // NaN.
  return ring(list, shape, (slice) => `${total ? Number(((numberOf(slice) / total) * 100).toFixed(1)) : 0}%`, hues)
}

export const projectPie = (list: NameValue[]): Chart => shares(list, { roseType: 'radius', radius: ['34%', '93%'] })
export const equipmentPie = (list: NameValue[]): Chart => shares(list, { radius: ['56%', '92%'] })

/** Risks come gravest first, so their hues run from warm to cool. */
const RISK_HUES = [4, 2, 1, 0, 3].map((index) => hueAt(index)).concat(HUES.slice(5))

export function riskPie(list: NameValue[]): Chart {
  const name = '风险总数'
  // Fifteen digits cut off the binary remainder of a sum: 0.1 + 0.2 shows as 0.3, not
  // 0.30000000000000004.
  const total = Number(totalOf(list).toPrecision(15))
  const values = new Map(list.map((slice) => [slice.name, slice.value]))
  return {
    ...ring(list, { name, radius: ['63%', '94%'] }, (slice) => values.get(slice.name) ?? '', RISK_HUES),
    ring: { name, total: Number.isInteger(total) ? total.toLocaleString('en') : String(total) },
  }
}

const RISKS = ['劳务纠纷风险', '进度风险', '成本风险', '成本确认风险', '过程结算风险', '应收风险', '逾期应收风险']

/**
 * Figures are matched to `RISKS` by position, so the list must come in that order.
 */
export function riskRadar(list: Figure[]): Chart {
  const line = { lineStyle: { color: 'var(--line)' } }
  return {
    height: 230,
    empty: !list.length,
    option: {
      tooltip: {},
      radar: {
        indicator: RISKS.map((name) => ({ name, min: 0, max: 100 })),
        radius: '64%',
        center: ['50%', '52%'],
        axisNameGap: 8,
        axisName: {
          color: 'var(--ink-2)',
          fontSize: 13,
          lineHeight: 16,
          // Breaks after four characters: 成本确认风险 takes two lines, while 进度风险 loses its trailing
          // break to `trim`.
          formatter: (name = '') => name.replace(/^(.{4})/, '$1\n').trim(),
        },
        axisLine: line,
        splitLine: line,
        splitArea: { areaStyle: { color: ['var(--well)'] } },
      },
      series: [
        {
          type: 'radar',
          symbolSize: 5,
          areaStyle: { opacity: 0.35 },
          data: [{ name: '风险分析', value: list.map(Number) }],
        },
      ],
    },
  }
}
