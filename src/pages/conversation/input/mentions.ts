import { getGroupMemberUserInfos, publicName } from '@/imStore'
import { t } from '@/locales'
import wfc from '@/wfc/client/wfcManager'
import { Mention } from '@/wfc/messages'
import { ConversationType, type Conversation } from '@/wfc/model'

/** Somebody, or everybody, who can be mentioned in a group. */
export interface MentionCandidate {
  /** stands in the text behind the "@" */
  key: string
  /** the user's id, or the group's for everybody */
  uid: string
  portrait: string
  searchKey: string
}

export type PickedMention = Pick<MentionCandidate, 'key' | 'uid'>

export function mentionCandidates({ type, target }: Conversation): MentionCandidate[] {
  if (type !== ConversationType.Group) return []
  const all = t('conversation.all_people')
  return [
    { key: all, uid: target, portrait: wfc.getGroupInfo(target).portrait, searchKey: `${all}suoyourensyr` },
    ...getGroupMemberUserInfos(target, false).map((member) => {
      const { uid, portrait, _displayName, _pinyin, _firstLetters } = member
      const key = publicName(member)
      return { key, uid, portrait, searchKey: [key, _displayName, _pinyin, _firstLetters].join(' ') }
    }),
  ]
}

/** Those whose names stand in a text behind an "@". Of names that begin alike the longest one is meant. */
export function namedIn<P extends PickedMention>(text: string, people: readonly P[]): P[] {
  const keys = people.map(({ key }) => key).sort((a, b) => b.length - a.length)
  const named = new Set(
    text
      .split('@')
      .slice(1)
      .map((words) => keys.find((key) => words.startsWith(key))),
  )
  return people.filter(({ key }) => named.has(key))
}

/** Whom a text calls. Whose name was deleted from it is not called any more. */
export function calledUsers(
  text: string,
  picked: readonly PickedMention[],
  groupId: string,
): { mentionedType: 0 | 1 | 2; mentionedTargets: string[] } {
  const called = namedIn(text, picked)
  const all = called.some(({ uid }) => uid === groupId)
  const targets = called.map(({ uid }) => uid).filter((uid) => uid !== groupId)
  return { mentionedType: all ? 2 : targets.length ? 1 : 0, mentionedTargets: [...new Set(targets)] }
}

/** The same for a draft, with their places in the text. */
export const draftMentions = (text: string, picked: readonly PickedMention[], groupId: string): Mention[] =>
  picked.flatMap(({ key, uid }) => {
    const start = text.indexOf(`@${key}`)
    if (start < 0) return []
    const all = uid === groupId
    return [new Mention(start, start + 1 + key.length, uid, all, all ? undefined : key)]
  })

/** A draft ends with its last word, but behind a mention it keeps the space that parts it from what comes next. */
export function draftText(text: string, picked: readonly PickedMention[]): string {
  const words = text.trimEnd()
  const last = picked.at(-1)
  return last && words !== text && words.endsWith(`@${last.key}`) ? `${words} ` : words
}

export const pickedOfDraft = (mentions: readonly Mention[]): PickedMention[] =>
  mentions.map(({ key, uid }) => ({ key: key ?? t('conversation.all_people'), uid }))
