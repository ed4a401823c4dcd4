import type { PasswordRules } from '@/api/admin/user'
import { inTexts } from '@/util/text'

interface Test {
  text: string
  holds(password: string): boolean
}

export interface PasswordPolicy {
  /** all tests in one sentence */
  summary: string
  initial?: string
  /** whether the firm has said how long a password may be; until then no new one passes */
  limited: boolean
  tests: Test[]
}

const kind = (text: string, characters: RegExp): Test => ({ text, holds: (password) => characters.test(password) })
const KINDS: Record<string, Test> = {
  1: kind('数字', /[0-9]/),
  2: kind('大写字母', /[A-Z]/),
  3: kind('小写字母', /[a-z]/),
}
const SPECIAL = kind('特殊字符~!@#$%^&*-', /[~!@#$%^&*-]/)
const KNOWN = kind('只用字母、数字和~!@#$%^&*-', /^[a-zA-Z0-9~!@#$%^&*-]*$/)
const LEAST = 6

/** A firm that has set no rules answers none. */
export function readPolicy(rules: Partial<PasswordRules> | null): PasswordPolicy {
  const { validatePasswordPolicy, validatePasswordLength, initPassword } = inTexts(rules ?? {})
  const most = Number(validatePasswordLength)
  const limited = most >= LEAST
  const kinds = (validatePasswordPolicy ?? '').split(',').map((code) => KINDS[code] ?? SPECIAL)
  const length = {
    text: `长度为${most === LEAST ? most : `${LEAST}-${most}`}`,
    holds: ({ length }: string) => length >= LEAST && length <= most,
  }
  const summed = limited ? [...kinds, length] : kinds
  return {
    summary: `必须包含${summed.map(({ text }) => text).join('')}`,
    initial: initPassword,
    limited,
    tests: [...summed, KNOWN],
  }
}

/** Why a new password is refused; empty when it is not. */
export function refusalOf(password: string, { initial, limited, tests }: PasswordPolicy): string {
  if (password === initial) return '不可与初始密码一致，请重新设置!'
  if (!limited) return '密码长度未设置，请联系管理员'
  return tests.every(({ holds }) => holds(password)) ? '' : '密码格式错误，请按照提示重新输入'
}
