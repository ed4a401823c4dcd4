/*
 * Walks through the pages of the documents under `src/views`, one test for each area, and gathers
 * the faults found. Within an area, a few phones take documents from one shared list. For each
 * document, `walk` starts from the list if there is one, follows a new record, a sparse one and
 * the rows, and then opens by address pages that no tap has reached. Faults are collected rather
 * than thrown, so that one bad document does not hide the next.
 */
import { readdirSync } from 'node:fs'
import { posix } from 'node:path'
import { expect, test } from 'vitest'
import { groupBy } from '../server/core/store'
import { loadDefinitions } from '../server/services/samples/definitions'
import type { AnyBill } from '../src/bill/define'
import { useApp } from './app'
import { createTour, rowAt } from './tour'
import { createWalker, type Walker } from './walker'

const app = useApp()
/** A phone costs a login, so each gets several documents. */
const phonesFor = (documents: number) => Math.min(4, Math.ceil(documents / 5))

/**
 * An unset `DOCUMENTS` gives an empty pattern, which matches each folder.
 */
const wanted = new RegExp(process.env.DOCUMENTS ?? '', 'i')
const documents = (await loadDefinitions()).filter(([folder]) => wanted.test(folder))
/** An area is the folder that holds the folders of its documents: "pm/ba". */
const areas = groupBy(documents, ([folder]) => posix.dirname(folder).slice(1))

const isPortal = (folder: string) => folder.startsWith('/supplier/')

async function walk(walker: Walker, folder: string, bill: AnyBill): Promise<string[]> {
  const { check, visit, follow, seen, told } = createTour(walker, `/views${folder}`)

  async function enter(where: string, page: string, query: Record<string, string>): Promise<void> {
    await visit(where, await walker.open(`/views${folder}/${page}?${new URLSearchParams(query)}`))
    await walker.backTo(0)
  }

  const sparseOf = (page: string) => app.backend.sparseOf(`${folder}/${page}`)
  const sparse = sparseOf('index') ?? ''
  const files = readdirSync(`src/views${folder}`).flatMap((file) => /^(.+)\.page\.vue$/.exec(file)?.[1] ?? [])
  const pages = new Set([...(bill.list ? ['index'] : []), ...Object.keys(bill.pages ?? {}), ...files])

  if (pages.has('index')) {
    const list = await walker.open(`/views${folder}/index`)
    const place = walker.placeOf(sparse)
    check('list', { faults: [...list.faults, ...(bill.list && !list.rows ? ['empty'] : [])] })
    await follow('new record', list, '[aria-label=新增]')
    const found = place !== undefined && (await follow('sparse record', list, rowAt(place)))
    // Forgets the form that the steps above may have reached, so that `first` comes from the visit
    // to the list alone.
    seen.delete('form')
    await visit('list', list)
    await walker.backTo(0)
    const first = seen.get('form')
    if (bill.list && bill.list.open === undefined && !first) check('list', { faults: ['its first row opens nothing'] })
    // A supplier gets no record but those of his lists
    if (isPortal(folder)) return told()
    // The list may not show it: then it takes the first record's place in the address
    if (sparse && !found && first?.id) await enter('sparse record', 'form', { ...first, id: sparse })
  } else await enter('sparse record', 'form', { operateType: 'view', id: sparse })

  // Pages that no tap has reached get what the addresses on the way have said
  const known = Object.assign({ id: sparse }, ...seen.values()) as Record<string, string>
  for (const page of pages) {
    const own = page === 'index' ? undefined : sparseOf(page)
    const kind = bill.pages?.[page]
    // Such a page is left to taps; no address is made up for it.
    const needsLine = typeof kind === 'object' && 'line' in kind
    if (!seen.has(page) && !needsLine) await enter(page, page, own ? { operateType: 'view', id: own } : known)
  }
  return told()
}

test.for([...areas])('%s', { timeout: 900_000 }, async ([, waiting]) => {
  const faults: string[] = []
  await Promise.all(
    Array.from({ length: phonesFor(waiting.length) }, async () => {
      let walker: Walker | undefined
      // `shift` takes a document off the list at once, so no two phones get the same one.
      for (let next = waiting.shift(); next; next = waiting.shift()) {
        const [folder, bill] = next
        // An area lies wholly inside or outside the portal, so the phone opened for one document
        // suits the others.
        walker ??= createWalker(await (isPortal(folder) ? app.inPortal() : app.signedIn()))
        try {
          faults.push(...(await walk(walker, folder, bill)))
        } catch (error) {
          faults.push(...[...walker.faults(), String(error)].map((fault) => `${folder}: ${fault}`))
          // After an error the phone may stand on any page, so the next document gets a new one.
          walker = undefined
        }
      }
    }),
  )
  expect(faults).toEqual([])
})
