/**
 * For tests: an author who types, saves, completes, sends on, leaves and comes back, while requests or their answers get
 * lost and somebody else changes his document. Every step of a way follows from its seed.
 */
import { get, getPage, post, put } from '@/api/client'
import { overlays } from '@/platform/dialog'
import { backPage, goBack, topPage } from '@/platform/pages'
import { COMPLETED, EDITING, inState } from '@/util/states'
import type { AnyBill, Query } from '../define'
import { useApproval } from '../form/useApproval'
import type { BillForm } from '../form/useBillForm'
import { beginForm, closeForms, inTopPage } from '../testForm'

interface Trouble {
  /** requests that still get through; with 'changes' only those that change something count */
  after: number
  of: 'changes' | 'all'
  /** what is lost of the next one */
  loses: 'request' | 'answer'
  /** from then on nothing gets through */
  staysDown: boolean
}
let trouble: Trouble | undefined
/** whether documents go through approval, whatever their menus say */
let approval = false

/** What a server may say to a save. */
const withLists = (as: unknown) => (record: Query) =>
  Object.fromEntries(Object.entries(record).map(([key, one]) => [key, Array.isArray(one) ? as : one]))
const savedAs: ((record: Query) => unknown)[] = [
  withLists(null),
  withLists([]),
  (record) => record,
  () => true,
  () => null,
]
const isEmpty = (value: unknown): boolean => value === null || value === '' || (Array.isArray(value) && !value.length)
const withoutEmpty = (_: string, value: unknown): unknown => (isEmpty(value) ? undefined : value)

/** how the form is answered; what the walk asks for itself comes as it is */
let manner: { api: string; saved: (record: Query) => unknown; leavesOut: boolean } | undefined

async function told(url: string, { method }: RequestInit, answer: Response): Promise<Response> {
  const reads = method === 'GET'
  if (!manner || (reads ? !manner.leavesOut : !new URL(url, 'http://x').pathname.endsWith(manner.api))) return answer
  const body = (await answer.json()) as { data?: Query }
  if (reads) return new Response(JSON.stringify(body, withoutEmpty), answer)
  return new Response(JSON.stringify({ ...body, data: body.data?.id ? manner.saved(body.data) : body.data }), answer)
}

export function tapWalk(): void {
  const { fetch } = globalThis
  globalThis.fetch = async (url, init) => {
    if (String(url).includes('getMenuProcessFunctionFlag'))
      return new Response(JSON.stringify({ code: 0, data: approval ? '0' : '1' }))
    if (!trouble || (trouble.of === 'changes' && init?.method === 'GET') || trouble.after-- > 0)
      return told(String(url), init ?? {}, await fetch(url, init))
    const { loses, staysDown } = trouble
    trouble = staysDown ? { after: 0, of: 'all', loses: 'request', staysDown } : undefined
    if (loses === 'answer') await fetch(url, init)
    throw new TypeError('Failed to fetch')
  }
}

/** Numbers from 0 to 1, the same ones for every seed. */
function chances(seed: number): () => number {
  let state = seed
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
}

interface Choosing {
  props: { list?: object[] }
  onDone(row?: object): Promise<void>
}

const tick = () => new Promise((done) => setTimeout(done))
/** after this long a step comes to no end, however busy the machine is */
const PATIENCE = 20_000
const STUCK = 'comes to no end'
const TOO_LATE = /之后的修改没有保存/

/** Answers what went wrong, with the way that led there; nothing when all went well. */
export async function walk(bill: AnyBill, folder: string, sample: string, seed: number): Promise<string | undefined> {
  const chance = chances(seed)
  const oneOf = <T>(list: T[]): T => list[Math.floor(chance() * list.length)]!
  const stateKey = bill.state ?? 'billStateId'
  const way: string[] = []
  approval = chance() < 0.4
  const answers = { api: bill.api, saved: oneOf(savedAs), leavesOut: chance() < 0.5 }

  const idsNow = async () =>
    (await getPage<Query>(`${bill.api}/page`, { current: 1, size: 5000 })).records.map((row) => String(row.id))
  const earlier = new Set(await idsNow())
  let id = ''
  if (!bill.list?.add || chance() < 0.7) {
    const { id: _, version: __, billCode: ___, ...content } = await get<Query>(`${bill.api}/${sample}`)
    const draft = { ...content, ...inState('billStateId', EDITING), ...inState(stateKey, EDITING) }
    id = String((await post<Query>(bill.api, draft)).id)
    way.push('finds his draft')
  }

  let form: BillForm
  let sendOn: () => Promise<void>
  let page = topPage()
  /** what he has typed and not stored */
  const typed = new Map<string, string>()
  /** how many lines each list has */
  const lines = new Map<string, number>()
  /** what somebody else has written */
  let mark: string | undefined
  let wasFinal = false
  /** what the last step said of itself */
  let outcome: unknown

  async function open(): Promise<void> {
    manner = answers
    form = beginForm(bill, folder, id ? { operateType: wasFinal ? 'view' : 'edit', id } : { operateType: 'add' })
    page = topPage()
    ;({ sendOn } = inTopPage(() => useApproval(form)))
    form.sendsOnBy(() => void sendOn().catch(() => {}))
    for (let i = 0; form.status.value === 'loading' && i < 500; i++) await tick()
    manner = undefined
  }
  function leave(): void {
    closeForms()
    backPage(99)
    typed.clear()
  }

  const isOpen = (key: string, is: string) =>
    ['text', 'long'].includes(is) && form.isVisible(key) && !form.isReadOnly(key) && !bill.form?.changes?.[key]
  const isReady = () => form.status.value === 'ready'
  /** each as often as people do it */
  const habits: [often: number, name: keyof typeof steps, when?: () => boolean][] = [
    [4, 'types', isReady],
    [2, 'saves', isReady],
    [1, 'saves and leaves', isReady],
    [3, 'completes', () => form.submits.value],
    [3, 'sends on', () => form.approves.value && !wasFinal],
    [4, 'retries', () => Boolean(form.unsent.value)],
    [1, 'goes back'],
    [1, 'is overtaken', () => Boolean(id) && !mark],
  ]
  const steps = {
    async types() {
      const keys = form.columns.filter(({ key, kind }) => isOpen(key, kind.is))
      if (!keys.length) return
      const { key } = oneOf(keys)
      typed.set(key, `第${way.length}步`)
      form.setValue(key, typed.get(key))
    },
    saves: () => form.saveData(false),
    'saves and leaves': () => form.saveData(true),
    completes: () => form.submitHandle(),
    'sends on': () => sendOn(),
    async retries() {
      form.unsent.value!()
      // It answers nobody
      for (let calm = 0; calm < 20; calm = overlays.loading.length ? 0 : calm + 1) await tick()
    },
    'goes back': () => goBack(),
    async 'is overtaken'() {
      mark = `${seed} ${way.length}`
      await put(bill.api, { ...(await get<Query>(`${bill.api}/${id}`)), walked: mark })
    },
  }

  /** What holds after every step, whatever was lost. */
  async function faultAfter(name: string): Promise<string | undefined> {
    const added = (await idsNow()).filter((one) => !earlier.has(one))
    if (added.length > 1) return 'there are two documents'
    id = added[0] ?? id
    const stored = id ? await get<Query>(`${bill.api}/${id}`) : undefined
    if (mark && stored?.walked !== mark) return 'what somebody else has written is gone'
    for (const { key, kind } of form.columns) {
      if (kind.is !== 'lines' || !stored) continue
      const count = ((stored[key] as Query[] | null) ?? []).length
      if (count < (lines.get(key) ?? 0)) return `${key} has lost lines`
      lines.set(key, count)
    }
    const isFinal = Boolean(stored) && String(stored![stateKey]) !== EDITING
    if (wasFinal && !isFinal) return 'what was final is a draft again'
    wasFinal = isFinal
    if (outcome === 'saved') {
      const lost = [...typed].find(([key, text]) => stored?.[key] !== text)
      if (lost) return `"saved", but ${lost[0]} is ${String(stored?.[lost[0]])}`
      if (name === 'completes' && String(stored?.[stateKey]) !== COMPLETED) return '"saved", but not completed'
      typed.clear()
    }
    // He was told, or has left it as final
    if (TOO_LATE.test(overlays.toast) || isFinal) typed.clear()
    if (topPage() === page && form.status.value === 'ready')
      for (const [key, text] of typed)
        if (form.dataForm.value[key] !== text) return `${key}, typed and not stored, no longer stands on the form`
    return undefined
  }

  const agreeing = setInterval(() => {
    const [question] = overlays.modals
    // A repeat that he allows may well make a second document
    question?.answer(!question.content.includes('重复'))
    // Where there are several ways through approval
    const { props, onDone } = (topPage()?.layers[0]?.props ?? {}) as Partial<Choosing>
    if (props?.list) void onDone?.(props.list[0])
  }, 1)
  try {
    await open()
    await faultAfter('opens')
    for (let i = 0; i < 12; i++) {
      const possible = habits.flatMap(([often, name, when]) =>
        !when || when() ? Array<typeof name>(often).fill(name) : [],
      )
      const name = oneOf(possible)
      overlays.toast = ''
      if (chance() < 0.5 && name !== 'is overtaken')
        trouble = {
          after: Math.floor(chance() * 2),
          of: chance() < 0.7 ? 'changes' : 'all',
          loses: chance() < 0.7 ? 'answer' : 'request',
          staysDown: chance() < 0.5,
        }
      way.push(name + (trouble ? ` (${JSON.stringify(trouble)})` : ''))
      manner = answers
      const stuck = new Promise((done) => setTimeout(done, PATIENCE, STUCK))
      outcome = await Promise.race([steps[name](), stuck]).catch((error: Error) => error.message)
      trouble = manner = undefined
      way[way.length - 1] += ` → ${String(outcome ?? '')}`
      const fault = outcome === STUCK ? `${name}, and that ${STUCK}` : await faultAfter(name)
      if (fault) return `${folder} (seed ${seed}): ${fault}\n  ${way.join('\n  ')}`
      if (topPage() !== page || form!.status.value === 'failed') {
        if (wasFinal) break
        leave()
        await open()
        way.push('opens it again')
      }
    }
    return undefined
  } finally {
    clearInterval(agreeing)
    trouble = manner = undefined
    leave()
  }
}
