/*
 * Gathers messages for a record by walking its columns, then its periods. A visible field that
 * lacks something is reported only if it is required, and its own `valid` runs only when nothing
 * is lacking. Lists of lines go on to `lineErrors`, which treats each cell in the same way under a
 * longer key. Periods come last, so their message replaces an earlier one on the same end field.
 */
import { validatenull } from '@/util/validate'
import { boundAt, columnsOf, requiredAt, type Column } from '../columns'
import { applies, type AnyForm, type AnyLines, type AnyRule, type At, type Query } from '../define'
import { isBlank, linesIn, type Rec } from './draft'

/** What is wrong, by the key of its field; for a field of a line by list, index and key: "details.0.number". */
export type Errors = Record<string, string>

interface FieldRules {
  isVisible(key: string): boolean
  isRequired(key: string): boolean
}

/**
 * Text of nothing but spaces counts as empty.
 */
const isNothing = (value: unknown): boolean => validatenull(typeof value === 'string' ? value.trim() : value)

/** Whether a field, or a cell of a line, is empty in what is required of it. */
export function lacks(record: Query, column: Column, required: string[] | undefined, columns: Column[]): boolean {
  // A list lacks its content when it has no lines or only blank ones, since `every` holds for an
  // empty list.
  if (column.kind.is === 'lines') return linesIn(record as Rec, column.key).every(isBlank)
  // One empty key among those needed is enough; where none are named, the field's own key is
  // tested.
  const needed = requiredAt(column, required, columns)
  return (needed.length ? needed : [column.key]).some((key) => isNothing(record[key]))
}

function refusal({ valid, message }: AnyRule, label: string, args: unknown[]): string | undefined {
  // No `valid`, or one that returns nothing, passes. A string is itself the message, while false
  // or '' falls back to the rule's message and then to the general one.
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
    if (lacks(record, column, form.required, columns)) {
      if (rules.isRequired(key)) errors[key] = rule.message ?? `${label}不能为空`
    } else note(errors, key, refusal(rule, label, [record, at]))
    if (kind.is === 'lines') Object.assign(errors, lineErrors(record, column, form, at))
  }
  for (const [start, end, message] of form.periods ?? []) {
    if (!rules.isVisible(end)) continue
    const [from, to] = [boundAt(record, start, columns), boundAt(record, end, columns)]
    // The start is cut to the length of the end before the texts are compared: '2024-05-10 08:00'
    // against '2024-05-10' is no error. An empty end is not checked.
    if (to && from.slice(0, to.length) > to) errors[end] = message ?? '结束时间不能早于开始时间'
  }
  return errors
}

function lineErrors(record: Rec, { key, kind }: Column, form: AnyForm, at: At): Errors {
  const errors: Errors = {}
  const settings: AnyLines | undefined = form.lines?.[key]
  // A list without settings in the definition gets no checks on its cells.
  if (kind.is !== 'lines' || !settings) return errors
  const cells = columnsOf(kind.columns)
  linesIn(record, key).forEach((line, index) => {
    // Blank lines are skipped but still counted, so the index in the key stays the line's place in
    // the record.
    if (isBlank(line)) return
    for (const cell of cells) {
      const { key: name, label: usual } = cell
      if (cell.kind.is === 'hidden') continue
      const rule: AnyRule = settings.rules?.[name] ?? {}
      const args = [line, record, at]
      const label = rule.label?.(...args) ?? usual
      if (!applies(rule.visible, true, ...args)) continue
      if (lacks(line, cell, settings.required, cells)) {
        if (applies(rule.required, requiredAt(cell, settings.required, cells).length > 0, ...args))
          errors[`${key}.${index}.${name}`] = rule.message ?? `${label}不能为空`
      } else note(errors, `${key}.${index}.${name}`, refusal(rule, label, args))
    }
  })
  return errors
}
