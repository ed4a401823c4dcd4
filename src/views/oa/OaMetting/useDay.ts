import { useLoaded } from '@/components/loaded/useLoaded'
import { onStored } from '@/platform/usePage'
import { today } from '@/util/date'

/** The first and the last second of a day. */
export const windowOf = (day: string): [start: string, end: string] => [`${day} 00:00:00`, `${day} 23:59:59`]

/** What takes place on the day that is chosen in a calendar, at first today. It follows forms and approvals. */
export function useDay<T>(ask: (day: string) => Promise<T>) {
  let day = today()
  const loaded = useLoaded(ask, day)
  const getDataList = () => loaded.load(day)
  onStored(getDataList)

  function choose({ fullDate }: { fullDate: string }): void {
    // What is shown belongs to another day, also when this one never comes
    if (fullDate !== day) loaded.shown.value = undefined
    day = fullDate
    void getDataList()
  }

  return { loaded, shown: loaded.shown, getDataList, choose }
}
