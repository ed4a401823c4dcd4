import type { Page, Request } from 'playwright-core'
import { record, rowsOf, text } from '../server/core/http'

/** What the page on top shows. */
export interface Sight {
  /** how many pages lie over the tabs */
  depth: number
  address: string
  busy: boolean
  tabs: string[]
  rows: number
  faults: string[]
}

/** Runs in the browser, once it has drawn what it has. */
async function look(): Promise<Sight> {
  await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)))
  const shown = document.querySelector<HTMLElement>('.layer:not(.covered)')!
  const says = (selector: string) => [...shown.querySelectorAll(selector)].map((one) => one.textContent?.trim() ?? '')
  const typed = [...shown.querySelectorAll<HTMLInputElement>('input, textarea')].map(({ value }) => value)
  const raw = /.{0,12}(undefined|null|NaN|Invalid Date|\[object).{0,6}/.exec([shown.textContent, ...typed].join('\n'))
  return {
    depth: document.querySelectorAll('.layer.opened').length,
    address: location.hash.slice(1),
    busy: Boolean(shown.querySelector('.ghost, [aria-busy=true]') ?? document.querySelector('.mask .wait')),
    tabs: says('[role=tab]'),
    rows: says('.paged .row').length,
    faults: [
      ...(says('h1')[0] === '单据' ? ['no title'] : []),
      ...(says('h1')[0] === '页面不存在' ? ['no page'] : []),
      ...(says('.blank .button').length ? [`not loaded: ${says('.blank p')[0]}`] : []),
      ...(says('.field label, .fact label, .facts dt').includes('') ? ['a field without label'] : []),
      ...(raw ? [`raw value in "${raw[0]}"`] : []),
    ],
  }
}

export type Walker = ReturnType<typeof createWalker>

/** Drives a phone without waiting for its animations, and notes whatever goes wrong on the way. */
export function createWalker(page: Page) {
  const underway = new Set<Request>()
  let faults: string[] = []
  const places = new Map<string, number>()

  async function judge(request: Request): Promise<void> {
    const response = await request.response()
    const call = `${request.method()} ${new URL(request.url()).pathname}`
    const isJson = request.resourceType() === 'fetch' && response?.headers()['content-type']?.includes('json')
    const { code, msg, data } = record(isJson && (await response?.json()))
    if (!response || response.status() >= 400 || code) faults.push(`${call} failed: ${text(msg) || response?.status()}`)
    else if (call.includes('/dict/type/') && !rowsOf(data).length) faults.push(`${call}: no such dictionary there`)
    for (const [place, { id }] of rowsOf(record(data).records ?? data).entries()) places.set(text(id), place)
  }

  page.on('request', (request) => {
    // What a framed web page asks is cut off when the walk leaves it
    if (request.frame() !== page.mainFrame()) return
    if (['fetch', 'script', 'stylesheet'].includes(request.resourceType())) underway.add(request)
  })
  page.on('requestfinished', (request) => {
    if (!underway.has(request)) return
    void judge(request)
      .catch((error: Error) => faults.push(error.message))
      .finally(() => underway.delete(request))
  })
  page.on('requestfailed', (request) => underway.delete(request) && faults.push(`${request.url()} got no answer`))
  page.on('pageerror', (error) => faults.push(error.message))
  page.on('console', (message) => {
    if (message.type() === 'error' && !message.text().startsWith('Failed to load'))
      faults.push(message.text().split('\n', 2).join(''))
  })

  async function settle(): Promise<Sight> {
    const end = Date.now() + 30_000
    for (let calm = 0; Date.now() < end;) {
      const sight = await page.evaluate(look)
      calm = sight.busy || underway.size ? 0 : calm + 1
      if (calm === 2) return sight
    }
    throw new Error('never finishes loading')
  }

  /** Taps the nth match on the page on top; answers nothing where there is none. */
  async function tap(selector: string, nth = 0): Promise<Sight | undefined> {
    const found = await page.evaluate(
      ([selector, nth]) => {
        const all = document.querySelector('.layer:not(.covered)')?.querySelectorAll<HTMLElement>(selector) ?? []
        const one = [...all].filter((match) => match.checkVisibility())[nth]
        one?.click()
        return Boolean(one)
      },
      [selector, nth] as const,
    )
    return found ? settle() : undefined
  }

  return {
    settle,
    tap,
    async open(address: string): Promise<Sight> {
      places.clear()
      await page.evaluate((to) => (location.hash = to), address)
      await page.waitForFunction(() => history.state)
      return settle()
    },
    /** Goes back until so many pages are left, agreeing to whatever is asked. */
    async backTo(depth: number): Promise<void> {
      const left = await page.evaluate(async (depth) => {
        const isThere = () => document.querySelectorAll('.layer.opened').length <= depth
        for (let tries = 0; tries < 20 && !isThere(); tries++) {
          const asked = document.querySelector<HTMLElement>('.dialog .yes')
          const travelled = new Promise((done) => {
            addEventListener('popstate', done, { once: true })
            setTimeout(done, 1000)
          })
          ;(asked ?? document.querySelector<HTMLElement>('.layer:not(.covered) [aria-label=返回]'))?.click()
          await travelled
        }
        return isThere()
      }, depth)
      if (!left) throw new Error('cannot be left')
    },
    /** Where a record stood in a list that came since the last address was opened. */
    placeOf: (id: string) => places.get(id),
    /** What went wrong since this was last asked. */
    faults(): string[] {
      const found = faults
      faults = []
      return found
    },
  }
}
