/*
 * Answers requests for the files of one folder from memory. The function that createStatic returns
 * looks a path up in the cache, and on first use load reads, hashes and compresses the file into
 * an Asset. That Asset is kept while the process runs, so a later change on disk is not noticed.
 * The answer takes the body that suits the client, or shrinks to a 304 when the client's tag
 * matches. Without a file the result is false and the response is untouched, so the caller can
 * still answer.
 */
import { createHash } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { extname, join, normalize, sep } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, gzip } from 'node:zlib'

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.mp3': 'audio/mpeg',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.txt': 'text/plain; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
}
const compressed = /\.(css|html|js|json|svg|ttf|txt|webmanifest|map)$/
const compress = { br: promisify(brotliCompress), gzip: promisify(gzip) }

interface Asset {
  type: string
  tag: string
  plain: Buffer
  br?: Buffer
  gzip?: Buffer
}

/** Serves the built app out of memory; true when the address is one of its files. */
export function createStatic(folder: string) {
  // Holds promises, not results, so requests that arrive during the first read share it.
  const cache = new Map<string, Promise<Asset | undefined>>()

  async function load(path: string): Promise<Asset | undefined> {
    const file = normalize(join(folder, path))
    // The separator matters: for a folder "dist", a path leading to "../dist-old/a.js" would pass
    // a test for "dist" alone.
    if (!file.startsWith(normalize(folder + sep))) return undefined
    const plain = await readFile(file).catch(() => undefined)
    if (!plain) return undefined
    const tag = `"${createHash('sha1').update(plain).digest('base64url').slice(0, 16)}"`
    const asset: Asset = { type: types[extname(file)] ?? 'application/octet-stream', tag, plain }
    if (compressed.test(file)) [asset.br, asset.gzip] = await Promise.all([compress.br(plain), compress.gzip(plain)])
    return asset
  }

  return async (request: IncomingMessage, response: ServerResponse, pathname: string): Promise<boolean> => {
    const path = pathname === '/' ? '/index.html' : pathname
    let loading = cache.get(path)
    if (!loading) cache.set(path, (loading = load(path)))
    const asset = await loading
    if (!asset) {
      // A miss is forgotten, so unknown addresses do not pile up and a file added later is found.
      cache.delete(path)
      return false
    }
    const accepted = String(request.headers['accept-encoding'] ?? '')
    const encoding =
      asset.br && /\bbr\b/.test(accepted) ? 'br' : asset.gzip && /\bgzip\b/.test(accepted) ? 'gzip' : 'plain'
    const body = asset[encoding] ?? asset.plain
    const headers = {
      'Content-Type': asset.type,
      // The build puts a hash into the names below "/assets", so they never change.
      'Cache-Control': path.startsWith('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
      ETag: asset.tag,
      Vary: 'Accept-Encoding',
      ...(encoding !== 'plain' && { 'Content-Encoding': encoding }),
    }
    if (request.headers['if-none-match'] === asset.tag) response.writeHead(304, headers).end()
    else {
      // HEAD gets the length of the body that GET would send.
      response.writeHead(200, { ...headers, 'Content-Length': body.length })
      response.end(request.method === 'HEAD' ? undefined : body)
    }
    return true
  }
}
