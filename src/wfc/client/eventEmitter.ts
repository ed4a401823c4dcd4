type Handler<Args extends unknown[]> = (...args: Args) => void

/** Events with their arguments: `Events` names each event and the values that its handlers get. */
export class EventEmitter<Events extends Record<keyof Events, unknown[]>> {
  private readonly handlers: { [K in keyof Events]?: Handler<Events[K]>[] } = {}

  on<K extends keyof Events>(event: K, handler: Handler<Events[K]>): void {
    this.handlers[event] = [...(this.handlers[event] ?? []), handler]
  }

  removeListener<K extends keyof Events>(event: K, handler: Handler<Events[K]>): void {
    this.handlers[event] = this.handlers[event]?.filter((other) => other !== handler)
  }

  emit<K extends keyof Events>(event: K, ...args: Events[K]): void {
    for (const handler of this.handlers[event] ?? []) handler(...args)
  }
}
