import type { Context } from '../../core/context'
import { installInspections } from './inspections'
import { installQuality } from './quality'
import { installSafety } from './safety'
import { installSupervision } from './supervision'

/** What is written on a site: inspections, logs, meetings, permits, acceptances. */
export default function install(context: Context): void {
  installInspections(context)
  installSupervision(context)
  installSafety(context)
  installQuality(context)
}
