import type { Browser, Locator, Page } from 'playwright-core'
import { startBackend } from '../server/index'
import { kilobytes, median, phone, report, RUNS, slowDown } from './benchTools'

interface Fetched {
  name: string
  start: number
  end: number
  bytes: number
}
interface Step {
  time: number
  fetched: Fetched[]
}

const TOP = '.layer:not(.covered)'
/** how long a user looks at a page before he goes on */
const LOOK = 3000

/** From the tap to the frame in which `shown` stands on another page, with the requests that ended meanwhile. */
const step = (target: Locator, shown: string): Promise<Step> =>
  target.evaluate(
    async (element, [top, wanted]) => {
      const from = document.querySelector(top)
      performance.clearResourceTimings()
      const start = performance.now()
      if (element instanceof HTMLElement) element.click()
      while (document.querySelector(top) === from || !document.querySelector(`${top} ${wanted}`))
        await new Promise(requestAnimationFrame)
      const drawn = performance.now()
      await new Promise(requestAnimationFrame)
      const fetched = (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
        .filter(({ startTime, responseEnd }) => startTime >= start && responseEnd <= drawn)
        .map(({ name, startTime, responseEnd, transferSize }) => ({
          name,
          start: startTime - start,
          end: responseEnd - start,
          bytes: transferSize,
        }))
      return { time: performance.now() - start, fetched }
    },
    [TOP, shown] as const,
  )

/** The longest chain of requests of which each began after the one before had ended. */
function inARow(fetched: Fetched[]): number {
  let [length, free] = [0, 0]
  for (const { start, end } of fetched.toSorted((a, b) => a.end - b.end))
    if (start >= free) [length, free] = [length + 1, end]
  return length
}

/** A link that stands for the entry of a menu, wherever the user has that. */
async function linkTo(page: Page, address: string): Promise<Locator> {
  await page.evaluate(
    (to) => document.body.append(Object.assign(document.createElement('a'), { href: `#${to}` })),
    address,
  )
  return page.locator('body > a').last()
}

async function day(browser: Browser, url: string): Promise<Map<string, Step>> {
  const { page, cdp } = await phone(browser)
  const steps = new Map<string, Step>()
  const top = page.locator(TOP)
  async function take(name: string, target: Locator, shown: string): Promise<void> {
    await page.waitForTimeout(LOOK)
    steps.set(name, await step(target, shown))
  }

  await page.goto(url)
  await slowDown(cdp)
  await page.getByPlaceholder('请输入用户名').fill('admin')
  await page.getByPlaceholder('请输入密码').fill('admin')
  await take('login to the conversation list', page.getByRole('button', { name: '立即登录' }), '.chat')
  await take('the first list of documents', await linkTo(page, '/views/pmproject/PmSubOrder/index'), '.card')
  await take('a further list, by a link', await linkTo(page, '/views/pm/material/PmMaterialPurchase/index'), '.card')
  await (await linkTo(page, '/pages/saaswork/index')).dispatchEvent('click')
  await top.getByRole('tab', { name: '合同管理' }).click()
  const contracts = top.getByRole('region', { name: '合同管理' }).getByRole('button', { name: '分包合同', exact: true })
  await take('a further list, from the workbench', contracts, '.card')
  await take("a contract's form", top.locator('.card', { hasText: '已完成' }).first(), '.pane')
  await (await linkTo(page, '/views/activiti/waitTask')).dispatchEvent('click')
  await take('a waiting approval to its form', top.locator('.card').first(), '.pane')
  await take('… and on to the confirmation page', top.getByRole('button', { name: '流转' }), '.confirmation')
  await page.context().close()
  return steps
}

/** What everybody does every day, on a slow phone with nothing in its cache. With TRACE set, every request is listed. */
export async function benchSteps(browser: Browser): Promise<void> {
  const backend = await startBackend({ web: process.env.DIST ?? 'dist' })
  const days: Map<string, Step>[] = []
  try {
    // The back end compresses a file, and makes its samples, when they are first asked for
    await day(browser, backend.url)
    for (let run = 0; run < RUNS; run++) days.push(await day(browser, backend.url))
  } finally {
    await backend.close()
  }
  for (const name of days[0]!.keys()) {
    const runs = days.map((steps) => steps.get(name)!)
    const time = median(runs.map((run) => run.time))
    const { fetched } = runs.find((run) => run.time === time)!
    const bytes = kilobytes(fetched.reduce((sum, one) => sum + one.bytes, 0))
    report(
      `${name} (slow phone), median of ${RUNS}`,
      `${(time / 1000).toFixed(2)} s, ${fetched.length} requests, ${inARow(fetched)} in a row, ${bytes}`,
    )
    if (process.env.TRACE)
      for (const one of fetched)
        console.log(
          `    ${one.start.toFixed(0)}–${one.end.toFixed(0)} ms`,
          kilobytes(one.bytes),
          new URL(one.name).pathname,
        )
  }
}
