import type { Context } from '../../core/context'
import { installDeliveryNotes } from './deliveryNotes'
import { installLeasing } from './leasing'
import { installOrders } from './orders'
import { installReceipts } from './receipts'
import { installStock } from './stock'

/** Material, from the plan to the store and out again. */
export default function installMaterials(context: Context): void {
  for (const install of [installOrders, installDeliveryNotes, installReceipts, installStock, installLeasing])
    install(context)
}
