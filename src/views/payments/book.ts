/** What the books of payables share. Their `api` is that of the payments; an entry is known only as its list sends it. */
import type { Action, Amount, Query } from '@/bill/define'
import { isMore } from '@/util/money'

export const pages = { recordForm: () => import('./PaymentRecords.vue') }

/** `payment` is what the payment page is told beside the entry's id. */
export const actions = <R extends { id: string }>(
  due: (entry: R) => Amount,
  payment: (entry: R) => Query,
): Record<string, Action<R, object>> => ({
  新增付款: {
    icon: 'plus',
    visible: (entry) => isMore(due(entry), 0),
    run: (entry, at) => at.open({ page: 'payment', mainId: entry.id, ...payment(entry) }),
  },
  付款记录: { icon: 'doc', run: ({ id }, at) => at.open({ page: 'recordForm', mainId: id }) },
})
