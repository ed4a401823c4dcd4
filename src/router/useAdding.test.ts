/** The forms that are no documents of the engine, when the answer to their first save gets lost. */
import { afterEach, beforeAll, expect, it, vi } from 'vitest'
import { get } from '@/api/client'
import { getTalents, type Invitation } from '@/api/hr/recruitment'
import type { PageResult } from '@/api/types'
import { closeForms, inPage, signIn } from '@/bill/testForm'
import { topPage } from '@/platform/pages'
import { getUserInfo } from '@/store/who'
import { changeReports, dailyRights, newDaily, withReport } from '@/views/admin/basetaskinfo/daily/daily'
import { newTask, readTask } from '@/views/admin/basetaskinfo/tasks'
import { useDispatch } from '@/views/admin/basetaskinfo/useDispatch'
import { readResume, useResumeStoring } from '@/views/hr/HrPlanRecruitDetail/resume'
import { useReport } from '@/views/hr/hrReportDaily/useReport'
import { useInviting } from '@/views/hr/HrTalentsHighSeas/useInviting'
import { useClient } from '../../tests/client'

/**
 * One client serves all tests below. Its backend takes the faults that stand in for a bad line.
 */
const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

/**
 * Runs a `use…` function inside a page, since these read the page they belong to; the path itself
 * is arbitrary.
 */
const onPage = <T>(setup: () => T): T => inPage('/views/any/form', { reportingType: '0' }, setup)

/** Each opens its form, and answers how it is saved with some words in it. */
const forms: [api: string, key: string, open: () => Promise<(words: string) => Promise<unknown>>][] = [
  [
    '/admin/sysbasetaskinfo',
    'content',
    async () => {
      // The task is made once per opened form, so both saves send the same one and differ in
      // `content` only.
      const [give, task] = [onPage(useDispatch), newTask('复核')]
      return (content) => give({ ...task, content })
    },
  ],
  [
    '/hr/HrReportDaily',
    'todayTaskConditionStatement',
    async () => {
      const form = onPage(useReport)
      // The form gets its data later, and the words can only be put in once it is there.
      await vi.waitUntil(() => form.dataForm.value, 30_000)
      const page = topPage()
      return async (todayTaskConditionStatement) => {
        form.change({ todayTaskConditionStatement })
        await form.submitHandle()
        // A page that is still on top counts as a failed save. Without this the test would take a
        // submit that merely returns for a success.
        if (topPage() === page) throw new Error('still open')
      }
    },
  ],
  [
    '/hr/HrResumeContent',
    'workplace',
    async () => {
      // The same object is changed and handed in again, so the second save overwrites the words of
      // the first in it.
      const [store, resume] = [onPage(useResumeStoring), (await readResume('add', '42'))!]
      return (workplace) => store(Object.assign(resume, { workplace }))
    },
  ],
  [
    '/hr/HrInvitationRecord',
    'responsibilityStatement',
    async () => {
      const invite = onPage(useInviting)
      // Takes a talent without an invitation; if the first 20 all have one, `!` fails right here.
      const mainId = (await getTalents({ size: 20 })).records.find(({ inviteId }) => !inviteId)!.id
      return (responsibilityStatement) => invite({ mainId, inviteState: 0, responsibilityStatement } as Invitation)
    },
  ],
]

it.each(forms)('%s is stored once, with what was typed last', async (api, key, open) => {
  const save = await open()
  // The backend stores the record, but its answer is dropped.
  client.backend.fault({ match: `POST ${api}`, acts: true, drop: true })
  // Lookups are lost too, so the first save cannot find out that it has arrived and must reject.
  client.backend.fault({ match: 'GET *', drop: true })
  await expect(save('弱网一')).rejects.toThrow(Error)
  client.backend.clearFaults()
  await save('弱网二')
  const { records } = await get<PageResult<Record<string, string>>>(`${api}/page`, { size: 100 })
  // Both texts begin with 弱网, so a second record would show up as two entries, and a lost
  // correction as 弱网一.
  expect(records.map((row) => row[key]).filter((words) => words?.startsWith('弱网'))).toEqual(['弱网二'])
})

it('a report on a task that is saved again stands there once', async () => {
  const { id } = await onPage(useDispatch)({ ...newTask('养护'), executeUserId: getUserInfo().id })
  // Made once, outside the loop: both passes save the same report with other words.
  // `toMatchObject` also compares the length of the list, so a report added twice fails.
  const daily = newDaily(id)
  for (const reportContent of ['一', '二'])
    await changeReports(id, (reports) => withReport(reports, { ...daily, reportContent }, dailyRights(daily, 'add')))
  expect((await readTask(id)).taskDailyList).toMatchObject([{ reportContent: '二' }])
})
