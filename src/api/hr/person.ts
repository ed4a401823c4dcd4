import { entityClient } from '../client'

/** An employee of the personnel files; not everyone of them has a login. */
export interface Employee {
  person: { id: string; posFullName: string }
  sysMyInform: { name: string; idcard: string }
}

export const { fetchList } = entityClient<Employee>('/hr/person')
