/*
 * Takes the limits in turn, asks each one's maximum for all lines at once, and stops at the first
 * limit that a line exceeds.
 */
import { Big } from 'big.js'
import { validatenull } from '@/util/validate'
import type { AnyLines, At } from '../define'
import type { Line, Rec } from './draft'

const numberOf = (value: unknown): Big => {
  try {
    // Grouping commas are dropped, so '1,234.50' reads as 1234.5; empty values become 0.
    return new Big(String(value ?? '').replaceAll(',', '') || 0)
  } catch {
    // Big throws on text that is no number; such a value counts as 0.
    return new Big(0)
  }
}

/** The first line that goes beyond its limit. Figures are compared as exact numbers. */
export async function limitRefusal(
  lines: Line[],
  { limits = [] }: AnyLines,
  record: Rec,
  at: At,
): Promise<{ index: number; of: string; says: string } | undefined> {
  for (const { of, max, says } of limits) {
    const found = await Promise.all(lines.map((line) => max(line, record, at)))
    // An empty maximum sets no bound, and a figure equal to its maximum passes.
    const index = lines.findIndex((line, i) => !validatenull(found[i]) && numberOf(line[of]).gt(numberOf(found[i])))
    if (index >= 0) return { index, of, says: says(lines[index], found[index]) }
  }
  return undefined
}
