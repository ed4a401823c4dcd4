import axe from 'axe-core'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { top, useApp } from './app'
import { createWalker } from './walker'

const app = useApp()

/** An address, and what is tapped there. The page is checked as it opens and after every tap. */
type Road = [address: string, ...taps: string[]]

const ADD = '[aria-label=新增]'
const MORE = '[aria-label=操作]'
const card = (state: string) => `.card:has(.stamp.${state})`
const tab = (title: string) => `role=tab[name="${title}"]`
const well = (label: string) => `.field:has(label:text-is("${label}")) button`

/** Each group has a phone of its own; "portal" is the supplier's. */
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
  portal: [['/views/supplier/PmBaMacontractSettle/index', '.card']],
}

async function violations(page: Page): Promise<string[]> {
  // Half-faded words have no contrast to speak of
  await page.waitForFunction(() =>
    document
      .getAnimations()
      .every((one) => one.playState !== 'running' || one.effect?.getTiming().iterations === Infinity),
  )
  const found = await page.evaluate(() =>
    (window as unknown as { axe: typeof axe }).axe.run({ resultTypes: ['violations'] }),
  )
  return found.violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html.slice(0, 160)}`))
}

test.for(Object.keys(roads))('nothing serious stands in the way: %s', { timeout: 600_000 }, async (group) => {
  const page = await (group === 'portal' ? app.inPortal() : app.signedIn())
  await page.evaluate(axe.source)
  const walker = createWalker(page)
  const found = new Map<string, string>()

  async function check(where: string): Promise<void> {
    const { faults } = await walker.settle()
    for (const fault of [...faults, ...(await violations(page))]) if (!found.has(fault)) found.set(fault, where)
  }

  for (const [address, ...taps] of roads[group]!) {
    await walker.open(address)
    await check(address)
    for (const tap of taps) {
      await top(page).locator(tap).filter({ visible: true }).first().click()
      await check(`${address} > ${tap}`)
    }
    await walker.backTo(0)
  }
  expect([...found].map(([fault, where]) => `${where}: ${fault}`)).toEqual([])
})
