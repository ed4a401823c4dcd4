import { ref, watch } from 'vue'
import { useToday } from '@/components/calendar/useNow'
import { useLoaded } from '@/components/loaded/useLoaded'
import { onStored } from '@/platform/usePage'

/** The first and the last second of a day. */
export const windowOf = (day: string): [start: string, end: string] => [`${day} 00:00:00`, `${day} 23:59:59`]

/**
 * What takes place on the day that is chosen in a calendar. It follows forms and approvals, and whoever has chosen no
 * other day stays on today's.
 */
export function useDay<T>(ask: (day: string) => Promise<T>) {
  const today = useToday()
  const day = ref(today.value)
  const loaded = useLoaded(ask, day.value)
  const getDataList = () => loaded.load(day.value)
  onStored(getDataList)

  function choose({ fullDate }: { fullDate: string }): void {
    // What is shown belongs to another day, also when this one never comes
    if (fullDate !== day.value) loaded.shown.value = undefined
    day.value = fullDate
    void getDataList()
  }
  watch(today, (fullDate, before) => {
    if (day.value === before) choose({ fullDate })
  })

  return { loaded, shown: loaded.shown, day, getDataList, choose }
}
