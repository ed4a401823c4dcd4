import { Big } from 'big.js'
import type { Amount, Query } from '@/bill/define'
import { formatMoney } from '@/util/money'
import { readWith } from '../../payments/accountingPeriod'

type Figure = Amount | null | undefined

/** An empty figure counts as 0; one that is absent or no number gives no result. */
function exactly(figures: Figure[], work: (...figures: Big[]) => string): string | undefined {
  if (figures.includes(undefined)) return undefined
  try {
    return work(...figures.map((figure) => new Big(figure || 0)))
  } catch {
    return undefined
  }
}

/** Always with two decimals, whatever the tenant rounds other amounts to. */
export const containedTax = (gross: Figure, rate: Figure): Amount =>
  exactly([gross, rate], (sum, percent) => sum.times(percent).div(percent.plus(100)).toFixed(2)) ?? 0

export function stillToCollect({ money, amountTotalCollect }: { money?: Figure; amountTotalCollect?: Figure }): string {
  const left = exactly([money, amountTotalCollect], (sum, collected) => sum.minus(collected).toFixed())
  return left ? `${formatMoney(left)} 元` : ''
}

type Taxed<K extends string> = Record<K | 'rateTax' | 'amountTax', Amount>

/** Of a form whose tax is that contained in the field `gross`: worked out on reading, and for every other rate. */
export function taxedBy<K extends string>(gross: K, api: string, more: (record: Query) => Query = () => ({})) {
  const taxOf = (record: Taxed<K>) => containedTax(record[gross], record.rateTax)
  return {
    getObj: readWith(api, (record: Taxed<K>) => ({ amountTax: taxOf(record), ...more(record) })),
    changes: {
      rateTax: {
        after(record: Taxed<K>) {
          Object.assign(record, { amountTax: taxOf(record) })
        },
      },
    },
  }
}
