/*
 * Checks that `saveFile` hands the phone app only the last part of a name, whichever slash divides
 * it. A last part that is empty or nothing but dots becomes 文件.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { saveFile } from './files'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['进度.xlsx', '进度.xlsx'],
  ['../../databases/进度.xlsx', '进度.xlsx'],
  ['C:\\tmp\\进度.xlsx', '进度.xlsx'],
  ['.hidden', '.hidden'],
  ['a/..', '文件'],
  ['a/', '文件'],
])('a file that was sent as "%s" is kept as "%s"', async (name, kept) => {
  const save = vi.fn(async () => '')
  vi.stubGlobal('korvaneHost', { version: '1.0.0', files: { save, open() {} } })
  await saveFile(new Blob(), name)
  expect(save).toHaveBeenCalledWith(expect.anything(), kept)
})
