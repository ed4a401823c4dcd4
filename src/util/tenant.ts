import type { SysBusinessConfig } from '@/api/types'
import { readRecord } from '@/platform/storage'

/** The tenant's settings for documents, as stored at the last login; none when the tenant has made none. */
export const tenantConfig = (): Partial<SysBusinessConfig> | undefined => readRecord('basedatainfo')
