/*
 * Checks names, keywords and texts between colons that have to stay as they are.
 */
import { expect, test } from 'vitest'
import { parse } from './emojiText'

test.each([
  [':smile:好:smile:', '😄好😄'],
  ['a name wins over a keyword :joy: :thanks:', 'a name wins over a keyword 😂 🙏'],
  [':nothing: :constructor: 1:100:200', ':nothing: :constructor: 1:100:200'],
])('%s', (text, shown) => expect(parse(text)).toBe(shown))
