import type { ServerResponse } from 'node:http'
import { Answer, Failure, record, send, text, type Routes } from './http'

export interface Fault {
  /**
   * Method and path below the service's base, "*" for any text: "GET /admin/dict/type/*". The query counts only when
   * the text holds a "?": "GET /oa/OaNews/page?*current=2*".
   */
  match: string
  /** How often; without it until `clearFaults`. */
  times?: number
  /** Milliseconds before the answer; with nothing else the request is then answered as usual. */
  delay?: number
  /** The service does what was asked all the same; only its answer is lost. */
  acts?: boolean
  /** Close the connection without an answer. */
  drop?: boolean
  /** Answer as the proxy of a guest network does: with its login page and status 200. */
  page?: boolean
  status?: number
  code?: number
  msg?: string
  /** With `code` 0: an answer that the samples do not give. */
  data?: unknown
}

const guestLogin = new Answer('<!doctype html><h1>请先登录访客网络</h1>', {
  'Content-Type': 'text/html; charset=utf-8',
})

/** Requests that a test wants to fail or to be slow. */
export function createFaults() {
  let faults: Fault[] = []

  function take(request: string, query: string): Fault | undefined {
    const fault = faults.find(({ match }) => toPattern(match).test(match.includes('?') ? request + query : request))
    if (fault?.times && --fault.times === 0) faults = faults.filter((other) => other !== fault)
    return fault
  }

  return {
    add: (fault: Fault) => void faults.push({ ...fault }),
    clear: () => void (faults = []),
    /** Answers a request: as the next fault for it says, else as its service does. */
    async play(request: string, query: string, response: ServerResponse, serve: () => Promise<Answer>): Promise<void> {
      const { delay, acts, drop, page, status, code, msg, data = null } = take(request, query) ?? {}
      if (delay) await new Promise((done) => setTimeout(done, delay))
      if (!(drop || page || status || code !== undefined || msg !== undefined)) return send(response, await serve())
      if (acts) await serve()
      if (page) send(response, guestLogin)
      else if (!drop) send(response, new Answer({ code: code ?? 1, msg, data }, {}, status))
      // A browser repeats a request by itself when not a byte of its answer has come
      else if (acts) response.writeHead(200, { 'Content-Length': 100 }).write('{', () => response.destroy())
      else response.destroy()
    },
  }
}

/** Lets browser tests set faults over HTTP. */
export function installFaults(route: Routes, faults: ReturnType<typeof createFaults>): void {
  route(
    'POST /faults',
    ({ body }) => {
      const { times, delay, acts, drop, page, status, code, msg, ...rest } = record(body)
      const match = text(rest.match)
      if (!match) throw new Failure('match 不能为空')
      const number = (value: unknown) => (value === undefined ? undefined : Number(value))
      faults.add({
        match,
        times: number(times),
        delay: number(delay),
        acts: acts === true,
        drop: drop === true,
        page: page === true,
        status: number(status),
        code: number(code),
        msg: msg === undefined ? undefined : text(msg),
      })
      return true
    },
    { open: true },
  )
  route('DELETE /faults', () => (faults.clear(), true), { open: true })
}

function toPattern(match: string): RegExp {
  return new RegExp(`^${match.split('*').map(escape).join('.*')}$`, 'i')
}

function escape(content: string): string {
  return content.replace(/[$()+.?[\\\]^{|}]/g, String.raw`\$&`)
}
