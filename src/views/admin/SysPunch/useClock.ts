/*
 * Keeps the current time in a ref, renewed each second by a timer tied to the page's show, hide
 * and unload.
 */
import dayjs from 'dayjs'
import { ref, type Ref } from 'vue'
import { onPageHide, onPageShow, onPageUnload } from '@/platform/usePage'

/** "08 : 05"; it runs only while its page is in sight. */
export function useClock(): Ref<string> {
  const text = ref('')
  let timer: ReturnType<typeof setInterval> | undefined
  const stop = () => clearInterval(timer)

  onPageShow(() => {
    // Showing twice without hiding must not leave two timers running.
    stop()
    timer = setInterval(() => (text.value = dayjs().format('HH : mm')), 1000)
  })
  onPageHide(stop)
  onPageUnload(stop)
  return text
}
