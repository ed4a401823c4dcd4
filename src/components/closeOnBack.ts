import { onBeforeUnmount, watch, type Ref } from 'vue'
import { usePage } from '@/platform/usePage'

/** The phone's back key closes what is open, before it leaves the page. */
export function closeOnBack(open: Ref<boolean>): void {
  const { hooks } = usePage()
  function back() {
    open.value = false
    return false
  }
  // Only while it is open has it a say in leaving the page
  watch(open, (shown) => (shown ? hooks.back.add(back) : hooks.back.delete(back)), { immediate: true })
  onBeforeUnmount(() => hooks.back.delete(back))
}
