/*
 * Checks what a page shown in the app's iframe can reach: its own storage, and the document of the
 * app around it. A second local server plays the foreign host, and its "/away" sends the frame
 * back to the host that the app itself runs on. `roads` holds the ways in which a link gets into
 * the frame, and `reach` then reads the outcome from inside it. The server has to be listening
 * before a test builds an address from `elsewhere`.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { login, tabs, top, useApp } from './app'

const app = useApp()

/** Another host: "/away" leads on to a page on the app's own, such as a file that somebody has uploaded. */
const other = createServer(({ url }, response) => {
  // Each other page links to its own address with a "+" added, so "/board" leads to "/board+" and
  // that to "/board++".
  if (url === '/away') response.writeHead(302, { Location: `${app.backend.url}/api/upload.html` }).end()
  else response.writeHead(200, { 'Content-Type': 'text/html' }).end(`<h1>other</h1><a href="${url}+">+</a>`)
})
let elsewhere: string
beforeAll(async () => {
  // Port 0 lets the system pick a free port, which is known once the server listens.
  await new Promise<void>((listening) => other.listen(0, '127.0.0.1', listening))
  elsewhere = `http://127.0.0.1:${(other.address() as AddressInfo).port}`
})
afterAll(() => void other.close())

/** What a script of the framed page gets to see. */
const reach = (page: Page) =>
  top(page)
    .frameLocator('iframe')
    .locator('h1')
    .evaluate(() => {
      const allowed = (read: () => unknown) => {
        try {
          // A blocked read throws and counts as false. An empty storage is still an object, so
          // true speaks of access and not of content.
          return Boolean(read())
        } catch {
          return false
        }
      }
      return { host: location.host, storage: allowed(() => localStorage), app: allowed(() => parent.document) }
    })

const roads: Record<string, (page: Page, link: string) => Promise<void>> = {
  async 'a link in a message'(page, link) {
    await page.locator('.chat').getByRole('heading', { name: '周敏', exact: true }).click()
    await page.getByRole('textbox', { name: '消息' }).fill(link)
    await page.getByRole('button', { name: '发送' }).click()
    await page.getByRole('link', { name: link }).click()
  },
  "a typed address of the links' page": (page, link) =>
    app.open(page, `/pages/misc/WebViewPage?granted=true&url=${encodeURIComponent(link)}`),
  "a typed address of the menus' page": (page, link) =>
    app.open(page, `/views/myiframe/main?granted=true&src=${encodeURIComponent(link)}`),
}

test.for(Object.keys(roads))("%s that redirects to the app's host reaches nothing there", async (road) => {
  const page = await app.signedIn()
  app.backend.fault({ match: 'GET /upload.html', page: true })
  await roads[road]!(page, `${elsewhere}/away`)
  // The host proves that the redirect was followed; without it, the two false values could come
  // from some other page.
  expect(await reach(page)).toEqual({ host: new URL(app.backend.url).host, storage: false, app: false })
})

// The addresses are functions because the ports are not yet known when this table is built.
test.for([
  ['another host keeps its storage', () => `${elsewhere}/board`, true],
  ["the app's host has none", () => `${app.backend.url}/api/upload.html`, false],
] as const)("a menu's page on %s, also after a reload", async ([, address, storage]) => {
  const page = await app.phone()
  app.backend.fault({ match: 'GET /upload.html', page: true })
  await page.route('**/admin/menu**', async (route) => {
    const menus = await (await route.fetch()).text()
    // Without the `g` flag the first match alone is swapped, so one menu gets the address under
    // test.
    await route.fulfill({ body: menus.replace(/https?:[^"]+\/api\/site\/board[^"]*/, address()) })
  })
  await login(page, 'admin')
  await page.getByRole('navigation').getByText(tabs.work).click()
  await page.getByRole('tab', { name: '数据看板' }).click()
  for (const name of ['外部系统', '智慧工地']) await page.getByRole('button', { name, exact: true }).click()
  expect(await reach(page)).toMatchObject({ storage, app: false })
  await page.reload()
  expect(await reach(page)).toMatchObject({ storage, app: false })
})

test('a web page whose links were followed is left at once, and the back key goes on from there', async () => {
  const page = await app.signedIn()
  await page.getByRole('navigation').getByText(tabs.work).click()
  await app.open(page, '/views/pmproject/PmSubOrder/index')
  await roads["a typed address of the menus' page"]!(page, `${elsewhere}/board`)
  const next = (address: string) => top(page).frameLocator('iframe').locator(`[href="${address}"]`)
  // These two clicks load further pages inside the frame. One tap on 返回 must still reach the order
  // list, not "/board+".
  for (const address of ['/board+', '/board++']) await next(address).click()
  await next('/board+++').waitFor()
  await top(page).getByRole('button', { name: '返回' }).click()
  await expect.poll(() => page.url()).toContain('PmSubOrder')
  await page.goBack()
  await top(page).getByRole('heading', { name: tabs.work }).waitFor()
})
