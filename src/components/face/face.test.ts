/*
 * Checks the shortened names, including a bracketed suffix, a surrogate pair and an empty name.
 */
import { expect, test } from 'vitest'
import { faceText } from './face'

test.each([
  ['陈志远', '志远'],
  ['孙倩', '孙倩'],
  ['王磊（外聘）', '王磊'],
  ['李𠮷', '李𠮷'],
  ['', ''],
])('the face of %j says %j', (name, text) => expect(faceText(name)).toBe(text))
