import { entityClient, getPage } from '../client'
import type { PageQuery, PmProjectInfo } from '../types'

const base = '/supplier/PmProjectInfo'

/** The projects that the supplier sees. */
export const { fetchList: fetchListOnSupplier } = entityClient<PmProjectInfo>(base)

/** Only those in which he has been given rights. */
export const projectAuthPageOnSupplier = (query: PageQuery) =>
  getPage<PmProjectInfo>(`${base}/projectAuthPageOnSupplier/page`, query)
