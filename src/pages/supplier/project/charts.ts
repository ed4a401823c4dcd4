/*
 * Turns the figures of the supplier's board into charts: shares as pie or ring, rankings as lying
 * bars, and months as bars and lines together. The monthly chart goes through a shape of its own,
 * Fold, which can be built from the server's months or read back from a page address. Both ways
 * end in the same drawing function. Colours are filled up from the app's hues, and the legends of
 * rankings and months get the same list as their chart, so that the two agree.
 */
import type { Figure, NameValue } from '@/api/mdb/kanban'
import type { Month, Ranked } from '@/api/supplier/board'
import { lying, twoBars } from '@/components/chart/categories'
import { bandTooltip, HUES, labelSize, legendOf, plot, type Chart } from '@/components/chart/chart'
import { parsed, textsOf } from '@/components/chart/fromAddress'
import { shares } from '@/components/chart/shares'

/** Past the end of its own colours a chart goes on with those of the app. */
const beforeOurs = (...colours: string[]): string[] => [...colours, ...HUES.slice(colours.length)]
/**
 * Slices one to five take these colours, and the sixth takes the sixth of the app's hues, not the
 * first.
 */
const pieHues = beforeOurs('#FDB36A', '#FD866A', '#9E87FF', '#FDD56A', '#73ACFF')
const ringHues = beforeOurs('#58D5FF', '#9E87FF', '#FD866A', '#FDB36A', '#FDD56A', '#73ACFF', '#73DDFF')
const rankingHues = beforeOurs('#5A9CFF', '#56DF64')
/**
 * Four colours for the five monthly series: the fifth gets its colour when fold fills the list up
 * from the app's hues.
 */
const foldColours = ['#5A9CFF', '#FDD56A', '#3DD5CB', '#56DF64']
/** where the address names none */
const usualFoldColours = ['#73DDFF', '#73ACFF', '#FDD56A', '#FDB36A', '#FD866A', '#9E87FF', '#58D5FF']

export const pie = (list: NameValue[]): Chart => shares(list, { radius: '92%' }, pieHues)
export const ring = (list: NameValue[]): Chart => shares(list, { radius: ['56%', '92%'] }, ringHues)

/**
 * Ten characters stay whole; a name of eleven is cut to its first four and three dots.
 */
const shortened = (name: string): string => (name.length > 10 ? `${name.slice(0, 4)}...` : name)

/** The first stands on top. */
export function ranking(list: Ranked[], amountName: string, barWidth: number): Chart {
  const names = ['项目数量', amountName]
  // Lying bars are counted from the bottom, hence the reversal. It works on a copy, because
  // reverse would turn round the caller's own list.
  const rows = [...list].reverse()
  // Both rows of figures and the names below come from the reversed list, so that each bar stays
  // with its name.
  const bars = { bar1: rows.map(({ number }) => number), bar2: rows.map(({ amount }) => amount) }
  const chart = lying({
    names: rows.map(({ name }) => name),
    unit: '',
    row: 34,
    label: shortened,
    scale: { boundaryGap: [0, '1%'] },
    series: twoBars(bars, names, barWidth),
  })
  return { ...chart, option: { ...chart.option, color: rankingHues }, legend: legendOf(names, rankingHues) }
}

/** Bars and lines over months, as the page of this chart gets them in its address. */
export interface Fold {
  /**
   * The months; entry n of every series' `data` belongs to month n.
   */
  makeDate: string[]
  opinionData: { name: string; type: 'bar' | 'line'; data: Figure[] }[]
  colorList: string[]
}

/**
 * The name shown, the way it is drawn, and the field of a month that supplies the figures. `as
 * const` keeps the field names literal, so that `month[key]` can be typed.
 */
const monthly = [
  ['在施合同数量', 'bar', 'inContractNum'],
  ['结算合同数量', 'bar', 'settleContractNum'],
  ['新签合同数量', 'bar', 'newContractNum'],
  ['各月分包预结分供对账金额', 'line', 'amountAccount'],
  ['实际收款金额', 'line', 'amountPaid'],
] as const

export const foldOf = (months: Month[]): Fold => ({
  makeDate: months.map(({ makeDate }) => makeDate),
  opinionData: monthly.map(([name, type, key]) => ({ name, type, data: months.map((month) => month[key]) })),
  colorList: foldColours,
})

/**
 * Takes "#5A9CFF" but neither "#fff" nor a colour by name.
 */
const HEX = /^#[\da-f]{6}$/i

export function foldIn(address?: string): Fold {
  // Spreading null or undefined gives an empty object, so an address without content ends in an
  // empty chart.
  const { makeDate, opinionData, colorList }: Record<string, unknown> = { ...(parsed(address) as object) }
  // An entry may be null, too; it becomes a bar series without a name. Any type other than "line"
  // also counts as a bar. Colours that are no list give way to the usual ones, while a list stays
  // in force even if none of its entries passes.
  const series: (Record<string, unknown> | null)[] = Array.isArray(opinionData) ? opinionData : []
  return {
    makeDate: textsOf(makeDate),
    opinionData: series.map((one) => ({
      name: String(one?.name ?? ''),
      type: one?.type === 'line' ? 'line' : 'bar',
      data: textsOf(one?.data),
    })),
    colorList: Array.isArray(colorList) ? textsOf(colorList).filter((one) => HEX.test(one)) : usualFoldColours,
  }
}

/**
 * Percent of the month axis. Both zooms share it, so that the slider and the gesture start from
 * the same window.
 */
const laterHalf = { start: 50, end: 100 }
/**
 * Only a missing value becomes "- 元"; a zero is shown as "0 元".
 */
const inYuan = { valueFormatter: (value: unknown) => `${String(value ?? '-')} 元` }

/** The counts have an axis of their own: beside amounts in yuan no bar could be seen. */
export function fold({ makeDate, opinionData, colorList }: Fold, isLandscape = false): Chart {
  // Filled up before use, since an address may bring fewer colours than series. The bars choose
  // the second axis, which counts in whole steps; the lines name none and so stay on the first, in
  // yuan.
  const color = beforeOurs(...colorList)
  const names = opinionData.map(({ name }) => name)
  return {
    height: 260,
    empty: !makeDate.length,
    legend: legendOf(names, color),
    option: {
      color,
      grid: { ...plot, bottom: 40 },
      tooltip: bandTooltip,
      dataZoom: [
        { type: 'inside', ...laterHalf },
        { type: 'slider', ...laterHalf, height: 24, bottom: 8, showDetail: false, brushSelect: false },
      ],
      xAxis: { type: 'category', data: makeDate, axisLabel: labelSize(isLandscape) },
      yAxis: [
        { type: 'value', name: '元' },
        { type: 'value', name: '个', minInterval: 1 },
      ],
      series: opinionData.map(({ name, type, data }) =>
        type === 'bar' ? { name, type, data, barMaxWidth: 10, yAxisIndex: 1 } : { name, type, data, tooltip: inYuan },
      ),
    },
  }
}
