/*
 * Walks through the app on a phone-sized page and runs axe on the screens it reaches, collecting
 * serious and critical violations together with the faults the walker reports. The roads table
 * holds addresses and the taps to make there. Each group is one test that follows its roads in
 * order on a single page and checks after every step. Findings gather in a map and are asserted
 * once at the end, so a single run reports many of them instead of stopping at the first. The
 * login page has a test of its own, because the others start signed in.
 */
import axe from 'axe-core'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './app'
import { createWalker } from './walker'

/**
 * Called at the top level because it registers hooks for this file: the back end and the browser
 * start before the tests, and after each one its phones are closed and logged errors fail it.
 */
const app = useApp()

/** An address, and what is tapped there. The page is checked as it opens and after every tap. */
type Road = [address: string, ...taps: string[]]

const CHATS = '/pages/conversationList/ConversationListView'
const ADD = '[aria-label=新增]'
const MORE = '[aria-label=操作]'
const BACK = '[aria-label=返回]'
/**
 * Picks a document by the state class on its stamp, so that a road can ask for one that is still
 * edited or already completed.
 */
const card = (state: string) => `.card:has(.stamp.${state})`
const row = (index: number) => `.row[data-index="${index}"] .card`
/**
 * Anchored at the end only: words before the title are accepted, words after it are not.
 */
const tab = (title: string) => `role=tab[name=/${title}$/]`
/**
 * The name is a regular expression that matches anywhere, so "更多" would also hit "更多操作". Roads
 * that need the whole name write "^更多$".
 */
const button = (name: string) => `role=button[name=/${name}/]`
const item = (name: string) => `role=menuitem[name=/${name}/]`
/**
 * text-is compares the whole heading, so a chat whose name merely contains this one does not
 * match.
 */
const chat = (name: string) => `.chat:has(h2:text-is("${name}"))`
/**
 * The button is found through the label of its field, not by its own text.
 */
const well = (label: string) => `.field:has(label:text-is("${label}")) button`

/** Each group has a phone of its own; "portal" is the supplier's. A sheet over a tab stays open, so it comes last. */
const roads: Record<string, Road[]> = {
  'lists and records': [
    ['/views/pm/ba/PmBaMacontract/index', card('completed'), tab('附件信息'), tab('审批记录')],
    ['/views/pm/material/PmMiLmInStock/index', card('processing'), MORE],
    ['/views/pmproject/PmProjectInspection/index', '.card', '.line.leads'],
    ['/views/hr/HrCycleprojectPersonPlan/index', '.card', '.line.leads'],
    ['/views/oa/oaelectronicbulletin/index', '.card'],
    ['/views/la/LaManagementTrial/index', '.card .linked button'],
    ['/views/customer/CustomerBook/index', '.card'],
    ['/views/safetyment/seEquipmentparameter/index', '.head [aria-haspopup]'],
  ],
  'forms with their pickers and sheets': [
    ['/views/pm/material/PmMiLmInStock/index', card('edited'), tab('附件信息')],
    ['/views/pm/material/PmMiLmInStock/index', ADD, '.foot .button:last-child', well('项目名称')],
    ['/views/hr/personwork/personleave/index', ADD, 'button.well:has(.i-calendar)'],
    ['/views/hr/personwork/personleave/index', ADD, '.well:has(.i-down)'],
    ['/views/oa/OaMetting/index', ADD, '.pick-field button'],
    ['/views/oa/OaMetting/index', ADD, well('会议用品')],
    ['/views/oa/oaelectronicbulletin/index', card('edited'), tab('公告内容')],
    ['/views/pm/material/PmMiLmInStock/index', card('edited'), well('合同名称')],
    ['/views/pmproject/safeinspection/index', card('edited'), '.stored button'],
    ['/views/technicalment/technologyApplicationCheck/index', card('edited'), '.line-actions button'],
    ['/views/safetyment/seEquipmentEnableRequest/index', '.card'],
  ],
  'workbench, notices and the own account': [
    ['/pages/saaswork/index', button('添加常用')],
    ['/pages/home/index', '.news', BACK, tab('通知公告'), '.card'],
    ['/pages/me/MePage'],
    ['/pages/me/AccSecurity', button('修改密码'), BACK, button('第三方登录'), BACK, button('头像')],
    ['/pages/me/loginAuthorization'],
    ['/pages/mine/index', button('更新日志'), '.card'],
    ['/views/admin/SysMyInform/index', tab('岗位信息')],
    ['/pages/saaswork/index', button('全部目录')],
  ],
  'work centre': [
    ['/views/activiti/waitTask', '.card', MORE, item('流程图'), BACK, button('流转')],
    ['/views/activiti/waitTask', tab('风险预警'), tab('待办任务'), card('processing'), button('日报'), ADD],
    ['/views/admin/basetaskinfo/index', ADD, BACK, '.card', button('处理任务')],
    ['/views/hr/hrReportDaily/form?operateType=add&reportingType=1', button('选择任务')],
    ['/views/demo2/HrOfficialBusinessApplication/index', '.card'],
    ['/views/activiti/waitTask', tab('工作汇报'), '.card', BACK, button('筛选')],
  ],
  'chat and contacts': [
    [CHATS, chat('周敏'), button('表情'), button('^更多$'), button('详情'), button('查找聊天记录')],
    [CHATS, chat('滨江三院迁建项目部'), button('详情'), BACK, BACK, chat('审批')],
    ['/pages/contact/ContactListView', button('新的朋友'), button('周敏'), BACK, button('添加朋友')],
    ['/views/hr/HrAddressBook/index', button('^江州云岳建设集团有限公司$'), button('白雪')],
    [CHATS, button('搜索'), BACK, button('更多操作'), button('发起群聊')],
  ],
  'boards, meetings and attendance': [
    ['/views/DataBoard/EnterpriseBoard/index', button('更多>')],
    ['/views/DataBoard/marketBoard/index'],
    ['/views/DataBoard/ProjectBoard/index', '.board-project', button('滨江三院迁建工程')],
    ['/views/oa/OaMetting/index', tab('日程'), button('时间轴'), ADD, BACK, tab('会议室'), 'text=时间表'],
    ['/views/admin/SysPunch/index', tab('外出打卡'), ADD, item('打卡规则'), button('上下班打卡规则')],
    ['/views/admin/SysPunch/ClockTime/index', button('添加打卡时间')],
    ['/views/admin/SysPunch/PunchStatistic', button('月报'), button('月度明细')],
    ['/views/admin/SysPunch/fuzzyMap'],
  ],
  'pages of the areas': [
    ['/views/hr/HrTalentsHighSeas/index', '.card', button('邀约面试')],
    ['/views/hr/HrPlanRecruitDetail/index', '.card', button('^投递简历'), BACK, button('举报该职位')],
    ['/views/hr/HrPlanRecruitDetail/index', button('筛选')],
    ['/views/oa/OaknowledgeQuery/index', '.card'],
    ['/views/pm/ba/PmBaBidInfoIssue/index', row(9), button('报名情况'), BACK, button('中标信息')],
    ['/views/pm/ba/PmBaBidInfoEnroll/index', '.card'],
    ['/views/pm/ba/Pmbaqualified/index', row(1)],
    ['/views/pm/material/PmMiLmInStock/index', card('edited'), button('选择物资')],
    ['/views/financialcapital/FiPaymentBook/index', '.card', MORE, item('新增付款')],
    ['/views/technicalment/technologyProjectIndex/index', row(1), button('国家级工法')],
    ['/views/la/lawCaseAccount/index', '.card', BACK, button('筛选')],
  ],
  portal: [
    ['/views/supplier/PmBaMacontractSettle/index', '.card'],
    ['/views/supplier/PmMiMrOrder/index', '.card'],
    ['/pages/supplier/index', tab('通知公告'), tab('招标信息')],
    ['/pages/supplier/application/index'],
    ['/pages/supplier/project/index'],
    ['/pages/supplier/my/index'],
    ['/pages/supplier/work/index', button('管理'), button('添加常用'), BACK, BACK, button('日历')],
  ],
}

/**
 * Gives one text per offending element, the axe rule and up to 160 characters of its HTML. The
 * same text is the key by which check drops repeats. It first waits for running animations to end,
 * except endless ones, which would hold it up until the timeout.
 */
async function violations(page: Page): Promise<string[]> {
  // Half-faded words have no contrast to speak of
  await page.waitForFunction(() =>
    document
      .getAnimations()
      .every((one) => one.playState !== 'running' || one.effect?.getTiming().iterations === Infinity),
  )
  // window.axe exists because the tests evaluate axe.source beforehand; a full reload of the page
  // would lose it.
  const found = await page.evaluate(() =>
    (window as unknown as { axe: typeof axe }).axe.run({ resultTypes: ['violations'] }),
  )
  return found.violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html.slice(0, 160)}`))
}

// The ten minutes are for a whole group with all its roads. The name of the group also selects the
// build: "portal" signs in as the supplier, the others as the default user.
test.for(Object.keys(roads))('nothing serious stands in the way: %s', { timeout: 600_000 }, async (group) => {
  const page = await (group === 'portal' ? app.inPortal() : app.signedIn())
  // Permission and position are set before the first road, so a page that asks for the location
  // gets a fixed one and no prompt gets in the way.
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 30.21, longitude: 120.21 })
  // Has to run before the first check, since it defines the axe object that violations calls.
  await page.evaluate(axe.source)
  // Pages under the top one stay in the document, so a plain ".card" could hit one of theirs. This
  // keeps to visible elements that lie in no covered or inert parent.
  const uncovered = page.locator(':not(.covered *, [inert] *)').filter({ visible: true })
  const walker = createWalker(page)
  // From each fault to the place where it was first seen.
  const found = new Map<string, string>()

  async function check(where: string): Promise<void> {
    const { faults } = await walker.settle()
    // A fault already known is skipped, so a flaw in a shared part is reported once, at the first
    // screen that showed it, and not again for every later page.
    for (const fault of [...faults, ...(await violations(page))]) if (!found.has(fault)) found.set(fault, where)
  }

  // The first entry of a road is its address and the rest are taps: an address with two taps gives
  // three checks.
  for (const [address, ...taps] of roads[group]!) {
    await walker.open(address)
    await check(address)
    for (const tap of taps) {
      // A selector may match many elements, such as all cards of a list, and click refuses an
      // ambiguous one; hence first. It also waits for the element to appear.
      await page.locator(tap).and(uncovered).first().click()
      await check(`${address} > ${tap}`)
    }
    await walker.backTo(0)
  }
  // Comparing the list itself with an empty one makes the failure print every place with its
  // fault.
  expect([...found].map(([fault, where]) => `${where}: ${fault}`)).toEqual([])
})

// Uses a bare phone instead of signedIn, which would already have left the login page. No walker
// is involved, so only axe findings count here.
test('nothing serious stands in the way: login', async () => {
  const page = await app.phone()
  // Without this wait axe could run before the form is drawn and find nothing to object to.
  await page.getByPlaceholder('请输入用户名').waitFor()
  await page.evaluate(axe.source)
  expect(await violations(page)).toEqual([])
})
