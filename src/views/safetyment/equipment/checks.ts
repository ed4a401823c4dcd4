/** The items that are checked on a device. The server lists them; the user says what he found. */
import { fetchList4, type CheckLine } from '@/api/pmsafe/equipment'
import type { Lines } from '@/bill/define'
import { lines, long, options } from '@/bill/kinds'
import { lineOnPage } from '../lineOnPage'

export const checkItem = { inspectName: '检查项目', inspectContent: long('检查内容及要求') }

/** The conclusions in use for the document's kind of check. */
export const inspectConclusion = options('检查结论', async ({ inspectId }) => {
  const found = await fetchList4({ current: 1, size: 9999, mainId: inspectId || undefined, state: '1' })
  return (found?.records ?? []).map(({ id, conclusion }) => ({ value: String(id), label: conclusion }))
})

export const checkLines = lines('检查项目', { ...checkItem, inspectConclusion, remarks: long('备注') })

export const concluded = {
  ...lineOnPage,
  editable: ['inspectConclusion', 'remarks'],
} satisfies Lines<CheckLine, { id: string }, object>
