import type { Page } from '@/platform/pages'
import { openPage } from '@/platform/pages'
import type { Query } from './define'

/** Opens a page of the same folder, or any other by its whole path. `row`, a record, travels in the address. */
export function openBeside(path: string, { page = 'form', row, ...query }: Query): void {
  const name = String(page)
  const address = name.startsWith('/') ? name : path.slice(0, path.lastIndexOf('/') + 1) + name
  openPage(address, { ...query, ...(row ? { row: JSON.stringify(row) } : {}) } as Record<string, string>)
}

/** The record that came with the address; an empty one when there is none. */
export function rowOf({ options }: Page): Record<string, unknown> {
  try {
    const row: unknown = JSON.parse(options.row ?? '')
    return typeof row === 'object' && row !== null ? { ...row } : {}
  } catch {
    return {}
  }
}
