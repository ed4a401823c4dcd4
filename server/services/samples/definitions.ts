import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import { pathToFileURL } from 'node:url'
import type { AnyBill } from '../../../src/bill/define'

const project = join(import.meta.dirname, '../../..')
const entry = join(import.meta.dirname, 'bills.ts')
/** After so many milliseconds a build counts as given up. */
const PATIENCE = 30_000

const age = (file: string) => Date.now() - (statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0)

/** A bundle is named after all that may go into it: times of files say nothing of a deletion or a change of branch. */
function bundleOf(root: string): string {
  const sources = readdirSync(join(root, 'src'), { recursive: true, encoding: 'utf8' })
    .filter((file) => /(?<!\.test)\.(ts|js|json)$/.test(file))
    .sort()
    .map((file) => join(root, 'src', file))
  const hash = createHash('sha1')
  for (const file of [...sources, entry, import.meta.filename, join(project, 'package-lock.json')])
    hash.update(file).update(readFileSync(file))
  return join(root, 'node_modules/.cache/korvane', `bills-${hash.digest('hex')}.mjs`)
}

async function compile(root: string): Promise<string> {
  const { build } = await import('vite')
  const result = await build({
    root,
    configFile: false,
    logLevel: 'silent',
    resolve: { alias: { '@': join(root, 'src') } },
    ssr: { noExternal: true },
    // The pickers and pages that definitions open are none of the server's business
    plugins: [{ name: 'no-components', load: (id) => (id.endsWith('.vue') ? 'export default {}' : undefined) }],
    build: { ssr: entry, write: false, minify: false, rolldownOptions: { output: { codeSplitting: false } } },
  })
  const [output] = [result].flat()
  if (!('output' in output)) throw new Error('The definitions were not bundled')
  return output.output[0].code
}

function claim(lock: string): boolean {
  try {
    writeFileSync(lock, '', { flag: age(lock) > PATIENCE && existsSync(lock) ? 'w' : 'wx' })
    return true
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'EEXIST') return false
    throw error
  }
}

/** Of the back ends that start together one builds, and the others wait for it. */
async function provide(root: string): Promise<string> {
  const bundle = bundleOf(root)
  const [folder, lock, draft] = [dirname(bundle), `${bundle}.lock`, `${bundle}.${process.pid}`]
  mkdirSync(folder, { recursive: true })
  while (!existsSync(bundle)) {
    if (!claim(lock)) {
      await sleep(50)
      continue
    }
    try {
      writeFileSync(draft, await compile(root))
      for (const file of readdirSync(folder))
        if (age(join(folder, file)) > 20 * PATIENCE) rmSync(join(folder, file), { force: true })
      renameSync(draft, bundle)
    } finally {
      rmSync(lock, { force: true })
    }
  }
  return bundle
}

/** The app's documents with their folders below "/views". */
export async function loadDefinitions(root = project): Promise<[folder: string, bill: AnyBill][]> {
  const bundle = (await import(pathToFileURL(await provide(root)).href)) as {
    default: Record<string, () => Promise<AnyBill | undefined>>
  }
  const found: [string, AnyBill][] = []
  for (const [file, load] of Object.entries(bundle.default)) {
    const bill = await load().catch((cause: Error) => {
      throw new Error(`${file} throws when it is imported: ${cause.message}`, { cause })
    })
    if (!bill) throw new Error(`${file} has no default export`)
    found.push([file.slice('/src/views'.length, -'/bill.ts'.length), bill])
  }
  return found
}

/** A definition as "index", and the further ones that its pages show, by their page. */
export function billsIn(bill: AnyBill): [page: string, bill: AnyBill][] {
  const further = Object.entries(bill.pages ?? {}).flatMap(([name, page]): [string, AnyBill][] =>
    typeof page !== 'object' ? [] : 'api' in page ? [[name, page]] : 'of' in page ? [[name, page.of]] : [],
  )
  return [['index', bill], ...further]
}
