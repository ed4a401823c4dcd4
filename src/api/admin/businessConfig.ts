import { entityClient, get } from '../client'
import type { SysBusinessConfig } from '../types'

const base = '/admin/SysBusinessConfig'

export const { fetchList, getObj, addObj, putObj, delObjs } = entityClient<SysBusinessConfig>(base)
export const getByTenant = (tenantId: string) => get<SysBusinessConfig>(`${base}/getByTenant`, { tenantId })
