import { whileLoading } from '@/platform/dialog'
import { RequestError } from '@/router/axios'

/** Reads that belong to the record on the form, and for which it does not wait. */
export function createAside() {
  let underway = new Set<Promise<void>>()

  return {
    /** another record: whatever is still on its way to the former one is dropped */
    renew: () => void (underway = new Set()),
    read<T>(answer: Promise<T>, use: (answer: T) => void): void {
      const mine = underway
      const done = answer
        .then((value) => {
          if (mine === underway) use(value)
        })
        .catch((error: unknown) => {
          if (!(error instanceof RequestError)) console.error(error)
        })
        .finally(() => mine.delete(done))
      mine.add(done)
    },
    /** when all of them have been answered, or have failed */
    complete: (): Promise<unknown> =>
      underway.size ? whileLoading('正在加载...', Promise.all(underway)) : Promise.resolve(),
  }
}
