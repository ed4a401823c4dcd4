import { onBeforeUnmount, watch, type Ref } from 'vue'

interface Area {
  /** what it shows now */
  at(): number
  go(index: number): void
}

/**
 * Tabs and a scroll area that follow each other. While a chosen tab moves the area, the area does not move the tabs,
 * not even when it cannot go all the way. The answer is to be called on every scroll.
 */
export function useScrollTabs(active: Ref<number>, { at, go }: Area): () => void {
  let led = false
  let rest: ReturnType<typeof setTimeout> | undefined
  function wait() {
    clearTimeout(rest)
    rest = setTimeout(() => (led = false), 150)
  }
  watch(active, (index) => {
    if (index === at()) return
    led = true
    wait()
    go(index)
  })
  onBeforeUnmount(() => clearTimeout(rest))
  return () => {
    if (led) wait()
    else active.value = at()
  }
}
