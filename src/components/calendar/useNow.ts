import dayjs, { type Dayjs } from 'dayjs'
import { computed, onBeforeUnmount, shallowRef, type Ref } from 'vue'
import { onPageShow } from '@/platform/usePage'

/** The present moment, to half a minute; a page that comes back into view knows it at once. */
export function useNow(): Readonly<Ref<Dayjs>> {
  const now = shallowRef(dayjs())
  const follow = () => void (now.value = dayjs())
  const ticking = setInterval(follow, 30_000)
  onBeforeUnmount(() => clearInterval(ticking))
  onPageShow(follow)
  return now
}

/** "YYYY-MM-DD", also after midnight. */
export function useToday(): Readonly<Ref<string>> {
  const now = useNow()
  return computed(() => now.value.format('YYYY-MM-DD'))
}
