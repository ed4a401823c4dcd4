/*
 * Searches the menus by the names the user sees, although the server knows them by others. A
 * search sets the text and restarts the list, whose loader reads that text and may ask the server
 * twice.
 */
import { computed, ref } from 'vue'
import type { MenuNode } from '@/api/types'
import { useWholeList } from '@/components/list/useWholeList'
import { whileLoading } from '@/platform/dialog'
import { filer, storedWords } from './menus'

/** The search over all menus, which takes the place of the directories. */
export function useMenuSearch(ask: (keyword: string) => Promise<MenuNode[]>) {
  const smartVal = ref('')
  const searchCot = ref(false)
  const found = useWholeList(() => find(smartVal.value))
  const waitFor = (answer: () => Promise<void>) => whileLoading('正在查询...', answer, { masks: false })

  /** The server searches the stored names, the user for those that he sees. */
  async function find(text: string): Promise<MenuNode[]> {
    // "合同台账" becomes "合同登记", and the unfinished "合同台" becomes "合同登", so both wordings are asked
    // for. When nothing changes, one question is enough.
    const stored = storedWords(text)
    if (stored === text) return ask(text)
    const [asTyped, asStored] = await Promise.all([ask(text), ask(stored)])
    // Asking for "合同登" may also bring "合同登高", which is shown under that same name and does not
    // contain "合同台", so it is dropped. A menu found by both questions is kept once, by its id.
    const others = asStored.filter(
      ({ id, name }) => filer(name).includes(text) && !asTyped.some((one) => one.id === id),
    )
    return [...asTyped, ...others]
  }

  async function search(text: string): Promise<void> {
    // Must come before the restart, because the loader reads the text from here.
    smartVal.value = text
    searchCot.value = true
    await waitFor(found.restart)
  }
  function clear(): void {
    searchCot.value = false
    smartVal.value = ''
    found.rows.value = []
  }
  return {
    searchCot,
    fuzzyList: computed(() => (found.rows.value.length || found.empty.value ? found.rows.value : undefined)),
    /** why nothing was found */
    failure: computed(
      () => searchCot.value && found.state.value === 'failed' && !found.rows.value.length && found.failure.value,
    ),
    search,
    again: () => waitFor(found.reload),
    clear,
  }
}
