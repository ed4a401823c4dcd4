import { defineComponent, h, type Component } from 'vue'
import BillForm from './BillForm.vue'
import BillLinePage from './BillLinePage.vue'
import BillList from './BillList.vue'
import type { AnyBill } from './define'

/** The page of a document's folder with the given name: "index", "form", or one that the definition adds. */
export async function billPage(bill: AnyBill, name: string): Promise<Component | undefined> {
  const page =
    bill.pages?.[name] ?? (name === 'index' ? { list: bill.list ?? {} } : name === 'form' ? 'form' : undefined)
  if (!page) return undefined
  const own = typeof page === 'function' ? (await page()).default : undefined
  return defineComponent({
    name: `Bill-${name}`,
    render: () => {
      if (own) return h(own, { bill })
      if (typeof page !== 'object') return h(BillForm, { bill })
      return 'line' in page ? h(BillLinePage, { bill, list: page.line }) : h(BillList, { bill, settings: page.list })
    },
  })
}
