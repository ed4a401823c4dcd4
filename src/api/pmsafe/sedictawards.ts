import { entityClient } from '../client'

/** The register of the awards that a site can win. */
export const { fetchList: getNa } = entityClient<{ id: string; name: string }>('/pmsafe/sedictawards')
