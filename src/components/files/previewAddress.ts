import { Config } from '@/config'
import { wholeAddress } from '@/platform/address'

const base64 = (text: string): string => btoa(String.fromCharCode(...new TextEncoder().encode(text)))

/** Where the preview service shows a stored file, which it fetches itself, with the words that it draws over it. */
export function previewAddress({ url, name }: { url: string; name: string }, watermark: string): string {
  const file = base64(wholeAddress(`${Config.fileViewUrl}${url}?fullfilename=/${name}`))
  const query = new URLSearchParams({ url: file, genxin: 'ok', watermarkTxt: watermark })
  return `${Config.fileViewUrl}/preview/onlinePreview?${query}`
}
