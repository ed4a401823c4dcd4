/*
 * Assembles what the employment documents say about an employee and lays it under their samples.
 * Dossier() turns a personnel record into one row with the facts repeated under each document's
 * column names; aboutEmployees() picks from it the columns a sample has and lets the caller's own
 * values win. The contract helpers are shared, so terms and probation are counted alike
 * throughout.
 */
import dayjs from 'dayjs'
import type { Context } from '../../core/context'
import { record, text, type Row } from '../../core/http'
import { daysAfter, idOf } from '../../core/store'
import { turn } from '../office/staff'

/**
 * Day.js falls back to the last day of a shorter month: 31 January plus three months is 30 April.
 */
export const monthsAfter = (time: unknown, months: number): string =>
  dayjs(text(time)).add(months, 'month').format('YYYY-MM-DD')

/** A contract of three years, with three months of probation. */
export const contractFrom = (start: string) => ({
  contractType: '1',
  termOfContract: '3',
  contractStarteDate: start,
  contractEndDate: monthsAfter(start, 36),
  trialStarteDate: start,
  trialEndDate: monthsAfter(start, 3),
})
export const noTrial = { isTrial: '1', trialStarteDate: '', trialEndDate: '' }

/** All that a document may say of the nth employee, under each of the names that documents have for it. */
export function dossier({ table }: Context, n: number): Row {
  // Keeps staff whose post ends in 专员, 会计 or one of the listed 员 endings; at least one must match,
  // as the remainder below divides by their number.
  const staff = table('/hr/person').rows.filter(({ posName }) => /(专员|[料工全算]员|会计)$/.test(text(posName)))
  const file = record(turn(staff, n).sysMyInform)
  const number = n % staff.length
  const dispatched = number % 4 === 1
  // Counted from 1 January, so the date holds still for a whole year. Number 5 started 385 days
  // before it, is dispatched because 5 % 4 is 1, and earns 9200.00.
  const since = daysAfter(dayjs().startOf('year').format(), -300 - 17 * number)
  // Later spreads win: the aliases go over the raw file, and noTrial must follow contractFrom() to
  // blank its probation dates.
  return {
    ...file,
    person: file.name,
    personName: file.name,
    birthDate: file.birthdate,
    nativePlace: file.nativePlaceName,
    degree: file.highestDegree,
    education: file.highestDegree,
    school: file.highestGraduation,
    major: file.highestMajor,
    orgName: file.ognName,
    unit: file.ognName,
    dept: file.deptName,
    beforeDept: file.deptName,
    beforePos: file.posName,
    attributeId: dispatched ? '1' : '0',
    laborDispatchUnit: dispatched ? '0' : '',
    contractCode: `LD-${text(file.code).slice(2)}`,
    ...contractFrom(since),
    ...noTrial,
    isAnnualSalary: '1',
    compensation: (7200 + 400 * (number % 9)).toFixed(2),
    remark: '',
  }
}

/**
 * A key that the source lacks is left out, not set to undefined, so spreading the result can't
 * wipe an existing value.
 */
export const only = (from: Row, keys: string[]): Row =>
  Object.fromEntries(keys.flatMap((key) => (key in from ? [[key, from[key]]] : [])))

/** Makes each sample about one employee: what it says of him comes from his dossier, the rest from `own`. */
export function aboutEmployees(context: Context) {
  return (entity: string, own: (sample: Row, employee: Row, i: number) => Row): void =>
    context.refine(`/hr/${entity}`, (sample, i) => {
      // The last three digits of the entity's id shift the start, so different documents needn't
      // begin with the same person: with 042, sample 0 is about employee 42.
      const employee = dossier(context, i + Number(idOf(entity).slice(-3)))
      // The sample keeps its own id, version and tenant, even if the dossier has such keys.
      const keys = Object.keys(sample).filter((key) => !/^(id|version|tenantId)$/.test(key))
      const whose = 'person' in sample ? ['personId', ...('posName' in sample ? ['posFullName'] : [])] : []
      return { ...only(employee, [...keys, ...whose]), ...own(sample, employee, i) }
    })
}
