/*
 * Feeds markup to `cleanMarkup` inside a real browser and compares the result as an exact string.
 * Before the tests, the module is bundled in memory, a blank page is opened under a made-up origin
 * and the bundle is loaded there as a global. Every case shares that one page, which works because
 * each call only passes a string in and gets one back.
 */
import type { Browser, Page } from 'playwright-core'
import { build } from 'vite'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { launch } from './browser'

/**
 * Declares the global that the bundle creates in the page. Only its type is imported here, so the
 * module itself never runs in Node.
 */
declare const richText: typeof import('../src/components/richText/richText')

let browser: Browser
let page: Page

/** The cleaner leans on the browser's own parser, so it is tried in one. */
beforeAll(async () => {
  // The `iife` format assigns the exports to a global called `richText`, which a plain script tag
  // can provide.
  const lib = { entry: 'src/components/richText/richText.ts', formats: ['iife' as const], name: 'richText' }
  // `build` can give one result or an array of them. Wrapping and flattening turns both into a
  // list, whose first entry is taken.
  const [result] = [await build({ configFile: false, logLevel: 'error', build: { write: false, lib } })].flat()
  // The type also allows a watcher, which has no `output`, so this check narrows it as well as
  // catching an empty result.
  if (!result || !('output' in result)) throw new Error('no bundle')
  browser = await launch()
  page = await browser.newPage()
  // Answers the request locally with an empty body, so no network is needed. The origin matters:
  // links are resolved against it, and a differently written one with capital letters or port 443
  // still counts as the app itself.
  await page.route('https://app.example.cn/', (call) => call.fulfill({ body: '' }))
  await page.goto('https://app.example.cn/')
  await page.addScriptTag({ content: result.output[0].code })
})
// `browser` is unset if the bundling failed before the launch, and the optional call keeps that
// first error from being followed by another.
afterAll(() => browser?.close())

// A pair gives the input and what must remain of it. Where the second value is `undefined`, the
// default parameter puts the input in its place, so the markup has to come back unchanged,
// character by character.
test.each([
  ['<p onclick="steal()">a<script>steal()</script></p>', '<p>a</p>'],
  ['<img src="x" onerror="steal()">', '<img src="x">'],
  ['<a href="javascript:steal()">a</a><a href="/#/pages/me">b</a>', '<a>a</a><a>b</a>'],
  ['<a href="https://example.cn/a?b=1">a</a>', '<a href="https://example.cn/a?b=1">a</a>'],
  ['<iframe src="https://example.cn"></iframe><form><input></form><style>*{}</style>', ''],
  ['<svg><a xlink:href="javascript:steal()"><text>a</text></a></svg>', ''],
  ['<p style="position:fixed;inset:0;text-align:center">a</p>', '<p style="text-align: center;">a</p>'],
  ['<p style="background:url(https://example.cn/seen)">a</p>', '<p>a</p>'],
  ['<a href=" java&#9;script:steal()">a</a><a href="data:text/html,a">b</a>', '<a>a</a><a>b</a>'],
  [`<p style='font-family:"a\\";position:fixed";margin-left:0 var(--a,[;inset:0])'>a</p>`, '<p>a</p>'],
  ['<a href="/#pages/me">a</a><a href="a.pdf#page=2">b</a>', '<a>a</a><a href="a.pdf#page=2">b</a>'],
  ['<a href="#/pages/me">a</a><a href="index.html#&#10;/pages/me">b</a>', '<a>a</a><a>b</a>'],
  [
    '<a href="https://app.example.cn/#/pages/me">a</a><a href="//APP.example.cn:443/x?y#%2F/me">b</a>',
    '<a>a</a><a>b</a>',
  ],
  ['<img src="data:image/svg+xml;base64,AA"><img src="file:///etc/hosts">', '<img><img>'],
  [
    '<video src="javascript:steal()" poster="javascript:steal()" autoplay onplay="steal()"><source onerror="steal()"></video>',
    '<video controls=""><source></video>',
  ],
  [
    '<p class="mask" style="font-size:100vh;margin:-99px">a<font style="font-size:999px">b</font></p>',
    '<p>a<font>b</font></p>',
  ],
  [
    '<table border="1" style="border: 99px solid red; width: 99999px; line-height: 0"><tbody></tbody></table>',
    '<table border="1"><tbody></tbody></table>',
  ],
  ['<p style="width: 90px; line-height: 1.5;">a</p>', '<p style="line-height: 1.5;">a</p>'],
  ['<img src="a.png" style="width: 50%; height: 99999px;">', '<img src="a.png" style="width: 50%;">'],
  ['<img src="//files.example.cn/a.png"><img src="upload/a.png">', undefined],
  ['<a href="/files/a.pdf">a</a><a href="mailto:a@example.cn">b</a><a href="https://example.cn/#/a">c</a>', undefined],
  ['<font color="#ff0000" size="5">a</font><span style="font-size: 10.5pt;">b</span>', undefined],
  ['<video poster="/a.jpg" controls=""><source src="/a.mp4" type="video/mp4"></video>', undefined],
  ['<img src="/api/admin/sys-file/1" alt="现场">', undefined],
  ['<table><tbody><tr><td colspan="2">a</td></tr></tbody></table>', undefined],
])('%s', async (given, clean = given) => {
  // The markup goes in as an argument, since the function runs in the page and cannot see
  // variables of the test.
  expect(await page.evaluate((html) => richText.cleanMarkup(html), given)).toBe(clean)
})
