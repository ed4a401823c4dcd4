/*
 * Pins how the firm's settings become a policy, and which answer a new password gets under it. The
 * tables go through both readPolicy and refusalOf, so they also fix the order in which reasons are
 * told.
 */
import { expect, it } from 'vitest'
import { readPolicy, refusalOf } from './passwordPolicy'

const WRONG = '密码格式错误，请按照提示重新输入'
const policyOf = (policy: string | number, validatePasswordLength: number | string) =>
  readPolicy({ validatePasswordPolicy: policy as string, validatePasswordLength, initPassword: 'Start 1' })

// An empty policy splits into one empty code, which names no kind and so falls to the special
// characters. A length that is empty or no number sets no limit, so the summary leaves it out.
it.each([
  ['1,3', 12, '必须包含数字小写字母长度为6-12'],
  ['2,4', '6', '必须包含大写字母特殊字符~!@#$%^&*-长度为6'],
  ['', 20, '必须包含特殊字符~!@#$%^&*-长度为6-20'],
  [1, '', '必须包含数字'],
  ['1', '八位', '必须包含数字'],
])('says what policy "%s" with at most %s characters asks for', (policy, most, summary) =>
  expect(policyOf(policy, most).summary).toBe(summary),
)

it('lets no new password pass where the firm has set no rules', () =>
  expect(refusalOf('abc-123', readPolicy(null))).toBe('密码长度未设置，请联系管理员'))

// "abc_123" has a digit, a small letter and a fitting length; it fails only because the underscore
// is outside the known characters. The last row shows that the initial password is refused before
// the missing limit is told.
it.each([
  ['abc123', '1,3', 12, ''],
  ['abcdef', '1,3', 12, WRONG],
  ['abc12', '1,3', 12, WRONG],
  ['abcdefghijk12', '1,3', 12, WRONG],
  ['abcdefghijklmn1234567', '1,3', 32, ''],
  ['abc 123', '1,3', 12, WRONG],
  ['abc_123', '1,3', 12, WRONG],
  ['abc123', '1,2,3', 12, WRONG],
  ['abc-123', '1,4', 12, ''],
  ['Start 1', '1,3', 12, '不可与初始密码一致，请重新设置!'],
  ['abc123', '1,3', 5, '密码长度未设置，请联系管理员'],
  ['Start 1', '1,3', '', '不可与初始密码一致，请重新设置!'],
])('judges "%s" under policy "%s" with at most %s characters', (password, policy, most, refusal) =>
  expect(refusalOf(password, policyOf(policy, most))).toBe(refusal),
)
