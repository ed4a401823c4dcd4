import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { text, type Row } from '../../core/http'
import { readOrganisation, userIdOf } from '../../services/organisation/index'

export const FIRM = '江州云岳建设集团有限公司'
/** Keeps the seals, the certificates and the archives. */
export const CLERK = 'hejing'

export const turn = <T>(from: readonly T[], i: number): T => from[i % from.length]

/** People in their main post, as the office's records name them. */
export function staffOf(context: Context) {
  const withId = (userId: string) => {
    const { members, postOf } = readOrganisation(context)
    const member = members().find((one) => one.userId === userId && one.mainFlag === '1')!
    return { ...postOf(member), personId: member.personId, fullName: member.fullName }
  }
  const named = (username: string) => withId(userIdOf(username))
  return {
    named,
    authorOf: (record: Row) => withId(text(record.createUserId)),
    /** as a row of participants or addressees */
    addressee(username: string) {
      const { userId, user, fullName } = named(username)
      return { orgId: userId, name: user, fullName, businessType: '1', avatar: '' }
    },
  }
}

/** The second draft, which is the sparse one, lacks these as well. */
export const lacking = ({ billStateId }: Row, i: number, ...names: string[]): Row =>
  i > 0 && billStateId === '0' ? Object.fromEntries(names.map((name) => [name, null])) : {}

/** What is filled in on the way stands only in documents that have come to their end. */
export const whenDone = (record: Row, values: Row): Row =>
  isCompleted(record) ? values : Object.fromEntries(Object.keys(values).map((key) => [key, '']))
