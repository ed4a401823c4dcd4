import { ref } from 'vue'
import { toast, whileStoring } from '@/platform/dialog'
import { RequestError } from '@/router/axios'
import { tellUnanswered } from '@/router/tellUnanswered'

/** Stores what a form or sheet holds, once its files have arrived. What fails has been told, and nothing is lost. */
export function useSaving() {
  const uploading = ref(0)

  async function saving<T>(store: () => Promise<T>): Promise<T | undefined> {
    if (uploading.value) {
      toast('附件还没有传完，请稍候或重试')
      return undefined
    }
    try {
      return await whileStoring('正在保存...', store)
    } catch (error) {
      // That a record is gone is our own finding, which no request has told
      if (error instanceof RequestError && error.status === 200) toast(error.message)
      else tellUnanswered(error)
      return undefined
    }
  }
  return { saving, uploading, follow: (busy: boolean) => void (uploading.value += busy ? 1 : -1) }
}
