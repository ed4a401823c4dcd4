import { entityClient } from '@/api/client'
import { toast } from '@/platform/dialog'
import { createAttempt } from '@/router/attempt'
import { RequestError } from '@/router/axios'
import { COMPLETED } from '@/util/states'
import type { AnyForm } from './define'
import { textOf, type Draft, type Rec } from './draft'
import { findStored, heldIds } from './findStored'
import type { BillLoading } from './useBillLoading'

/** Hands a record to the server, a new one once only. Answers it as it is stored. */
export function useBillStoring(draft: Draft, { read, take }: BillLoading): (record: Rec) => Promise<Rec> {
  const { bill } = draft
  const { saveOrUpdate }: AnyForm = bill.form ?? {}
  const client = entityClient(bill.api)
  const first = createAttempt()
  /** what has gone out as a new document */
  const tries: Rec[] = []

  async function write(record: Rec): Promise<Rec> {
    const saved: unknown = await (saveOrUpdate || (record.id ? client.putObj : client.addObj))(record)
    return { ...record, ...(typeof saved === 'object' && saved) }
  }

  async function add(record: Rec) {
    tries.push(record)
    return { stored: await write(record), sent: record }
  }

  return async (record) => {
    if (record.id) return write(record)
    const { stored, sent } = await first.run(
      () => add(record),
      () => findStored(draft, tries, read),
    )
    heldIds.add(String(stored.id))
    const since = Object.entries(record).filter(([key, value]) => textOf(value) !== textOf(sent[key]))
    if (!since.length) return stored
    // The user has gone on typing after a try that did arrive
    if (String(stored[bill.state ?? 'billStateId']) === COMPLETED) {
      await take(stored)
      const says = '单据已经提交，之后的修改没有保存'
      toast(says, 4000)
      throw new RequestError(says, 200)
    }
    // Should this fail too, the form knows by now which document it is
    const { id, version, billCode } = stored
    Object.assign(draft.dataForm.value, { id, version, billCode })
    return write({ ...stored, ...Object.fromEntries(since) })
  }
}
