import { dateFormatter } from '@/util/date'

/** What the filter panel hands over. */
export interface TalentFilter {
  desiredPosition: string
  /** the enterprise's name */
  ogn: string
  issueDateStart: string
  issueDateEnd: string
  /** province and city */
  nativePlaceFirstIndex: string
  nativePlaceFirstName: string
  nativePlaceSecondIndex: string
  nativePlaceSecondName: string
  /** published 0 within the user's own unit, 1 outside */
  sign: number
  sex: string
  /** ranges such as "25,35" */
  age: string[]
  seniority: string[]
  salaryExpectation: string[]
  fastestDepartureTime: string[]
}

export const noArea = {
  nativePlaceFirstIndex: '',
  nativePlaceFirstName: '',
  nativePlaceSecondIndex: '',
  nativePlaceSecondName: '',
}

export const noFilter = (): TalentFilter => ({
  desiredPosition: '',
  ogn: '',
  issueDateStart: '',
  issueDateEnd: '',
  ...noArea,
  sign: 0,
  sex: '',
  age: [],
  seniority: [],
  salaryExpectation: [],
  fastestDepartureTime: [],
})

/** From today so many months ahead or back; a day that the month lacks rolls over into the next. */
export function defaultFilter(months: number, today = new Date()): TalentFilter {
  const other = new Date(today.getFullYear(), today.getMonth() + months, today.getDate())
  const [start, end] = months > 0 ? [today, other] : [other, today]
  return { ...noFilter(), issueDateStart: dateFormatter(start), issueDateEnd: dateFormatter(end) }
}

export const rangesOf = (bands: string[]) =>
  bands.map((band) => {
    const [startValue, endValue] = band.split(',')
    return { startValue, endValue }
  })
