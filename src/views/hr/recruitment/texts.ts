import type { Listing } from '@/api/hr/recruitment'
import type { DictItem } from '@/api/types'

const listOf = <T>(value: T | T[] | null | undefined): T[] => (Array.isArray(value) ? value : value ? [value] : [])

/** "/浙江/杭州,/江苏/南京" is "浙江.杭州" and "江苏.南京". */
export const locationFormatter = (text: string | null): string[] =>
  (text ?? '')
    .split(',')
    .map((region) => region.split('/').filter(Boolean).join('.'))
    .filter(Boolean)

export const issueDateFormatter = (dates: Listing['issueDate']): string =>
  listOf(dates)
    .map((date) => date.slice(0, 10).replaceAll('-', '/'))
    .join('-')

export const moneyToUnit = (amount: string | number): string => `${(Number(amount) / 1000).toFixed(1)}K`

/** A salary comes as an amount, or as the ranges that its bands stand for. */
export const salaryOf = (salary: Listing['salaryExpectation'], bands: DictItem[]): string =>
  listOf<string | number>(salary)
    .map((one) => (Number(one) ? moneyToUnit(one) : bands.find(({ description }) => description === one)?.label))
    .filter(Boolean)
    .join('、')

const monthOf = (date?: string | null): string => (date ?? '').slice(0, 7).replace('-', '/')
export const monthsOf = (start?: string | null, end?: string | null): string => `${monthOf(start)}-${monthOf(end)}`

export const joined = (...words: unknown[]): string => words.filter(Boolean).join(' · ')
