import dayjs, { type Dayjs } from 'dayjs'

/** Marks a day; what else the record holds travels with its cell. */
export interface Dot {
  date: string
}
export interface DayCell<D extends Dot = Dot> {
  fullDate: string
  time: Date
  day: number
  /** of a neighbouring month */
  outside: boolean
  info?: D
}

/** The calendar shows one week, or one month as whole weeks. */
export type Span = 'week' | 'month'

const sinceMonday = (date: Dayjs): number => (date.day() + 6) % 7

/** The weeks that hold days of the month. */
export const weeksOf = (date: Dayjs): number => Math.ceil((sinceMonday(date.startOf('month')) + date.daysInMonth()) / 7)

export function cellsOf<D extends Dot>(span: Span, date: Dayjs, dots: readonly D[] = []): DayCell<D>[] {
  const start = span === 'week' ? date : date.startOf('month')
  const monday = start.startOf('day').subtract(sinceMonday(start), 'day')
  const marks = new Map(dots.map((dot) => [dot.date, dot]))
  return Array.from({ length: span === 'week' ? 7 : weeksOf(date) * 7 }, (_, index) => {
    const day = monday.add(index, 'day')
    const fullDate = day.format('YYYY-MM-DD')
    return {
      fullDate,
      time: day.toDate(),
      day: day.date(),
      outside: span === 'month' && !day.isSame(date, 'month'),
      info: marks.get(fullDate),
    }
  })
}

export function rangeOf(span: Span, date: Dayjs): { start: Date; end: Date } {
  const days = cellsOf(span, date).filter((cell) => !cell.outside)
  return { start: days[0]!.time, end: days.at(-1)!.time }
}

/** The date around which the next (1) or the previous (-1) week or month is shown. */
export const neighbour = (span: Span, date: Dayjs, step: 1 | -1): Dayjs =>
  span === 'week' ? date.add(7 * step, 'day') : date.startOf('month').add(step, 'month')

/** Where the calendar stands after it left `span` for the other one: at the chosen day when that was in view. */
export function dateAfterSwitch(span: Span, date: Dayjs, chosen: string): Dayjs {
  const day = dayjs(chosen)
  const seen =
    day.isSame(date, 'month') || (span === 'week' && cellsOf(span, date).some((cell) => cell.fullDate === chosen))
  return seen ? day : date
}
