import { entityClient } from '@/api/client'
import { toast } from '@/platform/dialog'
import { createAttempt } from '@/router/attempt'
import { RequestError } from '@/router/axios'
import { NEWEST_FIRST, useAdding } from '@/router/useAdding'
import { getUserId } from '@/store/who'
import { findLast } from '@/util/list'
import { COMPLETED } from '@/util/states'
import type { AnyForm } from '../define'
import { differing } from './differing'
import { copyOf, textOf, type Draft, type Rec } from './draft'
import type { BillLoading } from './useBillLoading'

/** Hands a record to the server, each change of it once only. Answers it as it is stored. */
export function useBillStoring(draft: Draft, { readWhole, take }: BillLoading): (record: Rec) => Promise<Rec> {
  const { bill } = draft
  const { saveOrUpdate }: AnyForm = bill.form ?? {}
  const client = entityClient(bill.api)

  async function write(record: Rec): Promise<Rec> {
    const saved: unknown = await (saveOrUpdate || (record.id ? client.putObj : client.addObj))(record)
    return { ...record, ...(typeof saved === 'object' && saved) }
  }

  const attempt = createAttempt()
  let tries: Rec[] = []

  /** A change that got no answer may have made a new version, and the server refuses whoever comes with an older one. */
  async function change(record: Rec): Promise<Rec> {
    const { stored, sent } = await attempt.run(
      async () => {
        tries.push(copyOf(record))
        return { stored: await write(record), sent: record }
      },
      async () => {
        const stored = (await readWhole(record.id)) as Rec
        const isStored = (one: Rec) => one.version !== stored.version && !differing(draft, one, stored).length
        const sent = findLast(tries, isStored)
        return sent && { stored, sent }
      },
    )
    tries = []
    return textOf(sent) === textOf(record) ? stored : change({ ...record, version: stored.version })
  }

  const add = useAdding<Rec>({
    add: write,
    async newest() {
      const createUserId = getUserId()
      const { records } = await entityClient<Rec>(bill.api).fetchList({ ...NEWEST_FIRST, createUserId })
      return records.filter((row) => String(row.createUserId ?? createUserId) === String(createUserId))
    },
    read: readWhole,
    differing: (sent, stored) => differing(draft, sent, stored),
    async amend(changes, stored) {
      if (String(stored[bill.state ?? 'billStateId']) === COMPLETED) {
        await take(stored)
        const says = '单据已经提交，之后的修改没有保存'
        toast(says, 4000)
        throw new RequestError(says, 200)
      }
      // Should this fail too, the form knows by now which document it is
      const { id, version, billCode } = stored
      Object.assign(draft.dataForm.value, { id, version, billCode })
      return change({ ...stored, ...changes })
    },
  })

  return (record) => (record.id ? change(record) : add(record))
}
