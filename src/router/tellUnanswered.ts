import { toast } from '@/platform/dialog'
import { RequestError } from './axios'

/** Why something did not load; empty when no answer came. */
export const reasonOf = (error: unknown): string =>
  error instanceof RequestError && error.status === 0 ? '' : String((error as Error).message)

/** What the server refused has been told by the request; that it gave no answer is told here. */
export function tellUnanswered(error: unknown): void {
  if (!(error instanceof RequestError)) throw error
  if (error.status === 0) toast('没有连上服务器，请检查网络后再试')
}
