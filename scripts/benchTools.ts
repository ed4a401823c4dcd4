/*
 * Gives the bench parts a common phone, a common slowdown and a common way to print figures. A
 * part asks phone for a page in a new browser context, so it starts with an empty cache, may slow
 * it down through the CDP session that comes with it, logs in, and turns its numbers into text
 * with the small helpers. The context belongs to the caller, who closes it through the page.
 */
import type { Browser, CDPSession, Page } from 'playwright-core'
import { tapsAtOnce } from '../tests/browser'

export const RUNS = Number(process.env.RUNS ?? 5)

/**
 * Sorts a copy, and answers a value that is in the list, on which benchSteps relies to find the
 * run again: of 1, 2, 3, 4 it is 3.
 */
export const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]!
export const kilobytes = (bytes: number) => `${(bytes / 1024).toFixed(1)} KB`
export const report = (what: string, figure: string) => console.log(`${what.padEnd(64)} ${figure}`)

export async function phone(browser: Browser): Promise<{ page: Page; cdp: CDPSession; scripts: () => number }> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true })
  await tapsAtOnce(context)
  const page = await context.newPage()
  const cdp = await page.context().newCDPSession(page)
  await cdp.send('Network.enable')
  // The type is known when the response starts and the size only when it has ended, so the
  // request's id joins the two.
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

/** A slow phone on a slow line. */
export async function slowDown(cdp: CDPSession): Promise<void> {
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const rate = (1.6 * 1024 * 1024) / 8
  await cdp.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: rate,
    uploadThroughput: rate,
  })
}

export async function login(page: Page, url: string): Promise<void> {
  await page.goto(url)
  await page.getByPlaceholder('请输入用户名').fill('admin')
  await page.getByPlaceholder('请输入密码').fill('admin')
  await page.getByRole('button', { name: '立即登录' }).click()
  await page.getByRole('navigation').waitFor()
  await page.waitForLoadState('networkidle')
}

/**
 * Flings through what scrolls on the page, by so many pixels a frame, until the time is over or its end is reached.
 * Answers the usual and the slow frame.
 */
export async function scroll(page: Page, seconds: number, step = 400): Promise<string> {
  const frames = await page.evaluate(
    async ([duration, by]) => {
      const ground = [...document.querySelectorAll('.layer:not(.covered) *')].find(
        (element) =>
          element.scrollHeight > element.clientHeight + 100 && getComputedStyle(element).overflowY === 'auto',
      )!
      const frames: number[] = []
      let last = performance.now()
      const end = last + duration * 1000
      // Frames in a row without movement; 60 of them count as the end, which leaves the page time
      // to load more rows.
      let still = 0
      while (last < end && still < 60) {
        const before = ground.scrollTop
        ground.scrollTop += by
        await new Promise(requestAnimationFrame)
        const now = performance.now()
        frames.push(now - last)
        last = now
        still = ground.scrollTop === before ? still + 1 : 0
      }
      return frames
    },
    [seconds, step] as const,
  )
  frames.sort((a, b) => a - b)
  // Of 200 sorted frames these are numbers 100 and 198, counted from 0.
  return [0.5, 0.99].map((share) => `${frames[Math.floor(frames.length * share)]!.toFixed(0)} ms`).join(', ')
}
