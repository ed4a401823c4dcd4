/*
 * Installs the devices first, since the documents are built on the result.
 */
import type { Context } from '../../core/context'
import { installDevices } from './devices'
import { installDocuments } from './documents'

export default function installEquipment(context: Context): void {
  installDocuments(context, installDevices(context))
}
