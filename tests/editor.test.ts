import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { top, useApp } from './app'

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
async function handedOver(page: Page): Promise<string> {
  await top(page).getByRole('button', { name: '只读' }).click()
  return top(page).locator('.fact .rich-text').innerHTML()
}

test('formats follow the cursor, and one alignment ends the other', async () => {
  const { page, tool } = await writing()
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
  const input = await page.context().newCDPSession(page)
  await input.send('Input.imeSetComposition', { text: 'xianchang', selectionStart: 9, selectionEnd: 9 })
  await input.send('Input.insertText', { text: '现场' })
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), tool('插入图片').tap()])
  await text.blur()
  await chooser.setFiles(picture)
  await page.getByText('上传成功').waitFor()
  expect(await handedOver(page)).toMatch(/^<p>现场<img src="\/preview\/files\/[^"]+" alt="图片" width="160">之后<\/p>$/)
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
