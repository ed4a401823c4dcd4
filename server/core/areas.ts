/*
 * Finds the area modules by reading the folder, imports them together and hands back their default
 * exports. One failed import or missing default export rejects the whole result.
 */
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { Context } from './context'

type Install = (context: Context) => void | Promise<void>

const folder = join(import.meta.dirname, '../areas')

/** What installs each business area: the default export of "areas/name.ts" or "areas/name/index.ts". */
export function findAreas(): Promise<Install[]> {
  const files = readdirSync(folder, { withFileTypes: true })
    .map((entry) => (entry.isDirectory() ? join(entry.name, 'index.ts') : entry.name))
    .filter((file) => file.endsWith('.ts') && !file.endsWith('.test.ts'))
    .sort()
  // The result keeps the sorted file order, whichever import finishes first.
  return Promise.all(
    files.map(async (file) => {
      // `import()` needs a file URL for absolute Windows paths.
      const area = (await import(pathToFileURL(join(folder, file)).href)) as { default?: Install }
      if (!area.default) throw new Error(`server/areas/${file} has no default export`)
      return area.default
    }),
  )
}
