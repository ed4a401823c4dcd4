/** For tests: documents of a real back end, changed at will and opened, and checks that answer what a case needs. */
import { afterEach, beforeAll, vi } from 'vitest'
import { get, post, put } from '@/api/client'
import type { BillRecord, PageResult } from '@/api/types'
import type { AnyBill } from '@/bill/define'
import { openForm } from '@/bill/testForm'
import { getCurrPsmInfo } from '@/store/who'
import { useClient } from '../../../../../tests/client'

export function useDrafts() {
  const client = useClient()
  const answers = new Map<string, object>()

  beforeAll(() => {
    const { fetch } = globalThis
    vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
      const [, data] = [...answers].find(([end]) => url.split('?')[0]!.endsWith(end)) ?? []
      return data ? Response.json({ code: 0, data }) : fetch(url, init)
    })
  })
  afterEach(() => answers.clear())

  return {
    client,
    /** what the call whose path ends so answers from now on */
    says: (end: string, data: object): void => void answers.set(end, data),
    /** the bodies of what was stored since the form was opened */
    puts: (): unknown[] =>
      client.sent.filter(({ call }) => call.startsWith('PUT')).map(({ body }) => JSON.parse(body!)),
    /** The first document of its kind, as a draft of the signed-in user. */
    async open(this: void, bill: AnyBill, changes: object = {}, query: Record<string, string> = {}) {
      const { records } = await get<PageResult<BillRecord>>(`${bill.api}/page`, { size: 1 })
      const own = { billStateId: '0', createUserId: getCurrPsmInfo()?.userId }
      // A copy, so that no case meets what another one has changed
      const copy = await post<BillRecord>(bill.api, { ...records[0], id: '' })
      const { id } = await put<BillRecord>(bill.api, { ...copy, ...own, ...changes })
      client.sent.length = 0
      return openForm(bill, bill.api.replace('/pmba', '/pm/ba'), { id, ...query })
    },
  }
}
