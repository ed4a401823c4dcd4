import { chromium, type Page } from 'playwright-core'
import { startBackend } from '../server/index'
import { benchBoard } from './benchBoard'
import { benchChatPages, benchChatPlugin } from './benchChat'
import { kilobytes, login, median, phone, report, scroll, slowDown } from './benchTools'

const RUNS = 5

async function open(page: Page, address: string): Promise<void> {
  await page.evaluate((to) => (location.hash = to), address)
  await page.locator('.layer:not(.covered) .card').first().waitFor()
  await page.waitForLoadState('networkidle')
}

const backend = await startBackend({ port: 0, web: process.env.DIST ?? 'dist', data: 'large' })
const browser = await chromium.launch({ executablePath: process.env.CHROME_PATH })
try {
  const usable: number[] = []
  let first = 0
  for (let run = 0; run < RUNS; run++) {
    const { page, cdp, scripts } = await phone(browser)
    await slowDown(cdp)
    const start = performance.now()
    await page.goto(backend.url, { waitUntil: 'commit' })
    await page.getByPlaceholder('请输入用户名').fill('admin')
    usable.push(performance.now() - start)
    // From the first touch of the form on, the page behind the login is fetched
    first = scripts()
    await page.context().close()
  }
  report('JavaScript of the first load, compressed', kilobytes(first))
  report('login page usable (CPU / 4, 1.6 Mbit/s, 150 ms), median of 5', `${(median(usable) / 1000).toFixed(2)} s`)

  const { page, scripts } = await phone(browser)
  await login(page, backend.url)
  await open(page, '/views/pmproject/PmSubOrder/index')
  const before = scripts()
  await open(page, '/views/pmproject/PmStartReport/index')
  report('JavaScript of one more kind of document, compressed', kilobytes(scripts() - before))
  report('list of 10,000 rows while scrolling, usual and slow frame', await scroll(page, 5))
  await page.context().close()

  await benchBoard(browser)
  await benchChatPlugin(backend)
  await benchChatPages(browser, backend)
} finally {
  await browser.close()
  await backend.close()
}
