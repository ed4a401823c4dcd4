/*
 * Sets up the office area by handing one context to the calendar, seals, documents and archives
 * installers, in that order.
 */
import type { Context } from '../../core/context'
import { installArchives } from './archives'
import { installCalendar } from './calendar'
import { installDocuments } from './documents'
import { installSeals } from './seals'

export default function installOffice(context: Context): void {
  installCalendar(context)
  installSeals(context)
  installDocuments(context)
  installArchives(context)
}
