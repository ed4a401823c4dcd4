/** What stands in the record otherwise than it did before. */
export const changesSince = <R extends object>(before: Partial<R>, record: R): Partial<R> =>
  Object.fromEntries(
    Object.entries(record).filter(([key, value]) => JSON.stringify(value) !== JSON.stringify(before[key as keyof R])),
  ) as Partial<R>
