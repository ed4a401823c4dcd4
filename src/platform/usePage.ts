import { inject, onBeforeMount, onBeforeUnmount, onMounted, type InjectionKey } from 'vue'
import { bus } from './bus'
import { topPage, type BackHook, type Page, type PageHooks } from './pages'

export const pageKey: InjectionKey<Page> = Symbol('page')

/** The page that this component belongs to, also while other pages cover it. */
export function usePage(): Page {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage: not inside a page')
  return page
}

function whileMounted<K extends keyof PageHooks>(name: K, hook: PageHooks[K] extends Set<infer H> ? H : never): void {
  const hooks = usePage().hooks[name] as Set<typeof hook>
  onBeforeMount(() => hooks.add(hook))
  onBeforeUnmount(() => hooks.delete(hook))
}

/** When the page comes into view: first, uncovered again, and when the app returns to the foreground. */
export function onPageShow(hook: () => void): void {
  const page = usePage()
  whileMounted('show', hook)
  onMounted(() => {
    if (topPage() === page) hook()
  })
}

export const onPageHide = (hook: () => void): void => whileMounted('hide', hook)
export const onPageUnload = (hook: () => void): void => onBeforeUnmount(hook)
/** Pull-down; the refresh mark stays until the returned promise settles. */
export const onPageRefresh = (hook: () => unknown): void => whileMounted('refresh', hook)
/** Back by key, gesture or navigation bar; answering false stays on the page. */
export const onPageBack = (hook: BackHook): void => whileMounted('back', hook)

/** Whenever a form has stored something or an approval has moved on; `by` may be the page on which it did. */
export function onStored(follow: (by: unknown) => unknown): void {
  const handler = (by: unknown) => void follow(by)
  for (const event of ['formBack', 'processBack'] as const) {
    onBeforeMount(() => bus.on(event, handler))
    onBeforeUnmount(() => bus.off(event, handler))
  }
}
