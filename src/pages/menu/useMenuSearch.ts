import { computed, ref } from 'vue'
import type { MenuNode } from '@/api/types'
import { useWholeList } from '@/components/list/useWholeList'
import { whileLoading } from '@/platform/dialog'

/** The search over all menus, which takes the place of the directories. */
export function useMenuSearch(ask: (keyword: string) => Promise<MenuNode[]>) {
  const smartVal = ref('')
  const searchCot = ref(false)
  const found = useWholeList(() => whileLoading('正在查询...', ask(smartVal.value), { masks: false }))

  async function search(text: string): Promise<void> {
    smartVal.value = text
    searchCot.value = true
    await found.reload()
  }
  function clear(): void {
    searchCot.value = false
    smartVal.value = ''
    found.rows.value = []
  }
  return {
    searchCot,
    fuzzyList: computed(() => (found.rows.value.length || found.empty.value ? found.rows.value : undefined)),
    failed: computed(() => searchCot.value && found.state.value === 'failed' && !found.rows.value.length),
    search,
    again: found.reload,
    clear,
  }
}
