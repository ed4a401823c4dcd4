/*
 * Tests the schedule form, the agenda that reads its entries back, and the loading of a chosen
 * day. The form tests open a page through `newEntry` and then check the record, the toast or the
 * calls that the client has sent. The `useDay` tests supply their own `ask`, so that they decide
 * when a day answers or fails. Forms are closed after each test.
 */
import { afterEach, beforeAll, expect, it } from 'vitest'
import { answer, closeForms, inPage, signIn } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import { RequestError } from '@/router/axios'
import { useClient } from '../../../../tests/client'
import { useDay } from '../OaMetting/useDay'
import { agendaOf, modeOf } from './agenda'
import { useEntryForm } from './useEntryForm'

const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

/**
 * All three share one day and one format, so comparing them as text gives their order in time.
 */
const [morning, noon, evening] = ['2025-05-02 09:00:00', '2025-05-02 12:00:00', '2025-05-02 18:00:00']

/**
 * Waits until the form is ready before assigning, so that the given values go on top of the
 * defaults of a new entry.
 */
async function newEntry(values: object) {
  const entry = inPage('/views/oa/OaSchedule/form', { operateType: 'add' }, useEntryForm)
  await expect.poll(() => entry.form.status.value).toBe('ready')
  Object.assign(entry.record.value, values)
  return entry
}

// At 12:00 an own row that ends at 18:00 can still be edited and one that ended at 09:00 cannot.
// An empty end counts as not over, and another user's row is view only though it has not ended.
it.each([
  ['1', evening, 'edit'],
  ['1', morning, 'view'],
  ['1', '', 'edit'],
  ['2', evening, 'view'],
])('at noon user 1 opens the row of user %s that ends at %s to %s', (createUserId, end, mode) => {
  expect(modeOf({ id: '', type: '0', title: '', start: morning, end, createUserId }, '1', noon)).toBe(mode)
})

// The cases also fix the order of the checks. The first lacks participants and a title too, yet
// the times are reported; the second lacks a title too, yet the participants are.
it.each([
  [{ start: evening, end: morning }, '开始时间不能大于结束时间请重新选择'],
  [{}, '参与人不能为空.'],
  [{ details: [{ personId: '1', person: '何静' }] }, '有必填字段未填写'],
])('stores no entry with %j', async (values, says) => {
  const { save } = await newEntry(values)
  // Calls made while the form opened are dropped, so the empty list below speaks for `save` alone.
  client.sent.length = 0
  await save()
  expect([overlays.toast, client.sent]).toEqual([says, []])
})

// The first POST gets no answer, and the list that could tell whether the entry exists gives no
// data, so the form cannot know and has to ask.
it('asks before an appointment may be stored twice, where the server does not list them', async () => {
  client.backend.fault({ match: 'GET /admin/sysuserschedule/page', code: 0, data: null })
  client.backend.fault({ match: 'POST /admin/sysuserschedule', acts: true, drop: true, times: 1 })
  const { form, save } = await newEntry({ title: '核对保函', details: [{ personId: '1', person: '何静' }] })
  await save()
  expect(form.unsentText.value).toContain('不确定')
  // Not awaited yet: this save waits for the answer given on the next line.
  const again = save()
  expect(await answer(false)).toContain('再试一次可能造成重复')
  await again
  // One POST in all means that the declined second attempt sent nothing.
  expect(client.sent.filter(({ call }) => /^POST .*sysuserschedule$/.test(call))).toHaveLength(1)
})

// The appointment runs over the end of a month, so both months are asked for and their marks
// joined. 31 May lies strictly between start and end and must be marked too.
it('marks every day of an appointment', async () => {
  const [start, end] = ['2025-05-30 09:00:00', '2025-06-01 18:00:00']
  const { save } = await newEntry({ title: '外出培训', start, end, details: [{ personId: '1', person: '何静' }] })
  await save()
  const { marks } = await agendaOf('2025-05-31', ['2025-05', '2025-06'])
  expect(marks?.map(({ date }) => date)).toEqual(['2025-05-30', '2025-05-31', '2025-06-01'])
})

// 09:00 lies before the start at 12:00 and is emptied. An end equal to the start is accepted.
it('empties an end that lies before the start', async () => {
  const { record, dateTimePicked } = await newEntry({ start: noon })
  dateTimePicked('end', morning)
  expect([record.value.end, overlays.toast]).toEqual(['', '日程结束时间不能早于日程开始时间'])
  dateTimePicked('end', noon)
  expect(record.value.end).toBe(noon)
})

// The end follows the start to 12:00 while nobody has chosen one. Once 18:00 is chosen, moving the
// start to 09:00 leaves it alone.
it('a new entry ends when it starts until an end is chosen', async () => {
  const { record, dateTimePicked } = await newEntry({})
  const times = () => [record.value.start, record.value.end]
  dateTimePicked('start', noon)
  expect(times()).toEqual([noon, noon])
  dateTimePicked('end', evening)
  dateTimePicked('start', morning)
  expect(times()).toEqual([morning, evening])
  // This start lies after the chosen end, so the start just picked is emptied and the end stays.
  dateTimePicked('start', '2025-05-03 09:00:00')
  expect(times()).toEqual(['', evening])
})

// The first day has to be shown before the other is chosen; otherwise the undefined at the end
// would prove nothing.
it("shows no other day's rows under a day that cannot be read", async () => {
  const ask = async (day: string) => (day === '2025-05-02' ? Promise.reject(new RequestError('服务繁忙', 200)) : day)
  const { shown, loaded, choose } = inPage('/views/oa/OaMeetingRoom/form', {}, () => useDay(ask))
  await expect.poll(() => shown.value).toBeDefined()
  choose({ fullDate: '2025-05-02' })
  await expect.poll(() => [shown.value, loaded.failure.value]).toEqual([undefined, '服务繁忙'])
})

// Two requests are open: the one for the first day and the one for 2 May.
it('shows the day that was chosen last, though an earlier one answers later', async () => {
  const answers: (() => void)[] = []
  const ask = (day: string) => new Promise<string>((done) => answers.push(() => done(day)))
  const { shown, choose } = inPage('/views/oa/OaMeetingRoom/form', {}, () => useDay(ask))
  choose({ fullDate: '2025-05-02' })
  // Answers in reverse, so the first day's answer arrives last and would overwrite the chosen day
  // if it were accepted.
  for (const answer of answers.toReversed()) answer()
  // A timer runs after the pending promise callbacks, so both answers have been dealt with before
  // the check.
  await new Promise((done) => setTimeout(done))
  expect(shown.value).toBe('2025-05-02')
})
