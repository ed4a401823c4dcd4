import { entityClient } from '../client'

interface Award {
  id: string
  name: string
  /** dictionary "individualAwardLevel" */
  level: string
}

/** The awards that can still be registered. */
export const getAwards = async (): Promise<Award[]> =>
  (await entityClient<Award>('/hr/hrdictawards').fetchList({ state: 1 })).records
