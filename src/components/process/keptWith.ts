import { keptAs } from '@/platform/keepThroughReload'
import { getUserId } from '@/store/who'

export interface Part<T> {
  read(): T | undefined
  /** writing nothing forgets it */
  write(part?: T): void
}

/** What an approver writes and chooses waits with his task, while he looks at the document again and through a reload. */
export function keptWith(taskId: string) {
  const place = keptAs<Record<string, unknown>>(`opinion:${getUserId()}:${taskId}`)
  return {
    part: <T>(name: string): Part<T> => ({
      read: () => place.read()?.[name] as T | undefined,
      write: (part) => place.write({ ...place.read(), [name]: part }),
    }),
    forget: (): void => place.write(),
  }
}
