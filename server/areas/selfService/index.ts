/*
 * Runs four installers in the order of the array on one shared context: delegations, personal
 * records, identity and finally the map.
 */
import type { Context } from '../../core/context'
import { installAgents } from './agents'
import { installIdentity } from './identity'
import { installMap } from './map'
import { installPersonalRecords } from './personalRecords'

/** What an employee does for himself. */
export default function installSelfService(context: Context): void {
  for (const install of [installAgents, installPersonalRecords, installIdentity, installMap]) install(context)
}
