/*
 * Presents the members of the organisation tree as chat users, looked up by chat id or listed as a
 * whole. The tree is read once, at the first question, and reduced to one post per person. User
 * records are built anew from that post at each call, with the portrait taken from the account
 * table.
 */
import { bareUser, type UserRecord } from '../../../src/wfc/proto/protocol'
import type { Context } from '../../core/context'
import { text } from '../../core/http'
import { isMember, type Member } from '../organisation/index'
import type { Directory } from './hub'

/** A computer of the user as a chat partner: what he sends it, his other devices have too. */
const FILE_TRANSFER = 'wfc_file_transfer'
const fileTransfer: UserRecord = { ...bareUser(FILE_TRANSFER, '文件传输助手'), name: FILE_TRANSFER, type: 1 }

/** The staff of the organisation tree as chat users, each with his main post. */
export function createDirectory({ table }: Pick<Context, 'table'>): Directory {
  // Stays undefined until the first lookup and is then kept, so rows added to the tree later are
  // not seen.
  let members: Map<string, Member> | undefined

  const load = (): Map<string, Member> => {
    // A person with several posts has several nodes with the same chat id. A main post replaces
    // what was found before; another post counts only while nothing is there.
    const found = new Map<string, Member>()
    for (const node of table('/admin/org').rows)
      if (isMember(node) && (node.mainFlag === '1' || !found.has(node.imOpenid))) found.set(node.imOpenid, node)
    return found
  }

  const describe = (member: Member): UserRecord => {
    // The first part of the path is the company, and the department is the last part but one:
    // "A/B/C/D" gives C. A path as short as "A/B" falls back to the company A.
    const [company, ...units] = member.fullName.split('/')
    const account = table('/admin/user').get(member.userId)
    return {
      uid: member.imOpenid,
      name: member.username,
      displayName: member.name,
      gender: Number(member.gender ?? 0),
      portrait: text(account?.avatar),
      mobile: member.phone,
      email: `${member.username}@yunyue-jianshe.cn`,
      address: '',
      social: '',
      extra: JSON.stringify({
        posFullName: member.fullName,
        phoneOffice: '',
        dpt: units.at(-2) ?? company,
        ogn: company,
      }),
      type: 0,
      deleted: 0,
      updateDt: 1,
    }
  }

  const all = (): Map<string, Member> => (members ??= load())
  return {
    get(id) {
      const member = all().get(id)
      // The file transfer partner can be looked up by its id but is not in the full list. An
      // unknown id gives undefined.
      return member ? describe(member) : id === fileTransfer.uid ? fileTransfer : undefined
    },
    all: () => [...all().values()].map(describe),
  }
}
