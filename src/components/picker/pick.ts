import { markRaw } from 'vue'
import { whileLoading } from '@/platform/dialog'
import { topPage } from '@/platform/pages'
import PickLayer from './PickLayer.vue'

/** A picker is any component that reports its result with one of these events. */
interface Results<Row> {
  onOk?: (result: Row) => unknown
  onOkHandle?: (result: Row) => unknown
  onUserOKHandle?: (result: Row) => unknown
}
type Picker<Row, Props> = abstract new (...given: never) => { $props: Props & Results<Row> }

/**
 * Opens a picker over the current page, at full height. Answers what was chosen, or nothing when the user went back
 * or the page was closed. A choice that `accepts` turns down leaves it open for another one.
 */
export async function pick<Row, Props = Record<string, unknown>>(
  load: () => Promise<{ default: Picker<Row, Props> }>,
  props?: Partial<Props>,
  accepts?: (row: Row) => Promise<boolean>,
): Promise<Row | undefined> {
  const { default: picker } = await whileLoading('正在加载...', load)
  const page = topPage()
  if (!page) throw new Error('pick: no page is open')
  // The second of two quick taps
  if (page.layers.some(({ props }) => 'picker' in props && props.picker === picker)) return undefined
  return new Promise((resolve) => {
    const layer = markRaw({
      component: PickLayer,
      props: {
        picker,
        props,
        async onDone(result?: Row) {
          if (result !== undefined && accepts && !(await accepts(result))) return
          page.layers = page.layers.filter((one) => one !== layer)
          resolve(result)
        },
      },
    })
    page.layers = [...page.layers, layer]
  })
}
