// @vitest-environment node
import { expect, test } from 'vitest'
import { apiResult, createRouter } from './http'
import { createStore } from './store'

test('refinements build on one another', () => {
  const { seed, refine, table } = createStore()
  refine('/oa/Note', ({ n }) => ({ n: Number(n) + 1 }))
  seed('/oa/Note', [{ n: 1 }])
  // The other spelling reaches the same table, since keys are lower-cased. In order: 1 + 1 = 2,
  // then 2 * 10 = 20; the reverse order would give 11.
  refine('/oa/note', ({ n }) => ({ n: Number(n) * 10 }))
  expect(table('/oa/Note').rows).toMatchObject([{ n: 20 }])
})

test('what would get lost in silence is refused', () => {
  const { seed, refine, table } = createStore()
  seed('/oa/Note', [])
  expect(() => seed('/oa/note', [])).toThrow('seeded twice')
  // This first read builds the table and runs its steps, so a refinement given later would not
  // run.
  table('/oa/Note')
  expect(() => refine('/oa/Note', () => ({}))).toThrow('in use already')

  const { route } = createRouter({ base: '/api', ...apiResult })
  route('GET /oa/Note/by/:name', () => 1)
  expect(() => route('GET /oa/note/by/:title', () => 2)).toThrow('routed twice')
})
