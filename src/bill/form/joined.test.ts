/*
 * Runs `joined` on records that hold one list, `details`. Each case gives the user's lines, the
 * lines as others left them and the expected result, against the same two starting lines.
 */
import { expect, it } from 'vitest'
import { joined } from './joined'

const line = (id: string, number: unknown = 1) => ({ id, number })
const before = [line('1'), line('2')]
const typed = [line('1', '5'), line('2')]

it.each([
  ['moved and changed', typed, [line('2', 4), line('1')], [line('1', '5'), line('2', 4)]],
  ['added', typed, [line('3', 7), ...before], [...typed, line('3', 7)]],
  ['removed', typed, [line('1')], [line('1', '5')]],
  ['removed the line that was typed in', typed, [line('2')], typed],
  ['left what was removed here', [line('2', '5')], before, [line('2', '5')]],
  [
    'got a new line without an answer',
    [...before, { number: '7' }],
    [...before, line('3', 7)],
    [...before, line('3', 7)],
  ],
])('lines that somebody works on while others have %s', (_, mine, after, result) => {
  expect(joined({ details: mine }, { details: before }, { details: after })).toEqual({ details: result })
})
