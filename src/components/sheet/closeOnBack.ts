import { onBeforeUnmount, watch, type Ref } from 'vue'
import { holdPage } from '@/platform/pages'
import { usePage } from '@/platform/usePage'

/** The phone's back key closes what is open, before it leaves the page. */
export function closeOnBack(open: Ref<boolean>): void {
  const page = usePage()
  const close = () => void (open.value = false)
  watch(open, (shown) => holdPage(page, close, shown), { immediate: true })
  onBeforeUnmount(() => holdPage(page, close, false))
}
