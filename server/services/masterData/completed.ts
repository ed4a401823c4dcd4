/*
 * Supplies the fields that finished documents have in common: authorOf looks up the author's part
 * by username, or gives an empty row if nobody matches, and completed merges it into the rest.
 */
import type { Context } from '../../core/context'
import { writtenBy } from '../../core/entities'
import { text, type Row } from '../../core/http'
import { idOf } from '../../core/store'
import { readOrganisation } from '../organisation/index'

/** What a document says of its author. */
export function authorOf(context: Pick<Context, 'table'>, username: string): Row {
  const { members, postOf } = readOrganisation(context)
  const member = members().find((node) => node.username === username)
  return member ? writtenBy(postOf(member)) : {}
}

/** A completed document as its author left it. */
export function completed(name: string, code: string, author: Row, date: string): Row {
  // The minutes come from the id's last two characters, so they stay the same for a given name. A
  // leading 6 to 9 becomes 3 to remain below 60: 87 gives 10:37:00. The lookahead spares the last
  // character.
  const time = `${date} 10:${text(idOf(name))
    .slice(-2)
    .replace(/[6-9](?=.)/, '3')}:00`
  // The author's fields are spread last and win over equal names above.
  return {
    id: idOf(name),
    version: '1',
    billCode: code,
    billStateId: '4',
    billState: '已完成',
    billDate: date,
    attachment: '',
    remark: '',
    createTime: time,
    updateTime: time,
    ...author,
  }
}
