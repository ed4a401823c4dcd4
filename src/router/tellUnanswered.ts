import { toast } from '@/platform/dialog'
import { RequestError } from './axios'

/** What the server refused has been told by the request; that it gave no answer is told here. */
export function tellUnanswered(error: unknown): void {
  if (!(error instanceof RequestError)) throw error
  if (error.status === 0) toast('没有连上服务器，请检查网络后再试')
}
