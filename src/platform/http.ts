export interface HttpRequest {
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
  const json = data !== undefined && typeof data !== 'string'
  if (json && !sent.has('Content-Type')) sent.set('Content-Type', 'application/json')
  const answer = await fetch(url, {
    method: method.toUpperCase(),
    headers: sent,
    body: data === undefined ? undefined : typeof data === 'string' ? data : JSON.stringify(data),
    signal: AbortSignal.timeout(PATIENCE),
  })
  return {
    statusCode: answer.status,
    data: readBody(await answer.text()) as T,
    header: Object.fromEntries(answer.headers),
  }
}

export interface Upload {
  url: string
  file: Blob
  name: string
  headers?: Record<string, string>
  fields?: Record<string, string>
  onProgress?: (percent: number) => void
}

export interface Transfer<T> {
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
    request.open('POST', url)
    for (const [key, value] of Object.entries(headers)) request.setRequestHeader(key, value)
    request.upload.addEventListener('progress', (event) => {
      if (event.lengthComputable) onProgress?.(Math.round((event.loaded / event.total) * 100))
    })
    request.addEventListener('load', () =>
      resolve({ statusCode: request.status, data: readBody(request.responseText) as T, header: {} }),
    )
    request.addEventListener('error', () => reject(new Error('网络异常，请稍后重试')))
    request.addEventListener('abort', () => reject(new DOMException('已取消', 'AbortError')))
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
  const answer = await fetch(url, { headers })
  if (answer.status !== 200) throw new Error(`download: ${answer.status}`)
  const total = Number(answer.headers.get('Content-Length'))
  if (!onProgress || !total || !answer.body) return answer.blob()
  const reader = answer.body.getReader()
  const pieces: Uint8Array<ArrayBuffer>[] = []
  let received = 0
  for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
    pieces.push(piece.value)
    received += piece.value.length
    onProgress(Math.min(100, Math.round((received / total) * 100)))
  }
  return new Blob(pieces, { type: answer.headers.get('Content-Type') ?? '' })
}

/** Hands bytes to the user as a file. */
export function saveFile(file: Blob, name: string): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
