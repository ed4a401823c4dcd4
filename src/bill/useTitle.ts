import { computed, type ComputedRef } from 'vue'
import { usePage } from '@/platform/usePage'
import { menuOfPage } from '@/store/who'

/** A document's pages are called as its menu is. */
export function useTitle(): ComputedRef<string> {
  const page = usePage()
  return computed(() => page.title || menuOfPage(page.path)?.name || '单据')
}
