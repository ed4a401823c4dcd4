/*
 * Runs the three installers of the employment area one after another on the same context.
 */
import type { Context } from '../../core/context'
import { installCareers } from './careers'
import { installContracts } from './contracts'
import { installEvaluations } from './evaluations'

export default function installEmployment(context: Context): void {
  for (const install of [installCareers, installContracts, installEvaluations]) install(context)
}
