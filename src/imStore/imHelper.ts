import dayjs from 'dayjs'
import { endingOf } from '@/components/files/fileKind'

const weekdays = ['星期天', '星期一', '星期二', '星期三', '星期四', '星期五', '星期六']

/** The time above a message. */
export function timeFormat(time: number): string {
  if (!time) return ''
  const [then, now] = [dayjs(time), dayjs()]
  if (then.year() < now.year()) return then.format('YYYY-MM-DD HH:mm')
  const days = now.date() - then.date()
  if (!then.isSame(now, 'month') || days > 7) return then.format('MM-DD HH:mm')
  const clock = then.format('HH:mm')
  if (days === 0) return clock
  return `${days === 1 ? '昨天' : weekdays[then.day()]} ${clock}`
}

/** The time of a conversation in a list. */
export function dateFormat(time: number): string {
  if (!time) return ''
  return dayjs(time).isSame(dayjs(), 'day') ? timeFormat(time) : dayjs(time).format('YYYY/M/D')
}

export function humanSize(bytes: number): string {
  const kilobytes = Math.round((bytes / 1024) * 10) / 10
  return bytes > 1_048_576 ? `${(kilobytes / 1024).toFixed(1)} M` : `${kilobytes.toFixed(1)} KB`
}

const pictures = ['bmp', 'gif', 'jpeg', 'jpg', 'png']

/** As what a chosen file is sent. */
export function getMediaType(name: string): 'pic' | 'video' | 'doc' {
  const ending = endingOf(name)
  if (pictures.includes(ending)) return 'pic'
  return ending === 'mp4' ? 'video' : 'doc'
}
