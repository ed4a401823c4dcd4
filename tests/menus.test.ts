/*
 * Compares the menus with the pages that exist, then opens menus, tabs and the entries under 更多 in
 * a browser. The first test works from text alone: `isPage` decides from the document definitions
 * and the files under `src` whether an address leads anywhere. The others log in through `enter`,
 * and hand what the walker settles on to a tour. What the tour has to tell is held against an
 * empty list at the end, so one failed run can name several faults.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { posix } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { SUPPLIER } from '../server/services/accounts/data'
import { menus, supplierMenus, type MenuGroup } from '../server/services/menus/data'
import { loadDefinitions } from '../server/services/samples/definitions'
import { login, tabs, top, useApp } from './app'
import { createTour } from './tour'
import { createWalker } from './walker'

const app = useApp()
/**
 * Keyed by the address of the folder, such as "/views/pm/ba/PmBaMacontractSettle". The wait stands
 * at the top because the functions below read the map without waiting.
 */
const documents = new Map((await loadDefinitions()).map(([folder, bill]) => [`/views${folder}`, bill]))

function isPage(address: string): boolean {
  const { dir, base } = posix.parse(address)
  const bill = documents.get(dir)
  // A definition brings its "form" by itself; other names are looked up in its `pages`, and
  // "index" falls back on its `list`. A folder without a definition leaves this undefined, and the
  // file under `src` decides.
  const drawn = base === 'form' ? bill : (bill?.pages?.[base] ?? (base === 'index' && bill?.list))
  return Boolean(drawn) || existsSync(`src${address}.page.vue`)
}

/** The walk of the documents starts at these pages. */
const isWalked = (address: string) =>
  posix.basename(address) === 'index' && documents.has(posix.dirname(address)) && isPage(address)

/** Every menu with the names that one taps to reach it. */
const menusIn = (group: MenuGroup, above: string[] = []): { names: string[]; address: string }[] =>
  Object.entries(group).flatMap(([name, target]) =>
    typeof target === 'string'
      ? { names: [...above, name], address: target.startsWith('/') ? `/views${target}` : '/views/myiframe/main' }
      : menusIn(target, [...above, name]),
  )

/**
 * `at` is the key of the side's address in `app.backend`, so one set of tests serves both sides.
 */
const sides = {
  staff: { at: 'url', user: 'admin', workbench: tabs.work, menus: menusIn(menus) },
  portal: { at: 'portalUrl', user: SUPPLIER, workbench: '应用', menus: menusIn(supplierMenus) },
} as const
const bar = (page: Page) => page.getByRole('navigation').getByRole('button')

/** The walker listens from before the login, so that it hears the first tab too. */
async function enter({ at, user }: (typeof sides)[keyof typeof sides]) {
  const page = await app.phone(app.backend[at])
  const walker = createWalker(page)
  await login(page, user)
  await bar(page).first().waitFor()
  return { page, walker }
}

test('every address that the code names is a page, and every list of documents has a menu', () => {
  // Addresses count when they stand in single quotes or backticks. '/views/a/b?id=1' gives
  // "/views/a/b", while one with a `${` in its path is passed over. Files ending in `.test.ts` or
  // `testForm.vue` are not read.
  const named = ['src', 'server']
    .flatMap((root) => readdirSync(root, { recursive: true, encoding: 'utf8' }).map((file) => `${root}/${file}`))
    .filter((file) => /(?<!\.test|testForm)\.(ts|vue)$/.test(file))
    .flatMap((file) => readFileSync(file, 'utf8').match(/(?<=['`])\/(views|pages|components)\/[\w/-]+(?=['`?])/g) ?? [])
  // If the pattern found nothing, the check below would pass on an empty list.
  expect(named).toContain('/pages/home/index')
  // An address may also name a folder whose "index" is the page.
  expect(named.filter((address) => !isPage(address) && !isPage(`${address}/index`))).toEqual([])

  const offered = new Set(Object.values(sides).flatMap((side) => side.menus.map(({ address }) => address)))
  const lists = [...documents.keys()].map((folder) => `${folder}/index`).filter(isWalked)
  // A list may do without a menu if the code itself names its address.
  expect(lists.filter((address) => !offered.has(address) && !named.includes(address))).toEqual([])
})

test.for(Object.entries(sides))('%s: every menu leads to a sound page', { timeout: 600_000 }, async ([, side]) => {
  const { page, walker } = await enter(side)
  const faults: string[] = []
  await bar(page).getByText(side.workbench).click()

  // Of the menus whose pages are walked, the first shows that a tap arrives where the walk starts
  for (const { names, address } of side.menus.filter((menu, place) => !place || !isWalked(menu.address))) {
    // The first name is a tab, the second a tile on it, and further ones lie in the dialog that
    // the tile opens. With two names the inner loop does nothing.
    const [directory, tile, ...inFolder] = names
    const tour = createTour(walker, posix.dirname(address))
    await top(page).getByRole('tab', { name: directory }).click()
    await top(page).locator('.menu-view section:not([inert])').getByRole('button', { name: tile, exact: true }).click()
    for (const name of inFolder) await page.getByRole('dialog').getByRole('button', { name, exact: true }).click()
    // The query is cut off, as in "#/views/myiframe/main?src=x", because `address` has none.
    await page.waitForURL(({ hash }) => hash.split('?')[0] === `#${address}`)
    await tour.visit(names.join(' > '), await walker.settle())
    // The next round taps a tab of the workbench, so the walk must be back at its start.
    await walker.backTo(0)
    faults.push(...tour.told())
  }
  expect(faults).toEqual([])
})

test.for(Object.entries(sides))('%s: every tab is a sound page', { timeout: 600_000 }, async ([, side]) => {
  const { page, walker } = await enter(side)
  const tour = createTour(walker, '/')
  // Buttons of the bar without any text are left out.
  const all = await bar(page).filter({ hasText: /\S/ }).all()
  // `all()` does not wait, and with an empty list the loop would pass without a single visit.
  expect(all).not.toEqual([])
  for (const tab of all) {
    await tab.click()
    await tour.visit(await tab.innerText(), await walker.settle())
  }
  expect(tour.told()).toEqual([])
})

test('every entry of the More menu is a sound page', async () => {
  const { page, walker } = await enter(sides.staff)
  const tour = createTour(walker, '/')
  for (const name of ['通知', '知识库', '通讯录', '我的']) {
    await page.getByRole('navigation').getByRole('button', { name: '更多' }).click()
    await page.getByRole('dialog', { name: '更多' }).getByRole('button', { name }).click()
    await tour.visit(name, await walker.settle())
    await walker.backTo(0)
  }
  expect(tour.told()).toEqual([])
})
