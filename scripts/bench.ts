/*
 * Measures the built app from the outside, one named part after the other, each printing its
 * figures through report. The start, lists and chat parts share one back end with the large data
 * set, started when the first of them asks for it, while benchSteps and benchBoard start their
 * own. The browser is launched once for the whole run, and it and the shared back end are closed
 * at the end even when a part throws.
 */
import { chromium, type Browser, type Page } from 'playwright-core'
import { startBackend, type Backend } from '../server/index'
import { benchBoard } from './benchBoard'
import { benchChatPages, benchChatPlugin } from './benchChat'
import { benchSteps } from './benchSteps'
import { kilobytes, login, median, phone, report, RUNS, scroll, slowDown } from './benchTools'

async function open(page: Page, address: string): Promise<void> {
  await page.evaluate((to) => (location.hash = to), address)
  await page.locator('.layer:not(.covered) .card').first().waitFor()
  // A caller reads the script count straight after this, so requests still running have to end
  // first.
  await page.waitForLoadState('networkidle')
}

async function benchStart(browser: Browser, { url }: Backend): Promise<void> {
  const usable: number[] = []
  let first = 0
  for (let run = 0; run < RUNS; run++) {
    const { page, cdp, scripts } = await phone(browser)
    await slowDown(cdp)
    const start = performance.now()
    await page.goto(url, { waitUntil: 'commit' })
    await page.getByPlaceholder('请输入用户名').waitFor()
    // From the first touch of the form on, the page behind the login is fetched
    first = scripts()
    await page.getByPlaceholder('请输入用户名').fill('admin')
    usable.push(performance.now() - start)
    await page.context().close()
  }
  report('JavaScript of the first load, compressed', kilobytes(first))
  report(
    `login page usable (CPU / 4, 1.6 Mbit/s, 150 ms), median of ${RUNS}`,
    `${(median(usable) / 1000).toFixed(2)} s`,
  )
}

async function benchLists(browser: Browser, { url }: Backend): Promise<void> {
  const { page, scripts } = await phone(browser)
  await login(page, url)
  await open(page, '/views/pmproject/PmSubOrder/index')
  // What the app fetches by itself after a login is not what a document costs
  await page.waitForTimeout(3000)
  const before = scripts()
  await open(page, '/views/pmproject/PmStartReport/index')
  report('JavaScript of one more kind of document, compressed', kilobytes(scripts() - before))
  report('list of 10,000 rows while scrolling, usual and slow frame', await scroll(page, 5))
  await page.context().close()
}

let large: Promise<Backend> | undefined
/**
 * Keeps the promise and not its result, so a second caller gets the same start even before it is
 * done.
 */
const largeFirm = () => (large ??= startBackend({ port: 0, web: process.env.DIST ?? 'dist', data: 'large' }))

const parts: Record<string, (browser: Browser) => Promise<void>> = {
  start: async (browser) => benchStart(browser, await largeFirm()),
  steps: benchSteps,
  lists: async (browser) => benchLists(browser, await largeFirm()),
  board: benchBoard,
  async chat(browser) {
    await benchChatPlugin(await largeFirm())
    await benchChatPages(browser, await largeFirm())
  },
}

const asked = process.argv.slice(2)
// Object.hasOwn also turns away inherited names such as toString, and nothing is launched before
// the names are checked.
if (asked.some((name) => !Object.hasOwn(parts, name))) {
  console.error(`The parts of the bench are: ${Object.keys(parts).join(', ')}`)
  process.exit(1)
}

const browser = await chromium.launch({ executablePath: process.env.CHROME_PATH })
try {
  for (const name of asked.length ? asked : Object.keys(parts)) await parts[name]!(browser)
} finally {
  await browser.close()
  // If no part asked for the large firm, large is undefined and there is nothing to close.
  await (await large)?.close()
}
