/*
 * Registers the parts of ECharts that are needed and starts a chart on an element, drawn as SVG.
 * The theme is built from the element's custom properties at that moment, so a later change of
 * colours does not reach a chart that already exists.
 */
import { BarChart, LineChart, PieChart, RadarChart } from 'echarts/charts'
import { GridComponent, LegendComponent, TooltipComponent } from 'echarts/components'
import { init, use, type EChartsType } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'

use([BarChart, LineChart, PieChart, RadarChart, GridComponent, LegendComponent, TooltipComponent, SVGRenderer])

/** The look of all charts, in the colours of the running build. */
function theme(element: HTMLElement): object {
  // The element has to be in the document by now: a detached one has no computed styles, and each
  // token would be empty.
  const styles = getComputedStyle(element)
  const token = (name: string) => styles.getPropertyValue(name).trim()
  const words = { color: token('--ink-2'), fontSize: 11, fontFamily: token('--sans') }
  const axis = {
    axisLabel: words,
    nameTextStyle: words,
    axisTick: { show: false },
    splitLine: { show: false },
  }
  // Category axes show their line, while value axes share the rest and hide it.
  const base = { ...axis, axisLine: { show: true, lineStyle: { color: token('--line') } } }
  return {
    color: [1, 2, 3, 4, 5].map((n) => token(`--chart-${n}`)),
    textStyle: words,
    categoryAxis: base,
    valueAxis: { ...axis, axisLine: { show: false } },
    legend: { textStyle: { ...words, fontSize: 13 }, itemWidth: 10, itemHeight: 10, icon: 'roundRect' },
    tooltip: { textStyle: { color: token('--ink'), fontSize: 13 }, confine: true },
    line: { symbol: 'circle', symbolSize: 6 },
  }
}

export const createChart = (element: HTMLElement): EChartsType => init(element, theme(element))
