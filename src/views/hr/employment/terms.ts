/** How the terms of a labour contract depend on each other. */
import dayjs from 'dayjs'
import type { At } from '@/bill/define'
import { YES } from '@/bill/kinds'
import { dateFormatter } from '@/util/date'

const FIXED_TERM = '1'
const DISPATCHED = '1'

export const hasTerm = ({ contractType }: { contractType: string }): boolean => contractType === FIXED_TERM
const onTrial = ({ isTrial }: { isTrial: string }): boolean => isTrial === YES

export const termRule = { termOfContract: { required: hasTerm } }
export const trialRules = { trialStarteDate: { required: onTrial }, trialEndDate: { required: onTrial } }
export const dispatchRule = {
  laborDispatchUnit: { required: ({ attributeId }: { attributeId: string }) => attributeId === DISPATCHED },
}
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

type Agreed = Record<'contractType' | 'termOfContract' | 'isTrial' | 'trialStarteDate' | 'trialEndDate', string>
/** For `beside`: the terms as they came with the record. */
export const cameWith = (record: Agreed) => ({ came: { ...record } })
type AtTerms = At<ReturnType<typeof cameWith>>

/** For `changes`: what an answer leaves no room for is emptied, and what had come stands again when it is taken back. */
export const agreedChanges = {
  contractType: {
    after(record: Agreed, { page: { came } }: AtTerms): void {
      record.termOfContract = hasTerm(record) ? record.termOfContract || came!.termOfContract : ''
    },
  },
  isTrial: {
    after(record: Agreed, { page: { came } }: AtTerms): void {
      for (const key of ['trialStarteDate', 'trialEndDate'] as const)
        record[key] = onTrial(record) ? record[key] || came![key] : ''
    },
  },
}
