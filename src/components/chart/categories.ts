/*
 * Turns figures per name into ready configurations of bar charts; nothing is drawn here. Names and
 * figures travel as parallel arrays in which the same index belongs together, and `ranked` splits
 * a list of pairs into them. `twoBars` and `oneBar` make the series, while `lying` puts the frame
 * around lying bars and `ontheProject` has an upright one of its own.
 */
import type { EChartsOption } from 'echarts'
import type { Figure, NameValue } from '@/api/mdb/kanban'
import { bandTooltip, hueAt, labelSize, legendOf, plot, valueAxis, type Chart } from './chart'

export interface Pairs {
  xName?: string[]
  bar1?: Figure[]
  bar2?: Figure[]
}
export interface Ranked {
  xName?: string[]
  data?: Figure[]
}

/**
 * Four characters stay as they are; from the fifth on the rest gives way to three dots.
 */
export const shortLabel = (name: string): string => (name.length > 4 ? `${name.slice(0, 4)}...` : name)

export const ranked = (list: NameValue[]): Ranked => ({
  xName: list.map(({ name }) => name),
  data: list.map(({ value }) => value),
})

/**
 * A missing list still yields its series, without data, so that the second name and its colour
 * stay with the second list.
 */
export const twoBars = ({ bar1, bar2 }: Pairs, names: string[], barWidth: number) =>
  [bar1, bar2].map((data, index) => ({
    type: 'bar' as const,
    name: names[index],
    data,
    barWidth,
    itemStyle: { borderRadius: 2 },
  }))

/** More labels than this do not fit side by side. */
const UPRIGHT = 4

/**
 * Names decide whether the chart is empty: figures without `xName` count as nothing.
 */
export function ontheProject(list: Pairs, legendName = ['收入', '支出'], isLandscape = false): Chart {
  const names = list.xName ?? []
  // Labels turn by 40 degrees from the fifth name on, in landscape from the ninth. From the
  // eleventh the library may also leave some out, and the bars shrink from 8 to 5.
  const isRotate = names.length > (isLandscape ? 2 : 1) * UPRIGHT
  return {
    height: 230,
    empty: !names.length,
    legend: legendOf(legendName),
    option: {
      grid: plot,
      tooltip: bandTooltip,
      xAxis: {
        type: 'category',
        data: names,
        axisLabel: {
          formatter: shortLabel,
          rotate: isRotate ? 40 : 0,
          interval: names.length > 10 ? 'auto' : 0,
          ...labelSize(isLandscape),
        },
      },
      yAxis: valueAxis('单位（万元）', isLandscape),
      series: twoBars(list, legendName, names.length > 10 ? 5 : 8),
    },
  }
}

interface Lying {
  names?: string[]
  unit: string
  series: EChartsOption['series']
  /** height of a category */
  row?: number
  /**
   * Writes a name on the axis; without it names are cut by `shortLabel`.
   */
  label?: (name: string) => string
  /**
   * Spread last into the value axis, so what it names wins over the defaults there.
   */
  scale?: { position?: 'top'; minInterval?: number; boundaryGap?: [number, string] }
}

/** Lying bars, the first at the bottom. The chart grows with its categories, so that none loses its label. */
export function lying({ names, unit, series, row = 26, label = shortLabel, scale }: Lying): Chart {
  // Five categories of 26 make 5 * 26 + 36 = 166; without names the height is 36 and the chart is
  // empty.
  return {
    height: (names?.length ?? 0) * row + 36,
    empty: !names?.length,
    option: {
      // Room for the value at the end of the longest bar, where the unit does not make it
      grid: { ...plot, right: unit ? 8 : 28 },
      tooltip: bandTooltip,
      xAxis: { type: 'value', name: unit, nameGap: 12, splitNumber: 2, axisLabel: { hideOverlap: true }, ...scale },
      yAxis: { type: 'category', data: names, axisLabel: { interval: 0, formatter: label } },
      series,
    },
  }
}

const oneBar = (data: Figure[] | undefined, barWidth: number, color: string) => ({
  type: 'bar' as const,
  data,
  barWidth,
  itemStyle: { color, borderRadius: 2 },
  label: { show: true, position: 'right' as const, color: 'var(--ink)', fontSize: 11 },
})

/**
 * `lying` sets no legend, so it is added here. The row grows from 26 to 32 because two bars of 6
 * share a category.
 */
export const doubleEchart = (list: Pairs, legendName: string[]): Chart => ({
  ...lying({ names: list.xName, unit: '万元', row: 32, series: twoBars(list, legendName, 6) }),
  legend: legendOf(legendName),
})

/**
 * Keeps the order it is given, so the first name lies at the bottom. The gap lengthens the upper
 * end of the axis by 1%.
 */
export const moneySort = ({ xName, data }: Ranked, colorBar = hueAt(0)): Chart =>
  lying({ names: xName, unit: '万元', scale: { boundaryGap: [0, '1%'] }, series: [oneBar(data, 8, colorBar)] })

/**
 * Titles whose figures are amounts. Any other title leaves the unit empty, which makes `lying`
 * keep 28 instead of 8 free at the right.
 */
const AMOUNTS = ['项目应收', '项目产值', '项目金额']

/** Regions by their figure, the largest on top. */
export function projectBar(mapList: NameValue[], tabsTitle: string): Chart {
  // Ascending, because the first category lies at the bottom. The copy keeps the caller's list in
  // its order, and `Number` puts "5" before "10", which text would not.
  const { xName, data } = ranked([...mapList].sort((a, b) => Number(a.value) - Number(b.value)))
  return lying({
    names: xName,
    unit: AMOUNTS.includes(tabsTitle) ? '万元' : '',
    // Regions keep their full names.
    label: (name) => name,
    scale: { position: 'top', minInterval: 1 },
    series: [{ ...oneBar(data, 10, hueAt(0)), name: tabsTitle }],
  })
}
