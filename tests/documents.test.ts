import { expect, test } from 'vitest'
import type { Page } from 'playwright-core'
import { top, useApp } from './app'

const app = useApp()
const PHONES = 4

const definitions = import.meta.glob('/src/views/**/bill.ts')
const folders = Object.keys(definitions).map((file) => file.slice('/src'.length, -'/bill.ts'.length))

/** What is wrong with the page on top, as a user would see it. */
const faultsOn = (page: Page) =>
  top(page).evaluate((shown) => {
    const says = (selector: string) => [...shown.querySelectorAll(selector)].map((one) => one.textContent?.trim() ?? '')
    return [
      ...(says('h1')[0] === '单据' ? ['no menu'] : []),
      ...(says('h1')[0] === '页面不存在' ? ['no page'] : []),
      ...(shown.querySelector('.blank .button') ? ['not loaded'] : []),
      ...(says('.field label, .fact label, .facts label').includes('') ? ['a field without label'] : []),
      ...(/undefined|NaN|\[object/.test(shown.textContent ?? '') ? ['raw values'] : []),
    ]
  })

async function walk(page: Page, folder: string): Promise<string[]> {
  const faults: string[] = []
  const note = (text: string) => void faults.push(text)
  const consoleError = (message: { type(): string; text(): string }) =>
    message.type() === 'error' && note(message.text())
  const pageError = (error: Error) => note(error.message)
  page.on('console', consoleError)
  page.on('pageerror', pageError)

  await app.open(page, `${folder}/index`)
  await top(page).locator('.paged[aria-busy=false]').waitFor()
  faults.push(...(await faultsOn(page)))
  const card = top(page).locator('.card').first()
  if ((await card.count()) && (await card.getAttribute('role')) === 'button') {
    await card.click()
    await top(page).locator('.section, .blank, .card').first().waitFor()
    faults.push(...(await faultsOn(page)))
  } else if (!(await card.count())) note('empty list')
  page.off('console', consoleError)
  page.off('pageerror', pageError)
  return faults.map((fault) => `${folder}: ${fault}`)
}

test('every document shows its list and its first record', { timeout: 900_000 }, async () => {
  expect(folders.length).toBeGreaterThan(3)
  const faults: string[] = []
  const waiting = [...folders]
  await Promise.all(
    Array.from({ length: PHONES }, async () => {
      const phones = new Map<string, Page>()
      for (let folder = waiting.shift(); folder; folder = waiting.shift()) {
        const user = folder.startsWith('/views/supplier/') ? 'hezhiping' : 'admin'
        if (!phones.has(user)) phones.set(user, await app.signedIn(user))
        const found = await walk(phones.get(user)!, folder).catch((error: Error) => [
          `${folder}: ${error.message.split('\n')[0]}`,
        ])
        faults.push(...found)
      }
    }),
  )
  expect(faults).toEqual([])
})
