/*
 * Takes tasks through their life with several signed-in users: giving, starting, daily reports,
 * splitting, handing over, review, ending and deletion. Every user has a page of his own, and what
 * one does becomes the state that another waits for, so the steps of a test can't be reordered
 * freely. A page that was already open is reloaded or its list reopened where it has to show the
 * work of somebody else. Small helpers cover the pickers and the two menus, while backend faults
 * stand for refused or unreadable calls.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { idOf } from '../../server/core/store'
import { tabs, top, useApp } from '../app'

const app = useApp()
const pages = '/views/admin/basetaskinfo'

const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
/**
 * Matches the name in the heading only, so a card that mentions the task elsewhere is not taken.
 * hasText accepts part of the heading.
 */
const row = (page: Page, task: string) =>
  top(page)
    .locator('.card')
    .filter({ has: page.locator('h2', { hasText: task }) })
const openList = (page: Page) => app.open(page, `${pages}/index`)

async function pickUser(page: Page, name: string): Promise<void> {
  // The field appears either as a button with the placeholder or as a labelled control. first()
  // keeps the click valid when both match.
  await button(page, '请选择执行人').or(top(page).getByLabel('执行人')).first().click()
  const picker = page.getByRole('dialog')
  await picker.getByRole('textbox').fill(name)
  await picker.locator('.pick-row', { hasText: name }).first().click()
}
/**
 * Accepts the values that the picker proposes, going through its two steps without changing them.
 */
async function pickTime(page: Page, field: string): Promise<void> {
  await top(page).getByLabel(field).click()
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByRole('button', { name: '确定' }).click()
}
async function choose(page: Page, entry: string): Promise<void> {
  await button(page, '操作').click()
  await page.getByRole('menuitem', { name: entry }).click()
}
async function handle(page: Page, action: string): Promise<void> {
  await button(page, '处理任务').click()
  await page.getByRole('menuitem', { name: action }).click()
}
/**
 * These questions are answered with 确认, whereas pickers and sheets use 确定.
 */
const confirm = (page: Page) => page.getByRole('button', { name: '确认' }).click()

test('a task is given, reported on, split, handed back and completed', async () => {
  const task = '五层模板支撑检查'
  const manager = await app.signedIn('liguodong')
  await openList(manager)
  await button(manager, '新增').click()
  await top(manager).getByLabel('任务名称').fill(task)
  // Dispatching too early must only name the missing content. The form stays open and is filled in
  // further.
  await button(manager, '派发').click()
  await top(manager).getByText('任务内容不能为空').waitFor()
  await top(manager).getByLabel('任务级别').click()
  // Confirms the level that the picker already offers.
  await manager.getByRole('button', { name: '确定' }).click()
  await top(manager).getByLabel('项目名称').click()
  await manager.getByRole('dialog').getByText('滨江三院迁建工程').first().click()
  await top(manager).getByLabel('任务内容').fill('复核立杆间距')
  await top(manager).getByLabel('任务要求').fill('浇筑前完成')
  await pickUser(manager, '周敏')
  await pickTime(manager, '计划开始日期')
  await pickTime(manager, '计划完成日期')
  await button(manager, '派发').click()
  await row(manager, task).getByText('未开始').waitFor()

  // The executor hears of it in the chat
  const clerk = await app.signedIn('zhoumin')
  await clerk.getByRole('navigation').getByText(tabs.chat).click()
  await top(clerk).getByText(task).click()
  await button(clerk, '查看任务').click()
  await choose(clerk, '拆分任务')
  // A task that has not been started can't be split, so the clerk has to start it first.
  await clerk.getByText('请将任务设置为“已开始”，再进行分解').waitFor()
  await handle(clerk, '开始')
  await confirm(clerk)
  // Starting leads back to the conversation. Opening the list before that navigation is done would
  // race with it.
  await clerk.waitForURL(/ConversationView/)
  await openList(clerk)
  await row(clerk, task).getByText('已开始').waitFor()
  await row(clerk, task).click()

  // A report that was refused once is there once
  await button(clerk, '日报').click()
  await button(clerk, '新增').click()
  await top(clerk).getByLabel('上报内容').fill('A 区已检查')
  // Limited to the sheet, so that a field of the same label on the page behind it is not filled.
  await top(clerk).locator('.sheet').getByLabel('任务进度').fill('60')
  // Refuses one PUT only. The second 保存 sends the same form again and must leave a single report
  // of 60%.
  app.backend.fault({ match: 'PUT /admin/sysbasetaskinfo', times: 1, msg: '系统繁忙' })
  await button(clerk, '保存').click()
  await clerk.getByText('系统繁忙').waitFor()
  await button(clerk, '保存').click()
  await top(clerk).getByText('60%').waitFor()
  expect(await top(clerk).locator('.daily').count()).toBe(1)

  await row(manager, task).click()
  await button(manager, '日报').click()
  await top(manager).getByText('A 区已检查').click()
  await top(manager).getByLabel('批复内容').fill('请补照片')
  await button(manager, '保存').click()
  await top(manager).getByText('李国栋：请补照片').waitFor()

  // A part keeps the task open until it is done
  await clerk.goBack()
  await choose(clerk, '拆分任务')
  await top(clerk).getByLabel('任务名称').fill('B 区扫地杆补齐')
  await pickUser(clerk, '石磊')
  // When splitting, the user dialog needs its own confirmation, unlike the other uses of pickUser
  // here.
  await clerk.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await button(clerk, '派发').click()
  await row(clerk, 'B 区扫地杆补齐').waitFor()
  // The button 处理任务 is checked for absence below, which would also hold while the page is still
  // loading. Waiting for the isCompletedTask request to finish rules that out.
  await Promise.all([
    clerk.waitForEvent('requestfinished', (sent) => sent.url().includes('isCompletedTask')),
    row(clerk, task).click(),
  ])
  await button(clerk, '日报').waitFor()
  expect(await button(clerk, '处理任务').count()).toBe(0)
  await clerk.goBack()
  await row(clerk, 'B 区扫地杆补齐').click()
  // Ending the part frees the whole task, which can then be submitted by report.
  await handle(clerk, '终止')
  await confirm(clerk)
  await row(clerk, task).click()

  // Used twice, for the first submission and again after the rework. It returns only when the list
  // shows 待审核, so the manager can begin the review.
  const report = async (words: string) => {
    await handle(clerk, '提交')
    await top(clerk).getByLabel('完成情况说明').fill(words)
    await button(clerk, '保存').click()
    await row(clerk, task).getByText('待审核').waitFor()
  }
  const openReview = async () => {
    // Opens the list afresh, because the manager's page was loaded before the clerk submitted.
    await openList(manager)
    await row(manager, task).click()
    await handle(manager, '审核')
  }
  await report('已全部检查')
  await openReview()
  await top(manager).getByLabel('审核状态').click()
  // last() takes the entry of the picker, which comes after other places with the same words.
  await manager.getByText('需整改').last().click()
  await manager.getByRole('button', { name: '确定' }).click()
  await top(manager).getByLabel('整改意见').fill('缺少照片')
  await button(manager, '保存').click()
  await row(manager, task).getByText('已开始').waitFor()

  await clerk.reload()
  await row(clerk, task).getByText('已开始').waitFor()
  await row(clerk, task).click()
  await top(clerk).getByText('缺少照片').waitFor()
  await report('照片已补')
  await openReview()
  // No state is chosen this time: saving the review as it is offered completes the task.
  await button(manager, '保存').click()
  await row(manager, task).getByText('已完成').waitFor()
})

test('a task is handed over, corrected, ended and deleted', async () => {
  const [moved, own] = ['供应商季度对账', '复核 Φ16 钢筋过磅数量']
  const clerk = await app.signedIn('zhoumin')
  await openList(clerk)
  await row(clerk, moved).click()
  await choose(clerk, '转发任务')
  // Forwarding without an executor is refused with a message, and the form can still be completed.
  await button(clerk, '转发').click()
  await top(clerk).getByText('执行人不能为空').waitFor()
  await pickUser(clerk, '石磊')
  await button(clerk, '转发').click()
  // Seeing another task first proves that the list has loaded. An empty list would satisfy the
  // wait for detached at once.
  await row(clerk, own).waitFor()
  await row(clerk, moved).waitFor({ state: 'detached' })

  const other = await app.signedIn('shilei')
  await openList(other)
  await row(other, moved).waitFor()

  await row(clerk, own).click()
  await choose(clerk, '编辑任务')
  // Saving without a change must be stopped with this notice.
  await button(clerk, '保存').click()
  await clerk.getByText('数据没有修改, 不需要保存.').waitFor()
  await top(clerk).getByLabel('任务名称').fill('复核钢筋数量')
  await button(clerk, '项目名称').click()
  await clerk.getByRole('dialog').getByText('锦华苑保障房三标段').first().click()
  const [sent] = await Promise.all([
    clerk.waitForRequest((request) => request.method() === 'PUT'),
    button(clerk, '保存').click(),
  ])
  expect(sent.postDataJSON()).toMatchObject({ projectName: '锦华苑保障房三标段', projectCode: '' })
  await row(clerk, '复核钢筋数量').click()
  await choose(clerk, '删除')
  await confirm(clerk)
  await row(clerk, '复核钢筋数量').waitFor({ state: 'detached' })

  const buyer = await app.signedIn('macheng')
  await openList(buyer)
  await row(buyer, moved).click()
  await handle(buyer, '终止')
  await confirm(buyer)
  await row(buyer, moved).getByText('已终止').waitFor()

  // A report by itself, for its dispatcher
  const manager = await app.signedIn('liguodong')
  const id = idOf('report 三层结构验收资料整理')
  // Here the id is that of the report, not of the task, and type=direct goes with it.
  await app.open(manager, `${pages}/formDaily?operateType=view&id=${id}&type=direct`)
  await button(manager, '保存').click()
  await top(manager).getByText('批复内容不能为空').waitFor()
  await top(manager).getByLabel('批复内容').fill('请催签')
  await button(manager, '保存').click()
  // The button goes away once the answer is stored, which separates the saved text from the text
  // still in the field.
  await button(manager, '保存').waitFor({ state: 'detached' })
  await top(manager).getByText('请催签').waitFor()

  // Their number in a work report leads to them, also when the task is completed
  await app.open(manager, `${pages}/formAdd?btnShow=2&operateType=view&id=${idOf('task 样板区移交')}`)
  await top(manager).locator('.daily', { hasText: '样板区已移交' }).waitFor()
})

test('a task can be given and handed over when its warning or its parent cannot be read', async () => {
  const clerk = await app.signedIn('zhoumin')
  // The record behind id 404 can't be read, but the name of the new task comes from the data
  // parameter and must still be filled in.
  app.backend.fault({ match: 'GET /admin/sysbasetaskinfo/404', msg: '无权访问' })
  await app.open(clerk, `${pages}/formAdd?operateType=add&id=404&data=钢材库存不足`)
  expect(await top(clerk).getByLabel('任务名称').inputValue()).toBe('钢材库存不足')

  // The parent points to the same unreadable record. The fault set above has no times limit and
  // still applies.
  const data = { id: '7', parentId: 404, taskName: '供应商月度对账' }
  // With code 0 and data the fault serves as a prepared successful answer.
  app.backend.fault({ match: 'GET /admin/sysbasetaskinfo/7', code: 0, data })
  await app.open(clerk, `${pages}/formForward?operateType=view&id=7`)
  await top(clerk).getByText('供应商月度对账').waitFor()
  await button(clerk, '转发').waitFor()
})
