import { getPage } from '../client'

/** All posts of the signed-in user, whatever `total` says: the call knows no pages. */
export const getByUserId = async (): Promise<object[]> =>
  (await getPage<object>('/hr/personstation/getByUserId')).records
