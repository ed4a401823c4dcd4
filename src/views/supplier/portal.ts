/** What the portal's documents have in common. Most are the firm's own, which a supplier only looks at. */
import { fetchList } from '@/api/activiti/approval'
import { portalClient } from '@/api/supplier/client'
import type { BillRecord, PmProjectInfo } from '@/api/types'
import type { At, Bill, Fields, List, Query, RecordOf } from '@/bill/define'
import { composed, picker } from '@/bill/kinds'
import { isFill } from '@/bill/rules'
import { pick } from '@/components/picker/pick'
import { sameNode } from '@/util/states'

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

export interface Return {
  opinion?: string
}
/**
 * He has no work centre, so a document of his that has come back tells him itself: a field, its rule, its `beside`. The
 * line has its place before it says anything, so that it moves no field under his finger.
 */
export const sentBack = {
  field: composed('退回意见', (show) => show('opinion') || '—'),
  rule: {
    visible: isFill('userTask1'),
    marked: (_: object, { page }: At<Return>): boolean => Boolean(page.opinion),
  },
  async beside(this: void, document: BillRecord, at: At): Promise<Return> {
    // Further on, those who have sent it on have agreed
    if (!isFill('userTask1')(document, at)) return {}
    const query = { mainId: document.id, orderBy: ['approvalDate:desc'], size: 1 }
    const last = await fetchList(query)
      .then(({ records }) => records[0])
      .catch(() => undefined)
    // What he has not sent on yet has no opinions, or only his own
    if (!last || sameNode(last.nodeKey, at.node!)) return {}
    return { opinion: `${last.user}：${last.approvalOpinion || '请您修改后重新提交'}` }
  },
}

/** One of the supplier's projects; brings `projectId` along. */
export const ownProject = picker<PmProjectInfo>(
  (_limits, _record, accepts) => pick(() => import('@/components/picker/SelectSupplierproject.vue'), {}, accepts),
  'projectAbbreviation',
  { projectId: 'id' },
)
