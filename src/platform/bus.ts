import type { Page } from './pages'

/** What each event between pages tells. */
interface Events {
  /** A document was stored: the page that did so need not read it again. Others name the record, or nothing. */
  formBack: Page | { id?: string } | undefined
  /** an approval has moved on: its page, or the task that is no longer there */
  processBack: Page | { taskId: string } | undefined
  /** a dispatched task has changed; a new one comes along */
  taskprocessBack: object | undefined
  /** a risk was dealt with; no page tells it yet */
  riskBack: undefined
  /** favourites were chosen anew, on the workbench and on the supplier's desk */
  refreshData: object
  refreshDataBac: object
  /** from the browser's chat plugin */
  'wfc-event': unknown
}
export type EventName = keyof Events
type Handler<K extends EventName> = (value: Events[K]) => void

const handlers = new Map<EventName, Set<Handler<never>>>()

/** Whoever registers a handler removes that very handler. */
export const bus = {
  on<K extends EventName>(event: K, handler: Handler<K>): void {
    if (!handlers.has(event)) handlers.set(event, new Set())
    handlers.get(event)!.add(handler)
  },
  off<K extends EventName>(event: K, handler: Handler<K>): void {
    handlers.get(event)?.delete(handler)
  },
  emit<K extends EventName>(event: K, ...[value]: undefined extends Events[K] ? [Events[K]?] : [Events[K]]): void {
    for (const handler of handlers.get(event) ?? []) handler(value as never)
  },
}
