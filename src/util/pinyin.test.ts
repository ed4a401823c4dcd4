/*
 * Checks trimming, the family-name reading of 曾 in first place against the usual one of 乐 later,
 * and untouched other characters.
 */
import { expect, test } from 'vitest'
import { initials, pinyin } from './pinyin'

test.each([
  ['陈志远', 'chenzhiyuan', 'czy'],
  [' 吕正平 ', 'lvzhengping', 'lzp'],
  ['曾乐乐', 'zenglele', 'zll'],
  ['3号楼 Office群', '3haolou officequn', '3hl officeq'],
  ['', '', ''],
])('"%s" reads "%s"', (text, syllables, letters) => {
  expect([pinyin(text), initials(text)]).toEqual([syllables, letters])
})
