/*
 * Checks what a board shows when answers come late or calls fail. Calls are collected in the order
 * in which they go out, each with the earlier answer it was handed, and the tests settle them by
 * index before reading the feed's state and value.
 */
import { expect, it } from 'vitest'
import { RequestError } from '@/router/axios'
import { pane } from './board'
import { useBoard } from './useBoard'

/** A board of one call, which the test answers by hand. */
function boardOfOneCall() {
  const asked: { id: string; before?: string; answer(text: string): void; fail(error: Error): void }[] = []
  const board = useBoard((ask) => {
    const feed = ask<string>((id, before) => new Promise((answer, fail) => asked.push({ id, before, answer, fail })))
    return [{ panes: [pane(feed, () => [])] }]
  })
  const [feed] = board.sections[0].panes[0].feeds
  return {
    asked,
    load: board.load,
    choose: (id: string) => board.choose({ id, projectAbbreviation: id }),
    now: () => [feed.state(), feed.value()],
  }
}

it('drops the late answer for the project chosen before', async () => {
  const { asked, choose, now } = boardOfOneCall()
  const loads = [choose('A'), choose('B')]
  // B is settled first, so A's answer arrives last and would win if arrival decided.
  asked[1].answer('of B')
  asked[0].answer('of A')
  await Promise.all(loads)
  expect(asked.map(({ id }) => id)).toEqual(['A', 'B'])
  expect(now()).toEqual(['answered', 'of B'])
})

it('keeps figures through a failed refresh, but not for another project', async () => {
  const { asked, choose, load, now } = boardOfOneCall()
  const first = choose('A')
  asked[0].answer('of A')
  await first

  const again = load()
  asked[1].fail(new RequestError('繁忙', 500))
  await again
  expect(now()).toEqual(['answered', 'of A'])

  const other = choose('B')
  expect(now()).toEqual(['waiting', undefined])
  asked[2].fail(new RequestError('繁忙', 500))
  await other
  expect(now()).toEqual(['failed', undefined])
  // The refresh of A was handed A's answer; B got none, because choosing another project empties
  // what is shown before the new load starts.
  expect(asked.map(({ before }) => before)).toEqual([undefined, 'of A', undefined])
})
