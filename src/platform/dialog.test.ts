/*
 * Checks how waits and page changes act on each other, with a page table that finds an empty
 * component for any path. Each test opens a form over the first page, starts a wait whose answer
 * it holds back, and then leaves, covers or returns to the form before or after answering.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { modal, overlays, whileLoading, whileStoring } from './dialog'
import { goBack, openPage, PageLeft, startPages, topPage } from './pages'

beforeAll(() => {
  startPages({
    tabs: [{ path: '/pages/first', text: '', icon: '' }],
    find: async () => ({}),
    entered: () => {},
    allowed: () => true,
  })
})
beforeEach(() => openPage('/pages/first'))

function read() {
  let answer = () => {}
  // The promise runs its function at once, so `answer` already resolves it when `read` returns.
  const answered = new Promise<string>((done) => (answer = () => done('answer')))
  return { answered, answer: () => answer() }
}
const tick = () => new Promise((done) => setTimeout(done))

it('stops what was to follow a wait once its page was left', async () => {
  openPage('/views/form')
  const { answered, answer } = read()
  const followed = whileLoading('正在加载...', answered)
  await goBack()
  answer()
  await expect(followed).rejects.toBeInstanceOf(PageLeft)
})

it('goes on after a wait when its page is on top again', async () => {
  openPage('/views/form')
  const { answered, answer } = read()
  const followed: string[] = []
  void whileLoading('正在加载...', answered).then((value) => followed.push(value))
  openPage('/pages/over')
  answer()
  await tick()
  // The work is done, but `whileLoading` still waits in `inFront` for its page to be on top.
  expect(followed).toEqual([])
  await goBack()
  await tick()
  expect(followed).toEqual(['answer'])
})

it.each([true, false])('waits while its user is asked whether he leaves: %s', async (leaves) => {
  openPage('/views/form')
  // The hook's promise stays open until the modal is answered, so `goBack` is undecided and the
  // wait may neither go on nor stop.
  topPage()!.hooks.back.add(() => modal({ content: '是否确定要返回?' }))
  const { answered, answer } = read()
  const outcomes: string[] = []
  whileLoading('正在加载...', answered).then(
    () => outcomes.push('went on'),
    () => outcomes.push('stopped'),
  )
  const back = goBack()
  await tick()
  answer()
  await tick()
  expect(outcomes).toEqual([])
  overlays.modals[0]!.answer(leaves)
  await back
  await tick()
  expect(outcomes).toEqual([leaves ? 'stopped' : 'went on'])
})

it('holds the user while a change is on its way', async () => {
  openPage('/views/form')
  const page = topPage()
  const { answered, answer } = read()
  const change = whileStoring('正在保存...', answered)
  await goBack()
  // `whileStoring` holds the page, so going back finishes without leaving it.
  expect(topPage()).toBe(page)
  answer()
  await change
  await goBack()
  expect(topPage()).not.toBe(page)
})
