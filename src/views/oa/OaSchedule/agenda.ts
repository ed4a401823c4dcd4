import { getMeetings, getSchedule, getScheduleDays, type ScheduleEntry } from '@/api/home'
import { openPage } from '@/platform/pages'
import { tellUnanswered } from '@/router/tellUnanswered'
import { getCurrPsmInfo } from '@/store/who'
import { now } from '@/util/date'
import { windowOf } from '../OaMetting/useDay'
import { hoursOf } from '../OaMetting/whenHeld'

const ENTRY_FORM = '/views/oa/OaSchedule/form'

/** By the type of a row. */
export const kinds: Record<string, { text: string; hue: string; form: string } | undefined> = {
  '0': { text: '日程', hue: 'teal', form: ENTRY_FORM },
  '1': { text: '会议', hue: 'orange', form: '/views/oa/OaMetting/form' },
}

export type AgendaRow = ScheduleEntry & { name: string; time: string }

/** The day's own entries, then its meetings. */
export async function rowsOf(day: string) {
  const entries = await getSchedule(day)
  const meetings = await getMeetings(...windowOf(day))
  const rows = [...entries.map((entry) => ({ ...entry, name: entry.title })), ...meetings]
  return rows.map((row) => ({ ...row, time: hoursOf(row) }))
}

/** The days in these months on which something takes place; nothing when no answer came. */
const marksOf = (months: string[]) =>
  Promise.all(months.map(getScheduleDays)).then(
    (marks) => marks.flat(),
    (error) => void tellUnanswered(error),
  )

export const agendaOf = async (day: string, months: string[]) => ({
  day,
  marks: await marksOf(months),
  rows: await rowsOf(day),
})

/** Only one's own rows can be changed, and only until they are over. */
export const modeOf = ({ createUserId, end }: ScheduleEntry, userId: string | undefined, time: string) =>
  String(createUserId) === userId && (!end || end >= time) ? 'edit' : 'view'

export function openRow(row: ScheduleEntry): void {
  const form = kinds[row.type]?.form
  if (form) openPage(form, { operateType: modeOf(row, getCurrPsmInfo()?.userId, now()), id: row.id })
}

export const addEntry = (): void => openPage(ENTRY_FORM, { operateType: 'add' })
