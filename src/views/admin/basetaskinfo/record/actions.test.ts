/*
 * Checks the rules for a task's buttons, for moving it on and for splitting it, as tables of codes
 * against expected results. Each three-digit text is spread into state, submitState and
 * examineState, so '103' means started, not submitted, with examineState 3.
 */
import { expect, it } from 'vitest'
import { isOnClick, isShowBtn, splitRefusal } from './actions'

/**
 * Joins the keys that are true in the order the object lists them, so the expected texts depend on
 * the key order in actions.ts.
 */
const on = (answers: Record<string, boolean>) =>
  Object.entries(answers)
    .flatMap(([key, shown]) => (shown ? key : []))
    .join(' ')

/** Codes as the server sends them: state, submitState, examineState. */
const task = ([state = '', submitState = '', examineState = '']: string, executeUserId = 'you') => ({
  state,
  submitState,
  examineState,
  executeUserId,
  submitUserId: 'boss',
})

// The executor's id is compared as a whole: 'you,she' is not 'you', so forwarding and splitting
// disappear. dailyBtn depends on state 1 alone and is therefore there for the dispatcher too.
it.each([
  // codes, executors, the executor's buttons, those of the dispatcher
  ['000', 'you', 'forwardBtn splitBtn', 'taskEditBtn delBtn'],
  ['100', 'you', 'forwardBtn splitBtn dailyBtn', 'dailyBtn'],
  ['110', 'you', 'forwardBtn dailyBtn', 'dailyBtn'],
  ['103', 'you', 'forwardBtn splitBtn dailyBtn', 'dailyBtn'],
  ['200', 'you', '', ''],
  ['311', 'you', '', ''],
  ['100', 'you,she', 'dailyBtn', 'dailyBtn'],
])('a task %s of %s has the buttons "%s" and "%s"', (codes, executors, executor, dispatcher) => {
  expect(on(isShowBtn(task(codes, executors), 'you'))).toBe(executor)
  expect(on(isShowBtn(task(codes, executors), 'boss'))).toBe(dispatcher)
})

// Row 113 still offers confirm, since only an examineState of 1 rules it out. Once submitted, a
// task can no longer be terminated.
it.each([
  // codes, the executor's actions, those of the dispatcher, of who is both
  ['000', 'startTask', 'terminateTask', 'startTask terminateTask'],
  ['100', 'completedTask', 'terminateTask', 'completedTask terminateTask'],
  ['110', '', 'confirm', 'confirm'],
  ['113', '', 'confirm', 'confirm'],
  ['103', 'completedTask', 'terminateTask', 'completedTask terminateTask'],
  ['200', '', '', ''],
  ['311', '', '', ''],
])('a task %s is moved on by "%s", "%s" or "%s"', (codes, executor, dispatcher, both) => {
  expect(on(isOnClick(task(codes), 'you', 'execute', true))).toBe(executor)
  expect(on(isOnClick(task(codes), 'boss', 'submit', true))).toBe(dispatcher)
  // confirm is granted by the dispatcher's id and not by the role text, so this case needs 'boss'
  // as the user.
  expect(on(isOnClick(task(codes), 'boss', 'execute,submit', true))).toBe(both)
  // With parts still unfinished, completedTask is withheld whatever the codes say.
  expect(on(isOnClick(task(codes), 'you', 'execute', false))).not.toContain('completedTask')
  expect(on(isOnClick(task(codes), 'other', '', true))).toBe('')
})

// The order of the checks matters: '010' as submitter is refused for the role, although the task
// is also submitted, and '110' for the submission, whatever its state.
it.each([
  ['100', '', '非任务执行人，不允许进行任务分解'],
  ['010', 'submit', '非任务执行人，不允许进行任务分解'],
  ['110', 'execute', '当前任务已提交，不允许分解'],
  ['000', 'execute', '请将任务设置为“已开始”，再进行分解'],
  ['200', 'execute', '当前任务已终止，不允许分解'],
  ['100', 'execute,submit', undefined],
])('splitting a task %s as "%s" says %s', (codes, roles, says) => {
  expect(splitRefusal(task(codes), roles)).toBe(says)
})
