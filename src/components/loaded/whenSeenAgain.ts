import { hasInjectionContext, inject } from 'vue'
import { topPage } from '@/platform/pages'
import { onPageShow, pageKey } from '@/platform/usePage'

/**
 * Whenever the page around comes back into sight, such as after a new login: what has failed is asked for again.
 * Answers whether it is in sight now.
 */
export function whenSeenAgain(askAgain: () => void): () => boolean {
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  if (page) onPageShow(askAgain)
  return () => !page || page === topPage()
}
