/*
 * Turns feeds into the sections of the boards. The tabbed cards make a pane per entry and hand its
 * value, which may be undefined, to a function that returns blocks; strip does the same for a
 * single pane without a name. Cards made by withPage also open a page that receives their figures
 * in its query. Figures are reshaped on the feed itself, so the chart and that page get the same
 * shape.
 */
import type { MonthEntry, MonthlyLists, NamedLists, NameValue } from '@/api/mdb/kanban'
import { pane, type Block, type Feed, type Section } from '@/components/board/board'
import { moneySort, ontheProject, projectBar, type Pairs, type Ranked } from '@/components/chart/categories'
import type { Chart } from '@/components/chart/chart'
import { outputValue, problemEcarts, yearCollect } from '@/components/chart/monthly'
import type { PageQuery } from '@/platform/address'
import { openPage } from '@/platform/pages'
import type { Tiles } from './tiles'

/** Feeds by the names of their tabs. */
type Tabs<T> = Record<string, Feed<T>>

/**
 * Panes follow the order of the entries, and the key of an entry becomes the name of its pane.
 */
const tabbed = <T>(
  tabs: Tabs<T>,
  blocks: (value: T | undefined, name: string) => Block[],
  title?: string,
): Section => ({
  title,
  panes: Object.entries(tabs).map(([name, feed]) => pane(feed, (value) => blocks(value, name), name)),
})

/**
 * T is inferred from the feed alone, so tiles that do not fit its records are a type error.
 */
export const strip = <T>(feed: Feed<T>, tiles: Tiles<NoInfer<T>>): Section => ({
  panes: [pane(feed, (record) => [{ tiles: tiles(record) }])],
})

export const datastatistical = <T>(title: string, feed: Feed<T>, tiles: Tiles<NoInfer<T>>): Section => ({
  title,
  ...strip(feed, tiles),
})

/** One chart, or one under each tab. */
export const charts = <T>(tabs: Tabs<T>, draw: (figures: T) => Chart, title?: string): Section =>
  tabbed(tabs, (figures) => (figures === undefined ? [] : [{ chart: draw(figures) }]), title)

/**
 * The title serves twice, as the heading of the card and as the name of its one tab.
 */
export const chartCard = <T>(title: string, feed: Feed<T>, draw: (figures: T) => Chart): Section =>
  charts({ [title]: feed }, draw, title)

export const problem = (tabs: Tabs<NameValue[]>): Section => tabbed(tabs, (rows = []) => [{ rows }])

/**
 * Without rows the map block stays and the chart is left out. The ranking heading appears when
 * there is exactly one tab.
 */
export const maporbar = (tabs: Tabs<NameValue[]>): Section =>
  tabbed(
    tabs,
    (mapList = [], tabsTitle) => [
      { mapList, tabsTitle },
      ...(Object.keys(tabs).length === 1 ? [{ heading: '在施项目数量排行' }] : []),
      ...(mapList.length ? [{ chart: projectBar(mapList, tabsTitle) }] : []),
    ],
    '项目地图',
  )

/** A card whose chart also has a page of its own. */
const withPage = <T>(
  page: string,
  title: string,
  feed: Feed<T>,
  draw: (figures: T) => Chart,
  query?: PageQuery,
): Section => ({
  ...chartCard(title, feed, draw),
  // The feed is read when the page is opened, not when the card is built; without a value the page
  // gets "{}".
  more: () => openPage(`/views/DataBoard/components/${page}`, { list: JSON.stringify(feed.value() ?? {}), ...query }),
})

/**
 * list3 becomes a third bar here but the line in yearcollectBox, so the two mappings cannot be
 * swapped.
 */
export const outputvalueBox = (feed: Feed<MonthlyLists>): Section =>
  withPage(
    'outputValue',
    '产值现金流分析',
    feed.map(({ list1, list2, list3 }) => ({ bar1: list1, bar2: list2, bar3: list3 })),
    outputValue,
  )

export const yearcollectBox = (feed: Feed<MonthlyLists>): Section =>
  withPage(
    'yearCollect',
    '年度应收账款分析',
    feed.map(({ list1, list2, list3 }) => ({ bar1: list1, bar2: list2, line: list3 })),
    yearCollect,
  )

export const problemecartsBox = (
  title: string,
  feed: Feed<MonthEntry[]>,
  legendName: string[],
  isNumber = false,
): Section =>
  withPage(
    'problemEcarts',
    title,
    feed.map((months) => ({
      barValue: months.map(({ barValue }) => barValue),
      lineValue: months.map(({ lineValue }) => lineValue),
    })),
    (list) => problemEcarts(list, legendName, isNumber),
    { title, legendName: JSON.stringify(legendName), isNumber },
  )

export const projectYear = (feed: Feed<Pairs>): Section =>
  withPage('ontheProject', '项目开累逐月收支分析', feed, ontheProject)

export const topSort = (list: Feed<Ranked>, list2: Feed<Ranked>, list3: Feed<Ranked>): Section =>
  charts({ 合同金额: list, 结算金额: list2, 应付金额: list3 }, moneySort, '项目支出TOP15排名')

/**
 * list1 supplies the names and the other lists the figures; rankedOf makes no use of a third list.
 */
export const pairsOf = ({ list1, list2, list3 }: NamedLists): Pairs => ({ xName: list1, bar1: list2, bar2: list3 })
export const rankedOf = ({ list1, list2 }: NamedLists): Ranked => ({ xName: list1, data: list2 })
