/*
 * Checks that answers which round and sum in different ways still agree about the same sites, on a
 * day early, midway and late in the year.
 */
import dayjs from 'dayjs'
import { afterEach, expect, it, vi } from 'vitest'
import { projects } from '../../services/masterData/data'
import { firmAnswers } from './money'
import { total, type Site } from './sites'

afterEach(() => void vi.useRealTimers())

it.each(['2026-01-03', '2026-07-31', '2026-12-26'])(
  'on %s the months add up to the year, and to what the provinces owe',
  (today) => {
    // Has to come before the sites are made, as their dates are offsets from dayjs().
    vi.setSystemTime(today)
    const sites = projects.map(({ name, amount, start, end }): Site => ({
      id: name,
      name,
      amount,
      planCost: amount,
      row: {},
      contracts: [],
      province: '浙江省',
      stage: 'building',
      start: dayjs().add(start, 'day'),
      end: dayjs().add(end, 'day'),
    }))
    const ask = <T>(path: string) => firmAnswers[path](sites) as T
    type Months = Record<'list1' | 'list2' | 'list3', number[]>

    const output = ask<Months>('KanbanCompany/getOutputCashflowAnalysisList').list1
    const year = ask<{ currYearCompletedAmount: number }>('KanbanCompany/getBaseInfo').currYearCompletedAmount
    expect(year).toBeGreaterThan(0)
    // The months are in units of 10,000 yuan and the year is in millions, hence the / 100. Twelve
    // roundings then add up to 0.06 at most.
    expect(Math.abs(total(output, Number) / 100 - year)).toBeLessThan(1)

    const owed = ask<Months>('KanbanCompany/getAccountsReceivableAnalysisList').list3.at(-1)
    const [{ value }] = ask<{ value: number }[]>('KanbanBusiness/getProjectReceivable')
    // value adds amounts rounded site by site, while owed is rounded once. With one province, the
    // first entry holds all sites.
    expect(Math.abs(value - Number(owed))).toBeLessThan(sites.length)
  },
)
