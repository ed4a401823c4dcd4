import { whileLoading } from '@/platform/dialog'
import { isLost, RequestError } from '@/router/axios'

/** Reads that belong to the record on the form, and for which it does not wait. */
export function createAside() {
  let underway = new Set<Promise<void>>()
  /** how those are repeated that got no answer */
  let lost: (() => void)[] = []

  /** `again` repeats the question. */
  function read<T>(answer: Promise<T>, use: (answer: T) => unknown, again?: () => Promise<T>): void {
    const mine = underway
    const done = answer
      .then(async (value) => {
        if (mine === underway) await use(value)
      })
      .catch((error: unknown) => {
        if (!(error instanceof RequestError)) console.error(error)
        else if (again && isLost(error) && mine === underway) lost.push(() => read(again(), use, again))
      })
      .finally(() => mine.delete(done))
    mine.add(done)
  }

  return {
    /** another record: whatever is still on its way to the former one is dropped */
    renew(): void {
      underway = new Set()
      lost = []
    },
    read,
    /** when all of them have been answered, or have failed once more */
    complete(): Promise<unknown> {
      for (const repeat of lost.splice(0)) repeat()
      return underway.size ? whileLoading('正在加载...', Promise.all(underway)) : Promise.resolve()
    },
  }
}
