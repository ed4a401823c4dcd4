import type { Context } from '../../core/context'
import { installBoard } from './board'
import { installLedgers } from './ledgers'
import { installOwnRecords } from './ownRecords'
import { installViews } from './views'

/** What a supplier sees of the firm's records, and what he writes himself. */
export default function installSupplierPortal(context: Context): void {
  installViews(context)
  installLedgers(context)
  installOwnRecords(context)
  installBoard(context)
}
