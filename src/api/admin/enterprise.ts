import { get, getRows } from '../client'

export interface Enterprise {
  name: string
  creditCode: string
}

const base = '/admin/SysEnterprise'

/** Those for which the signed-in user acts. */
export const getMyEnterprise = () => getRows<Enterprise>(`${base}/getMyEnterprise`)
export const getEnter = () => getRows<Enterprise>(`${base}/getEnterpriseList`)
/** The user's own. */
export const getOgn = () => get<Enterprise | null>(`${base}/get`)
