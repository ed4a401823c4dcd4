import { get } from '../client'

/** A person's own personnel record; it holds many more texts than these. */
export interface SysMyInform extends Record<string, string | null | undefined> {
  id?: string
  userId?: string
  name?: string
  idcard?: string
  phoneMobile?: string
}

export const getMyInformLogin = () => get<SysMyInform | null>('/admin/SysMyInform/getMyInformLogin')
