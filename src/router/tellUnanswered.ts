import { toast } from '@/platform/dialog'
import { RequestError } from './axios'

/** Why something did not load; empty when no answer came. */
export const reasonOf = (error: unknown): string =>
  error instanceof RequestError && error.status === 0 ? '' : String((error as Error).message)

export const OUTCOME_UNKNOWN = '没有收到服务器的答复，不确定是否已经生效'

/** What the server refused has been told by the request; that it gave no answer is told here. */
export function tellUnanswered(error: unknown): void {
  if (!(error instanceof RequestError)) throw error
  if (error.outcomeUnknown) toast(OUTCOME_UNKNOWN, 4000)
  else if (error.status === 0) toast('没有连上服务器，请检查网络后再试')
}
