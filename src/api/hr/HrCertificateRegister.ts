import { get } from '../client'
import type { PageQuery, PageResult } from '../types'

interface RegisterRow {
  sysMyCerinfo: { id: string }
  /** where the original is */
  hrCerinfoState: object | null
}

export const registerPage = (query: PageQuery) => get<PageResult<RegisterRow>>('/hr/HrCerinfoState/registerPage', query)
