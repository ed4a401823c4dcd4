import type { Context } from '../../core/context'
import { installAssessments } from './assessments'
import { installSite } from './site'
import { installSupplierFile } from './supplierFile'
import { installTenders } from './tenders'

/** How the firm finds, admits, judges and dismisses its suppliers. */
export default function installTendering(context: Context): void {
  installTenders(context)
  installAssessments(context)
  installSupplierFile(context)
  installSite(context)
}
