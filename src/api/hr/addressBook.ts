import { getPage } from '../client'
import type { PageQuery } from '../types'

/** A person as the firm's address book lists him, in his main post. */
export interface AddressBookEntry {
  id: string
  personId: string
  personName: string
  avatar?: string
  /** of his post, from the firm down */
  fullName?: string
  phone?: string
  tel?: string
  email?: string
  deptName?: string
  orgName?: string
  /** how the chat knows him */
  imOpenid?: string
}

interface Asked extends PageQuery {
  orgId: string
  /** the unit's id and type, joined by a dot */
  fullId: string
  param: string
}

export const addressbookPage = (query: Asked) => getPage<AddressBookEntry>('/hr/addressbook/page', query)
