import { onBeforeUnmount } from 'vue'
import { bus } from '@/platform/bus'

/** Whenever a page above has stored something. */
export function onReturn(follow: () => unknown): void {
  const handler = () => void follow()
  for (const event of ['formBack', 'processBack']) {
    bus.on(event, handler)
    onBeforeUnmount(() => bus.off(event, handler))
  }
}
