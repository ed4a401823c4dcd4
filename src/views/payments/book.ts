/** What the books of payables share. Their `api` is that of the payments; an entry is known only as its list sends it. */
import type { Action, Amount } from '@/bill/define'
import { isMore } from '@/util/money'

export const pages = { recordForm: () => import('./PaymentRecords.vue') }

type Entry<K extends string> = Record<K, Amount> & { id: string; contractName: string; supplier: string }

/** The payment page is told the entry's id, what is `due`, and whatever else is `told`; it shows who is paid. */
export const actions = <K extends string>(due: K, ...told: K[]): Record<string, Action<Entry<K>, object>> => ({
  新增付款: {
    icon: 'plus',
    visible: (entry) => isMore(entry[due], 0),
    run: (entry, at) =>
      at.open({
        page: 'payment',
        mainId: entry.id,
        row: { contractName: entry.contractName, supplier: entry.supplier },
        ...Object.fromEntries([due, ...told].map((key) => [key, entry[key]])),
      }),
  },
  付款记录: { icon: 'doc', run: ({ id }, at) => at.open({ page: 'recordForm', mainId: id }) },
})
