import { common, columnsOf, holdsFiles, isBlock, type Column } from '../columns'
import type { AnyForm, AnyRule } from '../define'

export interface FormSection {
  title: string
  columns: Column[]
  rule: AnyRule
}

const ownSection = (column: Column): boolean => isBlock(column) && (column.label !== '' || column.kind.is === 'own')

/** The fields of a form in white blocks: where the definition starts one, and one for each list of lines. */
export function sectionsOf(columns: Column[], sections: AnyForm['sections'] = {}): FormSection[] {
  const starts = new Map(
    Object.entries(sections).map(([title, start]) => {
      const { from, ...rule } = typeof start === 'string' ? { from: start } : start
      return [String(from), { title, rule: rule as AnyRule }]
    }),
  )
  const all: FormSection[] = []
  let current: FormSection | undefined
  const open = (title: string, rule: AnyRule = {}): FormSection => {
    const section = { title, columns: [], rule }
    all.push(section)
    return section
  }
  for (const column of columns) {
    if (column.kind.is === 'hidden' || holdsFiles(column)) continue
    const start = starts.get(column.key)
    if (start) current = open(start.title, start.rule)
    if (ownSection(column) && !start) open(column.label, current?.rule).columns.push(column)
    else (current ??= open('基本信息')).columns.push(column)
  }
  return all
}

/** The section that says who made the document, and when; a definition may add to it, or relabel it, under this name. */
export const AUTHORSHIP = '填报信息'
export const authorship = columnsOf({
  createUser: common.createUser!,
  createTime: { label: '填报时间', kind: { is: 'time' } },
})
