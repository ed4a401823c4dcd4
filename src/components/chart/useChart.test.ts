/*
 * Runs `useChart` against a fake chart library, a stubbed ResizeObserver and fake timers, so that
 * size changes and delays happen on command. `tell` fires the observer's handler, `watched` holds
 * what is observed, and each test stops its scope to trigger the clean-up.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, shallowRef } from 'vue'
import { createChart } from './library'
import { useChart } from './useChart'

/**
 * The mock factory runs while the imports load, before ordinary constants are set, so the chart
 * must be hoisted.
 */
const chart = vi.hoisted(() => ({
  setOption: vi.fn(),
  mergeOption: vi.fn(),
  resize: vi.fn(),
  dispose: vi.fn(),
}))
vi.mock('./library', () => ({ createChart: vi.fn(() => chart) }))

const watched = new Set<Element>()
let tell: () => void
vi.stubGlobal(
  'ResizeObserver',
  class {
    constructor(handler: () => void) {
      tell = handler
    }
    observe = (element: Element) => watched.add(element)
    disconnect = () => watched.clear()
  },
)
beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})

it('keeps one chart fitted while its element lives', async () => {
  const element = shallowRef<HTMLElement | null>(null)
  const options = shallowRef({ series: [1] })
  const scope = effectScope()
  scope.run(() => useChart(element, options))
  // No chart exists yet, so the delayed resize has nothing to act on.
  tell()
  vi.runAllTimers()

  element.value = document.createElement('div')
  await nextTick()
  await vi.dynamicImportSettled()
  expect(watched).toEqual(new Set([element.value]))
  // The second notice restarts the delay, hence a single resize.
  tell()
  tell()
  vi.runAllTimers()
  expect(chart.resize).toHaveBeenCalledTimes(1)
  options.value = { series: [2] }
  await nextTick()
  expect(chart.setOption.mock.calls.map(([next]) => next)).toEqual([{ series: [1] }, { series: [2] }])

  element.value = document.createElement('div')
  await nextTick()
  await vi.dynamicImportSettled()
  expect(createChart).toHaveBeenCalledTimes(2)
  // Stopping the scope cancels this pending resize, so the count stays at 1; the two disposals are
  // the replaced chart and its successor.
  tell()
  scope.stop()
  vi.runAllTimers()
  expect([watched.size, chart.resize.mock.calls.length, chart.dispose.mock.calls.length]).toEqual([0, 1, 2])
})

it('comes to rest a while after it was drawn, and again after new figures', async () => {
  const element = shallowRef(document.createElement('div'))
  const options = shallowRef({ series: [1] })
  const scope = effectScope()
  scope.run(() => useChart(element, options, () => ({ series: [0] })))
  await vi.dynamicImportSettled()
  expect(chart.mergeOption).not.toHaveBeenCalled()
  vi.runAllTimers()
  // The first rest has already been merged; new options start the wait afresh.
  options.value = { series: [2] }
  await nextTick()
  expect(chart.mergeOption.mock.calls).toEqual([[{ series: [0] }]])
  vi.runAllTimers()
  expect(chart.mergeOption).toHaveBeenCalledTimes(2)
  scope.stop()
})
