import type { Browser, BrowserContext, Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, expect } from 'vitest'
import { startBackend, type Backend } from '../server/index'
import { SUPPLIER } from '../server/services/accounts/data'
import { launch, tapsAtOnce } from './browser'

export const tabs = { chat: '消息', work: '工作台', todo: '待办', meeting: '会议' }

/** The built app before a back end of its own, for one test file. */
export interface App {
  backend: Backend
  browser: Browser
  /** a phone with its own storage; what it logs as errors fails the test */
  phone(url?: string): Promise<Page>
  signedIn(user?: string): Promise<Page>
  /** the supplier, in the portal's own build */
  inPortal(): Promise<Page>
  open(page: Page, address: string): Promise<void>
}

/** The page on top; those under it live on. */
export const top = (page: Page) => page.locator('.layer:not(.covered)')

export async function login(page: Page, user: string, password = user): Promise<void> {
  await page.getByPlaceholder('请输入用户名').fill(user)
  await page.getByPlaceholder('请输入密码').fill(password)
  await page.getByRole('button', { name: '立即登录' }).click()
}

/** The built app is taken from the folder in DIST, the portal from that in DIST_PORTAL. */
export function useApp(): App {
  const app = {} as App
  let contexts: BrowserContext[] = []
  let errors: string[] = []

  beforeAll(async () => {
    app.backend = await startBackend({
      web: process.env.DIST ?? 'dist',
      portal: process.env.DIST_PORTAL ?? 'dist-portal',
    })
    app.browser = await launch()
  })
  afterEach(async () => {
    app.backend.clearFaults()
    await Promise.all(contexts.map((context) => context.close()))
    contexts = []
    const logged = errors
    errors = []
    expect(logged).toEqual([])
  })
  afterAll(async () => {
    await app.browser?.close()
    await app.backend?.close()
  })

  app.phone = async (url = app.backend.url) => {
    const context = await app.browser.newContext({
      viewport: { width: 390, height: 844 },
      hasTouch: true,
      locale: 'zh-CN',
    })
    contexts.push(context)
    await tapsAtOnce(context)
    context.on('weberror', (failure) => errors.push(failure.error().message))
    context.on('console', (message) => {
      // The browser's own lines about what a test made fail
      const expected = /^(Failed to load|WebSocket connection)/.test(message.text())
      if (message.type() === 'error' && !expected) errors.push(message.text())
    })
    const page = await context.newPage()
    await page.goto(url)
    return page
  }
  app.signedIn = async (user = 'admin') => {
    const page = await app.phone()
    await login(page, user)
    await page.getByRole('navigation').getByText(tabs.work).waitFor()
    return page
  }
  app.inPortal = async () => {
    const page = await app.phone(app.backend.portalUrl)
    await login(page, SUPPLIER)
    await page.getByRole('navigation').getByText('首页').waitFor()
    return page
  }
  app.open = async (page, address) => {
    await page.evaluate((to) => (location.hash = to), address)
  }
  return app
}
