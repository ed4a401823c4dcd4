import { onBeforeUnmount, onMounted, provide, type InjectionKey, type Ref } from 'vue'
import { topPage } from '@/platform/pages'
import { usePage } from '@/platform/usePage'

type Handler = (near: boolean) => void

interface NearScreen {
  watch(element: Element, handler: Handler): void
  forget(element: Element): void
}
export const nearScreenKey: InjectionKey<NearScreen> = Symbol('near screen')

const MARGIN = '1500px 0px'

/** Tells the parts of a long scroller when they come near the screen and when they leave it. */
export function provideNearScreen(scroller: Readonly<Ref<HTMLElement | null>>): void {
  const page = usePage()
  const handlers = new Map<Element, Handler>()
  let observer: IntersectionObserver | undefined

  provide(nearScreenKey, {
    watch(element, handler) {
      handlers.set(element, handler)
      observer?.observe(element)
    },
    forget(element) {
      handlers.delete(element)
      observer?.unobserve(element)
    },
  })
  onMounted(() => {
    observer = new IntersectionObserver(
      (entries) => {
        // Under another page nothing is near, but everything has to be there when it comes back
        if (topPage() !== page) return
        for (const { target, isIntersecting } of entries) handlers.get(target)?.(isIntersecting)
      },
      { root: scroller.value, rootMargin: MARGIN },
    )
    for (const element of handlers.keys()) observer.observe(element)
  })
  onBeforeUnmount(() => observer?.disconnect())
}
