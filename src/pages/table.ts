import type { Component } from 'vue'
import type { AnyBill } from '@/bill/define'
import { documents } from '@/components/process/documents'
import { chatReady } from '@/wfc'
import '@/styles/vant.css'

type Load = () => Promise<{ default: Component }>

/** A page's address is the path of its file: "/pages/me/index" is src/pages/me/index.page.vue. */
const files: Record<string, Load> = {
  ...import.meta.glob<{ default: Component }>([
    '/src/{pages,views,components}/**/*.page.vue',
    '!/src/components/gallery/**',
    '!/src/pages/login/{welcome,index}.page.vue',
  ]),
  ...(import.meta.env.MODE !== 'production' &&
    import.meta.glob<{ default: Component }>('/src/components/gallery/*.page.vue')),
}

/** A folder with a document's definition has its pages: "index", "form" and those that the definition names. */
const bills = import.meta.glob<{ default: AnyBill }>('/src/views/**/bill.ts')

/** Pages that ask the chat's client from their first moment. The conversation list only reads what is there. */
const CHAT = /^\/pages\/(conversation|contact|pick|search)\//

export async function findPage(path: string): Promise<Component | undefined> {
  if (CHAT.test(path)) await chatReady()
  const file = files[`/src${path}.page.vue`]
  if (file) return (await file()).default
  const [bill, { billPage }] = await Promise.all([findBill(path), import('@/bill/billPage')])
  return bill && billPage(bill, path.slice(path.lastIndexOf('/') + 1))
}

/** Fetches what draws every document, the lists first. */
export async function fetchEngine(): Promise<void> {
  await import('@/bill/billPage')
  await import('@/bill/form/BillForm.vue')
}

/** The document to whose folder a page belongs. */
export const findBill = async (path: string): Promise<AnyBill | undefined> =>
  (await bills[`/src${path.slice(0, path.lastIndexOf('/'))}/bill.ts`]?.())?.default

documents.apiOf = async (path) => (await findBill(path))?.api
