/**
 * Works out a task's stamp from its three states. A submitted task that waits for examination gets
 * `REPORTED`; for the rest `state` picks from `stamps`, and one outside 0 to 3 gives undefined.
 */
interface Course {
  state: string | number
  submitState: string | number
  examineState: string | number
}

const stamps: Record<string, { name: string; text: string }> = {
  0: { name: 'edited', text: '未开始' },
  1: { name: 'processing', text: '进行中' },
  2: { name: 'stoping', text: '已终止' },
  3: { name: 'completed', text: '已完成' },
}
const REPORTED = { name: 'cease', text: '待审核' }

/** How a task stands: the class and the word of its stamp. */
export function taskStamp({ state, submitState, examineState }: Course) {
  // Numbers and strings count alike, as each is turned into text first: 1, 1 and 3 give 待审核, while
  // 1, 1 and 1 fall through to 进行中.
  const waits = String(state) === '1' && String(submitState) === '1' && ['0', '3'].includes(String(examineState))
  return waits ? REPORTED : stamps[String(state)]
}
