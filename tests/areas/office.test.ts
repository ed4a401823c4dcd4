/*
 * Drives the office pages in a browser: meetings and their rooms, the personal schedule, the use
 * of seals, bulletins and archived files. The small helpers find things on a page and take a
 * picker from opening to closing, so that the tests read as a list of taps. Several tests catch
 * the request that a save sends and check its body, others replace a backend answer or move the
 * browser's clock to reach a state that the stored data does not offer. Where a record concerns
 * two people, a second signed-in page checks what the other one sees.
 */
import dayjs from 'dayjs'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { today } from '../../src/util/date'
import { tabs, top, useApp } from '../app'

const app = useApp()

const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
const field = (page: Page, name: string) => top(page).getByRole('button', { name }).first()
const tab = (page: Page, name: string) => top(page).getByRole('tab', { name, exact: true }).click()
/**
 * Dialogs may stay in the document while hidden, and one may lie over another; the last visible
 * one is taken as the one in use.
 */
const sheet = (page: Page) => page.getByRole('dialog').filter({ visible: true }).last()
const confirm = (page: Page) => sheet(page).getByText('确定').filter({ visible: true }).click()

async function onTab(user: string, name: string): Promise<Page> {
  const page = await app.signedIn(user)
  await page.getByRole('navigation').getByText(name).click()
  return page
}
/** Takes what the wheels of the field show. */
async function accept(page: Page, name: string, steps: string[] = []): Promise<void> {
  // The steps are texts tapped in order before the confirmation. Without steps the picker is
  // confirmed just as it opens, so the preset choice is taken.
  await field(page, name).click()
  for (const step of steps) await sheet(page).getByText(step).filter({ visible: true }).click()
  await confirm(page)
  // A sheet that is still closing would be found by the next call as the last visible dialog, so
  // the call ends only when it is gone.
  await page.getByRole('dialog').filter({ visible: true }).waitFor({ state: 'hidden' })
}

test('a booked room shows in its timetable, and the meeting in the day of a participant', async () => {
  const clerk = await onTab('zhoumin', tabs.meeting)
  await button(clerk, '新增').click()
  await clerk.getByLabel('会议名称').fill('盘点会')
  await clerk.getByLabel('会议主题').fill('月末材料盘点')
  await accept(clerk, '开始时间', ['下一步'])
  await accept(clerk, '结束时间', ['下一步'])
  await clerk.getByLabel('参会人数').fill('37')
  await accept(clerk, '会议室预定')
  await accept(clerk, '会议用品', ['白板', '茶水'])
  await button(clerk, '群组').click()
  await sheet(clerk).getByText('材料管理群组').click()
  await confirm(clerk)
  await top(clerk).getByRole('heading', { name: '马成' }).waitFor()
  // The wait is set up before the tap and awaited after it; started later, it could miss a request
  // that has already left.
  const saving = clerk.waitForRequest((request) => request.method() === 'POST' && request.url().endsWith('/OaMetting'))
  await button(clerk, '保存').click()
  // toMatchObject compares only the named fields. Those from period on were not touched in the
  // form, so they check its presets.
  expect((await saving).postDataJSON()).toMatchObject({
    person: '周敏',
    metting: '总部第一会议室',
    supplieNames: '白板,茶水',
    period: '1',
    netmetting: '2',
    attendRemind: '1',
  })
  await top(clerk).locator('.meeting-step', { hasText: '盘点会' }).waitFor()

  await tab(clerk, '会议室')
  await top(clerk).getByText('14:00~15:30').waitFor()
  await top(clerk).locator('.card', { hasText: '37 人' }).getByText('时间表').click()
  await top(clerk).locator('.booking', { hasText: '月末材料盘点' }).click()
  await clerk.getByText('组织人 周敏').waitFor()

  const manager = await onTab('macheng', tabs.meeting)
  await tab(manager, '日程')
  await top(manager).locator('.agenda').getByText('盘点会').click()
  await top(manager).getByText('白板,茶水').waitFor()
  // The participant's page is known to be loaded from the text above, so a count of zero means
  // that he is offered no saving.
  expect(await button(manager, '保存').count()).toBe(0)
})

test('a meeting goes through approval though a menu without it was used in between; online is a yes', async () => {
  const page = await onTab('admin', tabs.meeting)
  // The detour goes to another menu, opens a page there and steps back, so the new meeting below
  // is begun after that menu was the last one in use. 流转 must still be offered.
  await page.getByRole('navigation').getByText(tabs.work).click()
  await app.open(page, '/views/oa/oaelectronicbulletin/index')
  await top(page).locator('.card').first().waitFor()
  await page.goBack()
  await page.getByRole('navigation').getByText(tabs.meeting).click()
  await button(page, '新增').click()
  await button(page, '流转').waitFor()

  await accept(page, '会议形式')
  await top(page).getByText('线上会议').first().waitFor()
  const saving = page.waitForRequest((request) => request.method() === 'POST' && request.url().endsWith('/OaMetting'))
  await button(page, '保存').click()
  // The untouched form of the first test sends 2 here. Confirming 会议形式 as it opens gives 线上会议,
  // which is sent as 0.
  expect((await saving).postDataJSON()).toMatchObject({ netmetting: '0' })
})

test('the wheels of a meeting begin on its day, whichever of its times is chosen first', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/oa/OaMetting/form?operateType=add')
  // A date in next year can never be today, so wheels that began on the current day would fail the
  // comparison below.
  const year = String(new Date().getFullYear() + 1)
  await accept(page, '会议日期', [year])
  const day = await field(page, '会议日期').innerText()
  // The end is chosen before the start on purpose: neither may depend on the other having been
  // set, and both must show the chosen day.
  for (const name of ['结束时间', '开始时间']) {
    await accept(page, name, ['下一步'])
    expect(await field(page, name).innerText()).toContain(day)
  }
})

test('a meeting that lacks a time stands in the day and in the rooms like the others', async () => {
  const page = await onTab('admin', tabs.meeting)
  // Both meetings lack an end, and only the second lacks a start as well. Name and title differ so
  // that the test can tell which is shown: the agenda is searched by name, the timetable by title.
  const booked = { type: '1', mettingId: '5', metting: '小会议室', end: null }
  const meetings = [
    { ...booked, id: '1', name: '碰头会', title: '碰头', start: `${today()} 09:10:00` },
    { ...booked, id: '2', name: '待定会', title: '待定', start: null },
  ]
  // With code 0 and data, the entry serves as a prepared answer and not as an error. Both must be
  // in place before the tabs are opened.
  app.backend.fault({ match: 'GET /oa/OaMetting/homepage', code: 0, data: meetings })
  app.backend.fault({ match: 'GET /oa/OaMetting/meetRoomUser', code: 0, data: [{ meetingDtoList: meetings }] })
  await tab(page, '日程')
  await top(page).locator('.agenda').getByText('待定会').waitFor()
  await tab(page, '会议室')
  await top(page).locator('.rooms .card', { hasText: '09:10' }).getByText('时间表').click()
  // The meeting without a start has no place on a time axis, so only 碰头 is expected, although both
  // were delivered for the room. Polling is needed because allInnerTexts does not wait.
  await expect.poll(() => top(page).locator('.booking b').allInnerTexts()).toEqual(['碰头'])
})

test('an entry of the schedule stands before the meetings of its day', async () => {
  const page = await onTab('sunqian', tabs.meeting)
  await tab(page, '日程')
  await button(page, '新增').click()
  await page.getByPlaceholder('添加日程标题').fill('核对保函')
  // The picker is opened once per person, so the count of two below shows that the second choice
  // was added to the first and did not replace it. After one is removed, detailsUser must hold the
  // other alone.
  for (const name of ['欧阳思远', '陈志远']) {
    await field(page, '参与人').click()
    await sheet(page).getByRole('checkbox', { name }).first().click()
    await confirm(page)
  }
  await top(page).getByText('已选择2人').waitFor()
  await button(page, '移除欧阳思远').click()
  const saving = page.waitForRequest((request) => request.method() === 'POST' && request.url().endsWith('schedule'))
  await button(page, '保存').click()
  expect((await saving).postDataJSON()).toMatchObject({ type: '0', detailsUser: '陈志远', userName: '孙倩' })

  // first-child ties the match to the top of the agenda, so an entry placed behind a meeting would
  // not be found.
  await top(page).locator('.agenda button:first-child', { hasText: '核对保函' }).waitFor()
  await button(page, '时间轴').click()
  await top(page).locator('.booking', { hasText: '核对保函' }).waitFor()
  await button(page, '列表').click()
  await top(page).locator('.agenda').getByText('核对保函').click()
  await button(page, '删除').click()
  await page.getByRole('button', { name: '确定' }).click()
  await top(page).locator('.agenda button', { hasText: '核对保函' }).waitFor({ state: 'detached' })

  await button(page, '会议入口').click()
  await page.getByText('视频会议').waitFor()
})

test('a calendar left open overnight shows the new day, unless another one was chosen', async () => {
  const page = await onTab('admin', tabs.meeting)
  // The calendar is left before the clock moves and entered again afterwards, as it would be after
  // a night. Setting the system time changes what the page reads as now, but fires no timers, so
  // the new day has to be noticed on return.
  const comeBack = async (date: dayjs.Dayjs) => {
    await page.getByRole('navigation').getByText(tabs.work).click()
    await page.clock.setSystemTime(date.toDate())
    await page.getByRole('navigation').getByText(tabs.meeting).click()
  }
  // Lists marked inert are left out, as they could hold a cell for the same date.
  const cell = (date: dayjs.Dayjs) =>
    top(page).locator('ol:not([inert])').getByLabel(date.format('YYYY年M月D日'), { exact: true })
  await tab(page, '日程')
  await top(page).locator('.agenda').getByText('提交月度材料计划').waitFor()
  const next = dayjs().add(1, 'day').hour(8)
  await comeBack(next)
  await top(page).locator('.agenda').getByText('到滨江三院项目部巡检').waitFor()
  expect(await cell(next).getAttribute('class')).toContain('is-today is-checked')

  // Picks a day in the month of next that is never next itself: the 2nd if next falls on the 1st,
  // otherwise the 1st. The cell is therefore in the month on show.
  const other = next.date(next.date() === 1 ? 2 : 1)
  await cell(other).click()
  // Two more days pass, but this time a day had been chosen by hand, so that day must stay checked
  // and today must not take its place.
  await comeBack(next.add(2, 'day'))
  expect(await cell(other).getAttribute('class')).toContain('is-checked')
})

test('another month shows its marks', async () => {
  const page = await onTab('admin', tabs.meeting)
  await tab(page, '日程')
  await top(page).locator('.agenda').waitFor()
  // dayjs shortens the day if the next month lacks it, so 31 January gives the end of February and
  // no month is skipped. The 15th exists in each month and cannot be a day borrowed from a
  // neighbouring one.
  const month = dayjs().add(1, 'month')
  const marked = month.date(15).format('YYYY-MM-DD')
  // The answer is tied to the next month's query and must be ready before 向后 asks for it.
  app.backend.fault({
    match: `GET /admin/sysuserschedule/month?month=${month.format('YYYY-MM')}`,
    code: 0,
    data: [{ date: marked }],
  })
  await button(page, '向后').click()
  await top(page).locator('.is-marked', { hasText: '15' }).waitFor()
})

test('the use of a seal is registered by the second approver, and then stands in the ledger', async () => {
  const applicant = await app.signedIn()
  await app.open(applicant, '/views/oa/OaSealUseApply/index')
  await top(applicant).locator('.card').first().click()
  await applicant.getByLabel('用章事由').fill('保函延期申请')
  // Filling the field above has already waited for the form, so zero here means that the applicant
  // is not shown 用印说明.
  expect(await applicant.getByText('用印说明').count()).toBe(0)
  await button(applicant, '流转').click()
  await applicant.getByRole('button', { name: '确定' }).click()
  await button(applicant, '提交').click()
  await top(applicant).locator('.card').first().getByText('处理中').waitFor()

  const clerk = await onTab('hejing', tabs.todo)
  // A locator is looked up anew at each use, so the same words find this applicant's card again
  // after the first step has been sent.
  const task = top(clerk).locator('.card', { hasText: '用印申请' }).filter({ hasText: '林远航' }).first()
  await task.click()
  await accept(clerk, '印章使用日期')
  await clerk.getByLabel('用印说明').fill('已盖两份')
  await button(clerk, '流转').click()
  await button(clerk, '提交').click()
  await top(clerk).getByRole('tab', { name: '审批事项' }).click()
  // After the first submission the same user has a card for the application again. What was
  // registered now stands as plain text, hence no textbox, and the step is passed on once more.
  await task.click()
  await top(clerk).getByText('已盖两份').waitFor()
  expect(await top(clerk).getByRole('textbox').count()).toBe(0)
  await button(clerk, '流转').click()
  await button(clerk, '提交').click()
  await top(clerk).getByRole('tab', { name: '审批事项' }).waitFor()

  await app.open(applicant, '/views/oa/OaSealUseParam/index')
  await top(applicant).locator('.card').first().click()
  await top(applicant).getByText('已盖两份').waitFor()
  await top(applicant).getByRole('listitem').filter({ hasText: '公章' }).getByLabel('已施印').waitFor()
})

test('markup in key words and signs in the name of an archive do no harm; its files come from the file host', async () => {
  const page = await app.signedIn()
  await app.open(page, '/views/oa/oaelectronicbulletin/index')
  await top(page).locator('.card').first().click()
  // The tags split the word. The card is then searched for 值班表, which matches only if the tags are
  // dropped and the text on both sides is joined; the image must not be built either.
  await page.getByLabel('关键词').fill('<b>值班</b><img src=x onerror="console.error(1)">表')
  await button(page, '提交').click()
  await page.getByRole('button', { name: '确定' }).click()
  const card = top(page).locator('.card', { hasText: '值班表' })
  await card.getByText('已完成').waitFor()
  expect(await card.locator('img').count()).toBe(0)

  await app.open(page, '/views/oa/OaDataArchivingParam/index')
  await top(page).getByText('图纸会审&设计变更').first().click()
  await top(page).getByText('归档部门: 技术中心').waitFor()
  // textContent gives the characters as displayed, so a sign that was escaped twice would appear
  // as an entity and fail.
  expect(await top(page).getByRole('heading', { level: 1 }).textContent()).toBe('图纸会审&设计变更')

  await page.goBack()
  await top(page).getByText('桩基工程验收资料').first().click()
  await top(page).getByText('会议签到表.txt').click()
  const fetched = page.waitForResponse((response) => response.url().endsWith('.txt'))
  await button(page, '下载').click()
  // The address of the answer is checked, not its content: the file has to come from below this
  // path.
  expect((await fetched).url()).toContain('/preview/files/')
})
