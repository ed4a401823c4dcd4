/*
 * Fetches register rows page by page; a null answer becomes an empty page.
 */
import { getPage } from '../client'
import type { PageQuery } from '../types'

interface RegisterRow {
  sysMyCerinfo: { id: string }
  /** where the original is */
  hrCerinfoState: object | null
}

export const registerPage = (query: PageQuery) => getPage<RegisterRow>('/hr/HrCerinfoState/registerPage', query)
