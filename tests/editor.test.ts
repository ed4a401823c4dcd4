/*
 * Checks the rich-text editor in a browser, first by writing as a user would and then by sending
 * stored markup through it. The first tests type, format and insert pictures, and several compare
 * what the read-only view shows afterwards. The later ones put markup into a notice while it
 * loads, type one character and look at what the save request carries. That way they show what a
 * mere edit does to markup that the editor did not write itself.
 */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { stylesOf, TAGS } from '../src/components/richText/allowed'
import { top, useApp } from './app'
import { swipe } from './finger'

const app = useApp()
const picture = { name: '现场.png', mimeType: 'image/png', buffer: readFileSync('public/static/task.png') }

async function writing() {
  const page = await app.signedIn()
  await app.open(page, '/components/gallery/index')
  const text = top(page).getByRole('textbox', { name: '公告内容' })
  await text.click()
  const tool = (name: string) => top(page).getByRole('toolbar').getByRole('button', { name })
  return { page, text, tool }
}
/**
 * Switches the form to read-only and reads the value as it is shown there, not the editor's own
 * markup. It comes last in a test, since the form is no longer being edited after that.
 */
async function handedOver(page: Page): Promise<string> {
  await top(page).getByRole('button', { name: '只读' }).click()
  return top(page).locator('.fact .rich-text').innerHTML()
}

test('formats follow the cursor, and one alignment ends the other', async () => {
  const { page, tool } = await writing()
  // Goes in as one piece without key presses. The `1. ` has to stay plain text and not turn the
  // paragraph into a list.
  await page.keyboard.insertText('1. 五层')
  await tool('加粗').tap()
  await page.keyboard.insertText('封顶')
  await tool('居中').tap()
  await tool('居右').tap()
  const lit = () => Promise.all(['加粗', '居中', '居右'].map((name) => tool(name).getAttribute('aria-pressed')))
  await expect.poll(lit).toEqual(['true', 'false', 'true'])
  expect(await handedOver(page)).toBe('<p style="text-align: right;">1. 五层<strong>封顶</strong></p>')
})

test('a picture lands at the cursor, behind words of an input method', async () => {
  const { page, text, tool } = await writing()
  // At a human pace: the editor learns of a moved cursor a moment later
  await page.keyboard.type('之后', { delay: 100 })
  await page.keyboard.press('Home', { delay: 100 })
  // Playwright's keyboard cannot compose, so the composition goes through the browser's own
  // protocol: nine letters with the caret behind them, which the chosen word then replaces.
  const input = await page.context().newCDPSession(page)
  await input.send('Input.imeSetComposition', { text: 'xianchang', selectionStart: 9, selectionEnd: 9 })
  await input.send('Input.insertText', { text: '现场' })
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), tool('插入图片').tap()])
  // The text loses focus before the file is chosen, and the picture still has to land between `现场`
  // and `之后`, where the cursor was.
  await text.blur()
  await chooser.setFiles(picture)
  await page.getByText('上传成功').waitFor()
  expect(await handedOver(page)).toMatch(/^<p>现场<img src="\/preview\/files\/[^"]+" alt="图片" width="160">之后<\/p>$/)
})

test('whoever taps a picture, or changes its size by finger, keeps it and writes on', async () => {
  const { page, text, tool } = await writing()
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), tool('插入图片').tap()])
  await chooser.setFiles(picture)
  await page.getByText('上传成功').waitFor()

  const stored = text.getByAltText('图片')
  // Which leaves the cursor there
  await top(page).locator('h2').first().tap()
  await stored.tap()
  await page.keyboard.type('塔吊', { delay: 100 })
  const { x, y, width, height } = (await stored.boundingBox())!
  // Grips the picture 8 pixels inside its lower right corner. A pull of 40 takes the width from
  // 160 to 120.
  await swipe(page, { from: { x: x + width - 8, y: y + height - 8 }, x: -40, y: -40 })
  await page.keyboard.press('Control+End', { delay: 100 })
  // Two blanks in a row: one has to be saved as a no-break space, or HTML would show them as one.
  await page.keyboard.type('  已验收')
  expect(await handedOver(page)).toMatch(/^<p><img [^>]+ width="120" height="120">塔吊&nbsp; 已验收<\/p>$/)
})

test('a failed upload is told, and blanks alone are no text', async () => {
  const { page, tool } = await writing()
  await page.keyboard.type(' \n ')
  await page.route('**/sys-file/upload', (route) => route.abort())
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), tool('插入图片').tap()])
  await chooser.setFiles(picture)
  await page.getByText('图片上传失败').waitFor()
  expect(await handedOver(page)).toBe('')
})

test('a picture that arrives late says nothing to whoever has left the text', async () => {
  const { page, tool } = await writing()
  // Slow enough that the page can be left while the upload is still running.
  app.backend.fault({ match: 'POST /admin/sys-file/upload', delay: 700 })
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), tool('插入图片').tap()])
  const arrives = page.waitForResponse('**/sys-file/upload')
  await chooser.setFiles(picture)
  await page.getByText('正在上传...').waitFor()
  await page.goBack()
  await arrives
  // Gives a late message time to appear. The text searched for is part of the progress, the
  // success and the failure message alike.
  await page.waitForTimeout(300)
  expect(await page.getByText('上传').count()).toBe(0)
})

test('the tools come into sight under a text at the foot of the page', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/hr/hrReportDaily/form')
  const text = top(page).getByRole('textbox', { name: '计划说明' })
  await text.evaluate((sheet) => sheet.scrollIntoView({ block: 'end' }))
  await text.tap()
  // How many pixels the tools reach below the main area: with tools at 690, 44 high, and an area
  // from 0 to 720, it is 14. Zero or less means that their foot is in sight.
  const hidden = async () => {
    const [tools, ground] = await Promise.all(
      (['toolbar', 'main'] as const).map((role) => top(page).getByRole(role).boundingBox()),
    )
    return tools!.y + tools!.height - ground!.y - ground!.height
  }
  await expect.poll(hidden).toBeLessThanOrEqual(0)
  await page.keyboard.type('\n'.repeat(6))
  await expect.poll(hidden).toBeLessThanOrEqual(0)
})

/** What becomes of stored pieces of markup when something is typed behind the last one and the notice is saved. */
async function afterKeystroke(pieces: string[]): Promise<string[]> {
  // Marks the borders between the pieces, so no piece may contain it. The editor has to give it
  // back unchanged for the split to line up.
  const between = '<p>§</p>'
  const page = await app.signedIn()
  await page.route(/OaElectronicBulletin\/\d+/, async (route) => {
    const json = await (await route.fetch()).json()
    json.data.content = pieces.join(between)
    await route.fulfill({ json })
  })
  await app.open(page, '/views/oa/oaelectronicbulletin/index')
  await top(page).getByText('编辑中').first().click()
  await top(page).getByRole('tab', { name: '公告内容' }).click()
  await top(page).getByRole('textbox', { name: '公告内容' }).focus()
  // The cursor goes to the very end, so the `!` changes the last piece and no other.
  await page.keyboard.press('Control+End', { delay: 100 })
  await page.keyboard.type('!')
  await top(page).getByRole('tab', { name: '基本信息' }).click()
  const [saved] = await Promise.all([
    page.waitForRequest((request) => request.method() === 'PUT'),
    top(page).getByRole('button', { name: '保存' }).click(),
  ])
  return saved.postDataJSON().content.split(between)
}

test('every tag that the cleaner allows survives an edit, with all its attributes and styles', async () => {
  // Needs an entry for each style that `stylesOf` names, else the piece would carry `undefined`.
  // The same holds for `values` and the attributes.
  const looks: Record<string, string> = {
    'text-align': 'center',
    'text-indent': '2em',
    'margin-left': '20px',
    'padding-left': '10px',
    'text-decoration': 'overline',
    'font-family': 'serif',
    'font-size': '18px',
    'line-height': '1.5',
    'font-weight': '300',
    'font-style': 'oblique',
    'background-color': 'yellow',
    color: 'red',
    width: '90px',
    height: '60px',
    border: '1px solid red',
    'border-collapse': 'collapse',
  }
  const stylesFor = (tag: string) => Object.keys(stylesOf(tag)).map((name) => `${name}: ${looks[name]}`)
  const values: Record<string, string> = {
    title: '说明',
    alt: '现场',
    align: 'right',
    width: '120',
    height: '90',
    border: '1',
    span: '2',
    colspan: '2',
    rowspan: '2',
    start: '3',
    face: '宋体',
    size: '5',
    href: 'files/a.pdf',
    src: '/static/task.png',
    poster: '/static/task.png',
    type: 'video/mp4',
  }
  // Surroundings for tags that cannot stand alone or have no end, with a placeholder where the tag
  // goes. The HTML parser drops a `td` outside a table, for instance. Tags not listed here get the
  // plain default below.
  const settings: [tags: string, markup: string][] = [
    ['br img', '<p>a<@>b</p>'],
    ['hr', '<@>'],
    ['video', '<p><@></@></p>'],
    ['source', '<p><video><@></video></p>'],
    ['ul ol', '<@><li>a</li></@>'],
    ['li', '<ul><@>a</@></ul>'],
    ['dl', '<@><dd>a</dd></@>'],
    ['dt dd', '<dl><@>a</@></dl>'],
    ['table', '<@><tr><td>a</td></tr></@>'],
    ['caption', '<table><@>a</@><tr><td>b</td></tr></table>'],
    ['colgroup', '<table><@><col></@><tr><td>a</td><td>b</td></tr></table>'],
    ['col', '<table><colgroup><@></colgroup><tr><td>a</td><td>b</td></tr></table>'],
    ['thead tbody tfoot', '<table><@><tr><td>a</td></tr></@></table>'],
    ['tr', '<table><@><td>a</td></@></table>'],
    ['td th', '<table><tr><@>a</@><td>b</td></tr><tr><td>c</td></tr></table>'],
  ]
  const pieces = Object.entries(TAGS).map(([tag, names]) => {
    const [, markup = '<@>a</@>'] = settings.find(([tags]) => tags.split(' ').includes(tag)) ?? []
    const valueOf = (name: string) => (name === 'style' ? stylesFor(tag).join(';') : values[name])
    const attributes = names.map((name) => ` ${name}="${valueOf(name)}"`).join('')
    // Markup for tags without an end has no closing placeholder, so the second replacement leaves
    // it alone.
    return markup.replace('<@>', `<${tag}${attributes}>`).replace('</@>', `</${tag}>`)
  })
  // The extra paragraph takes the keystroke, so that the pieces under test stay untouched by it.
  const saved = await afterKeystroke([...pieces, '<p>end</p>'])

  const sameAs: Record<string, string> = { b: 'strong', i: 'em', strike: 's' }
  for (const [place, [tag, names]] of Object.entries(TAGS).entries()) {
    const wanted = names.flatMap((name) => (name === 'style' ? stylesFor(tag) : `${name}="${values[name]}"`))
    const lost = wanted.filter((one) => !saved[place]!.includes(one))
    // Soft, so that one run reports each tag that lost something.
    expect.soft(lost, saved[place]).toEqual([])
    // The character after the name matters: for `strike` the pattern must not take `strong` or
    // `span` for `s`.
    expect.soft(saved[place]).toMatch(new RegExp(`<${sameAs[tag] ?? tag}[ >]`))
  }
})

test('formats stay in each other as they were, and what has a tool becomes its format', async () => {
  // One entry means that the markup comes back as it was, two that it comes back as the second.
  // The last case is the one that receives the `!`, so new ones belong before it.
  const cases: [stored: string, saved?: string][] = [
    ['<p><span style="color: red;">a<font color="blue">b<span style="color: green;">c</span></font></span></p>'],
    ['<p><a target="_blank" rel="noopener noreferrer nofollow" href="mailto:a@example.cn"><code>a</code></a></p>'],
    ['<div style="color: red;"><h2>a</h2><div>b</div></div>'],
    ['<figure><p><img src="//localhost:1/a.png"></p><figcaption>a</figcaption></figure>'],
    ['<ul><li><h3>a</h3><ol><li><p>b</p></li></ol></li></ul>'],
    ['<pre>a\n  <strong>b</strong></pre>'],
    [
      '<table><thead><tr><th><p>a</p></th></tr></thead><tbody><tr><td><p>b</p></td></tr><tr><td><p>c</p></td></tr></tbody></table>',
    ],
    ['<p style="font-weight: bold">a</p>', '<p><strong>a</strong></p>'],
    ['<p><span style="font-style: italic; text-decoration: underline">a</span></p>', '<p><em><u>a</u></em></p>'],
    [
      '<p><b>a<span style="font-weight: normal">b</span></b></p>',
      '<p><strong>a</strong><span style="font-weight: normal;">b</span></p>',
    ],
    [
      '<table><caption>a</caption><colgroup><col width="90"><col></colgroup><tbody><tr><td><p>b</p></td><td><p>c</p></td></tr></tbody></table>',
    ],
    ['<p>a</p><p></p><p>&nbsp; b</p>', '<p>a</p><p>&nbsp;</p><p>&nbsp; b</p>'],
    ['<p>120m<sup>2</sup></p>', '<p>120m<sup>2</sup>!</p>'],
  ]
  expect(await afterKeystroke(cases.map(([stored]) => stored))).toEqual(cases.map(([stored, saved]) => saved ?? stored))
})
