/*
 * Hands out a function that picks a task's stamp, taking the word from the `task_state` dictionary
 * and the class from a table here.
 */
import { labelOf } from '@/api/admin/dict'
import { useDict } from '@/components/useDict'

interface Course {
  state: string | number
  submitState?: string | number
  examineState?: string | number | null
}

const shapes: Record<string, string> = { 0: 'edited', 1: 'processing', 2: 'stoping', 3: 'completed' }
const REPORTED = { name: 'cease', text: '待审核' }

/** How a task stands: the class and the word of its stamp. */
export function useTaskStamp() {
  const states = useDict('task_state')
  return ({ state, submitState, examineState }: Course) => {
    // Whatever is not 1 still waits, a missing or null examineState too: 1, 1 and null give 待审核.
    if (String(state) === '1' && String(submitState) === '1' && String(examineState) !== '1') return REPORTED
    const text = labelOf(states.value, state)
    // Without a label there is no stamp at all; a labelled state outside 0 to 3 gets the class
    // `edited`.
    return text ? { name: shapes[state] ?? 'edited', text } : undefined
  }
}
