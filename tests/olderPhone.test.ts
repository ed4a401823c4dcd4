/*
 * Runs the app in a browser from which newer functions were deleted, and searches sources and
 * built files for what no deletion can imitate, such as selectors, units and lookbehinds.
 * `phoneWithout` takes the names away before the page's own scripts run, so the app has to work
 * without them or bring replacements. `NEWER` feeds the tests in the browser, `TOO_NEW` the search
 * through the text. The last test reads the output of a build, which has to exist beforehand.
 */
import { readdirSync, readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { login, tabs, top, useApp } from './app'

const app = useApp()

/** What came after Chromium 92 or iOS 15.4. */
const NEWER = {
  globalThis: 'structuredClone reportError requestIdleCallback Iterator OffscreenCanvas',
  Object: 'hasOwn groupBy',
  Map: 'groupBy',
  Promise: 'withResolvers try',
  Array: 'fromAsync',
  'Array.prototype': 'findLast findLastIndex toSorted toReversed toSpliced with',
  'Set.prototype': 'union intersection difference isSubsetOf',
  AbortSignal: 'timeout any abort',
  'AbortSignal.prototype': 'reason throwIfAborted',
  URL: 'canParse parse',
  'URLSearchParams.prototype': 'size',
  'Element.prototype': 'checkVisibility',
  'HTMLElement.prototype': 'inert showPopover',
}

async function phoneWithout(lacking: Record<string, string>): Promise<Page> {
  // Init scripts take effect from the next document on, so the app's address is opened after they
  // have been added.
  const page = await app.phone('about:blank')
  // `Map` with "groupBy" becomes `delete Map['groupBy']`. The scripts run again for every
  // document, so a reload does not bring the functions back.
  for (const [owner, names] of Object.entries(lacking))
    await page.addInitScript(`for (const name of '${names}'.split(' ')) delete ${owner}[name]`)
  await page.goto(app.backend.url)
  return page
}

test('an older phone logs in, follows a link of the chat, approves, reads a board and writes a text', async () => {
  const page = await phoneWithout(NEWER)
  const button = (name: string) => top(page).getByRole('button', { name, exact: true })
  await login(page, 'admin')

  const link = 'https://example.com/plan'
  // The route answers in place of the site, so the test needs no outside network.
  await page.route(link, (route) => route.fulfill({ contentType: 'text/html', body: '<h1>Site plan</h1>' }))
  await top(page).locator('.chat', { hasText: '周敏' }).first().click()
  await top(page).getByRole('textbox', { name: '消息' }).fill(link)
  await button('发送').click()
  await top(page).getByText(link).click()
  await top(page).frameLocator('iframe').getByText('Site plan').waitFor()
  await button('返回').click()
  await top(page).getByRole('textbox', { name: '消息' }).waitFor()
  // The first 返回 leaves the web page for the chat, the second leaves the chat, so that the
  // navigation bar can be used.
  await button('返回').click()

  await page.getByRole('navigation').getByText(tabs.todo).click()
  await top(page).locator('.card').first().click()
  await button('操作').click()
  await page.getByRole('menuitem', { name: '查看流程图' }).click()
  await top(page).locator('#canvas .current').first().waitFor()
  await button('返回').click()
  await button('流转').click()
  await button('提交').click()
  await page.getByText('提交成功').waitFor()

  await app.open(page, '/views/DataBoard/EnterpriseBoard/index')
  await top(page).locator('[role=tabpanel]:not([inert])').getByText('新疆').waitFor()

  await app.open(page, '/components/gallery/index')
  await top(page).getByRole('textbox', { name: '公告内容' }).fill('五层封顶')
  // The text typed in the editor must turn up again in the view for reading.
  await button('只读').click()
  await top(page).locator('.fact .rich-text').getByText('五层封顶').waitFor()
})

test('a present browser fetches no polyfills', async () => {
  const page = await app.signedIn()
  const fetched = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name))
  expect(fetched.filter((name) => name.includes('polyfills'))).toEqual([])
})

test('an older phone whose polyfills did not arrive can try again', async () => {
  const page = await phoneWithout(NEWER)
  await page.getByPlaceholder('请输入用户名').waitFor()
  // Fails once, so that 重试 gets the file. The first load above went through, which shows that this
  // phone can run the app.
  await page.route('**/polyfills-*', (route) => route.abort(), { times: 1 })
  await page.reload()
  await page.getByRole('button', { name: '重试' }).click()
  await page.getByPlaceholder('请输入用户名').waitFor()
})

test('a browser below the floor is told so, and the app does not start', async () => {
  // The later key replaces the whole entry: of `Array.prototype` just `at` is deleted, while
  // `findLast` and its neighbours stay.
  const page = await phoneWithout({ ...NEWER, 'Array.prototype': 'at' })
  await page.waitForLoadState('networkidle')
  expect(await page.locator('body').innerText()).toMatch(/^浏览器版本过低/)
  // A started app would have put its route behind the "#".
  expect(new URL(page.url()).hash).toBe('')
})

/** What the linter does not read. Styles whose absence goes unnoticed, such as `text-wrap`, are left out. */
const TOO_NEW = {
  'a selector': /:has\(|:nth-child\([^)]* of |:user-(in)?valid|:popover-open/,
  'a unit': /\d(cq(w|h|i|b|min|max)|[dsl]v(w|h|min|max)|r?lh)\b/,
  'a rule': /@(container|layer|scope|property|starting-style)\b/,
  'a colour': /\b(color-mix|light-dark|oklch|oklab)\(|\b(rgb|hsl)\(from /,
  'a transform by a property of its own': /(?<![\w-])(translate|rotate|scale):/,
  'a layout': /\bsubgrid\b|overflow(-[xy])?: clip/,
  'an alignment of a flex box': /display: (inline-)?flex;[^}]*(align-items|justify-content): (start|end)/,
  'a function in a template': /\.(findLast|findLastIndex|toSorted|toReversed|toSpliced|hasOwn|canParse)\(/,
}
const SCRIPTS = /<script[^]*?<\/script>/g
const REFINEMENTS = /^@supports [^]*?^}/gm

test('styles and templates use nothing newer, except inside @supports', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) => /\.(css|vue)$/.test(file))
  const found = files.flatMap((file) => {
    const text = readFileSync(`src/${file}`, 'utf8').replace(SCRIPTS, '').replace(REFINEMENTS, '')
    return Object.entries(TOO_NEW).flatMap(([kind, form]) => {
      // Gives the first use of each kind in a file. The patterns have no `g` flag, so every `exec`
      // starts at the beginning of the text.
      const [use] = form.exec(text) ?? []
      return use ? `${file}, ${kind}: ${use}` : []
    })
  })
  expect(found).toEqual([])
})

test('no built file has a lookbehind, on which iOS before 16.4 throws', () => {
  // DIST names another build directory, relative to where the tests are run.
  const assets = `${process.env.DIST ?? 'dist'}/assets`
  const scripts = readdirSync(assets).filter((file) => file.endsWith('.js'))
  // "(?<=a)" and "(?<!a)" are found, while a named group such as "(?<year>" passes.
  expect(scripts.filter((file) => /\(\?<[=!]/.test(readFileSync(`${assets}/${file}`, 'utf8')))).toEqual([])
})
