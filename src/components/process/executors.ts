import type { Executor } from '@/api/activiti/process'

const PERSON = '4'
export const isPerson = ({ orgType }: Executor): boolean => String(orgType) === PERSON

/** The people who were chosen in the tree, or who stand below a chosen unit, each once. */
export function peopleIn(tree: Executor[], chosen: ReadonlySet<unknown>): Executor[] {
  const people = new Map<string, Executor>()
  const collect = (entries: Executor[], inside: boolean): void => {
    for (const entry of entries) {
      const counts = inside || chosen.has(entry.id)
      if (isPerson(entry) && counts && !people.has(entry.id)) people.set(entry.id, entry)
      collect(entry.children ?? [], counts)
    }
  }
  collect(tree, false)
  return [...people.values()]
}
