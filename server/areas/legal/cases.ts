/** A case is its first instance. The samples of every other kind are shared out among the cases that have come so far. */
import { Big } from 'big.js'
import { decimal, money } from '../../core/amounts'
import type { Context } from '../../core/context'
import { dayOf, isCompleted } from '../../core/documents'
import { list, pick, text, type Row } from '../../core/http'
import { daysAfter, type Stored } from '../../core/store'
import { labelOf } from '../../services/dictionaries/data'

export const FIRST = '/la/LaFirstInstance'
export const CLOSING = '/la/LaCaseClosingRegistration'

export const writtenOn = (date: string): Row => ({
  billDate: date,
  createTime: `${date} 09:30:00`,
  updateTime: `${date} 09:30:00`,
})
export const share = (sum: unknown, part: number): string => money(decimal(sum).times(part).round(0, Big.roundDown))

export const factsOf = (first: Row): Row =>
  pick(
    first,
    list(
      'caseName,caseCode,crimeDate,crimeType,caseAgainst,caseTier,caseTierName,ourPosition,joinder,ifProjectSuit,' +
        'projectId,projectName,subjectLitigationName,dutyMain,dutyMainName,caseOfficerName,caseFinalId,caseNo,' +
        'courtName,judge,amount,capital,interest,damages,counselFee,otherCharges,rawReport',
    ),
  )

export const labelsOf = (first: Row): Row => ({
  crimeTypeLabel: labelOf('la_aflx', first.crimeType),
  caseAgainstLabel: labelOf('la_ay', first.caseAgainst),
  ourPositionLabel: labelOf('la_wfdw', first.ourPosition),
  caseTierLabel: first.caseTierName,
})

export interface Sequel {
  /** the kind of document that must be completed before it: the first instance unless said */
  after?: string
  /** days from the filing of the case */
  days: number
  /** a case has one at most */
  once?: true
}
export interface Moment {
  first: Row
  /** the document that it follows */
  before: Row
  date: string
  own: Stored
  oldest: boolean
}

/** Ties the samples of a kind to cases. Its oldest goes to the oldest case, which thus has been through everything. */
export function follow(
  { table, afterwards }: Context,
  api: string,
  { after = FIRST, days, once }: Sequel,
  tell: (moment: Moment) => Row,
): void {
  afterwards(api, (held) => {
    const earlier = table(after).rows.filter(isCompleted).toReversed()
    const [oldest, ...others] = held.rows.toReversed()
    // Where cases run short, drafts and those on their way are kept first
    const turnOf = ({ billStateId }: Row) => '01423'.indexOf(text(billStateId))
    for (const [i, own] of [oldest, ...others.toSorted((a, b) => turnOf(a) - turnOf(b))].entries()) {
      const round = Math.floor(i / earlier.length)
      if (once && round) {
        held.remove(own.id)
        continue
      }
      const before = earlier[i % earlier.length]
      const first = table(FIRST).find(({ caseFinalId }) => caseFinalId === before.caseFinalId)!
      const date = isCompleted(own) ? daysAfter(first.crimeDate, days + 14 * round) : dayOf(own)
      const told = tell({ first, before, date, own, oldest: own === oldest })
      held.put({
        ...own,
        ...(isCompleted(own) && writtenOn(date)),
        caseFinalId: first.caseFinalId,
        ...told,
        id: own.id,
      })
    }
  })
}
