/*
 * Reads and changes user accounts and their passwords through the shared client, so callers
 * receive the bare payload. The fields of the current user are also part of the password form,
 * which posts them beside the old and new passwords. Record calls come from entityClient and share
 * the base path.
 */
import { address, type Query } from '@/util/query'
import { entityClient, get, post, put } from '../client'

interface CurrentUser {
  userId: string
  username: string
  /** the social accounts bound to the login */
  qqOpenid: string
  wxOpenid: string
}

export interface PasswordForm extends CurrentUser {
  oldPassword: string
  newPassword: string
  confirmNewPassword: string
}

export interface PasswordRules {
  /** "1" digits, "2" capitals, "3" small letters, "4" special characters, joined by "," */
  validatePasswordPolicy: string
  /**
   * May arrive as text, so convert it before calculating: "8" + 1 gives "81".
   */
  validatePasswordLength: number | string
  initPassword: string
}

export const getCurrUserInfo = () => get<CurrentUser>('/admin/user/getCurrUserInfo')
export const getDetails = <T>(name: string) => get<T>(address`/admin/user/details/${name}`)

/** True when the picture was stored. */
export const putHead = (avatar: string) => put<boolean>('/admin/user/updateAvatar', { avatar })

/**
 * Null is a possible answer, so check for it before reading a rule.
 */
export const getPasswordRules = () => get<PasswordRules | null>('/admin/syspasswordconfig/get')
export const modifyPassword = (form: PasswordForm) => post('/admin/user/modifyPassword', form)

export const updateAgreeSecrecy = () => put('/admin/user/updateAgreeSecrecy', { agreeSecrecy: '0' })
export const getUserInfo = (query: Query) => get('/admin/user/getUserInfo', query)
export const isExistUserByUsername = (username: string) => get('/admin/user/isExistUserByUsername', { username })
export const editInfo = (record: object) => put('/admin/user/edit', record)
/**
 * delObjs is left out, so deletion here takes one id at a time.
 */
export const { fetchList, getObj, addObj, putObj, delObj } = entityClient<CurrentUser>('/admin/user')
