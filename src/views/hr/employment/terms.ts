/** How the terms of a labour contract depend on each other. */
import dayjs from 'dayjs'
import type { At } from '@/bill/define'
import { YES } from '@/bill/kinds'
import { dateFormatter } from '@/util/date'

const FIXED_TERM = '1'
const DISPATCHED = '1'

export const hasTerm = ({ contractType }: { contractType: string }): boolean => contractType === FIXED_TERM
const onTrial = ({ isTrial }: { isTrial: string }): boolean => isTrial === YES
const isDispatched = ({ attributeId }: { attributeId: string }): boolean => attributeId === DISPATCHED

export const termRule = { termOfContract: { required: hasTerm } }
export const trialRules = { trialStarteDate: { required: onTrial }, trialEndDate: { required: onTrial } }
export const dispatchRule = { laborDispatchUnit: { required: isDispatched } }
export const rehireRule = { restartDate: { required: ({ isRestart }: { isRestart: string }) => isRestart === YES } }

type Duration = Record<'termOfContract' | 'contractStarteDate' | 'contractEndDate', string>

/** The same day so many years on, not the day before. Without a start and whole years the end stays as it is. */
export function getContractEndDate({ termOfContract, contractStarteDate, contractEndDate }: Duration): string {
  if (!contractStarteDate || !/^\d+$/.test(termOfContract)) return contractEndDate
  return dateFormatter(dayjs(contractStarteDate).add(Number(termOfContract), 'year'))
}

const derives = {
  after(record: Duration): void {
    record.contractEndDate = getContractEndDate(record)
  },
}
/** For `changes`. An end that is picked by hand stands only where none can be derived. */
export const derivedEnd = { termOfContract: derives, contractStarteDate: derives, contractEndDate: derives }

/** what answers have emptied since a record came */
const emptied = new WeakMap<At['came'], Record<string, string>>()
/** What an answer leaves no room for is emptied, and stands again when the answer is taken back. */
function keepWhere<K extends string>(isRoom: boolean, record: Record<K, string>, { came }: At, keys: K[]): void {
  const before = emptied.get(came) ?? {}
  emptied.set(came, before)
  for (const key of keys) {
    if (!isRoom) before[key] ??= record[key]
    record[key] = isRoom ? before[key] || record[key] || String(came[key] ?? '') : ''
    if (isRoom) delete before[key]
  }
}

/** For `changes`: without a term there is no end. */
export const endsWithTerm = {
  after(record: Duration & { contractType: string }, at: At): void {
    keepWhere(hasTerm(record), record, at, ['termOfContract', 'contractEndDate'])
    const isAsCame = (['termOfContract', 'contractStarteDate'] as const).every((key) => record[key] === at.came[key])
    // The start may have changed while there was no term
    if (hasTerm(record) && !isAsCame) record.contractEndDate = getContractEndDate(record)
  },
}

type Choice = 'contractType' | 'isTrial' | 'attributeId'
type Agreed = Duration & Record<Choice | 'trialStarteDate' | 'trialEndDate' | 'laborDispatchUnit', string>
/** An end that was agreed stays; one that came empty follows from the term. */
function fillEnd(record: Agreed, { gaps }: At): void {
  if (gaps.has('contractEndDate')) record.contractEndDate = hasTerm(record) ? getContractEndDate(record) : ''
}

/** For `changes` of a contract that is signed. */
export const agreedChanges = {
  termOfContract: { after: fillEnd },
  contractStarteDate: { after: fillEnd },
  contractType: {
    after(record: Agreed, at: At): void {
      keepWhere(hasTerm(record), record, at, ['termOfContract'])
      fillEnd(record, at)
    },
  },
  isTrial: {
    after: (record: Agreed, at: At) => keepWhere(onTrial(record), record, at, ['trialStarteDate', 'trialEndDate']),
  },
  attributeId: {
    after(record: Agreed, at: At): void {
      // An agency that came with another kind belongs to that one
      const isAsCame = record.attributeId === at.came.attributeId && Boolean(at.came.laborDispatchUnit)
      keepWhere(isDispatched(record) || isAsCame, record, at, ['laborDispatchUnit'])
    },
  },
  // One that is chosen meanwhile takes the place of the one that was emptied
  laborDispatchUnit: { after: (_: Agreed, { came }: At) => void delete emptied.get(came)?.laborDispatchUnit },
}
