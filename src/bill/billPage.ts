import { defineComponent, h, type Component } from 'vue'
import BillForm from './BillForm.vue'
import BillList from './BillList.vue'
import type { AnyBill } from './define'

/** The page of a document's folder with the given name: "index", "form", or one that the definition adds. */
export async function billPage(bill: AnyBill, name: string): Promise<Component | undefined> {
  const page =
    bill.pages?.[name] ?? (name === 'index' ? { list: bill.list ?? {} } : name === 'form' ? 'form' : undefined)
  if (!page) return undefined
  if (typeof page === 'function') return (await page()).default
  return defineComponent({
    name: `Bill-${name}`,
    render: () => (page === 'form' ? h(BillForm, { bill }) : h(BillList, { bill, settings: page.list })),
  })
}
