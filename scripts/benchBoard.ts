/*
 * Times how long the enterprise board takes to show its first figures, then weighs the JavaScript
 * its charts and map pull in. The times come from three fresh, slowed phones; the sizes come from
 * a fourth at full speed, as only bytes count there. The two size steps share one page, so their
 * order matters: the map's figure leaves out what the charts have already loaded.
 */
import type { Browser } from 'playwright-core'
import { startBackend } from '../server/index'
import { kilobytes, login, median, phone, report, slowDown } from './benchTools'

/** Before the small firm: for the large one, the time would be that of the development back end's sums. */
export async function benchBoard(browser: Browser): Promise<void> {
  const backend = await startBackend({ web: process.env.DIST ?? 'dist' })
  await measure(browser, backend.url).finally(backend.close)
}

async function measure(browser: Browser, url: string): Promise<void> {
  const times: number[] = []
  for (let run = 0; run < 3; run++) {
    const { page, cdp } = await phone(browser)
    await login(page, url)
    // Slowed only after the login, which is not part of the time.
    await slowDown(cdp)
    const start = performance.now()
    await page.evaluate(() => (location.hash = '/views/DataBoard/EnterpriseBoard/index'))
    await page.waitForFunction(() => document.querySelector('.figures li:not(.idle)'))
    times.push(performance.now() - start)
    await page.context().close()
  }
  report('first figures of the enterprise board (slow phone), median of 3', `${(median(times) / 1000).toFixed(2)} s`)

  const { page } = await phone(browser)
  await login(page, url)
  // What the app fetches by itself after a login is not what the charts cost
  await page.waitForTimeout(5000)
  const cost = async (address: string, drawn: string) => {
    // Empties the list of requests, so the sum below holds only the scripts fetched for this
    // address.
    await page.evaluate(() => performance.clearResourceTimings())
    await page.evaluate((to) => (location.hash = to), `/views/DataBoard/${address}`)
    await page.locator(drawn).first().waitFor()
    // encodedBodySize is the size before decompression, without headers; other kinds of file count
    // as 0.
    const sizes = await page.evaluate(() =>
      performance
        .getEntriesByType('resource')
        .map((file) =>
          file instanceof PerformanceResourceTiming && file.name.endsWith('.js') ? file.encodedBodySize : 0,
        ),
    )
    return kilobytes(sizes.reduce((sum, size) => sum + size, 0))
  }
  report('JavaScript of the charts, compressed', await cost('components/yearCollect?list={"line":[1]}', '.drawing svg'))
  report(
    'JavaScript of a board with its map on top of that, compressed',
    await cost('EnterpriseBoard/index', '.country svg'),
  )
  await page.context().close()
}
