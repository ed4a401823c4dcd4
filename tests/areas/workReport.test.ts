/*
 * Plays daily, weekly and monthly reporting through the report form, with a reporter and a
 * dispatcher signed in at the same time. The helpers at the top work on whichever page they are
 * given; store hands in a report and returns what the server stored, whose id then opens the same
 * report for editing. Answers are changed in two ways: app.backend.fault makes the server fail or
 * reply differently, and page.route answers within the browser.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { tabs, top, useApp } from '../app'

const app = useApp()
const form = '/views/hr/hrReportDaily/form'

const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
const statement = (page: Page) => top(page).getByRole('textbox', { name: '任务情况说明' })
const submit = (page: Page) => top(page).locator('.foot').getByText('提交').click()
async function store(page: Page): Promise<Record<string, unknown>> {
  // The wait has to begin before the click, or a quick answer would pass unseen. endsWith keeps
  // out longer addresses such as /hr/HrReportDaily/getTaskByExecuteUserId.
  const answered = page.waitForResponse((answer) => answer.url().endsWith('/hr/HrReportDaily'))
  await submit(page)
  return ((await (await answered).json()) as { data: Record<string, unknown> }).data
}
/**
 * The kind names the text box and also ends the button's name: 评论 goes with 发送评论. Returning only
 * once the text is displayed lets callers rely on the comment being there.
 */
async function say(page: Page, kind: string, text: string): Promise<void> {
  await top(page).getByRole('textbox', { name: kind }).fill(text)
  await button(page, `发送${kind}`).click()
  await top(page).locator('.comment', { hasText: text }).first().waitFor()
}

test('a report is written, read by its dispatcher, and talked about while its reporter goes on writing', async () => {
  const lin = await app.signedIn()
  await app.open(lin, `${form}?operateType=add&reportingType=1`)
  await button(lin, '选择任务').click()
  await lin.getByRole('checkbox', { name: '劳务实名制数据核查' }).click()
  // The search empties the list after a task was ticked; the tick has to survive that and still be
  // confirmed.
  await lin.getByPlaceholder('请输入搜索内容').fill('没有这个项目')
  await lin.getByText('暂无数据').waitFor()
  await button(lin, '确定').click()
  await button(lin, '移除 劳务实名制数据核查').waitFor()
  const report = await store(lin)
  expect(report.hrReportDailyDetailList).toContainEqual(
    expect.objectContaining({ recipientUser: '李国栋', recipientUserType: '1' }),
  )

  const li = await app.signedIn('liguodong')
  await li.getByRole('navigation').getByText(tabs.todo).click()
  await top(li).getByText('工作汇报').click()
  await top(li).locator('.card', { hasText: '林远航' }).filter({ hasText: '周报' }).first().click()
  await say(li, '评论', '核查何时完成')
  // The dispatcher may comment but gets no field to write the report in. His comment has just
  // appeared, so the form is no longer loading when this counts.
  expect(await statement(li).count()).toBe(0)

  await app.open(lin, `${form}?operateType=edit&id=${String(report.id)}`)
  await statement(lin).fill('已核查三个班组')
  await button(lin, '回复 李国栋').click()
  await say(lin, '回复', '周五之前')
  await button(lin, '回复 林远航').click()
  await say(lin, '回复', '改为周四')
  await top(lin).locator('blockquote', { hasText: '林远航 : 周五之前' }).waitFor()

  // What is said meanwhile stays, and is there once, also when its answer got lost
  app.backend.fault({ match: 'POST /hr/HrReportDailyEvaluationContent', acts: true, drop: true, times: 1 })
  await say(li, '评论', '请附照片')
  // The dropped answer looks like a failure to the sender although the server acted on it. Arrays
  // within toMatchObject must agree in length, so a comment stored twice would make three entries
  // and fail here.
  expect(await store(lin)).toMatchObject({
    todayTaskConditionStatement: '<p>已核查三个班组</p>',
    evaluationContents: [{ evaluationContent: '核查何时完成' }, { evaluationContent: '请附照片' }],
  })
})

test('a report waits for its tasks, needs words when there are none, and markup in it cannot run', async () => {
  const page = await app.signedIn('sunqian')
  const tasks = 'GET /hr/HrReportDaily/getTaskByExecuteUserId'
  // Only the first load of tasks fails. The second fault, set before the retry, then answers with
  // success but null data, which the form has to take as having no tasks.
  app.backend.fault({ match: tasks, msg: '系统繁忙', times: 1 })
  await app.open(page, `${form}?operateType=add&reportingType=2`)
  await button(page, '重试').waitFor()
  app.backend.fault({ match: tasks, code: 0, data: null })
  await button(page, '重试').click()
  await submit(page)
  // With no task and no words the report is turned down; the same form is then filled and stored.
  await page.getByText('本月任务情况说明不能为空').waitFor()
  await statement(page).fill('完成月度结账')
  const report = await store(page)

  const todayTaskConditionStatement = '<p>结账<img src="x" onerror="console.error(1)"></p>'
  // The stored report is served again with markup in its text. An image whose source cannot load
  // fires onerror, so the script would run if the attribute were kept.
  await page.route(`**/HrReportDaily/${String(report.id)}`, (route) =>
    route.fulfill({ json: { code: 0, data: { ...report, todayTaskConditionStatement } } }),
  )
  await app.open(page, `${form}?operateType=edit&id=${String(report.id)}`)
  // Waiting for the text first matters: an empty field would pass the check below as well.
  await statement(page).getByText('结账', { exact: true }).waitFor()
  expect(await statement(page).innerHTML()).not.toContain('onerror')
})

test('planned tasks outlive paging, and the end of a task', async () => {
  const page = await app.signedIn()
  // The route reads this variable at each request, so assigning a shorter list later takes a task
  // away from the open form.
  let tasks = Array.from({ length: 12 }, (_, i) => ({ id: String(i), taskName: `第${i}段验收` }))
  await page.route('**/needTaskPage*', (route) => {
    // Pages count from 1: current=2 gives from = 10, and the slice holds the ids 10 and 11 while
    // total stays 12.
    const from = (Number(new URL(route.request().url()).searchParams.get('current')) - 1) * 10
    return route.fulfill({ json: { code: 0, data: { records: tasks.slice(from, from + 10), total: tasks.length } } })
  })
  const plan = async (...names: string[]) => {
    await button(page, '选择任务').click()
    for (const name of names) await page.getByRole('checkbox', { name }).click()
    await button(page, '确定').click()
    await button(page, `移除 ${names[0]}`).waitFor()
  }
  await app.open(page, `${form}?operateType=add&reportingType=1`)
  // The second name is on the second page, so the choice made on the first has to last while more
  // is loaded.
  await plan('第0段验收', '第11段验收')
  tasks = tasks.slice(1)
  await plan('第3段验收')
  // Ids stand in the order of picking. Id 0 stays although the list stopped offering that task
  // before the second round.
  expect(await store(page)).toMatchObject({ nextTimeTaskId: '0,11,3' })
})
