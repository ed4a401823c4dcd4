import { computed, shallowRef } from 'vue'
import type { OrgNode } from '@/api/types'

/** The units directly below one; without one, those at the top. Trees that came whole need only answer the top. */
export type LoadOrgs = (below?: OrgNode) => Promise<OrgNode[]>

/** Walks down an organisation and back up. `opened` hears of each unit whose rows are to be listed. */
export function useOrgBrowser(load: LoadOrgs, opened: () => void) {
  const tops = shallowRef<OrgNode[]>([])
  const path = shallowRef<OrgNode[]>([])
  const units = shallowRef<OrgNode[]>([])
  const current = computed(() => path.value.at(-1) ?? tops.value[0])

  /** A single unit at the top stands open, for there is nothing to choose. */
  async function start(): Promise<void> {
    tops.value = await load()
    path.value = []
    units.value = tops.value
    if (tops.value.length === 1) void enter(tops.value)
  }

  async function enter(way: OrgNode[]): Promise<void> {
    const unit = way.at(-1)!
    path.value = way
    units.value = unit.children ?? []
    if (!unit.children) {
      const below = await load(unit).catch(() => [])
      if (current.value === unit) units.value = below
    }
  }

  return {
    tops,
    path,
    units,
    current,
    several: computed(() => tops.value.length > 1),
    start,
    open(unit: OrgNode): void {
      void enter([...path.value, unit])
      opened()
    },
    /** Back to the unit at that place of the path; to the top with -1. */
    back(place: number): void {
      if (place >= 0) void enter(path.value.slice(0, place + 1))
      else {
        path.value = []
        units.value = tops.value
      }
      opened()
    },
  }
}

export type OrgBrowser = ReturnType<typeof useOrgBrowser>
