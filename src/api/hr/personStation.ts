import { get } from '../client'
import type { PageResult } from '../types'

/** All posts of the signed-in user, whatever `total` says: the call knows no pages. */
export const getByUserId = async (): Promise<object[]> =>
  (await get<PageResult<object> | null>('/hr/personstation/getByUserId'))?.records ?? []
