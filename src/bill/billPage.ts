import { defineComponent, h, type Component, type VNode } from 'vue'
import { usePage } from '@/platform/usePage'
import BillForm from './BillForm.vue'
import BillLinePage from './BillLinePage.vue'
import BillList from './BillList.vue'
import type { AnyBill, Fields, FurtherPage } from './define'
import { useAt } from './useAt'

const pageOf = (name: string, title: AnyBill['title'], draw: () => VNode): Component =>
  defineComponent({
    name: `Bill-${name}`,
    setup() {
      if (title) usePage().title = typeof title === 'string' ? title : title(useAt()())
      return draw
    },
  })

/** The page of a document's folder with the given name: "index", "form", or one that the definition adds. */
export async function billPage(bill: AnyBill, name: string): Promise<Component | undefined> {
  const usual = name === 'form' ? 'form' : name === 'index' && bill.list ? { list: bill.list } : undefined
  const page: FurtherPage<Fields> | undefined = bill.pages?.[name] ?? usual
  if (!page) return undefined
  if (page === 'form') return pageOf(name, bill.title, () => h(BillForm, { bill }))
  if (typeof page === 'function') {
    const { default: own } = await page()
    return pageOf(name, undefined, () => h(own, { bill }))
  }
  return pageOf(name, page.title, () => {
    if ('api' in page) return h(BillForm, { bill: page })
    if ('of' in page) return h(BillList, { bill: page.of, settings: page.of.list! })
    return 'line' in page ? h(BillLinePage, { bill, list: page.line }) : h(BillList, { bill, settings: page.list })
  })
}
