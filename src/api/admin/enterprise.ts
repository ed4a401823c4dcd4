import { get } from '../client'

export interface Enterprise {
  name: string
  creditCode: string
}

const base = '/admin/SysEnterprise'

/** Those for which the signed-in user acts. */
export const getMyEnterprise = () => get<Enterprise[] | null>(`${base}/getMyEnterprise`)
export const getEnter = () => get<Enterprise[] | null>(`${base}/getEnterpriseList`)
/** The user's own. */
export const getOgn = () => get<Enterprise | null>(`${base}/get`)
