/*
 * Pins down how a report gets its period, who reads which of its tasks, who receives it, what
 * counts as overdue and how a comment's age is worded. Wherever a time is asserted, the present
 * moment is passed in, so those results don't depend on the clock. Small builders make the tasks,
 * recipient rows and reports that the cases vary.
 */
import dayjs from 'dayjs'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import type { HrReportDaily, Recipient, ReportedTask } from '@/api/hr/HrReportDaily'
import { getTimes } from './comments'
import { asReadBy, copiedTo, newReport, overdueTags, withDispatchers } from './report'

setActivePinia(createPinia())

const task = (id: string, submitUserId: string) => ({ id, submitUserId, submitUserName: submitUserId }) as ReportedTask
const row = (id: string, recipientUserType: string, signExamine = '1'): Recipient => ({
  recipientUserId: id,
  recipientUser: id,
  signExamine,
  recipientUserType,
})
/**
 * Tasks a and c come from li and b from ma, while zhou is the reporter. `facts` is spread last, so
 * a case can override any of this.
 */
const report = (facts: Partial<HrReportDaily>): HrReportDaily => ({
  ...newReport('0'),
  createUserId: 'zhou',
  sysBaseTaskinfoListPresent: [task('a', 'li'), task('b', 'ma'), task('c', 'li')],
  ...facts,
})

// 2 November 2025 is a Sunday, so its week began six days earlier, on Monday 27 October.
test.each([
  ['0', '2025-11-19', '2025-11-19'],
  ['1', '2025-11-17', '2025-11-17'],
  ['1', '2025-11-02', '2025-10-27'],
  ['2', '2025-11-19', '2025-11-01'],
])('a report of kind %s written on %s begins on %s', (kind, today, startTime) => {
  expect(newReport(kind, dayjs(today))).toMatchObject({ startTime, endTime: today })
})

test.each([
  ['a dispatcher', 'li', '1', [row('li', '1')], 'ac'],
  ['a dispatcher who was copied', 'li', '1', [row('li', '1'), row('li', '0')], 'abc'],
  ['a dispatcher of a public report', 'li', '0', [row('li', '1')], 'abc'],
  ['the reporter', 'zhou', '1', [row('zhou', '1')], 'abc'],
])('the tasks that %s reads', (_, reader, publicOrNot, hrReportDailyDetailList, ids) => {
  const read = asReadBy(reader, report({ publicOrNot, hrReportDailyDetailList }))
  expect(read.sysBaseTaskinfoListPresent.map(({ id }) => id).join('')).toBe(ids)
})

// li gave two tasks and still gets one row, and the second pass finds him already there.
test('a dispatcher receives the report once, and not beside his copy', () => {
  const twice = withDispatchers(withDispatchers(report({ hrReportDailyDetailList: [row('ma', '0')] })))
  expect(twice.hrReportDailyDetailList).toEqual([row('ma', '0'), row('li', '1')])
})

test('picking anew keeps the read marks', () => {
  const users = ['sun', 'ma'].map((name) => ({ userId: name, name }))
  expect(copiedTo(users, [row('ma', '0', '0'), row('li', '0', '0')])).toEqual({
    recipientUser: 'sun,ma',
    hrReportDailyDetailList: [row('sun', '0'), row('ma', '0', '0')],
  })
})

// In the first case the end date has passed too, but without `abDate` the task never began, so
// only the first tag appears.
test.each([
  [{ state: 0, pbDate: '2025-11-18', pfDate: '2025-11-18' }, ['逾期未开']],
  [{ state: '0', pbDate: '2025-11-20' }, []],
  [{ state: '1', pbDate: '2025-11-01', pfDate: '2025-11-18', abDate: '2025-11-02' }, ['逾期未完']],
  [{ state: '3', pfDate: '2025-11-18', abDate: '2025-11-02', afDate: '2025-11-19' }, []],
])('what is overdue in %o', (facts, texts) => {
  expect(overdueTags(facts as ReportedTask, dayjs('2025-11-19')).map(({ text }) => text)).toEqual(texts)
})

// One minute short of 25 hours still counts as 24 whole hours. At zero seconds the time comes back
// unformatted.
test.each([
  [0, '2025-11-19 08:00:00'],
  [59, '59秒前'],
  [90, '1分钟前'],
  [25 * 3600 - 60, '24小时前'],
  [25 * 3600, '2025-11-19'],
])('%i seconds later a comment was written %s', (seconds, text) => {
  const time = '2025-11-19 08:00:00'
  expect(getTimes(time, dayjs(time).add(seconds, 'second'))).toBe(text)
})
