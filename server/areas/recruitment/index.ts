/*
 * Sets up the recruitment area by passing one context through three installers in turn, the market
 * routes last.
 */
import type { Context } from '../../core/context'
import { refineDocuments } from './documents'
import { seedListings } from './listings'
import { installMarket } from './market'

export default function installRecruitment(context: Context): void {
  refineDocuments(context)
  seedListings(context)
  installMarket(context)
}
