type LetterRow<T> = { id: string; letter: string; item?: undefined } | { id: string; item: T }

export const isLetter = <T>(row: LetterRow<T>): boolean => !row.item

/** A row for each item, and a heading wherever their letter changes. */
export const letterRows = <T>(items: readonly T[], letterOf: (item: T) => string): LetterRow<T>[] =>
  items.flatMap((item, place): LetterRow<T>[] => {
    const row = { id: `item ${place}`, item }
    const letter = letterOf(item)
    const before = items[place - 1]
    return letter === (before ? letterOf(before) : '') ? [row] : [{ id: `letter ${place}`, letter }, row]
  })
