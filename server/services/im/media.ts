/*
 * Stores uploaded files in memory under their keys and serves them again, beginning with the
 * samples read from disk at installation. Uploads live as long as the process. mediaAddress turns
 * a key into the path that the GET route resolves back to it.
 */
import { randomUUID } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { Answer, Failure, record, text, type Routes } from '../../core/http'

const types: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  mp3: 'audio/mpeg',
  wav: 'audio/wav',
  webm: 'video/webm',
  mp4: 'video/mp4',
  pdf: 'application/pdf',
}

const samples = join(import.meta.dirname, 'samples')

/** Pictures, voices, videos and files of the chat: uploaded as a form under a key that the client has chosen. */
export function installMedia(route: Routes): void {
  const files = new Map<string, { data: Buffer; type: string }>()
  for (const name of readdirSync(samples)) keep(`sample/${name}`, readFileSync(join(samples, name)))

  function keep(key: string, data: Buffer, type = ''): void {
    const extension = key.split('.').at(-1)?.toLowerCase() ?? ''
    // The extension decides first, in any case of letters. Otherwise the declared type counts only
    // for audio, video and images other than SVG; the rest becomes application/octet-stream, which
    // browsers do not show as a page.
    files.set(key, {
      data,
      type: types[extension] ?? (/^(image\/(?!svg)|audio\/|video\/)/.test(type) ? type : 'application/octet-stream'),
    })
  }

  // The answer may be cached for a year as immutable, because an upload cannot replace the file
  // under an existing key.
  function answer(key: string): Answer {
    const file = files.get(key)
    if (!file) throw new Failure('文件不存在或已过期', 404)
    return new Answer(file.data, {
      'Content-Type': file.type,
      'Access-Control-Allow-Origin': '*',
      'Cache-Control': 'public, max-age=31536000, immutable',
      'X-Content-Type-Options': 'nosniff',
    })
  }

  route(
    'POST /media',
    ({ body, files: [file] }) => {
      if (!file) throw new Failure('没有收到文件', 400)
      const key = text(record(body).key) || `${randomUUID()}/${file.name}`
      if (files.has(key)) throw new Failure('文件已存在', 409)
      keep(key, file.data, file.type)
      return mediaAddress(key)
    },
    { open: true },
  )
  route('GET /media/:folder/:name', ({ params }) => answer(`${params.folder}/${params.name}`), { open: true })
  // Browsers play what phones and browsers record: the voice goes out as it came.
  route('GET /amr2mp3', ({ query }) => answer(decodeURIComponent(text(query.path).replace(/^.*\/im\/media\//, ''))), {
    open: true,
  })
}

/**
 * The parts are encoded one by one so that the slash between them remains: sample/a b.png ends in
 * sample/a%20b.png.
 */
const mediaAddress = (key: string): string => `/im/media/${key.split('/').map(encodeURIComponent).join('/')}`

/**
 * Reads the disk at each call and so works before installMedia has run; a missing file throws.
 */
export function sample(name: string): { url: string; data: Buffer } {
  return { url: mediaAddress(`sample/${name}`), data: readFileSync(join(samples, name)) }
}
