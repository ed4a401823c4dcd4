import { chromium, type Browser, type CDPSession, type Page } from 'playwright-core'
import { startBackend } from '../server/index'

const RUNS = 5
const kilobytes = (bytes: number) => `${(bytes / 1024).toFixed(1)} KB`
const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]!
const report = (what: string, figure: string) => console.log(`${what.padEnd(64)} ${figure}`)

async function phone(browser: Browser): Promise<{ page: Page; cdp: CDPSession; scripts: () => number }> {
  const page = await (await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true })).newPage()
  const cdp = await page.context().newCDPSession(page)
  await cdp.send('Network.enable')
  const wanted = new Set<string>()
  let bytes = 0
  cdp.on('Network.responseReceived', ({ requestId, response }) => {
    if (response.mimeType.includes('javascript')) wanted.add(requestId)
  })
  cdp.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (wanted.has(requestId)) bytes += encodedDataLength
  })
  return { page, cdp, scripts: () => bytes }
}

async function login(page: Page, url: string): Promise<void> {
  await page.goto(url)
  await page.getByPlaceholder('请输入用户名').fill('admin')
  await page.getByPlaceholder('请输入密码').fill('admin')
  await page.getByRole('button', { name: '立即登录' }).click()
  await page.getByRole('navigation').waitFor()
  await page.waitForLoadState('networkidle')
}

async function open(page: Page, address: string): Promise<void> {
  await page.evaluate((to) => (location.hash = to), address)
  await page.locator('.layer:not(.covered) .card').first().waitFor()
  await page.waitForLoadState('networkidle')
}

/** Flings through what scrolls on the page; answers the time of the slowest frames in milliseconds. */
const scroll = (page: Page, seconds: number): Promise<{ worst: number; usual: number }> =>
  page.evaluate(async (duration) => {
    const ground = [...document.querySelectorAll('.layer:not(.covered) *')].find(
      (element) => element.scrollHeight > element.clientHeight + 100 && getComputedStyle(element).overflowY === 'auto',
    )!
    const frames: number[] = []
    let last = performance.now()
    const end = last + duration * 1000
    while (last < end) {
      ground.scrollTop += 400
      await new Promise(requestAnimationFrame)
      const now = performance.now()
      frames.push(now - last)
      last = now
    }
    frames.sort((a, b) => a - b)
    return { usual: frames[Math.floor(frames.length / 2)]!, worst: frames[Math.floor(frames.length * 0.99)]! }
  }, seconds)

const backend = await startBackend({ port: 0, web: 'dist', data: 'large' })
const browser = await chromium.launch({ executablePath: process.env.CHROME_PATH })
try {
  const usable: number[] = []
  let first = 0
  for (let run = 0; run < RUNS; run++) {
    const { page, cdp, scripts } = await phone(browser)
    await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    const rate = (1.6 * 1024 * 1024) / 8
    await cdp.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: 150,
      downloadThroughput: rate,
      uploadThroughput: rate,
    })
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
  const list = await scroll(page, 5)
  report(
    'list of 10,000 rows while scrolling, usual and slow frame',
    `${list.usual.toFixed(0)} ms, ${list.worst.toFixed(0)} ms`,
  )
} finally {
  await browser.close()
  await backend.close()
}
