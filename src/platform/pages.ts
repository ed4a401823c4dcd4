import { nextTick, shallowReactive, type Component } from 'vue'
import { pageAddress, readAddress, type PageQuery } from './address'
import { onAppVisible } from './device'

type BackSource = 'key' | 'bar'
/** Answers false to stay on the page. */
export type BackHook = (source: BackSource) => boolean | void | Promise<boolean | void>

export interface PageHooks {
  show: Set<() => void>
  hide: Set<() => void>
  back: Set<BackHook>
  /** close what is open on the page */
  close: Set<() => void>
  refresh: Set<() => unknown>
}

/** One page of the stack. It lives, with all it shows, until it leaves the stack. */
export interface Page {
  id: number
  address: string
  path: string
  /** the path without its leading "/" */
  route: string
  /** what the address says, as texts */
  options: Readonly<Record<string, string>>
  /** what the opener handed over in memory; only plain data is still there after a reload */
  handed: unknown
  /** as much of that as a history entry can hold */
  kept: unknown
  title: string
  /** false until the page was first on top: pages restored after a reload wake when they are uncovered */
  awake: boolean
  hooks: PageHooks
  /** what lies over the page and leaves with it, such as an open picker */
  layers: { component: Component; props: object }[]
}

export interface Tab {
  path: string
  text: string
  icon: string
}

interface Settings {
  tabs: Tab[]
  /** the page's component, for an address that no page has the one that says so */
  find(path: string): Promise<Component>
  /** an address was typed into the browser */
  entered(path: string): void
  /** whether the page may be shown again from the browser's history */
  allowed(path: string): boolean
}

/** What a browser history entry remembers: the whole stack, so that back, forward and reload are one thing. */
interface Snapshot {
  /** names the stack since it was begun anew: entries of an earlier one are never shown again */
  stack: number
  tab: number
  pages: { id: number; address: string; handed?: unknown }[]
  /** Something is open on the lowest page: this entry lets the back key close it instead of leaving the app. */
  held?: boolean
}

export const stack = shallowReactive({
  /** the tab that lies at the bottom; -1 when a plain page does */
  tab: -1,
  tabPages: [] as (Page | undefined)[],
  pages: [] as Page[],
  /** counts how often a tap may have brought something else under the finger */
  turns: 0,
})

let settings: Settings
let nextId = Date.now()
let stackId = nextId
/** how deep the browser's current history entry lies */
let recorded = 0
let travelling: (() => void) | undefined
let writing: Promise<void> = Promise.resolve()

export const tabs = (): Tab[] => settings.tabs

/** Marks what pages keep in the browser tab's storage through a reload. */
export const KEPT = 'page:'

function forgetKept(): void {
  try {
    for (const name of Object.keys(sessionStorage)) if (name.startsWith(KEPT)) sessionStorage.removeItem(name)
  } catch {
    // A browser without storage
  }
}

export const topPage = (): Page | undefined => stack.pages.at(-1) ?? stack.tabPages[stack.tab]

/** From the bottom to the top, the tab page first. */
export const pageStack = (): Page[] => {
  const tab = stack.tabPages[stack.tab]
  return tab ? [tab, ...stack.pages] : [...stack.pages]
}

const isPlain = (value: unknown): boolean =>
  typeof value === 'object' && value !== null
    ? (Array.isArray(value) || Object.getPrototypeOf(value) === Object.prototype) && Object.values(value).every(isPlain)
    : typeof value !== 'function'

function createPage(address: string, handed?: unknown, id = ++nextId): Page {
  const { path, options } = readAddress(address)
  return shallowReactive({
    id,
    address,
    path,
    route: path.slice(1),
    options: Object.freeze(options),
    handed,
    kept: handed && isPlain(handed) ? JSON.parse(JSON.stringify(handed)) : undefined,
    title: '',
    awake: false,
    hooks: { show: new Set(), hide: new Set(), back: new Set(), close: new Set(), refresh: new Set() },
    layers: [],
  })
}

/** What was to follow a wait whose page was left meanwhile. It is nobody's affair any more. */
export class PageLeft extends Error {}

/** pages whose users are being asked whether they want to leave */
const leaving = new Set<Page>()
const waits = new Set<() => void>()
const settleWaits = (): void => waits.forEach((settle) => settle())

/** Ends when the page is on top and its user stays on it; once it was left, with `PageLeft`. */
export const inFront = (page: Page): Promise<void> =>
  new Promise((resolve, reject) => {
    function settle(): void {
      const isOpen = stack.pages.includes(page) || stack.tabPages.includes(page)
      if (isOpen && (topPage() !== page || leaving.has(page))) return
      waits.delete(settle)
      if (isOpen) resolve()
      else reject(new PageLeft())
    }
    waits.add(settle)
    settle()
  })

const depthOf = ({ tab, pages, held }: Snapshot): number => pages.length - (tab < 0 ? 1 : 0) + (held ? 1 : 0)
function snapshot(): Snapshot {
  const now = {
    stack: stackId,
    tab: stack.tab,
    pages: stack.pages.map(({ id, address, kept }) => ({ id, address, handed: kept })),
  }
  return { ...now, held: depthOf(now) === 0 && Boolean(topPage()?.hooks.close.size) }
}

/** Within this time all steps have arrived that a user has asked for in one go, in milliseconds. */
const CALM = 60

/**
 * Goes to the entry at that depth, also while a user presses back again and again. Links that were followed in a
 * `framed` page have left entries, and nothing tells of a step between those: so each step starts from a new entry.
 */
const travel = (to: number, framed = false): Promise<void> =>
  new Promise((resolve) => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const steps = (): number => to - (isSnapshot(history.state) ? depthOf(history.state) : recorded)
    function look(): void {
      clearTimeout(timer)
      if (steps()) timer = setTimeout(go, CALM)
      else {
        travelling = undefined
        resolve()
      }
    }
    function go(): void {
      const by = steps()
      // To go no step at all would load the app anew
      if (!by) return look()
      if (!framed || by > 0) return history.go(by)
      history.pushState(history.state, '')
      history.go(by - 1)
    }
    travelling = look
    go()
  })

/** Something new lies under the finger: the second of two quick taps was not meant for it, and does nothing. */
export const guardTap = (): void => void (stack.turns += 1)

/** Makes the browser's history follow the stack. An entry that is pushed `anew` drops all that lay ahead of it. */
function record(anew = false): void {
  guardTap()
  const now = snapshot()
  const address = `#${topPage()?.address ?? ''}`
  // A page that is being left is still drawn
  const framed = document.querySelector('.opened iframe') !== null
  writing = writing.then(async () => {
    const depth = depthOf(now)
    const from = Math.min(recorded, anew && depth > 0 ? depth - 1 : depth)
    if (from < recorded) await travel(from, framed)
    if (depth > from) history.pushState(now, '', address)
    else history.replaceState(now, '', address)
    recorded = depth
  })
}

/** Loads the app anew. A step in the browser's history would cancel that, such as the one that a closing dialog takes. */
export async function reloadApp(): Promise<void> {
  await nextTick()
  await writing
  location.reload()
}

/** Every change of the stack goes through here: it tells pages that they were covered or uncovered. */
function change(edit: () => void): void {
  const before = topPage()
  edit()
  const after = topPage()
  if (after) {
    const woken = after.awake
    after.awake = true
    if (after !== before) {
      for (const hook of before?.hooks.hide ?? []) hook()
      if (woken) for (const hook of after.hooks.show) hook()
    }
  }
  settleWaits()
}

function moveTo(edit: () => void): void {
  change(edit)
  record()
}

const tabPage = (tab: number): Page => (stack.tabPages[tab] ??= createPage(settings.tabs[tab]!.path))
const tabOf = (path: string): number => settings.tabs.findIndex((tab) => tab.path === path)

/** Opens a page over the current one; an address of a tab shows that tab. */
export function openPage(path: string, query: PageQuery = {}, handed?: unknown): void {
  const address = pageAddress(path, query)
  const tab = tabOf(readAddress(address).path)
  if (tab >= 0) showTab(tab)
  else moveTo(() => (stack.pages = [...stack.pages, createPage(address, handed)]))
}

export function replacePage(path: string, query: PageQuery = {}, handed?: unknown): void {
  moveTo(() => (stack.pages = [...stack.pages.slice(0, -1), createPage(pageAddress(path, query), handed)]))
}

/** The pages without the upper n; the lowest one stays. */
const below = (n: number): Page[] => stack.pages.slice(0, Math.max(stack.pages.length - n, stack.tab < 0 ? 1 : 0))

/** Goes back n pages, at the most to the lowest one. */
export function backPage(n = 1): void {
  if (below(n).length < stack.pages.length) moveTo(() => (stack.pages = below(n)))
}

/** Goes back from that page, unless the user has left it meanwhile. */
export function leavePage(page: Page, n = 1): void {
  if (topPage() === page) backPage(n)
}

/** The same for pages that show what no longer holds: the browser's history does not bring them back. */
export function leaveForGood(page: Page, n: number): void {
  if (topPage() !== page) return
  change(() => (stack.pages = below(n)))
  record(true)
}

/** Closes every page, tab pages too, and opens the given one as the only page. */
export function resetTo(path: string, query: PageQuery = {}): void {
  stackId = ++nextId
  // Whoever comes next must not find what the last user was typing before a reload
  forgetKept()
  moveTo(() => {
    stack.tab = -1
    stack.tabPages = []
    stack.pages = [createPage(pageAddress(path, query))]
  })
}

/** Closes the pages over the tabs and shows the tab; tab pages live on. */
export function showTab(tab: number): void {
  moveTo(() => {
    tabPage(tab)
    stack.tab = tab
    stack.pages = []
  })
}

/** While something is open on the page, going back closes it and stays. */
export function holdPage({ hooks }: Page, close: () => void, open: boolean): void {
  if (open === hooks.close.has(close)) return
  hooks.close[open ? 'add' : 'delete'](close)
  record()
}

async function mayLeave({ hooks }: Page, source: BackSource): Promise<boolean> {
  const close = [...hooks.close].at(-1)
  if (close) {
    close()
    return false
  }
  for (const hook of [...hooks.back].reverse()) if ((await hook(source)) === false) return false
  return true
}

/** Leaves the page unless it or its user objects. What it waits for does not go on meanwhile. */
async function leave(page: Page, source: BackSource, go: () => void): Promise<void> {
  const isAsked = leaving.has(page)
  leaving.add(page)
  try {
    if ((await mayLeave(page, source)) && topPage() === page) go()
  } finally {
    if (!isAsked) leaving.delete(page)
    settleWaits()
  }
}

/** Back as the user asks for it: the page may ask him first, or close a layer of its own. */
export async function goBack(source: BackSource = 'bar'): Promise<void> {
  const page = topPage()
  if (page) await leave(page, source, () => (stack.pages.length || stack.tab < 0) && backPage())
}

function restore({ tab, pages }: Pick<Snapshot, 'tab' | 'pages'>): void {
  const live = new Map(stack.pages.map((page) => [page.id, page]))
  change(() => {
    stack.tab = tab
    if (tab >= 0) tabPage(tab)
    stack.pages = pages.map(({ id, address, handed }) => live.get(id) ?? createPage(address, handed, id))
  })
}

const isSnapshot = (state: unknown): state is Snapshot =>
  typeof state === 'object' && state !== null && 'tab' in state && 'pages' in state

const isAllowed = ({ tab, pages }: Snapshot): boolean =>
  tab < settings.tabs.length &&
  [...(tab < 0 ? [] : [settings.tabs[tab]!.path]), ...pages.map((page) => readAddress(page.address).path)].every(
    settings.allowed,
  )

async function followBrowser(state: unknown): Promise<void> {
  if (travelling) return travelling()
  if (!isSnapshot(state)) {
    // an address typed into the browser: it has pushed an entry of its own
    const address = location.hash.slice(1)
    recorded += 1
    const { path } = readAddress(address)
    if (path === '/' || !settings.allowed(path)) return record()
    settings.entered(path)
    openPage(address)
    return
  }
  const before = recorded
  const came = depthOf(state) - before
  recorded = depthOf(state)
  if (state.stack !== stackId || !isAllowed(state)) return record()
  const page = topPage()
  if (came < 0 && page && page.hooks.back.size + page.hooks.close.size) {
    writing = writing.then(() => travel(before))
    recorded = before
    return leave(page, 'key', () => backPage(-came))
  }
  restore(state)
}

/**
 * Starts the stack: with the pages that a reload left behind, with the address that the browser was opened with
 * over the first tab, or with neither; then it answers false and the caller opens the first page.
 */
export function startPages(given: Settings): boolean {
  settings = given
  window.addEventListener('popstate', (event) => void followBrowser(event.state))
  onAppVisible((visible) => {
    for (const hook of topPage()?.hooks[visible ? 'show' : 'hide'] ?? []) hook()
  })
  const state: unknown = history.state
  const address = location.hash.slice(1)
  if (isSnapshot(state) && isAllowed(state)) {
    recorded = depthOf(state)
    stackId = state.stack
    restore(state)
    if (state.held) record()
    return true
  }
  const { path } = readAddress(address)
  if (path === '/' || !settings.allowed(path)) return false
  const tab = tabOf(path)
  if (tab >= 0) showTab(tab)
  else {
    history.replaceState({ stack: stackId, tab: 0, pages: [] } satisfies Snapshot, '', `#${settings.tabs[0]!.path}`)
    restore({ tab: 0, pages: [{ id: ++nextId, address }] })
    record()
  }
  return true
}

export const findPage = (path: string): Promise<Component> => settings.find(path)
