type Load = () => Promise<object> | object

const loaders = new Map<string, Load>()
const loaded = new Map<string, object>()

/** Offers a native plugin under its name. The first offer stays: a phone app brings its own before the browser's. */
export function registerPlugin(name: string, load: Load): void {
  if (!loaders.has(name)) loaders.set(name, load)
}

export async function loadPlugin(name: string): Promise<void> {
  const load = loaders.get(name)
  if (load && !loaded.has(name)) loaded.set(name, await load())
}

/** The plugin of that name, or nothing when this build has none or it is not loaded yet. */
export const plugin = <T extends object>(name: string): T | undefined => loaded.get(name) as T | undefined
