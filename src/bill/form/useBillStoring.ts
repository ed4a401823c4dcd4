import { entityClient, get } from '@/api/client'
import type { PageResult } from '@/api/types'
import { toast, whileLoading, whileStoring } from '@/platform/dialog'
import { createAttempt, inTime } from '@/router/attempt'
import { RequestError } from '@/router/axios'
import { NEWEST_FIRST, useAdding } from '@/router/useAdding'
import { getUserId } from '@/store/who'
import { findLast, keysOf } from '@/util/list'
import { COMPLETED, hasState } from '@/util/states'
import type { AnyForm, Query } from '../define'
import { differing } from './differing'
import { copyOf, jsonOf, type Draft, type Rec } from './draft'
import type { BillLoading } from './useBillLoading'

export const COMPLETED_BEFORE = '单据已经提交，之后的修改没有保存'

/** Whether an answer names the new version, where the service counts them, and holds every list that was sent. */
function saysAll(sent: Query, saved: Query): boolean {
  const isNamed = sent.version
    ? saved.version && saved.version !== sent.version
    : sent.id || saved.version || saved.billStateId
  return Boolean(isNamed) && holdsLists(sent, saved)
}
const holdsLists = (sent: Query, saved: Query): boolean =>
  Object.entries(sent).every(([key, lines]) => {
    if (!Array.isArray(lines) || !lines.length) return true
    const stored = saved[key]
    if (!Array.isArray(stored) || stored.length < lines.length) return false
    return lines.every((line, place) => holdsLists({ ...line }, { ...stored[place] }))
  })

/** Hands a record to the server, each change of it once only. */
export function useBillStoring(draft: Draft, { readWhole, take }: BillLoading) {
  /** Whether something has arrived is asked while the user may leave. */
  const look = <T>(ask: () => Promise<T>): Promise<T> => whileLoading('正在加载...', ask)
  const { bill, dataForm } = draft
  const { saveOrUpdate }: AnyForm = bill.form ?? {}
  const client = entityClient(bill.api)
  const stateKey = bill.state ?? 'billStateId'

  /** what is known of records that were stored, where the answer has left something out */
  const partial = new WeakSet<Rec>()

  async function write(record: Rec): Promise<Rec> {
    const send = saveOrUpdate || (record.id ? client.putObj : client.addObj)
    const answer: unknown = await whileStoring('正在保存...', send(record))
    const saved = { ...(typeof answer === 'object' && answer) } as Query
    const isPartial = !saysAll(record, saved)
    // Some services answer without the id, or the lines, that they have stored
    for (const key of keysOf(saved))
      if (key === 'id' ? !saved.id : !holdsLists({ [key]: record[key] }, saved)) delete saved[key]
    const result = { ...record, ...saved }
    if (isPartial) partial.add(result)
    return result
  }

  /** What an earlier try has completed is final: the form shows it so, and nothing is stored over it. */
  async function stopIfCompleted(stored: Rec): Promise<void> {
    if (!hasState(stored, stateKey, COMPLETED) || hasState(dataForm.value, stateKey, COMPLETED)) return
    await take(stored)
    toast(COMPLETED_BEFORE, 4000)
    throw new RequestError(COMPLETED_BEFORE, 200)
  }

  const attempt = createAttempt()
  let tries: Rec[] = []
  const sentAs = (stored: Query): Rec | undefined =>
    findLast(
      tries,
      // Not every server counts versions
      (one) => (!stored.version || one.version !== stored.version) && !differing(draft, one, stored).length,
    )

  const hasChanged = (stored: Query): boolean =>
    differing(draft, JSON.parse(draft.taken.value) as Query, stored).length > 0

  /** A change that got no answer may have made a new version, and the server refuses whoever comes with an older one. */
  async function change(record: Rec): Promise<Rec> {
    const { stored, sent } = await attempt.run(
      async (doubt) => {
        tries.push(copyOf(record))
        return { stored: await doubt(() => write(record)), sent: record }
      },
      async () => {
        const isLost = Boolean(attempt.unanswered.value)
        const reading = readWhole(record.id)
        const stored = (await look(() => (isLost ? reading : inTime(reading)))) as Rec | undefined
        // After a mere refusal somebody else may have stored it, unless it shows what was changed here
        if (!stored || !(isLost || hasChanged(stored))) return undefined
        const sent = sentAs(stored)
        return sent && { stored, sent }
      },
    )
    tries = []
    if (jsonOf(sent) === jsonOf(record)) return stored
    await stopIfCompleted(stored)
    // Should this fail too, the form knows by now what is stored
    dataForm.value.version = stored.version
    return change({ ...record, version: stored.version })
  }

  const add = useAdding<Rec>({
    add: write,
    async newest() {
      const createUserId = getUserId()
      const query = { ...NEWEST_FIRST, createUserId }
      const page = await look(() => get<Partial<PageResult<Rec>> | null>(`${bill.api}/page`, query))
      // A service without lists has looked for a record of this name
      if (!page) throw new Error('the records cannot be listed')
      return (page.records ?? []).filter((row) => String(row.createUserId ?? createUserId) === String(createUserId))
    },
    read: (id) => look(() => readWhole(id)),
    differing: (sent, stored) => differing(draft, sent, stored),
    async amend(changes, stored) {
      await stopIfCompleted(stored)
      // Should this fail too, the form knows by now which document it is
      const { id, version, billCode } = stored
      Object.assign(dataForm.value, { id, version, billCode })
      return change({ ...stored, ...changes })
    },
  })

  return {
    /** answers the record as it is stored */
    store: (record: Rec): Promise<Rec> => (record.id ? change(record) : add(record)),
    isPartial: (stored: Rec): boolean => partial.has(stored),
    /** whether what is stored is a try that got no answer */
    isSent: (stored: Query): boolean => Boolean(sentAs(stored)),
  }
}
