/*
 * Hands one shared context to the installers of schemes, registers and resources, in that order.
 */
import type { Context } from '../../core/context'
import { installRegisters } from './registers'
import { installResources } from './resources'
import { installSchemes } from './schemes'

export default function installTechnology(context: Context): void {
  installSchemes(context)
  installRegisters(context)
  installResources(context)
}
