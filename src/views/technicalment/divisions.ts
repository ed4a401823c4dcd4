import { fetchList } from '@/api/pmcommon/DivisionItemClassificationDict'
import type { Entry } from '@/bill/define'

/** The top level of the divisional works; with `state` "1" only those that new documents still get. */
export async function topDivisions(state?: string): Promise<Entry[]> {
  const items = await fetchList({ parentId: '-1', lazy: true, state })
  return (items ?? []).map(({ id, partitionedProject }) => ({ value: id, label: partitionedProject }))
}
