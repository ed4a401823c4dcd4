/*
 * Adds up one field over groups of lines in exact decimals and asks for a limit group by group,
 * ending at the first excess.
 */
import { Big } from 'big.js'
import { validatenull } from '@/util/validate'
import type { AnyLines, At } from './define'
import type { Line, Rec } from './useBillForm'

/**
 * Grouping commas are dropped, so '1,200.50' counts as 1200.5. Null, empty text and text that is
 * no number count as 0.
 */
const numberOf = (value: unknown): Big => {
  try {
    return new Big(String(value ?? '').replaceAll(',', '') || 0)
  } catch {
    return new Big(0)
  }
}

/** The first line whose sum goes beyond its limit. Sums are compared as exact numbers. */
export async function limitRefusal(
  lines: Line[],
  { limits = [] }: AnyLines,
  record: Rec,
  at: At,
): Promise<{ index: number; of: string; says: string } | undefined> {
  for (const { of, per, max, says } of limits) {
    const sums = new Map<unknown, Big>()
    const keyOf = (line: Line, index: number): unknown => (per ? line[per] : index)
    lines.forEach((line, index) => {
      const key = keyOf(line, index)
      sums.set(key, (sums.get(key) ?? new Big(0)).plus(numberOf(line[of])))
    })
    const asked = new Set<unknown>()
    for (const [index, line] of lines.entries()) {
      const key = keyOf(line, index)
      if (asked.has(key)) continue
      asked.add(key)
      // A group's first line answers for all: 60 and 50 under one key make 110, so a limit of 100
      // refuses at the line with 60.
      const limit = await max(line, record, at)
      if (validatenull(limit) || sums.get(key)!.lte(numberOf(limit))) continue
      return { index, of, says: says?.(line, limit!) ?? `不得大于${limit}` }
    }
  }
  return undefined
}
