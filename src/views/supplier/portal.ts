/** What the portal's documents have in common. Most are the firm's own, which a supplier only looks at. */
import { portalClient } from '@/api/supplier/client'
import type { PmProjectInfo } from '@/api/types'
import type { At, Bill, Fields, List, Query, RecordOf } from '@/bill/define'
import { picker } from '@/bill/kinds'
import { pick } from '@/components/picker/pick'

/**
 * A document that is read through the portal's service and never stored. `api` says whose records they are; they are
 * asked for under the same entity's name unless a client is given. Their approval is the firm's own affair, unless a
 * `processDefKey` is named.
 */
export function lookUp<F extends Fields>(
  bill: Bill<F> & { list: List<RecordOf<F>> },
  client: ReturnType<typeof portalClient<object>> = portalClient(bill.api.slice(bill.api.lastIndexOf('/') + 1)),
): Bill<F> {
  return {
    processDefKey: false,
    ...bill,
    list: { fetchList: client.fetchListOnSupplier, ...bill.list },
    form: { getObj: (id) => client.getByIdOnSupplier(id), ...bill.form, saveOrUpdate: false },
  }
}

/** For `open`. */
export const viewing = () => ({ operateType: 'view' })

/** The query keys that narrow a list to the rows with this value, or to the others. */
export const where = (name: string, test: 'is' | 'not', filterValue: string): Query => ({
  conditionFormat: 1,
  customFilters: JSON.stringify([{ name, filterType: test === 'is' ? '30' : '43', filterValue }]),
})

/** For `query`: a list that was opened from its counter holds only what that counts. */
export const whenCounted =
  (filter: Query) =>
  ({ query }: At): Query =>
    query.label ? filter : {}

/** Here "我方" is the supplier. */
export const ourSide = {
  signCompany: '甲方签约主体',
  supplier: '我方签约单位',
  supplierManager: '我方项目负责人',
  supplierManagerPhone: '我方负责人电话',
}

/** One of the supplier's projects; brings `projectId` along. */
export const ownProject = picker<PmProjectInfo>(
  async () => pick((await import('@/components/picker/SelectSupplierproject.vue')).default),
  'projectAbbreviation',
  { projectId: 'id' },
)
