/*
 * Sets up the finance area by running its four installers one after another on the one shared
 * context.
 */
import type { Context } from '../../core/context'
import { installBonds } from './bonds'
import { installFunds } from './funds'
import { installOffsets } from './offsets'
import { installProjectPayments } from './projectPayments'

export default function installFinance(context: Context): void {
  for (const install of [installProjectPayments, installFunds, installBonds, installOffsets]) install(context)
}
