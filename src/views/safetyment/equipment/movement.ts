/** Devices come onto a site and leave it by documents that are written at a desk; the phone only sends them on. */
import type { Lines, List, RecordOf } from '@/bill/define'
import { date, shown } from '@/bill/kinds'
import type { deviceLine } from './device'

export const head = (day: string) => ({
  projectName: shown('项目名称'),
  billDate: date('单据日期'),
  mobilizationDate: date(day),
  leaseOgn: shown('租赁单位'),
})

export const movements = {
  pageSize: 20,
  smartNames: ['mobilizationDate', 'projectName', 'leaseOgn', 'createUser'],
  card: ['projectName', ['leaseOgn', 'createUser']],
  tags: ['mobilizationDate'],
} satisfies List<RecordOf<ReturnType<typeof head>>>

export const movedDevices = {
  brief: ['deviceModel', 'structureType', 'positionNumber'],
  open: (row, { id }) => ({ page: 'details', id, detailsId: row.id, row }),
} satisfies Lines<RecordOf<typeof deviceLine, { id: string }>, { id: string }, object>
