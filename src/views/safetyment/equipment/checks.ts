/** The items that are checked on a device. The server lists them; the user says what he found. */
import { fetchList4, type CheckLine } from '@/api/pmsafe/equipment'
import type { Entry, Lines } from '@/bill/define'
import { lines, long, options } from '@/bill/kinds'
import { lineOnPage } from '../lineOnPage'

export const checkItem = { inspectName: '检查项目', inspectContent: long('检查内容及要求') }

/** The conclusions in use for a kind of check. Without one they are those of all kinds, whose words repeat. */
export async function conclusionsOf(inspectId: unknown): Promise<Entry[]> {
  const found = await fetchList4({ current: 1, size: 9999, mainId: inspectId || undefined, state: '1' })
  return (found?.records ?? []).map(({ id, conclusion }, place, all) => ({
    value: String(id),
    label: conclusion,
    unoffered: all.findIndex((one) => one.conclusion === conclusion) < place,
  }))
}

export const inspectConclusion = options('检查结论', ({ inspectId }) => conclusionsOf(inspectId))

export const checkLines = lines('检查项目', { ...checkItem, inspectConclusion, remarks: long('备注') })

export const concluded = {
  ...lineOnPage,
  editable: ['inspectConclusion', 'remarks'],
} satisfies Lines<CheckLine, { id: string }, object>
