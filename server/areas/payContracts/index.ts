import type { Context } from '../../core/context'
import { installChanges } from './changes'
import { installChecks } from './checks'
import { installClosing } from './closing'
import { installContracts } from './contracts'
import { installMachinery } from './machinery'
import { installSettlements } from './settlements'
import { installSigned } from './signed'

/** What a project owes its subcontractors and suppliers, from the signature to the warranty. */
export default function installPayContracts(context: Context): void {
  installContracts(context)
  installChanges(context)
  installSigned(context)
  installSettlements(context)
  installClosing(context)
  installMachinery(context)
  installChecks(context)
}
