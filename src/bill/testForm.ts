/** For tests: a document's form without its drawing, in a page of its own, before a real back end (`useClient`). */
import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { createApp, defineComponent, h, type App } from 'vue'
import { get } from '@/api/client'
import { overlays } from '@/platform/dialog'
import { openPage, startPages, topPage } from '@/platform/pages'
import { pageKey } from '@/platform/usePage'
import { LoginByUsername } from '@/store/session'
import { useUserStore } from '@/store/user'
import { getMenuObjByMenuPath } from '@/store/who'
import { columnsIn } from './columns'
import type { AnyBill } from './define'
import { useBillForm, type BillForm } from './form/useBillForm'

let started = false
const apps: App[] = []

export async function signIn(username: string): Promise<void> {
  setActivePinia(createPinia())
  if (!started)
    startPages({
      tabs: [{ path: '/pages/first', text: '', icon: '' }],
      find: async () => ({}),
      entered: () => {},
      allowed: () => true,
    })
  started = true
  await LoginByUsername({ username, password: username }, { automatic: false, remember: false })
}

/** Runs a composable in a page of its own. */
export function inPage<T>(address: string, query: Record<string, string>, setup: () => T, handed?: unknown): T {
  openPage(address, query, handed)
  return inTopPage(setup)
}

export function inTopPage<T>(setup: () => T): T {
  let result: { value: T } | undefined
  const app = createApp(
    defineComponent({
      setup() {
        result = { value: setup() }
        return () => h('i')
      },
    }),
  )
  app.provide(pageKey, topPage()!)
  app.mount(document.createElement('div'))
  apps.push(app)
  return result!.value
}

/** The form at "/views" + path as it begins to load. Its menu decides about approval. */
export function beginForm(bill: AnyBill, path: string, query: Record<string, string>): BillForm {
  const menu = getMenuObjByMenuPath(`${path}/index`)
  if (menu) useUserStore().SET_MENU(menu)
  return inPage(`/views${path}/form`, query, () => useBillForm(bill))
}

/** The same with all that belongs to it. */
export async function openForm(
  bill: AnyBill,
  path: string,
  query: Record<string, string> = { operateType: 'add' },
): Promise<BillForm> {
  const form = beginForm(bill, path, query)
  const ready = async () => {
    while (form.status.value === 'loading') await new Promise((done) => setTimeout(done, 5))
  }
  await ready()
  await form.complete()
  // With a task that was found it has loaded anew
  await ready()
  return form
}

export function closeForms(): void {
  for (const app of apps.splice(0)) app.unmount()
  overlays.modals = []
}

/** Answers the next question that the app asks, and says what it was. */
export async function answer(confirmed: boolean): Promise<string> {
  while (!overlays.modals.length) await new Promise((done) => setTimeout(done, 5))
  const [question] = overlays.modals
  question!.answer(confirmed)
  return question!.content
}

/** What can be filled in: the keys of its fields, and of the cells of its lines. */
export const openIn = ({ columns, isReadOnly, isTyped, linesOf }: BillForm): string[] =>
  columns.flatMap(({ key, kind }) => {
    if (kind.is === 'hidden') return []
    if (kind.is !== 'lines') return isReadOnly(key) ? [] : key
    return columnsIn(kind).flatMap((cell) => (linesOf(key).some((line) => isTyped(key, cell, line)) ? cell.key : []))
  })

export const stored = <T>(api: string, id: string): Promise<T> => get<T>(`${api}/${id}`)

/** Answers the picker that is about to open with the given row, and says what the picker was given. */
export async function answerPicker(row: object): Promise<Record<string, unknown>> {
  while (!topPage()!.layers.length) await new Promise((done) => setTimeout(done, 5))
  const { props, onDone } = topPage()!.layers[0]!.props as {
    props: Record<string, unknown>
    onDone(row: object): Promise<void>
  }
  await onDone(row)
  return props
}

let picked: Promise<void> | undefined

/** Chooses a row in the picker of a field. */
export async function choose(form: BillForm, key: string, row: object): Promise<Record<string, unknown>> {
  // One that has turned a row down is still open
  if (!topPage()!.layers.length) picked = form.openPick(form.columns.find((column) => column.key === key)!)
  const given = await answerPicker(row)
  if (!topPage()!.layers.length) await picked
  return given
}
