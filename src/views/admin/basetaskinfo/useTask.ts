import { useLoaded } from '@/components/loaded/useLoaded'
import { onPageRefresh, onPageShow } from '@/platform/usePage'
import { readTask } from './tasks'

/** The task of a page, read again whenever the page is back in sight: others write on it meanwhile. */
export function useTask(id: string) {
  const loaded = useLoaded(() => readTask(id), undefined)
  onPageRefresh(loaded.retry)
  let seen = false
  onPageShow(() => {
    if (seen) void loaded.retry()
    seen = true
  })
  return loaded
}
