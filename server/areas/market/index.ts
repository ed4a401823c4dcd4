/*
 * Installs the owners before the bids, whose leads look up rows among them.
 */
import type { Context } from '../../core/context'
import { installAwards } from './awards'
import { installBids } from './bids'
import { installOwners } from './owners'

export default function installMarket(context: Context): void {
  installOwners(context)
  installBids(context)
  installAwards(context)
}
