/** A member, or everybody, mentioned in the text of a draft. */
export class Mention {
  /** Where its "@" stands in the text. */
  start: number
  /** The place just behind the name. */
  end: number
  isMentionAll: boolean
  /** The user's id, or the group's for everybody. */
  uid: string
  /** The name as it stands in the text; none for everybody. */
  key?: string

  constructor(start: number, end: number, uid: string, isMentionAll: boolean, key?: string) {
    this.start = start
    this.end = end
    this.isMentionAll = isMentionAll
    this.uid = uid
    this.key = key
  }
}
