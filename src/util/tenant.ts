import type { SysBusinessConfig } from '@/api/types'
import { readRecord, storage, writeRecord } from '@/platform/storage'

type TenantConfig = Partial<SysBusinessConfig>

const KEY = 'basedatainfo'
/** What is stored belongs to whichever browser tab was last signed in or out. */
let own: TenantConfig | undefined

/** The tenant's settings for documents; none when the tenant has made none. */
export const tenantConfig = (): TenantConfig | undefined => own ?? readRecord(KEY)

export function setTenantConfig(config?: TenantConfig): void {
  own = config
  if (config) writeRecord(KEY, config)
  else storage.remove(KEY)
}
