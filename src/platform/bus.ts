type Handler<T> = (value: T) => void

const handlers = new Map<string, Set<Handler<never>>>()

/** Events between pages. Whoever registers a handler removes that very handler. */
export const bus = {
  on<T = unknown>(event: string, handler: Handler<T>): void {
    if (!handlers.has(event)) handlers.set(event, new Set())
    handlers.get(event)!.add(handler)
  },
  off<T = unknown>(event: string, handler: Handler<T>): void {
    handlers.get(event)?.delete(handler)
  },
  emit(event: string, value?: unknown): void {
    for (const handler of handlers.get(event) ?? []) handler(value as never)
  },
}
