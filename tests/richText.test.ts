import type { Browser, Page } from 'playwright-core'
import { build } from 'vite'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { launch } from './browser'

declare const richText: typeof import('../src/components/richText/richText')

let browser: Browser
let page: Page

/** The cleaner leans on the browser's own parser, so it is tried in one. */
beforeAll(async () => {
  const lib = { entry: 'src/components/richText/richText.ts', formats: ['iife' as const], name: 'richText' }
  const [result] = [await build({ configFile: false, logLevel: 'error', build: { write: false, lib } })].flat()
  if (!result || !('output' in result)) throw new Error('no bundle')
  browser = await launch()
  page = await browser.newPage()
  await page.addScriptTag({ content: result.output[0].code })
})
afterAll(() => browser?.close())

test.each([
  ['<p onclick="steal()">a<script>steal()</script></p>', '<p>a</p>'],
  ['<img src="x" onerror="steal()">', '<img>'],
  ['<a href="javascript:steal()">a</a><a href="/#/pages/me">b</a>', '<a>a</a><a>b</a>'],
  ['<a href="https://example.cn/a?b=1">a</a>', '<a href="https://example.cn/a?b=1">a</a>'],
  ['<iframe src="https://example.cn"></iframe><form><input></form><style>*{}</style>', ''],
  ['<svg><a xlink:href="javascript:steal()"><text>a</text></a></svg>', ''],
  ['<p style="position:fixed;inset:0;text-align:center">a</p>', '<p style="text-align: center;">a</p>'],
  ['<p style="background:url(https://example.cn/seen)">a</p>', '<p>a</p>'],
  ['<img src="/api/admin/sys-file/1" alt="现场">', undefined],
  ['<table><tbody><tr><td colspan="2">a</td></tr></tbody></table>', undefined],
])('%s', async (given, clean = given) => {
  expect(await page.evaluate((html) => richText.cleanMarkup(html), given)).toBe(clean)
})
