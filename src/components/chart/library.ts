/*
 * Wraps ECharts so that configurations can name colours as CSS variables. `createChart` resolves
 * the theme once when the chart starts, and each option again when it is set; both go through
 * `withTokens`, which reads the styles of the chart's own element. Callers get a small object
 * instead of the chart, so no option reaches the library unresolved.
 */
import { BarChart, LineChart, PieChart, RadarChart } from 'echarts/charts'
import { GridComponent, MarkLineComponent, MarkPointComponent, TooltipComponent } from 'echarts/components'
import { init, use, type EChartsCoreOption, type EChartsType } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'
import { HUES } from './chart'

// Has to run before the first `init`: a series or component that is not registered is not drawn.
// The marks serve the extremes and averages of monthly charts.
use([
  BarChart,
  LineChart,
  PieChart,
  RadarChart,
  GridComponent,
  MarkLineComponent,
  MarkPointComponent,
  TooltipComponent,
  SVGRenderer,
])

const words = { color: 'var(--ink-2)', fontSize: 11, fontFamily: 'var(--sans)' }
const axis = { axisLabel: words, nameTextStyle: words, axisTick: { show: false }, splitLine: { show: false } }

/** The look of all charts. */
const theme = {
  color: HUES,
  textStyle: words,
  categoryAxis: { ...axis, axisLine: { show: true, lineStyle: { color: 'var(--line)' } } },
  valueAxis: {
    ...axis,
    axisLine: { show: false },
    axisLabel: { ...words, formatter: (value: number) => String(value) },
  },
  tooltip: {
    textStyle: { color: 'var(--ink)', fontSize: 13 },
    borderWidth: 0,
    confine: true,
    // A month without a figure shows a dash, while a zero stays "0".
    valueFormatter: (value: unknown) => String(value ?? '-'),
  },
  line: { symbol: 'circle', symbolSize: 6 },
}

/** The library computes with colours, so it needs the values of the tokens that a configuration names. */
function withTokens(value: unknown, styles: CSSStyleDeclaration): unknown {
  if (typeof value === 'string') {
    // Matches only when the variable is the whole text: "var(--ink)" is replaced, but a fallback
    // or further words leave the string as it is.
    const token = /^var\((--[\w-]+)\)$/.exec(value)?.[1]
    return token ? styles.getPropertyValue(token).trim() : value
  }
  if (Array.isArray(value)) return value.map((one) => withTokens(one, styles))
  // Numbers and functions pass through untouched, so formatters keep working.
  if (typeof value !== 'object' || value === null) return value
  // Builds new objects, which leaves the shared `theme` and the caller's option unchanged. Only
  // own enumerable keys are carried over, so options should be plain data.
  return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, withTokens(one, styles)]))
}

export interface Drawing extends Pick<EChartsType, 'resize' | 'dispose'> {
  /** Replaces what is drawn. */
  setOption(option: EChartsCoreOption): void
  /** Changes only what the option names. */
  mergeOption(option: EChartsCoreOption): void
}

export function createChart(element: HTMLElement): Drawing {
  // Styles are read at each call, so the next option picks up colours that have changed since.
  const resolved = (option: EChartsCoreOption) => withTokens(option, getComputedStyle(element)) as EChartsCoreOption
  const chart = init(element, resolved(theme))
  return {
    // Without `notMerge` series of the former option would stay when the new one has fewer.
    setOption: (option) => chart.setOption(resolved(option), { notMerge: true }),
    mergeOption: (option) => chart.setOption(resolved(option)),
    resize: () => chart.resize(),
    dispose: () => chart.dispose(),
  }
}
