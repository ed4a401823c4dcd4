import dayjs from 'dayjs'
import type { Query } from '@/bill/define'

/** "09:00-11:30", as far as the times are known. */
export const hoursOf = ({ start, end }: { start: string; end: string }, between = '-'): string =>
  start.slice(11, 16) + (end && between + end.slice(11, 16))

/** "5月2日 周五 09:00-11:30"; the year and the last day stand there only where they are other ones. */
export function whenHeld({ start, end }: Query, now = dayjs()): string {
  const [from, to] = [dayjs(String(start)), dayjs(String(end))]
  const day = (date: dayjs.Dayjs) => date.format(date.isSame(now, 'year') ? 'M月D日' : 'YYYY年M月D日')
  const begins = `${day(from)} 周${'日一二三四五六'[from.day()]} ${from.format('HH:mm')}`
  if (!to.isValid()) return begins
  return `${begins}${to.isSame(from, 'day') ? '-' : ` 至 ${day(to)} `}${to.format('HH:mm')}`
}
