import { mkdirSync, readdirSync, renameSync, statSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { AnyBill } from '../../../src/bill/define'

const root = join(import.meta.dirname, '../../..')
const bundle = join(root, 'node_modules/.cache/korvane/bills.mjs')

const changed = (file: string) => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0

function isCurrent(): boolean {
  const built = changed(bundle)
  const sources = readdirSync(join(root, 'src'), { recursive: true, encoding: 'utf8' })
  return built > 0 && sources.every((file) => changed(join(root, 'src', file)) < built)
}

async function makeBundle(): Promise<void> {
  const { build } = await import('vite')
  const result = await build({
    root,
    configFile: false,
    logLevel: 'silent',
    resolve: { alias: { '@': join(root, 'src') } },
    ssr: { noExternal: true },
    // The pickers and pages that definitions open are none of the server's business
    plugins: [{ name: 'no-components', load: (id) => (id.endsWith('.vue') ? 'export default {}' : undefined) }],
    build: { ssr: join(root, 'server/services/samples/bills.ts'), write: false, minify: false },
  })
  const [output] = [result].flat()
  if (!('output' in output)) return
  mkdirSync(dirname(bundle), { recursive: true })
  // Several test runs may do this at once; a file under its final name is always whole.
  const draft = `${bundle}.${process.pid}`
  writeFileSync(draft, output.output[0].code)
  renameSync(draft, bundle)
}

/** The app's documents with their list pages below "/views". */
export async function loadDefinitions(): Promise<[routePath: string, bill: AnyBill][]> {
  const warn = (error: Error) => console.warn(`Sample documents: ${error.message}`)
  // A definition that does not compile yet costs the newest changes, not all samples.
  if (!isCurrent()) await makeBundle().catch(warn)
  const loaded = await import(pathToFileURL(bundle).href).catch(warn)
  const bills = (loaded?.default ?? {}) as Record<string, AnyBill>
  return Object.entries(bills).map(([file, bill]) => [
    file.replace('/src/views', '').replace(/bill\.ts$/, 'index'),
    bill,
  ])
}
