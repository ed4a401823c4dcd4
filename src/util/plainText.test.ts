/*
 * Checks that styles and scripts vanish, entities are decoded and runs of whitespace collapse to
 * one space.
 */
import { expect, it } from 'vitest'
import { plainText } from './plainText'

it('keeps the words of a text alone', () => {
  const html = '<style>p{}</style><p>主体结构&nbsp;&lt;封顶&gt;</p>\n<p>通知</p><script>steal()</script>'
  expect(plainText(html)).toBe('主体结构 <封顶> 通知')
})
