import { Big } from 'big.js'
import { validatenull } from '@/util/validate'
import type { AnyLines, At } from '../define'
import type { Line, Rec } from './draft'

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
    const firsts = lines.flatMap((line, index) => {
      const key = keyOf(line, index)
      return lines.findIndex((other, i) => keyOf(other, i) === key) === index ? [{ line, index, key }] : []
    })
    const found = await Promise.all(firsts.map(({ line }) => max(line, record, at)))
    for (const [i, { line, index, key }] of firsts.entries()) {
      const limit = found[i]
      if (validatenull(limit) || sums.get(key)!.lte(numberOf(limit))) continue
      return { index, of, says: says?.(line, limit!) ?? `不得大于${limit}` }
    }
  }
  return undefined
}
