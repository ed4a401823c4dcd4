/*
 * Checks how a file's kind, picture address and preview address follow from its url and name.
 */
import { expect, it } from 'vitest'
import { kindNameOf, pictureOf } from './attachment'
import { endingOf, kindOf } from '@/util/fileKind'
import { previewAddress } from './previewAddress'

it.each([
  ['/file/2025/11/a.PDF', 'pdf', 'pdf'],
  ['验收.记录.Docx', 'doc', 'docx'],
  ['现场 01.JPeG', 'picture', 'jpeg'],
  ['/v1.2/readme', 'unknown', ''],
  ['', 'unknown', ''],
  ['model.rvt', 'unknown', 'rvt'],
])('tells the kind of "%s"', (name, kind, ending) => {
  expect([kindOf(name), endingOf(name)]).toEqual([kind, ending])
})

it('shows as pictures only what a browser can draw, whichever name tells it', () => {
  const file = (url: string, name: string) => ({ id: '1', url, name })
  // This url has no ending, so the name decides.
  expect(kindNameOf(file('/f/123', '合同.pdf'))).toBe('合同.pdf')
  expect(pictureOf(file('/f/123', '现场.png'))).toBe('/api/f/123')
  expect(pictureOf(file('/f/scan.tiff', '扫描'))).toBe('')
})

it('hands the file name whole to the preview service', () => {
  const address = previewAddress({ url: '/f/1.pdf', name: '验收 记录+1&2.pdf' }, '锦华建设 & 子公司')
  const query = new URL(address, 'http://localhost').searchParams
  // `atob` yields one character per byte, so the bytes are collected first and then decoded as
  // UTF-8 to restore the Chinese name.
  const bytes = Uint8Array.from(atob(query.get('url')!), (char) => char.charCodeAt(0))
  // The `+` and `&` in the name must come through both the base64 step and the outer query
  // unchanged.
  expect(new TextDecoder().decode(bytes)).toBe(`${location.origin}/f/1.pdf?fullfilename=/验收 记录+1&2.pdf`)
  expect([query.get('genxin'), query.get('watermarkTxt')]).toEqual(['ok', '锦华建设 & 子公司'])
})
