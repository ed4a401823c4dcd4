/*
 * Builds the charts that run over the twelve months of a year. `year` gives the common frame and
 * each exported function adds its series, or replaces parts of the frame. Names, lists and series
 * have to keep the same order: the legend takes its hues by position, as the series take theirs
 * from the theme.
 */
import type { EChartsOption } from 'echarts'
import type { Figure } from '@/api/mdb/kanban'
import { bandTooltip, labelSize, legendOf, plot, valueAxis, type Chart } from './chart'

/**
 * Position 0 of a list is January; a list may be missing.
 */
export type Monthly<K extends string> = Partial<Record<K, Figure[]>>

const MONTHS = Array.from({ length: 12 }, (_, month) => `${month + 1}月`)
const UNIT = '单位（万元）'

/**
 * `option` is spread last and only at the top level, so a `yAxis` in it replaces the default one
 * entirely. In the media rules the entry without a query applies when the narrow one does not, and
 * puts the labels back on one line.
 */
function year(names: string[], lists: (Figure[] | undefined)[], isLandscape: boolean, option: EChartsOption): Chart {
  // A second axis takes width from the plot, so labels break earlier: at 355 instead of 325, in
  // landscape at 510 instead of 480.
  const twoAxes = Array.isArray(option.yAxis) && option.yAxis.length > 1
  // One list with entries is enough for the chart not to be empty, even if they are all zero or
  // blank.
  return {
    height: 200,
    empty: !lists.some((list) => list?.length),
    legend: legendOf(names),
    option: {
      grid: plot,
      tooltip: bandTooltip,
      xAxis: { type: 'category', data: MONTHS, axisLabel: { interval: 0, ...labelSize(isLandscape) } },
      yAxis: valueAxis(UNIT, isLandscape),
      // Twelve labels do not fit side by side on a narrow phone
      media: [
        {
          query: { maxWidth: (isLandscape ? 480 : 325) + (twoAxes ? 30 : 0) },
          option: { xAxis: { axisLabel: { formatter: (month: string) => month.replace('月', '\n月') } } },
        },
        { option: { xAxis: { axisLabel: { formatter: '{value}' } } } },
      ],
      ...option,
    },
  }
}

export function yearCollect({ bar1, bar2, line }: Monthly<'bar1' | 'bar2' | 'line'>, isLandscape = false): Chart {
  const names = ['截止上期应收', '本期新增', '应收趋势']
  // The shared stack name puts the new amounts on top of the earlier ones; the line is drawn on
  // its own and not added.
  const stacked = { type: 'bar', stack: 'receivable', barWidth: '36%' } as const
  return year(names, [bar1, bar2, line], isLandscape, {
    series: [
      { ...stacked, name: names[0], data: bar1 },
      { ...stacked, name: names[1], data: bar2 },
      { type: 'line', name: names[2], data: line },
    ],
  })
}

/** The largest, the smallest and the average of the months that have a figure. */
function marksOf(list?: Figure[]): Figure[] {
  // Blank and missing months parse to NaN and drop out, while a zero stays and counts in the
  // average.
  const values = (list ?? []).map((value) => parseFloat(String(value))).filter(Number.isFinite)
  // Without this `reduce` would throw on an empty list. Three blanks keep the row as wide as the
  // table's heads.
  if (!values.length) return ['', '', '']
  const average = values.reduce((sum, value) => sum + value) / values.length
  // `Number` takes off the zeros that `toFixed` adds: 2.00 becomes 2, and 36.666 becomes 36.67.
  return [Math.max(...values), Math.min(...values), Number(average.toFixed(2))]
}

/** The values of the marks stand in the legend: nine labels in the plot would cover one another. */
export function outputValue({ bar1, bar2, bar3 }: Monthly<'bar1' | 'bar2' | 'bar3'>, isLandscape = false): Chart {
  const names = ['形象收入', '监理批量', '工程收款']
  const columns = ['最大值', '最小值', '平均值']
  const lists = [bar1, bar2, bar3]
  // The marks grow with the bars, 8 across on a bar of 4 and 12 on one of 8, so they stand out at
  // the sides.
  const barWidth = isLandscape ? 8 : 4
  const chart = year(names, lists, isLandscape, {
    series: lists.map((data, index) => ({
      type: 'bar',
      name: names[index],
      data,
      barWidth,
      itemStyle: { borderRadius: barWidth },
      markPoint: {
        symbol: 'circle',
        symbolSize: barWidth + 4,
        itemStyle: { borderColor: 'var(--surface)', borderWidth: 1 },
        label: { show: false },
        silent: true,
        data: [
          { type: 'max', name: columns[0] },
          { type: 'min', name: columns[1] },
        ],
      },
      markLine: { symbol: 'none', label: { show: false }, silent: true, data: [{ type: 'average', name: columns[2] }] },
    })),
  })
  // Replaces the plain legend of `year`. The figures follow the order of `columns`, and giving
  // `columns` is what turns the legend into a table.
  return {
    ...chart,
    columns,
    legend: legendOf(names).map((entry, index) => ({ ...entry, figures: marksOf(lists[index]) })),
  }
}

/** With `isNumber` the bars are amounts and the line is a count, which has an axis of its own. */
export function problemEcarts(
  { barValue, lineValue }: Monthly<'barValue' | 'lineValue'>,
  legendName: string[],
  isNumber = false,
  isLandscape = false,
): Chart {
  // Counts are whole, so the steps of the axis are at least 1.
  const counts = { type: 'value', minInterval: 1, axisLabel: labelSize(isLandscape) } as const
  // The line may point to axis 1 only when there are two, so both choices hang on `isNumber`. The
  // second axis ends at the largest count itself, not at a rounded value.
  return year(legendName, [barValue, lineValue], isLandscape, {
    yAxis: isNumber ? [valueAxis('万元', isLandscape), { ...counts, name: '个', min: 0, max: 'dataMax' }] : [counts],
    series: [
      { type: 'bar', name: legendName[0], data: barValue, barWidth: '36%' },
      { type: 'line', name: legendName[1], data: lineValue, symbolSize: 8, yAxisIndex: isNumber ? 1 : 0 },
    ],
  })
}
