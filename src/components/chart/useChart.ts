import type { EChartsCoreOption } from 'echarts/core'
import { onScopeDispose, ref, toValue, watch, type MaybeRefOrGetter, type Ref } from 'vue'
import type { Drawing } from './library'

const SETTLED = 100
const SEEN = 5000

/**
 * Draws a chart into an element and keeps it fitted: it follows its options and the size of its element, with the
 * window's. The library is fetched for the first chart. Once it was seen, what moves in it comes to `rest`.
 */
export function useChart(
  element: Readonly<Ref<HTMLElement | null>>,
  options: MaybeRefOrGetter<EChartsCoreOption>,
  rest?: () => EChartsCoreOption | undefined,
) {
  const failed = ref(false)
  let chart: Drawing | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  let calming: ReturnType<typeof setTimeout> | undefined
  const resized = new ResizeObserver(() => {
    clearTimeout(timer)
    timer = setTimeout(() => chart?.resize(), SETTLED)
  })

  function show(): void {
    clearTimeout(calming)
    chart?.setOption(toValue(options))
    const calm = rest?.()
    if (calm) calming = setTimeout(() => chart?.mergeOption(calm), SEEN)
  }

  function clear(): void {
    resized.disconnect()
    clearTimeout(timer)
    clearTimeout(calming)
    chart?.dispose()
    chart = undefined
  }

  async function draw(): Promise<void> {
    clear()
    const ground = element.value
    if (!ground) return
    const zoom = toValue(options).dataZoom ? import('./zoom') : undefined
    const [library] = await Promise.all([import('./library'), zoom]).catch(() => [])
    failed.value = !library
    // Meanwhile the element may have gone, or another call may have drawn into it
    if (!library || ground !== element.value || chart) return
    chart = library.createChart(ground)
    show()
    resized.observe(ground)
  }

  watch(element, draw, { immediate: true, flush: 'post' })
  watch(() => toValue(options), show)
  onScopeDispose(clear)

  return { failed, draw }
}
