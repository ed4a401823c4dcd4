import { openPage, type Page } from '@/platform/pages'
import type { Query } from './define'

/** Opens a page of the same folder, or any other by its whole path. `row`, a record, is handed over in memory. */
export function openBeside(path: string, { page = 'form', row, ...query }: Query): void {
  const name = String(page)
  const address = name.startsWith('/') ? name : path.slice(0, path.lastIndexOf('/') + 1) + name
  openPage(address, query as Record<string, string>, row)
}

/** The record that the page was opened with; an empty one when there is none. */
export const rowOf = ({ handed }: Page): Record<string, unknown> =>
  typeof handed === 'object' && handed !== null ? { ...handed } : {}
