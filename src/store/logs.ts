/*
 * Collects the app's errors in a Pinia store and keeps a copy in storage, so that they are still
 * there after a restart. `ADD_LOGS` masks secrets before an entry enters the list, and adding and
 * clearing both go through `setList`, which keeps memory and storage equal. `SendLogs` hands the
 * list to the server and then empties it.
 */
import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { sendLogs } from '@/api/admin/log'
import { topPage } from '@/platform/pages'
import { now } from '@/util/date'
import { getStore, setStore } from './entries'

interface LogEntry {
  id: number
  url: string
  time: string
  type: string
  message: string
  stack: string
  info: string
}

const MOST = 100

/** Log entries are stored and sent away: no token and no password may be in them. */
export const withoutSecrets = (text: string): string =>
  text
    .replace(/\b(Bearer|Basic)\s+[\w.~+/=-]+/gi, '$1 ***')
    .replace(
      /\b(\w*token|\w*password|authorization|secret|sign)(\\*["']?\s*[=:]\s*)("(?:[^"\\]|\\.)*"|'[^']*'|[^\s&,;}]+)/gi,
      '$1$2***',
    )

/** Errors of the app, newest first. */
export const useLogsStore = defineStore('logs', () => {
  const logsList = ref(getStore<LogEntry[]>({ name: 'logsList' }) ?? [])
  const logsLen = computed(() => logsList.value.length)
  const logsFlag = computed(() => logsLen.value === 0)

  // The newest entries stand first, so cutting at the end drops the oldest: entry 101 pushes out
  // the first one.
  function setList(entries: LogEntry[]): void {
    logsList.value = entries.slice(0, MOST)
    setStore({ name: 'logsList', content: logsList.value })
  }

  function ADD_LOGS({ type, message, stack, info }: { type: string; message: string; stack: string; info: unknown }) {
    // The newest entry has the highest id: after 7 comes 8, and an empty list begins at 0.
    const entry: LogEntry = {
      id: (logsList.value[0]?.id ?? -1) + 1,
      // Without its query, which may hold a whole record
      url: topPage()?.path ?? '',
      time: now(),
      type,
      message: withoutSecrets(message),
      stack: withoutSecrets(stack),
      info: withoutSecrets(typeof info === 'string' ? info : (JSON.stringify(info) ?? '')),
    }
    setList([entry, ...logsList.value])
  }

  const CLEAR_LOGS = (): void => setList([])

  async function SendLogs(): Promise<void> {
    // When sending fails, this throws before the list is cleared, and the entries stay for another
    // try.
    await sendLogs(logsList.value)
    CLEAR_LOGS()
  }

  return { logsList, logsLen, logsFlag, ADD_LOGS, CLEAR_LOGS, SendLogs }
})
