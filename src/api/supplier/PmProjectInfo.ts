import { entityClient, get } from '../client'
import type { PageQuery, PageResult, PmProjectInfo } from '../types'

const base = '/supplier/PmProjectInfo'

/** The projects that the supplier sees. */
export const { fetchList: fetchListOnSupplier } = entityClient<PmProjectInfo>(base)

/** Only those in which he has been given rights. */
export const projectAuthPageOnSupplier = (query: PageQuery) =>
  get<PageResult<PmProjectInfo>>(`${base}/projectAuthPageOnSupplier/page`, query)
