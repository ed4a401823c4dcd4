import { entityClient } from '../client'

export interface UserGroup {
  id: string
  groupName: string
  groupCode: string
}

export const { fetchList } = entityClient<UserGroup>('/admin/sysusergroup')
