/*
 * Turns raw values into what the chat shows: times, file sizes, media kinds, icon names, decoded
 * markup and picture data. The helpers keep no state between calls. The two picture functions
 * share one drawing step and answer a failed load with a fallback instead of an error.
 */
import dayjs from 'dayjs'
import { loadImage } from '@/wfc/util/imageUtil'
import type { Long } from '@/wfc/util/long'

/**
 * Indexed by the day number of dayjs, where 0 is Sunday.
 */
const weekdays = ['星期天', '星期一', '星期二', '星期三', '星期四', '星期五', '星期六']

export const weekFormat = (day: number): string => weekdays[day] ?? '星期天'

/** The time above a message. */
export function timeFormat(time?: number | Long): string {
  if (!Number(time)) return ''
  const [then, now] = [dayjs(Number(time)), dayjs()]
  // The year is checked first, so on 1 January even the day before shows its full date.
  if (then.year() < now.year()) return then.format('YYYY-MM-DD HH:mm')
  // This subtracts days of the month, which means something only within one month; the next line
  // therefore sends other months away before `days` decides anything.
  const days = now.date() - then.date()
  if (!then.isSame(now, 'month') || days > 7) return then.format('MM-DD HH:mm')
  const clock = then.format('HH:mm')
  if (days === 0) return clock
  return `${days === 1 ? '昨天' : weekFormat(then.day())} ${clock}`
}

/** The time of a conversation in a list. */
export function dateFormat(time?: number | Long): string {
  if (!Number(time)) return ''
  const then = dayjs(Number(time))
  return then.isSame(dayjs(), 'day') ? timeFormat(time) : then.format('YYYY/M/D')
}

/**
 * Rounds to a tenth of a KB first: 1_572_864 bytes are 1536.0 KB and so 1.5 M.
 */
export function humanSize(bytes: number): string {
  const kilobytes = Math.round((bytes / 1024) * 10) / 10
  return bytes > 1_048_576 ? `${(kilobytes / 1024).toFixed(1)} M` : `${kilobytes.toFixed(1)} KB`
}

/**
 * Expects a lower-case ending without its dot.
 */
export const isImage = (ending: string): boolean => ['bmp', 'gif', 'jpeg', 'jpg', 'png'].includes(ending)

/** As what a chosen file is sent. */
export function getMediaType(ending = ''): 'pic' | 'video' | 'doc' {
  if (isImage(ending.toLowerCase())) return 'pic'
  return ending.toLowerCase() === 'mp4' ? 'video' : 'doc'
}

/**
 * Each key doubles as the name of the icon file for its endings.
 */
const iconKinds = Object.entries({
  audio: ['mp3', 'flac', 'aac', 'm4a', 'wma'],
  video: ['mp4', 'mkv', 'avi', 'flv'],
  archive: ['zip', 'rar', 'tar'],
  word: ['doc', 'docx'],
  excel: ['xls', 'xlsx'],
})
const ownIcons = ['ai', 'apk', 'exe', 'ipa', 'pdf', 'ppt', 'psd']

export function getFiletypeIcon(extension: string): string {
  // '.MP4' becomes 'mp4', which is found under `video` and gives 'video.png'; an unlisted ending
  // such as 'gz' gets 'txt.png'.
  const ending = extension.toLowerCase().replace(/^\./, '')
  const kind = ownIcons.includes(ending) ? ending : iconKinds.find(([, endings]) => endings.includes(ending))?.[0]
  return `${kind ?? 'txt'}.png`
}

const decodeTags = (text: string): string => text.replaceAll('&lt;', '<').replaceAll('&gt;', '>')

/**
 * `&amp;` must come last: '&amp;lt;' then ends as '&lt;', whereas the other order would decode it
 * twice.
 */
export const decodeHTML = (text = ''): string => decodeTags(text).replaceAll('&amp;', '&')

/** The document, and the text of the first element of each name. */
export function parseXml(text: string, tags: string | string[]) {
  // `&amp;` stays escaped here, because a bare ampersand is not well-formed XML; the parser
  // decodes it itself.
  const xml = new DOMParser().parseFromString(decodeTags(text), 'text/xml')
  const textOf = (tag: string): string => xml.getElementsByTagName(tag)[0]?.textContent ?? ''
  return { xml, value: Object.fromEntries([tags].flat().map((tag) => [tag, textOf(tag)])) }
}

/**
 * With `side` the picture is squeezed into a square, otherwise it keeps its natural size. A failed
 * load rejects, and both callers catch that.
 */
async function drawn(address: string, side?: number): Promise<CanvasRenderingContext2D> {
  const image = await loadImage(address)
  const size = { width: side ?? image.naturalWidth, height: side ?? image.naturalHeight }
  const surface = Object.assign(document.createElement('canvas'), size).getContext('2d')!
  surface.drawImage(image, 0, 0, size.width, size.height)
  return surface
}

/** A picture as PNG data; empty when it cannot be loaded. */
export const getDataURL = (address: string): Promise<string> =>
  drawn(address)
    .then(({ canvas }) => canvas.toDataURL())
    .catch(() => '')

const SAMPLE = 32

/** The three most frequent colours of a picture as red, green and blue; black for those that it lacks. */
export async function getPallet(address: string): Promise<number[][]> {
  // A failure leaves no pixels, so the loop is skipped and three times black is returned.
  const pixels = await drawn(address, SAMPLE)
    .then((surface) => surface.getImageData(0, 0, SAMPLE, SAMPLE).data)
    .catch(() => new Uint8ClampedArray())
  const shades = new Map<string, { colour: number[]; count: number }>()
  // Each pixel takes four bytes; the fourth, its opacity, is ignored.
  for (let at = 0; at < pixels.length; at += 4) {
    const colour = Array.from(pixels.subarray(at, at + 3))
    // Dropping five bits leaves eight steps per channel, so near colours count together: 200 and
    // 220 both become 6. The colour kept for a shade is that of its last pixel.
    const shade = colour.map((part) => part >> 5).join()
    shades.set(shade, { colour, count: (shades.get(shade)?.count ?? 0) + 1 })
  }
  const frequent = [...shades.values()].sort((a, b) => b.count - a.count)
  return [0, 1, 2].map((place) => frequent[place]?.colour ?? [0, 0, 0])
}
