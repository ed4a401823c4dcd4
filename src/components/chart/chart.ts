import type { EChartsOption } from 'echarts'
import type { Figure } from '@/api/mdb/kanban'

/** Series and slices take these in order; those after the fifth only keep a long list apart. */
export const HUES = ['chart-1', 'chart-2', 'chart-3', 'chart-4', 'chart-5', 'blue', 'amber', 'teal', 'faint'].map(
  (token) => `var(--${token})`,
)
/** Beyond the list they are pale and dark in turn, and the golden angle never comes round to the same hue. */
export const hueAt = (index: number, hues = HUES): string =>
  hues[index] ?? `hsl(${(index * 137.5) % 360}, 55%, ${index % 2 ? 78 : 30}%)`

/** What can be read on a hue. */
export const inkOn = (hue: string): string =>
  /chart-1|blue|amber|teal|30%/.test(hue) ? 'var(--on-fill)' : 'var(--ink)'

export interface LegendEntry {
  name: string
  hue: string
  letter?: string
  figures?: Figure[]
}

/**
 * A chart, ready to be drawn. Its legend is plain text beside the drawing, so that it wraps on a narrow phone and
 * can be read aloud.
 */
export interface Chart {
  option: EChartsOption
  /** laid over it after a while: what never stops moving keeps a phone busy for as long as it is open */
  rest?: EChartsOption
  height: number
  empty: boolean
  legend?: LegendEntry[]
  /** The legend becomes a table under the drawing, with these heads over its figures. */
  columns?: string[]
  /** A ring has its legend at its side, and may have a figure in its middle. */
  ring?: { total?: string; name?: string }
}

export const legendOf = (names: string[], hues = HUES): LegendEntry[] =>
  names.map((name, index) => ({ name, hue: hueAt(index, hues) }))

/** Touching a category shades it and tells the values of all series. */
export const bandTooltip = { trigger: 'axis', axisPointer: { type: 'shadow' } } as const

/** The plot takes what its labels and axis names leave. */
export const plot = {
  left: 0,
  right: 0,
  top: 8,
  bottom: 0,
  outerBoundsMode: 'same',
  outerBoundsContain: 'all',
} as const

export const labelSize = (isLandscape: boolean) => ({ fontSize: isLandscape ? 14 : 11 })

export const valueAxis = (name: string, isLandscape: boolean) =>
  ({
    type: 'value',
    name,
    splitNumber: 4,
    nameTextStyle: { align: 'left', padding: [0, 0, 0, -28] as number[] },
    axisLabel: labelSize(isLandscape),
  }) as const
