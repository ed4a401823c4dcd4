/** Regions have two levels: the area of a lead, and its place within that. */
import { fetchTree } from '@/api/admin/baseData'
import type { At, Entry, Query } from '@/bill/define'
import { asEntries } from '@/bill/kinds'

interface Region {
  id: string
  name: string
  children?: Region[] | null
}

/** Both fields of a page share one answer. */
const trees = new WeakMap<At['query'], Promise<Region[] | null>>()
async function treeOf({ query }: At): Promise<Region[]> {
  if (!trees.has(query)) {
    const asked = fetchTree({ state: 1, businessType: 'MK_AREA', mainId: '', tableType: '地区字典' })
    trees.set(query, asked)
    asked.catch(() => trees.delete(query))
  }
  return (await trees.get(query)) ?? []
}

export const areas = async (_: Query, at: At): Promise<Entry[]> => asEntries(await treeOf(at))

/** The places of the lead's area, at first those of the first one. Each says what it lies `within`. */
export async function places({ areaId, area }: Query, at: At): Promise<Entry[]> {
  const tree = await treeOf(at)
  const top = tree.find(({ id, name }) => String(id) === areaId || name === area) ?? tree[0]
  if (!top) return []
  const within = { areaId: String(top.id), area: top.name }
  // An area that is not divided is its own place
  return asEntries(top.children?.length ? top.children : [top]).map((entry) => ({ ...entry, within }))
}
