/*
 * Turns a document's definition and a page name into a Vue component. `billPage` finds what the
 * name stands for, loads the view it needs and has `pageOf` wrap it with a name and title. The
 * list view is bundled with this module, while the form, the line page and a definition's own
 * views load on demand.
 */
import { defineComponent, h, type Component, type VNode } from 'vue'
import { usePage } from '@/platform/usePage'
import BillList from './list/BillList.vue'
import type { AnyBill, Fields, FurtherPage } from './define'
import { useAt } from './useAt'

const pageOf = (name: string, title: AnyBill['title'], draw: () => VNode): Component =>
  defineComponent({
    name: `Bill-${name}`,
    setup() {
      // Worked out once, during setup; without a title the page's own is left alone.
      if (title) usePage().title = typeof title === 'string' ? title : title(useAt()())
      return draw
    },
  })

/** No list waits for the form's code. */
async function formPage(name: string, bill: AnyBill): Promise<Component> {
  const { default: BillForm } = await import('./form/BillForm.vue')
  return pageOf(name, bill.title, () => h(BillForm, { bill }))
}

/** The page of a document's folder with the given name: "index", "form", or one that the definition adds. */
export async function billPage(bill: AnyBill, name: string): Promise<Component | undefined> {
  // An entry in `pages` wins over these defaults, and "index" has one only if the document has a
  // list.
  const usual = name === 'form' ? 'form' : name === 'index' && bill.list ? { list: bill.list } : undefined
  const page: FurtherPage<Fields> | undefined = bill.pages?.[name] ?? usual
  if (!page) return undefined
  // `in` throws on a string, so "form" must be dealt with before the key tests below.
  if (page === 'form') return formPage(name, bill)
  if (typeof page === 'function') {
    const { default: own } = await page()
    return pageOf(name, undefined, () => h(own, { bill }))
  }
  // The other document brings its own title and definition.
  if ('api' in page) return formPage(name, page)
  if ('line' in page) {
    const { default: BillLinePage } = await import('./fields/BillLinePage.vue')
    return pageOf(name, page.title, () => h(BillLinePage, { bill, list: page.line }))
  }
  const list = 'of' in page ? { bill: page.of, settings: page.of.list! } : { bill, settings: page.list }
  return pageOf(name, page.title, () => h(BillList, list))
}
