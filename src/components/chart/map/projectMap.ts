import type { NameValue } from '@/api/mdb/kanban'
import type { Chart } from '../chart'

export const COUNTRY = 'china'

export interface District {
  /** the full official name */
  name: string
  /** longitude and latitude; outlines that are no province have none */
  center?: [number, number]
  adcode: number | string
}

/** "黑龙江省" is 黑龙江, "广西壮族自治区" 广西. */
const shortName = (name: string): string => name.replace(/(省|市|(壮族|回族|维吾尔)?自治区|特别行政区)$/, '')

type Place = Required<Pick<District, 'name' | 'center'>>

/** Within the degrees that a point and its name take on a narrow phone. */
const near = ({ center: a }: Place, { center: b }: Place): boolean =>
  Math.abs(a[0] - b[0]) < 6.5 && Math.abs(a[1] - b[1]) < 5

/** Those that keep clear of the points and of one another. The others tell their names when touched. */
function withRoom(places: Place[], points: Place[]): Place[] {
  const taken = [...points]
  for (const place of places) if (!taken.some((other) => near(place, other))) taken.push(place)
  return taken.slice(points.length)
}

const escaped = (text: string): string => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

export function projectMap(districts: District[], mapList: NameValue[], tabsTitle: string): Chart {
  const provinces = districts.flatMap(({ name, center }) => {
    const entry = mapList.find((one) => one.name === name)
    return center ? [{ name, center, figure: entry && (Number(entry.value) || 0) }] : []
  })
  const marked = provinces.flatMap(({ figure, ...province }) => (figure === undefined ? [] : [{ ...province, figure }]))
  const westFirst = [...provinces].sort((a, b) => a.center[0] - b.center[0])
  const largest = Math.max(...marked.map(({ figure }) => figure))

  function tell(name: string): string {
    const province = provinces.find((one) => one.name === name)
    return province ? `${escaped(name)}:<br>${escaped(tabsTitle)}:${province.figure ?? 0}` : ''
  }
  const tooltip = { show: true, formatter: (item: object) => ('name' in item ? tell(String(item.name)) : '') }
  const named = {
    coordinateSystem: 'geo',
    // Where names would cover one another, that of the larger point stays
    labelLayout: { hideOverlap: true },
  } as const
  const label = { show: true, fontSize: 11, formatter: ({ name }: { name: string }) => shortName(name) }

  return {
    height: 250,
    empty: false,
    // Each step of a ripple draws the whole country anew
    rest: { series: [{ type: 'effectScatter', rippleEffect: { number: 0 } }] },
    option: {
      animationDuration: 900,
      animationEasing: 'cubicInOut',
      tooltip,
      geo: {
        map: COUNTRY,
        // The islands of the south are drawn as an inset
        boundingCoords: [
          [73, 54],
          [135.5, 15.5],
        ],
        left: 0,
        right: 0,
        top: 0,
        bottom: 0,
        preserveAspect: true,
        aspectScale: 0.82,
        tooltip,
        itemStyle: { areaColor: 'var(--accent-soft)', borderColor: 'var(--surface)', borderWidth: 1 },
        emphasis: { disabled: true },
        regions: [
          { name: '南海诸岛', itemStyle: { borderColor: 'var(--faint)', borderWidth: 0.5 } },
          ...marked.map(({ name, figure }) => ({
            name,
            itemStyle: {
              areaColor: 'var(--chart-1)',
              opacity: 0.3 + (largest > 0 ? 0.35 * Math.max(0, figure / largest) : 0),
            },
          })),
        ],
      },
      series: [
        {
          ...named,
          type: 'effectScatter',
          name: '散点',
          rippleEffect: { brushType: 'fill', scale: 1.8, number: 2 },
          itemStyle: { color: 'var(--chart-3)', borderColor: 'var(--surface)', borderWidth: 1 },
          label: {
            ...label,
            position: 'bottom',
            distance: 1,
            color: 'var(--ink)',
            textBorderColor: 'var(--surface)',
            textBorderWidth: 2,
          },
          data: marked.map(({ name, center, figure }) => ({
            name,
            value: [...center, figure],
            symbolSize: figure === largest ? 15 : 8,
          })),
        },
        {
          ...named,
          type: 'scatter',
          silent: true,
          symbolSize: 1,
          itemStyle: { color: 'transparent', opacity: 1 },
          label: { ...label, fontSize: 10, color: 'var(--ink-3)' },
          data: withRoom(westFirst, marked).map(({ name, center }) => ({ name, value: center })),
        },
      ],
    },
  }
}
