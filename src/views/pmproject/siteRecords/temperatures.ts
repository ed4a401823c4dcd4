/** The temperatures of a site's logs: four are typed, and the server keeps two ranges, "highest/lowest". */
import { entityClient } from '@/api/client'
import type { At, RecordOf } from '@/bill/define'
import { hidden, number } from '@/bill/kinds'

const degrees = (label: string) => number(label, '3-1', '℃')

export const byDay = (highest: string, lowest: string) => ({
  dayMax: degrees(highest),
  dayMin: degrees(lowest),
  daytimeTempRange: hidden,
})
export const byNight = (highest: string, lowest: string) => ({
  nightMax: degrees(highest),
  nightMin: degrees(lowest),
  nightTempRange: hidden,
})
export const temperatures = ['dayMax', 'dayMin', 'nightMax', 'nightMin'] as const

type Log = RecordOf<ReturnType<typeof byDay> & ReturnType<typeof byNight>>

function split(log: Log | null): Log | null {
  if (!log?.id) return log
  const [dayMax = '', dayMin = ''] = String(log.daytimeTempRange ?? '').split('/')
  const [nightMax = '', nightMin = ''] = String(log.nightTempRange ?? '').split('/')
  return { ...log, dayMax, dayMin, nightMax, nightMin }
}

export function joinRanges(log: Log): void {
  log.daytimeTempRange = `${log.dayMax}/${log.dayMin}`
  log.nightTempRange = `${log.nightMax}/${log.nightMin}`
}

/** Whatever the server answers is split, also after a save: the form goes on with that answer. */
export function withRanges(api: string) {
  const { getObj, addObj, putObj } = entityClient<Log>(api)
  return {
    getObj: async (id: string) => split(await getObj(id)),
    saveOrUpdate: async (log: Log) => split(await (log.id ? putObj(log) : addObj(log))),
    prepare(log: Log, { changed }: At): void {
      if (changed) joinRanges(log)
    },
  }
}
