import { posix } from 'node:path'
import type { Sight, Walker } from './walker'

/** So many pages deep a tour follows rows and lines. */
const DEEPEST = 4

export const rowAt = (index: number) => `.paged .row[data-index="${index}"] :is([role=button], .card, button)`

/** Looks through the pages that taps lead to, and keeps each fault with the place where it first showed. */
export function createTour(walker: Walker, folder: string) {
  const faults = new Map<string, string>()
  /** The query with which each page was last seen, by its path from the folder. */
  const seen = new Map<string, Record<string, string>>()

  function check(where: string, { faults: shown }: Pick<Sight, 'faults'>): void {
    for (const fault of [...walker.faults(), ...shown]) if (!faults.has(fault)) faults.set(fault, where)
  }

  /** Looks at a page and its tabs, and at where their first row or line leads. */
  async function visit(where: string, first: Sight): Promise<void> {
    const { pathname, searchParams } = new URL(first.address, 'http://app')
    seen.set(posix.relative(folder, pathname), Object.fromEntries(searchParams))
    for (const [i, tab] of (first.tabs.length ? first.tabs : ['']).entries()) {
      const sight = i ? await walker.tap('[role=tab]', i) : first
      if (!sight) break
      const here = i ? `${where} > ${tab}` : where
      check(here, sight)
      if (first.depth >= DEEPEST) continue
      if (sight.rows) await follow(`${here} > first row`, first, rowAt(0))
      else await follow(`${here} > first line`, first, '.line.leads')
    }
  }

  async function follow(where: string, from: Sight, selector: string): Promise<boolean> {
    const sight = await walker.tap(selector)
    if (!sight) return false
    if (sight.depth > from.depth) await visit(where, sight)
    else check(where, sight)
    await walker.backTo(from.depth)
    return sight.depth > from.depth
  }

  return {
    check,
    visit,
    follow,
    seen,
    told: () => [...faults].map(([fault, where]) => `${folder}, ${where}: ${fault}`),
  }
}
