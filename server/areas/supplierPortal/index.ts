import type { Context } from '../../core/context'
import { installBoard } from './board'
import { installDeliveries } from './deliveries'
import { installGate } from './gate'
import { installLedgers } from './ledgers'
import { installOwnRecords } from './ownRecords'
import { installViews } from './views'

/** What a supplier sees of the firm's records, and what he writes himself. */
export default function installSupplierPortal(context: Context): void {
  installGate(context)
  installViews(context)
  installDeliveries(context)
  installLedgers(context)
  installOwnRecords(context)
  installBoard(context)
}
