import { validatenull } from '@/util/validate'
import { columnsOf, idBehind, type Column } from '../columns'
import { applies, type AnyForm, type AnyLines, type AnyRule, type At } from '../define'
import { isBlank, linesIn, type Rec } from './draft'

/** What is wrong, by the key of its field; for a field of a line by list, index and key: "details.0.number". */
export type Errors = Record<string, string>

interface FieldRules {
  isVisible(key: string): boolean
  isRequired(key: string): boolean
}

const isEmpty = (record: Rec, { key, kind }: Column): boolean => {
  const value = record[key]
  if (kind.is === 'lines') return linesIn(record, key).every(isBlank)
  return validatenull(typeof value === 'string' ? value.trim() : value)
}

function refusal({ valid, message }: AnyRule, label: string, args: unknown[]): string | undefined {
  const answer = valid?.(...args) ?? true
  return answer === true ? undefined : answer || message || `${label}不正确`
}
function note(errors: Errors, key: string, text: string | undefined): void {
  if (text) errors[key] = text
}

export function findErrors(record: Rec, columns: Column[], form: AnyForm, rules: FieldRules, at: At): Errors {
  const errors: Errors = {}
  for (const column of columns) {
    const { key, kind } = column
    if (kind.is === 'hidden' || !rules.isVisible(key)) continue
    const rule: AnyRule = form.rules?.[key] ?? {}
    const label = rule.label?.(record, at) ?? column.label
    const needed = idBehind(key, form.required) ?? key
    if (isEmpty(record, { ...column, key: needed })) {
      if (rules.isRequired(key)) errors[key] = rule.message ?? `${label}不能为空`
    } else note(errors, key, refusal(rule, label, [record, at]))
    if (kind.is === 'lines') Object.assign(errors, lineErrors(record, column, form, at))
  }
  for (const [start, end, message] of form.periods ?? []) {
    if (!rules.isVisible(end)) continue
    const [from, to] = [record[start], record[end]].map(String)
    // A stored day may come with a time behind it
    if (record[start] && record[end] && from!.slice(0, to!.length) > to!)
      errors[end] = message ?? '结束时间不能早于开始时间'
  }
  return errors
}

function lineErrors(record: Rec, { key, kind }: Column, form: AnyForm, at: At): Errors {
  const errors: Errors = {}
  const settings: AnyLines | undefined = form.lines?.[key]
  if (kind.is !== 'lines' || !settings) return errors
  const lines = linesIn(record, key)
  lines.forEach((line, index) => {
    if (isBlank(line)) return
    for (const { key: name, label: usual } of columnsOf(kind.columns)) {
      const rule: AnyRule = settings.rules?.[name] ?? {}
      const args = [line, record, at]
      const label = rule.label?.(...args) ?? usual
      if (!applies(rule.visible, true, ...args)) continue
      if (validatenull(line[name])) {
        if (applies(rule.required, settings.required?.includes(name) ?? false, ...args))
          errors[`${key}.${index}.${name}`] = rule.message ?? `${label}不能为空`
      } else note(errors, `${key}.${index}.${name}`, refusal(rule, label, args))
    }
  })
  return errors
}
