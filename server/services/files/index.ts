/*
 * Takes uploads, hands out file records and sends the bytes back, either raw or inside a preview
 * page. A file lives in two places under one id: its record in the table and its bytes in a map in
 * memory. Samples and uploads both pass through the same function, which fills the map and returns
 * the record for the table. Reading needs both halves, and a file that lacks one counts as
 * missing.
 */
import type { Context } from '../../core/context'
import { sampleFiles } from './data'
import { Answer, apiResult, Failure, list, text, type Call, type Handler, type Row } from '../../core/http'
import { previewPage } from './preview'
import { day, idOf, now } from '../../core/store'

const base = '/admin/sys-file'
/** The largest upload, in bytes. */
const limit = 100 * 1024 * 1024

/**
 * Also decides what a browser may show in place: an extension that is not listed, such as html, is
 * sent as a plain download.
 */
export const contentTypes: Record<string, string> = {
  avif: 'image/avif',
  bmp: 'image/bmp',
  csv: 'text/csv; charset=utf-8',
  gif: 'image/gif',
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  mov: 'video/quicktime',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
  pdf: 'application/pdf',
  png: 'image/png',
  svg: 'image/svg+xml',
  txt: 'text/plain; charset=utf-8',
  wav: 'audio/wav',
  webm: 'video/webm',
  webp: 'image/webp',
}

/**
 * "Plan.PDF" gives "pdf"; a name without a dot and a word at its end gives an empty string.
 */
const extensionOf = (name: string) => /\.(\w+)$/.exec(name)?.[1].toLowerCase() ?? ''

/** Stored files: the records that documents name by id, and their bytes under "/preview/files". */
export function installFiles({ route, table, seed, mount, nextId }: Context): void {
  const contents = new Map<string, Buffer>()

  function store(id: string, name: string, data: Buffer, author = ''): Row {
    const extension = extensionOf(name)
    // The extension brings its own dot, so a file without one gets an address that ends in the id.
    const url = `/preview/files/${day().replaceAll('-', '')}/${id}${extension && `.${extension}`}`
    contents.set(id, data)
    return {
      id,
      url,
      original: name,
      fileName: url.split('/').at(-1),
      fastUrl: url,
      type: extension,
      fileSize: data.length,
      createUser: author,
      createTime: now(),
    }
  }
  // Making the records also puts the samples' bytes into the map, as a side effect of store.
  seed(base, () => sampleFiles().map(({ name, data }) => store(idOf(`file ${name}`), name, data, '林远航')))

  // The form field must be called "file" and carry a name. A file of exactly 104857600 bytes still
  // passes.
  const upload = ({ files, user }: Call) => {
    const file = files.find(({ field }) => field === 'file')
    if (!file?.name) throw new Failure('请选择要上传的文件')
    if (file.data.length > limit) throw new Failure('文件大小不能超过100MB')
    return table(base).add(store(nextId(), file.name, file.data, user?.name))
  }
  route(`POST ${base}/upload`, upload)
  route(`POST ${base}/subsectionUpload`, upload)
  // Unknown ids are left out, so the answer can be shorter than the request; the order of the ids
  // is kept.
  route(`POST ${base}/getByIds`, ({ body }) => list(body).flatMap((id) => table(base).get(id) ?? []))
  route(`POST ${base}/preUpload`, () => true)
  route(`POST ${base}/saveFileLog`, () => true)

  // Pictures and downloads carry no token: a file is open to whoever knows its address.
  const send: Handler = ({ params, query }) => {
    // The day in the address is not looked at: "42.pdf" leads to id "42" under whatever day.
    const [id] = params.name.split('.')
    const stored = table(base).get(id)
    const data = contents.get(id)
    if (!stored || !data) throw new Failure('文件不存在或已被删除', 404)
    const type = contentTypes[text(stored.type)]
    // A listed type opens in the browser unless the query asks to save. The name is
    // percent-encoded because headers cannot carry Chinese characters as they are.
    return new Answer(data, {
      'Content-Type': type ?? 'application/octet-stream',
      'Content-Disposition': `${type && !query.save ? 'inline' : 'attachment'}; filename*=UTF-8''${encodeURIComponent(text(stored.original))}`,
      'Cache-Control': 'private, max-age=86400',
      'X-Content-Type-Options': 'nosniff',
      // An uploaded drawing may hold scripts; they must not run in the name of the app.
      ...(stored.type === 'svg' && {
        'Content-Security-Policy': "default-src 'none'; style-src 'unsafe-inline'; sandbox",
      }),
    })
  }
  route('GET /preview/files/:day/:name', send, { open: true })

  const preview = mount({ base: '/preview', ...apiResult })
  preview('GET /files/:day/:name', send)
  preview('GET /onlinePreview', ({ query }) => {
    // A preview service fetches the file, and so needs its whole address
    const address = Buffer.from(text(query.url), 'base64').toString('utf8')
    const id = /^https?:\/\/[^/]+\/preview\/files\/\d+\/(\d+)/.exec(address)?.[1] ?? ''
    const page = previewPage({ file: table(base).get(id), data: contents.get(id), watermark: text(query.watermarkTxt) })
    // The page needs inline styles for its own style sheet and "data:" pictures for the watermark.
    return new Answer(page, {
      'Content-Type': 'text/html; charset=utf-8',
      'Content-Security-Policy': "default-src 'self'; style-src 'unsafe-inline'; img-src 'self' data:",
    })
  })
}
