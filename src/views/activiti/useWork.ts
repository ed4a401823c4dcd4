import { onBeforeUnmount, ref } from 'vue'
import type { PageQuery, PageResult } from '@/api/types'
import { usePagedList } from '@/components/list/usePagedList'
import { bus, type EventName } from '@/platform/bus'

interface Settings {
  size?: number
  /** says that another page has changed something in this list */
  event: EventName
  /** learns how much there is, whenever everything was asked for */
  onTotal?: (total: number) => void
}

/** One list of work that waits for the user, with its search. */
export function useWork<R>(ask: (query: PageQuery) => Promise<PageResult<R>>, { size = 10, event, onTotal }: Settings) {
  const smartVal = ref('')
  let opened = false
  const list = usePagedList<R>(
    async (page) => {
      opened = true
      const answer = await ask({ ...page, smartVal: smartVal.value })
      if (!smartVal.value) onTotal?.(answer.total)
      return answer
    },
    { size },
  )

  function search(text: string): void {
    smartVal.value = text
    void list.restart()
  }

  const follow = () => void (opened && list.refresh())
  bus.on(event, follow)
  onBeforeUnmount(() => bus.off(event, follow))

  return { list, smartVal, search }
}
