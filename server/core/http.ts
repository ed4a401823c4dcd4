import type { IncomingMessage, ServerResponse } from 'node:http'
import { gzipSync } from 'node:zlib'
import type { PsmInfo, UserInfo } from '../../src/api/types'

export type Row = Record<string, unknown>
export type QueryValue = string | string[] | Record<string, string[]>

/** A refusal that the user reads: HTTP 200 with `code` 1, or another status such as 401. */
export class Failure extends Error {
  constructor(
    message: string,
    readonly status = 200,
    readonly code = 1,
  ) {
    super(message)
  }
}

/** An answer that goes out as it is: bytes and texts unchanged, anything else as JSON without the usual envelope. */
export class Answer {
  constructor(
    readonly body: unknown,
    readonly headers: Record<string, string> = {},
    readonly status = 200,
  ) {}
}

interface UploadedFile {
  field: string
  name: string
  type: string
  data: Buffer
}

export type Post = PsmInfo

/** The signed-in user, as the token service hands him to the client. */
export interface User extends UserInfo {
  userId: string
  personId: string
}

export interface Call {
  method: string
  /** Path below the mounted base. */
  path: string
  params: Record<string, string>
  query: Record<string, QueryValue>
  headers: IncomingMessage['headers']
  /** Parsed JSON or form body; the text fields of an upload. */
  body: unknown
  files: UploadedFile[]
  /** Empty only on open routes. */
  user: User | undefined
  /** The post in which the user acts: `currPsmId`, else his main post. */
  post: Post | undefined
  psmId: string
  menuId: string
}

export type Handler = (call: Call) => unknown
export type Routes = (pattern: string, handler: Handler, options?: RouteOptions) => void
interface RouteOptions {
  /** Answers without a login. */
  open?: boolean
  /** Gives way to a route that has the pattern already. */
  unlessTaken?: boolean
}

/** What differs between the services on the one port. */
export interface Mount {
  base: string
  success: (data: unknown) => unknown
  failure: (failure: Failure) => unknown
  /** Names the user of a call, or throws a 401; without it the whole service is open. */
  authenticate?: (headers: IncomingMessage['headers']) => User
  /** Sees every call before its handler does, and throws to refuse it. */
  admit?: (call: Call) => void
}

/** The `ApiResult` that every business answer is wrapped in. */
export const apiResult: Pick<Mount, 'success' | 'failure'> = {
  success: (data) => ({ code: 0, msg: '', data }),
  failure: ({ code, message }) => ({ code, msg: message, data: null }),
}

interface Route {
  segments: string[]
  /** The same for patterns that match the same paths. */
  shape: string
  /** Fixed segments sort before parameters. */
  rank: number
  handler: Handler
  open: boolean
}

export function text(value: unknown): string {
  return Array.isArray(value)
    ? text(value[0])
    : typeof value === 'string' || typeof value === 'number'
      ? String(value)
      : ''
}

/** The texts of a repeated key, or of one value joined by ",". */
export function list(value: unknown): string[] {
  const values = Array.isArray(value) ? value.map(text) : text(value).split(',')
  return values.filter(Boolean)
}

export function record(value: unknown): Row {
  return isRecord(value) ? value : {}
}

/** The lines inside a record. */
export function rowsOf(value: unknown): Row[] {
  return Array.isArray(value) ? value.filter(isRecord) : []
}

/** Some fields of a row, as far as it has them. */
export function pick(row: Row, keys: string[]): Row {
  return Object.fromEntries(keys.flatMap((key) => (row[key] === undefined ? [] : [[key, row[key]]])))
}

export function isRecord(value: unknown): value is Row {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

/**
 * Routes of one service. In a pattern ":id" stands for a record id and any other ":name" for any text; fixed segments
 * win over parameters, capital letters do not matter, and a pattern given again is an error.
 */
export function createRouter(mount: Mount) {
  const routes = new Map<string, Route[]>()

  const route: Routes = (pattern, handler, options = {}) => {
    const [method, path] = pattern.split(' ')
    const segments = path.slice(1).split('/')
    const key = `${method} ${segments.length}`
    const shape = segments.map((s) => (s.startsWith(':') && s !== ':id' ? ':' : s.toLowerCase())).join('/')
    const rank = Number(segments.map((s) => (s === ':id' ? 1 : s.startsWith(':') ? 2 : 0)).join(''))
    const added = { segments, shape, rank, handler, open: options.open ?? false }
    const others = routes.get(key) ?? []
    if (others.some((other) => other.shape === shape)) {
      if (options.unlessTaken) return
      throw new Error(`${pattern} is routed twice`)
    }
    routes.set(
      key,
      [...others, added].sort((a, b) => a.rank - b.rank),
    )
  }

  function find(method: string, path: string) {
    const parts = path.slice(1).split('/')
    for (const found of routes.get(`${method} ${parts.length}`) ?? []) {
      const params = match(found.segments, parts)
      if (params) return { ...found, params }
    }
    return undefined
  }

  async function answer(request: IncomingMessage, url: URL): Promise<Answer> {
    const method = request.method ?? 'GET'
    let path = url.pathname.slice(mount.base.length).replace(/\/$/, '')
    try {
      path = decodePath(path)
      const found = find(method, path)
      if (!found) throw new Failure(`接口不存在：${method} ${path}`, 404)
      const user = found.open ? undefined : mount.authenticate?.(request.headers)
      const psmId = text(request.headers.currpsmid)
      const post = user && (user.psmList.find((p) => p.psmId === (psmId || user.mainPsmId)) ?? user.psmList[0])
      const call: Call = {
        method,
        path,
        params: found.params,
        query: parseQuery(url.search),
        headers: request.headers,
        ...parseBody(await readBody(request), request.headers['content-type'] ?? ''),
        user,
        post,
        psmId: post?.psmId ?? psmId,
        menuId: text(request.headers.currmenuid),
      }
      mount.admit?.(call)
      const data = await found.handler(call)
      return data instanceof Answer ? data : new Answer(mount.success(data ?? null))
    } catch (error) {
      const failure = error instanceof Failure ? error : new Failure('服务器内部错误', 500)
      if (failure !== error) console.error(`${method} ${path}`, error)
      return new Answer(mount.failure(failure), {}, failure.status)
    }
  }

  return { base: mount.base, route, answer }
}

/** Below this many bytes compressing costs more than it saves. */
const SMALL = 1024

export function send(response: ServerResponse, { body, headers, status }: Answer): void {
  const raw = typeof body === 'string' || Buffer.isBuffer(body)
  const plain = raw ? Buffer.from(body) : Buffer.from(JSON.stringify(body))
  const zips = !raw && plain.length > SMALL && /\bgzip\b/.test(String(response.req.headers['accept-encoding']))
  const bytes = zips ? gzipSync(plain, { level: 1 }) : plain
  response.writeHead(status, {
    'Content-Type': raw ? 'text/plain; charset=utf-8' : 'application/json; charset=utf-8',
    ...(zips && { 'Content-Encoding': 'gzip' }),
    'Cache-Control': 'no-store',
    'Content-Length': String(bytes.length),
    ...headers,
  })
  response.end(response.req.method === 'HEAD' ? undefined : bytes)
}

function match(segments: string[], parts: string[]): Record<string, string> | undefined {
  const params: Record<string, string> = {}
  for (const [i, segment] of segments.entries()) {
    if (!segment.startsWith(':')) {
      if (segment.toLowerCase() !== parts[i].toLowerCase()) return undefined
    } else if (segment === ':id' && !/^-?\d+$/.test(parts[i])) return undefined
    else params[segment.slice(1)] = parts[i]
  }
  return params
}

function decodePath(path: string): string {
  try {
    return decodeURIComponent(path)
  } catch {
    throw new Failure('地址格式错误', 400)
  }
}

/** Repeated keys become lists, `entityExt[state]=6` becomes {entityExt: {state: ['6']}}. */
function parseQuery(search: string): Record<string, QueryValue> {
  const query: Record<string, QueryValue> = Object.create(null)
  for (const [key, value] of new URLSearchParams(search)) {
    const [, outer, inner] = /^(\w+)\[(\w+)\]$/.exec(key) ?? []
    const before = query[outer ?? key]
    if (outer) {
      const group: Record<string, string[]> = before && isGroup(before) ? before : Object.create(null)
      group[inner] = [...(group[inner] ?? []), value]
      query[outer] = group
    } else if (before === undefined || isGroup(before)) query[key] = value
    else query[key] = [before, value].flat()
  }
  return query
}

function isGroup(value: QueryValue): value is Record<string, string[]> {
  return isRecord(value)
}

async function readBody(request: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk)
  return Buffer.concat(chunks)
}

function parseBody(bytes: Buffer, type: string): { body: unknown; files: UploadedFile[] } {
  if (!bytes.length) return { body: undefined, files: [] }
  if (type.startsWith('multipart/form-data')) return parseUpload(bytes, type)
  const content = bytes.toString('utf8')
  if (type.startsWith('application/x-www-form-urlencoded') && !/^[[{]/.test(content)) {
    return { body: Object.fromEntries(new URLSearchParams(content)), files: [] }
  }
  try {
    return { body: JSON.parse(content), files: [] }
  } catch {
    throw new Failure('请求内容不是有效的 JSON', 400)
  }
}

function parseUpload(bytes: Buffer, type: string) {
  const boundary = /boundary="?([^";]+)/.exec(type)?.[1]
  if (!boundary) throw new Failure('上传内容缺少分隔符', 400)
  const body: Row = {}
  const files: UploadedFile[] = []
  const mark = Buffer.from(`--${boundary}`)
  let from = bytes.indexOf(mark)
  while (from >= 0) {
    const next = bytes.indexOf(mark, from + mark.length)
    if (next < 0) break
    const part = bytes.subarray(from + mark.length + 2, next - 2)
    const gap = part.indexOf('\r\n\r\n')
    const head = part.subarray(0, gap).toString('utf8')
    const data = part.subarray(gap + 4)
    const field = / name="([^"]*)"/.exec(head)?.[1] ?? ''
    const name = / filename="([^"]*)"/.exec(head)?.[1]
    if (name === undefined) body[field] = data.toString('utf8')
    else files.push({ field, name, type: /content-type: *(\S+)/i.exec(head)?.[1] ?? '', data })
    from = next
  }
  return { body, files }
}
