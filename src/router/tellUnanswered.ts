import { toast } from '@/platform/dialog'
import { PageLeft } from '@/platform/pages'
import { RequestError } from './axios'

/** Ours are Chinese; what a browser or a library says is not. */
const OWN_WORDS = /[\u4e00-\u9fff]/

/** What a user can read of a failure: a sentence of the server or one of our own. Empty when no answer came. */
export function reasonOf(error: unknown): string {
  if (error instanceof PageLeft) return ''
  if (error instanceof RequestError) return error.status === 0 ? '' : error.message
  if (error instanceof Error && OWN_WORDS.test(error.message)) return error.message
  console.error(error)
  return ''
}

export const NO_ANSWER = '没有连上服务器，请检查网络后再试'
export const OUTCOME_UNKNOWN = '没有收到服务器的答复，不确定是否已经生效'

/** What the server refused has been told by the request; that it gave no answer is told here. */
export function tellUnanswered(error: unknown): void {
  if (error instanceof PageLeft) return
  if (!(error instanceof RequestError)) throw error
  if (error.outcomeUnknown) toast(OUTCOME_UNKNOWN, 4000)
  else if (error.status === 0) toast(NO_ANSWER)
}
