/** What the supplier's desk counts, and the days that it offers. */
import dayjs from 'dayjs'
import { PmRewardPunishment, SupplierApproval, SupplierTodoTask } from '@/api/supplier/records'
import type { PageResult } from '@/api/types'
import { COMPLETED } from '@/util/states'
import type { AgendaRow } from '@/views/oa/OaSchedule/agenda'

/** Counts on the server's first page. Its list is told the field that was tested. */
const counter = <R>(
  entity: string,
  ask: () => Promise<PageResult<R>>,
  label: keyof R & string,
  counts: (value: string) => boolean,
) => ({
  path: `/views/supplier/${entity}/index`,
  label,
  count: async () => (await ask()).records.filter((row) => counts(String(row[label]))).length,
})

export const counters = {
  审批: counter(
    'SupplierApproval',
    SupplierApproval.fetchListOnSupplier,
    'approvalState',
    (state) => state !== COMPLETED,
  ),
  任务: counter('PmProjectReignNotice', SupplierTodoTask.fetchListOnSupplier, 'state', (state) => state !== '1'),
  奖罚: counter(
    'PmRewardPunishment',
    PmRewardPunishment.fetchListOnSupplier,
    'billStateId',
    (state) => state === COMPLETED,
  ),
}

/** Here a meeting goes by its theme, as any other entry does. */
export const byTheme = (rows: AgendaRow[]): AgendaRow[] => rows.map((row) => ({ ...row, name: row.title }))

export const daysFrom = (first: string) =>
  Array.from({ length: 30 }, (_, i) => {
    const day = dayjs(first).add(i, 'day')
    return {
      date: day.format('YYYY-MM-DD'),
      label: day.format('MM月DD日'),
      day: day.format('DD'),
      week: `周${'日一二三四五六'[day.day()]}`,
    }
  })
