/*
 * Pins down the wording of times, sizes and file kinds at their borders, and how escaped markup is
 * decoded.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dateFormat, decodeHTML, getFiletypeIcon, parseXml, getMediaType, humanSize, timeFormat } from './imHelper'

// The expected texts depend on today, so the clock stands still at noon on a Wednesday.
beforeEach(() => vi.useFakeTimers({ now: new Date('2025-05-07T12:00:00') }))
afterEach(() => vi.useRealTimers())

// 30 April is only seven days back, but lies in another month and so shows its date instead of a
// weekday.
test.each([
  ['2025-05-07T09:05:00', '09:05', '09:05'],
  ['2025-05-06T09:05:00', '昨天 09:05', '2025/5/6'],
  ['2025-05-04T09:05:00', '星期天 09:05', '2025/5/4'],
  ['2025-04-30T09:05:00', '04-30 09:05', '2025/4/30'],
  ['2024-12-31T09:05:00', '2024-12-31 09:05', '2024/12/31'],
])('%s reads "%s" over a message and "%s" in the list', (time, message, row) => {
  expect([timeFormat(Date.parse(time)), dateFormat(Date.parse(time))]).toEqual([message, row])
})

test('sizes and kinds of files', () => {
  // Exactly 1_048_576 bytes still read as KB; one byte more switches to M.
  expect([0, 1_048_576, 1_048_577, 1_572_864].map(humanSize)).toEqual(['0.0 KB', '1024.0 KB', '1.0 M', '1.5 M'])
  expect(['JPG', 'mov', 'mp4', ''].map(getMediaType)).toEqual(['pic', 'doc', 'video', 'doc'])
  expect(['.MP4', 'gz', 'pdf'].map(getFiletypeIcon)).toEqual(['video.png', 'txt.png', 'pdf.png'])
})

test('escaped markup is decoded once', () => {
  expect(decodeHTML('&lt;b&gt; &amp;lt;')).toBe('<b> &lt;')
  // The first of two equal elements wins, and a missing one gives an empty text.
  expect(parseXml('&lt;a&gt;<b>1</b><b>2</b>&lt;/a&gt;', ['b', 'c']).value).toEqual({ b: '1', c: '' })
})
