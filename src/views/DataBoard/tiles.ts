/*
 * Turns records into rows of number tiles. Given field names with their labels and colours, tiles
 * returns a function of the record that also accepts a missing one, so a board can draw its tiles
 * before any figures are there.
 */
import type { BaseInfo, Figure, NameValue, Rectification } from '@/api/mdb/kanban'
import type { StatTile } from '@/components/board/board'

export type Tiles<T> = (record: T | undefined) => StatTile[]

/** Tiles for the fields of a record. Without the record they show their starting values. */
export const tiles =
  <K extends string>(fields: Record<K, [name: string, color: StatTile['color']]>): Tiles<Partial<Record<K, Figure>>> =>
  (record) =>
    (Object.keys(fields) as K[]).map((key) => {
      const [name, color] = fields[key]
      // The starting values stand for a missing record alone: a record that lacks a field gives a
      // tile whose num is undefined.
      return record ? { name, color, num: record[key] } : { name, color, num: key === 'rate' ? '0%' : '0', idle: true }
    })

export const portfolio: Tiles<BaseInfo> = tiles({
  inProjectNum: ['在实施项目数量', 'color_b'],
  inProjectAmount: ['在施项目金额(百万)', 'color_p'],
  carryForwardProjectNum: ['结转项目数量', 'color_g'],
  carryForwardProjectAmount: ['结转项目金额(百万)', 'color_o'],
  completedProjectNum: ['竣工项目数量', 'color_g'],
  completedProjectAmount: ['竣工项目金额(百万)', 'color_b'],
  currYearCompletedAmount: ['本年完成产值(百万)', 'color_p'],
  shutdownProjectNum: ['停工项目数量', 'color_k'],
})

export const rectification = (total: string, major: string): Tiles<Rectification> =>
  tiles({ totalNum: [total, 'color_p'], majorNum: [major, 'color_r'], rate: ['整改率', 'color_g'] })

/**
 * The position decides the kind: the first row counts as 超危工程, the second as 危大工程. A missing row
 * gives an idle tile with "0".
 */
export const dangerousWorks: Tiles<NameValue[]> = (list) => [
  ...tiles({ value: ['超危工程', 'color_r'] })(list?.[0]),
  ...tiles({ value: ['危大工程', 'color_o'] })(list?.[1]),
]
