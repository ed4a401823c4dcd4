import type { ListedUser } from '@/imStore'

export type LetterRow = { id: string; letter: string; user?: undefined } | { id: string; user: ListedUser }

/** A row for each user; with letters, a heading wherever the first letter of the names changes. */
export const letterRows = (users: readonly ListedUser[], letters: boolean): LetterRow[] =>
  users.flatMap((user, place): LetterRow[] => {
    const row = { id: `${place} ${user.uid}`, user }
    if (!letters || user._category === users[place - 1]?._category) return [row]
    return [{ id: `${place} letter`, letter: user._category.toUpperCase() }, row]
  })
