import { readExtra } from '@/imStore'
import type { UserInfo } from '@/wfc/model'

export interface Detail {
  label: string
  text?: string
  /** stands below the text */
  below?: string
  /** a number that can be called */
  phone?: boolean
}

/** What the page about a person shows. */
export interface Person {
  name: string
  picture?: string
  /** undefined for somebody who has none */
  post?: string
  details: Detail[]
}

interface Contacts {
  mobile?: string
  tel?: string
  email?: string
  department?: string
  organisation?: string
}

export const contactDetails = ({ mobile, tel, email, department, organisation }: Contacts): Detail[] => [
  { label: '手机', text: mobile, phone: true },
  { label: '电话', text: tel, phone: true },
  { label: '邮箱', text: email },
  { label: '部门', text: department, below: organisation },
]

interface UserExtra {
  posFullName?: string
  phoneOffice?: string
  dpt?: string
  ogn?: string
}

/** What the firm says about a chat user; nothing when that cannot be read. */
export const readUserExtra = (extra: string | undefined): UserExtra => readExtra<UserExtra>(extra) ?? {}

export function personOf({ displayName, name, portrait, mobile, email, extra }: UserInfo): Person {
  const { posFullName = '', phoneOffice: tel, dpt: department, ogn: organisation } = readUserExtra(extra)
  return {
    name: displayName || name,
    picture: portrait,
    post: posFullName,
    details: contactDetails({ mobile, tel, email, department, organisation }),
  }
}
