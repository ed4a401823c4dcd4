import { bus, type EventName } from './bus'
import { phoneApp } from './phoneApp'

const loaded = new Map<string, object | undefined>()

/** Takes the native plugin of that name from the phone app; a browser loads its own. */
export async function loadPlugin(name: string, forBrowser: () => Promise<object> | object): Promise<void> {
  const native = phoneApp()?.plugins
  if (!loaded.has(name)) loaded.set(name, native ? native.get(name) : await forBrowser())
}

/** The plugin of that name, or nothing when this build has none or it is not loaded yet. */
export const plugin = <T extends object>(name: string): T | undefined => loaded.get(name) as T | undefined

/** The browser's plugins raise their events on the bus. */
export function onPluginEvent(event: EventName, handler: (record: unknown) => void): void {
  const native = phoneApp()?.plugins
  if (native) native.listen(event, handler)
  else bus.on(event, handler)
}
