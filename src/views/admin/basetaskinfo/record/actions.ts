import type { BaseTaskInfo } from '@/api/admin/sysbasetaskinfo'

type Judged = Pick<BaseTaskInfo, 'state' | 'submitState' | 'examineState' | 'executeUserId' | 'submitUserId'>

/** The codes come as texts and as numbers. */
const isOneOf = (code: string | number | null, ...codes: string[]): boolean => codes.includes(String(code))

/** Which buttons a task shows to the user with the id `me`. */
export function isShowBtn({ state, submitState, executeUserId, submitUserId }: Judged, me: string) {
  const executes = String(executeUserId) === me
  const mayTakeBack = String(submitUserId) === me && isOneOf(state, '0')
  return {
    forwardBtn: executes && isOneOf(state, '0', '1'),
    splitBtn: executes && (isOneOf(state, '0') || (isOneOf(state, '1') && isOneOf(submitState, '0'))),
    dailyBtn: isOneOf(state, '1'),
    taskEditBtn: mayTakeBack,
    delBtn: mayTakeBack,
  }
}

/** What the user may do to move a task on, by what he is on it; `isComplate`: all its parts are done. */
export function isOnClick(
  { state, submitState, examineState, submitUserId }: Judged,
  me: string,
  roles: string,
  isComplate: boolean,
) {
  const reported = isOneOf(submitState, '1')
  return {
    startTask: isOneOf(state, '0') && roles.includes('execute'),
    completedTask: isOneOf(state, '1') && !reported && roles.includes('execute') && isComplate,
    confirm: reported && !isOneOf(examineState, '1') && String(submitUserId) === me,
    terminateTask: !reported && !isOneOf(state, '2') && roles.includes('submit'),
  }
}
export type Handle = keyof ReturnType<typeof isOnClick>

/** Why a task cannot be split; nothing when it can. */
export function splitRefusal({ state, submitState }: Judged, roles: string): string | undefined {
  if (!roles.includes('execute')) return '非任务执行人，不允许进行任务分解'
  if (isOneOf(submitState, '1')) return '当前任务已提交，不允许分解'
  if (isOneOf(state, '0')) return '请将任务设置为“已开始”，再进行分解'
  if (isOneOf(state, '2')) return '当前任务已终止，不允许分解'
  return undefined
}
