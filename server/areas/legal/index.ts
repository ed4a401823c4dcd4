/*
 * Sets up the legal area by passing one context to its five installers, trials first and the
 * ledger that sums up cases last.
 */
import type { Context } from '../../core/context'
import { installLedger } from './ledger'
import { installLetters } from './letters'
import { installPreservation } from './preservation'
import { installRecords } from './records'
import { installTrials } from './trials'

export default function installLegal(context: Context): void {
  installTrials(context)
  installRecords(context)
  installPreservation(context)
  installLetters(context)
  installLedger(context)
}
