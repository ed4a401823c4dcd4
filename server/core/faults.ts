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
  /** Close the connection without an answer. */
  drop?: boolean
  status?: number
  code?: number
  msg?: string
  /** With `code` 0: an answer that the samples do not give. */
  data?: unknown
}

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
    /** Plays the next fault for this request; true when it has been answered. */
    async play(request: string, query: string, response: ServerResponse): Promise<boolean> {
      const fault = take(request, query)
      if (!fault) return false
      if (fault.delay) await new Promise((done) => setTimeout(done, fault.delay))
      if (fault.drop) response.destroy()
      else if (fault.status || fault.code !== undefined || fault.msg !== undefined) {
        const { status = 200, code = 1, msg, data = null } = fault
        send(response, new Answer({ code, msg, data }, {}, status))
      } else return false
      return true
    },
  }
}

/** Lets browser tests set faults over HTTP. */
export function installFaults(route: Routes, faults: ReturnType<typeof createFaults>): void {
  route(
    'POST /faults',
    ({ body }) => {
      const { times, delay, drop, status, code, msg, ...rest } = record(body)
      const match = text(rest.match)
      if (!match) throw new Failure('match 不能为空')
      const number = (value: unknown) => (value === undefined ? undefined : Number(value))
      faults.add({
        match,
        times: number(times),
        delay: number(delay),
        drop: drop === true,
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
