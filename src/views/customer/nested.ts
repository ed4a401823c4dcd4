/** A release and a formalisation carry their customer as a nested record of the pool. */
import { entityClient } from '@/api/client'
import type { Fields, Query } from '@/bill/define'
import { allFixed, hidden } from '@/bill/kinds'
import { customer } from './customer'

type Carrier = Query & { customerOpenpool?: Query | null }

/** The pool's fields, which the document only shows. */
export const ofPool = <F extends Fields>(fields: F) => ({
  ...allFixed(fields),
  customerOpenpool: hidden,
})

/**
 * Reads such documents with the customer's fields copied onto them; state, version and author stay the document's.
 * For the keys in `own` the pool only fills a gap.
 */
export function withCustomer(api: string, own: string[] = []) {
  const client = entityClient<Carrier | null>(api)

  function flat(document: Carrier | null): Carrier {
    const pool = document?.customerOpenpool ?? {}
    const keys = [...Object.keys(customer), ...own].filter(
      (key) => key in pool && !(own.includes(key) && document?.[key]),
    )
    return { ...document, ...Object.fromEntries(keys.map((key) => [key, pool[key]])) }
  }

  return {
    async fetchList(this: void, query: Query) {
      const page = await client.fetchList(query)
      return { ...page, records: page.records.filter(Boolean).map(flat) }
    },
    async getObj(this: void, id: string) {
      const document = await client.getObj(id)
      return document && flat(document)
    },
    /** The answer need not tell of the customer, who stays as he was shown. */
    async saveOrUpdate(this: void, record: { id: string }) {
      const saved = await (record.id ? client.putObj : client.addObj)(record)
      return { ...saved, ...Object.fromEntries(Object.entries(record).filter(([key]) => key in customer)) }
    },
  }
}

/** A stored document goes back without the pool's record. */
export function detach(record: { id: string; customerOpenpool: unknown }): void {
  if (record.id) record.customerOpenpool = null
}
