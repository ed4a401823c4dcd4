/*
 * Keeps user groups and their members under one base path. Groups use the shared record calls;
 * members are read with postRows, which turns a null answer into an empty list.
 */
import { address, type Query } from '@/util/query'
import { entityClient, get, postRows, put } from '../client'

export interface UserGroup {
  id: string
  groupName: string
  groupCode: string
}

export interface GroupMember {
  userId: string
  name: string
  /** where he stands in the organisation */
  fullName?: string
  avatar?: string
}

const base = '/admin/sysusergroup'

export const { fetchList, getObj, addObj, putObj, delObj, delObjs } = entityClient<UserGroup>(base)
export const cerRepeat = (query: Query) => get<boolean>(`${base}/nameRepeat`, query)
export const getUser = (groupIds: string[]) => postRows<GroupMember>(`${base}/getUser`, groupIds)
export const addUsertoGroup = (body: unknown) => put(`${base}/addUsertoGroup`, body)
export const removeUser = (body: unknown) => put(`${base}/removeUsertoGroup`, body)
/**
 * Sends no body: state "1" for group "7" becomes /status?state=1&userGroupId=7 below the base.
 */
export const updateStateObjs = (groupId: string, state: string) =>
  put(base + address`/status?state=${state}&userGroupId=${groupId}`)
