/**
 * Sends requests and moves files, each under a watch that gives up after 60 seconds without a sign
 * of movement. `http` never reports movement, so there the span covers the whole exchange, body
 * included; `upload` and `download` start it anew as bytes move. An error status still resolves in
 * `http` and `upload`, while `download` throws for it.
 */
interface HttpRequest {
  url: string
  method: string
  headers?: Record<string, string>
  /** a text goes as it is, anything else as JSON */
  data?: unknown
}

export interface HttpAnswer<T = unknown> {
  statusCode: number
  data: T
  header: Record<string, string>
}

/**
 * What is not JSON, an empty body included, comes back as the text it was.
 */
const readBody = (text: string): unknown => {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** After this long without an answer none is expected any more. */
const PATIENCE = 60_000

/** Answers whatever the status; rejects only when no answer came. */
export async function http<T = unknown>({ url, method, headers = {}, data }: HttpRequest): Promise<HttpAnswer<T>> {
  const sent = new Headers(headers)
  // null counts as JSON too and is sent as "null"; only undefined sends no body.
  const json = data !== undefined && typeof data !== 'string'
  if (json && !sent.has('Content-Type')) sent.set('Content-Type', 'application/json')
  const life = new AbortController()
  const line = watchLine(() => life.abort())
  try {
    const answer = await fetch(url, {
      method: method.toUpperCase(),
      headers: sent,
      body: data === undefined ? undefined : typeof data === 'string' ? data : JSON.stringify(data),
      signal: life.signal,
    })
    return {
      statusCode: answer.status,
      data: readBody(await answer.text()) as T,
      header: Object.fromEntries(answer.headers),
    }
  } finally {
    line.end()
  }
}

/** A large file may take its time, but on a dead line nothing moves any more: then it gives up. */
function watchLine(giveUp: () => void) {
  let timer = setTimeout(giveUp, PATIENCE)
  return {
    moved(): void {
      clearTimeout(timer)
      timer = setTimeout(giveUp, PATIENCE)
    },
    end: () => clearTimeout(timer),
  }
}

interface Upload {
  url: string
  file: Blob
  name: string
  headers?: Record<string, string>
  fields?: Record<string, string>
  onProgress?: (percent: number) => void
}

interface Transfer<T> {
  done: Promise<HttpAnswer<T>>
  abort(): void
}

/** One file as part "file" of a multipart request, with progress. */
export function upload<T = unknown>({ url, file, name, headers = {}, fields = {}, onProgress }: Upload): Transfer<T> {
  const request = new XMLHttpRequest()
  const done = new Promise<HttpAnswer<T>>((resolve, reject) => {
    const form = new FormData()
    for (const [key, value] of Object.entries(fields)) form.append(key, value)
    form.append('file', file, name)
    const line = watchLine(() => {
      // Rejects before it aborts: the abort event would otherwise settle the promise first, and a
      // dead line would look like a cancelled upload.
      reject(new Error('网络异常，请稍后重试'))
      request.abort()
    })
    request.open('POST', url)
    for (const [key, value] of Object.entries(headers)) request.setRequestHeader(key, value)
    request.upload.addEventListener('progress', (event) => {
      line.moved()
      if (event.lengthComputable) onProgress?.(Math.round((event.loaded / event.total) * 100))
    })
    request.addEventListener('load', () =>
      resolve({ statusCode: request.status, data: readBody(request.responseText) as T, header: {} }),
    )
    request.addEventListener('error', () => reject(new Error('网络异常，请稍后重试')))
    request.addEventListener('abort', () => reject(new DOMException('已取消', 'AbortError')))
    // Follows load, error and abort alike, so the watch ends whichever way the request does.
    request.addEventListener('loadend', line.end)
    request.send(form)
  })
  return { done, abort: () => request.abort() }
}

/** The bytes of a file; any status but 200 is a failure. */
export async function download(
  url: string,
  headers: Record<string, string> = {},
  onProgress?: (percent: number) => void,
): Promise<Blob> {
  const life = new AbortController()
  const line = watchLine(() => life.abort())
  try {
    const answer = await fetch(url, { headers, signal: life.signal })
    if (answer.status !== 200) throw new Error(`download: ${answer.status}`)
    // Without this header the total is 0, and no progress is told.
    const total = Number(answer.headers.get('Content-Length'))
    let received = 0
    const counted = answer.body?.pipeThrough(
      new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
        transform(piece, out) {
          line.moved()
          received += piece.length
          // The length may count compressed bytes while the pieces arrive unpacked: 1500 received
          // of 1000 would be 150, so it stops at 100.
          if (total) onProgress?.(Math.min(100, Math.round((received / total) * 100)))
          out.enqueue(piece)
        },
      }),
    )
    // Reading the blob is what draws the pieces through the counter; the headers give the blob its
    // type.
    return await new Response(counted, { headers: answer.headers }).blob()
  } finally {
    line.end()
  }
}
