/*
 * Turns a file record and its bytes into a complete HTML page. The extension picks the form: media
 * are linked by address and loaded by the browser, text is written into the page itself, and the
 * rest becomes a card with a download link. Names, addresses and file text go through one escaping
 * function before they enter the markup. A watermark, if given, lies over the page as a repeated
 * picture.
 */
import { text, type Row } from '../../core/http'

/**
 * Either of the first two may be undefined; the page then says that the file is gone.
 */
interface Preview {
  file: Row | undefined
  data: Buffer | undefined
  watermark: string
}

/**
 * The watermark covers the whole window, so it ignores the pointer; otherwise it would swallow
 * clicks on players and the download link. The 24px taken off a picture's height are the two
 * paddings of main.
 */
const style = `
  * { box-sizing: border-box }
  html, body { height: 100%; margin: 0 }
  body { background: #f2f3f7; color: #1b2236; font: 15px/1.7 system-ui, -apple-system, 'PingFang SC', 'Noto Sans SC', sans-serif }
  main { min-height: 100%; display: grid; place-items: center; padding: 12px }
  img, video { display: block; max-width: 100%; max-height: calc(100vh - 24px); border-radius: 8px; background: #fff }
  pre { width: 100%; max-width: 760px; align-self: start; margin: 0; padding: 20px; border-radius: 12px; background: #fff; white-space: pre-wrap; overflow-wrap: anywhere; font: inherit }
  article { width: min(100%, 360px); padding: 32px 24px; border-radius: 16px; background: #fff; text-align: center }
  article b { display: block; overflow-wrap: anywhere }
  article small { color: #6b7286 }
  article span { display: grid; place-items: center; width: 64px; height: 76px; margin: 0 auto 16px; border-radius: 10px; background: #505ed0; color: #fff; font-weight: 600 }
  article a { display: block; margin-top: 20px; padding: 10px; border-radius: 10px; background: #505ed0; color: #fff; text-decoration: none }
  i { position: fixed; inset: 0; pointer-events: none; background-repeat: repeat }
`

/** One stored file as a page: pictures, films, sound and text are shown, anything else as a card. */
export function previewPage({ file, data, watermark }: Preview): string {
  const name = text(file?.original)
  return `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escape(name || '文件预览')}</title>
<style>${style}</style>
<main>${file && data ? content(file, data) : '<article><b>文件不存在或已被删除</b></article>'}</main>
${watermark && `<i style="background-image:url('${watermarkPicture(watermark)}')"></i>`}
</html>`
}

function content(file: Row, data: Buffer): string {
  const url = escape(text(file.url))
  const name = escape(text(file.original))
  // The patterns below are in lower case and rely on the extension having been lowered when the
  // file was stored.
  const type = text(file.type)
  if (/^(avif|bmp|gif|jpe?g|png|svg|webp)$/.test(type)) return `<img src="${url}" alt="${name}">`
  if (/^(mov|mp4|webm)$/.test(type)) return `<video src="${url}" controls playsinline></video>`
  if (/^(mp3|wav)$/.test(type)) return `<article><b>${name}</b><audio src="${url}" controls></audio></article>`
  // Escaping makes markup inside the file appear as written.
  if (/^(csv|json|log|md|txt|xml)$/.test(type)) return `<pre>${escape(data.toString('utf8'))}</pre>`
  // Kilobytes are rounded up, so one byte shows as 1 KB; 1572864 bytes show as 1.5 MB.
  const size =
    data.length < 1024 * 1024 ? `${Math.ceil(data.length / 1024)} KB` : `${(data.length / 1048576).toFixed(1)} MB`
  // The save parameter makes the file route answer with an attachment, even for a type it would
  // show.
  return `<article><span>${escape(type.toUpperCase() || '文件')}</span><b>${name}</b><small>${size}</small>
<a href="${url}?save=true">下载后查看</a></article>`
}

/**
 * The words are escaped for the SVG, then base64 keeps its quotes from ending the url() or the
 * style attribute around it.
 */
function watermarkPicture(words: string): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="280" height="180"><text x="20" y="120" font-size="14" fill="#1b2236" fill-opacity=".09" transform="rotate(-22 20 120)">${escape(words)}</text></svg>`
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`
}

/**
 * One pass replaces each sign by its number, "<" by "&#60;", so the ampersands it adds are not
 * escaped again. Both kinds of quotes are covered because values also stand in attributes, and
 * numeric references work in HTML and SVG alike.
 */
function escape(content: string): string {
  return content.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`)
}
