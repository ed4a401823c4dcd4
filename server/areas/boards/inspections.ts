/*
 * Makes up the inspection findings of a site and draws the quality and safety figures from them.
 * inspect rolls the findings from the site's name, findingsOf keeps them for reuse, and the
 * rankings, rates and monthly chart filter that shared list. Risks, dangerous works and equipment
 * are rolled directly. firmInspection answers for the whole firm, siteAnswers for one site.
 */
import { text } from '../../core/http'
import { day } from '../../core/store'
import { suppliers } from '../../services/masterData/data'
import { between, byProvince, isCompleted, monthsSoFar, tally, total, underWay, type Site } from './sites'

const DAY = 86_400_000
const PROBLEMS = [
  '混凝土蜂窝麻面',
  '钢筋保护层偏差',
  '模板拼缝漏浆',
  '防水层搭接不足',
  '砌体灰缝不饱满',
  '预埋件位置偏差',
]
const HAZARDS = [
  '临边防护缺失',
  '临时用电不规范',
  '未正确佩戴防护用品',
  '脚手架连墙件不足',
  '消防器材配备不足',
  '材料堆放超高',
]
/**
 * The order matters: counts takes the position as the least number for a site and (position + 1) *
 * size as the most. At size 2 the first level gives 0 to 2, the fourth 3 to 8.
 */
const LEVELS = ['重大风险', '较大风险', '一般风险', '低风险']
const LARGE_EQUIPMENT = ['塔式起重机', '施工升降机']
const EQUIPMENT = [...LARGE_EQUIPMENT, '挖掘机', '混凝土泵车', '汽车起重机']

/** Larger sites have more of everything. */
const sizeOf = ({ amount }: Site) => 1 + Math.min(3, Math.floor(amount / 1.5e8))
const onSite = (site: Site, count: number) => (isCompleted(site) ? 0 : count)

/** Those who work on the site: its subcontractors, filled up to three with the usual ones. */
function unitsOf({ contracts }: Site): string[] {
  const works = (kind: unknown) => ['0', '1'].includes(text(kind))
  const own = contracts.filter(({ contractTypeId }) => works(contractTypeId)).map(({ supplier }) => text(supplier))
  const usual = suppliers.filter(([, , , kind]) => works(kind)).map(([name]) => name)
  // A Set keeps the order of first appearance, so the site's own units come before the usual ones.
  // One own unit is joined by two usual ones; five own units stay five, with none added.
  return [...new Set([...own, ...usual])].slice(0, Math.max(3, new Set(own).size))
}

/** What the inspections of the last year have found. The older it is, the likelier it has been put right. */
function inspect(site: Site, safety: boolean) {
  // The kind is the lower of two rolls, which favours the start of the list: of the 36 pairs for
  // six kinds, 11 give the first and one gives the last.
  const kinds = safety ? HAZARDS : PROBLEMS
  const units = unitsOf(site)
  const now = Date.now()
  // A contract of 310 million yuan has size 1 + 2 = 3 and so 120 candidates. The filter at the end
  // drops those dated outside the site's own time, so a young site keeps fewer.
  return Array.from({ length: 40 * sizeOf(site) }, (_, i) => {
    // The flag and the index are part of the matter, so quality and safety differ, and a finding
    // gets the same rolls whenever it is made again. Its age is rolled, not its date, which
    // therefore moves on with the clock.
    const roll = (matter: string, count: number) => between(site, `${safety} ${i} ${matter}`, 0, count - 1)
    const age = roll('age', 365)
    return {
      project: site.name,
      found: now - age * DAY,
      recent: age < 92,
      kind: kinds[Math.min(roll('kind', kinds.length), roll('kind again', kinds.length))],
      unit: units[roll('unit', units.length)],
      major: roll('major', 12) === 0,
      open: roll('open', 100) < (age < 30 ? 35 : 10),
    }
  }).filter(({ found }) => found > site.start.valueOf() && found < site.end.valueOf())
}

/** A large firm has some 30,000 findings, too many to make anew for each figure. */
const inspected = new Map<string, ReturnType<typeof inspect>>()
/**
 * Callers share the cached array, so they may filter it but must not sort or change it.
 */
function findingsOf(site: Site, safety: boolean) {
  const key = [site.name, site.amount, +site.start, +site.end, site.contracts.length, safety, day()].join()
  const findings = inspected.get(key) ?? inspect(site, safety)
  inspected.set(key, findings)
  return findings
}

const recent = (sites: Site[], safety: boolean) =>
  sites.flatMap((site) => findingsOf(site, safety)).filter((one) => one.recent)
/**
 * Without findings the rate is 0%, not NaN; 2 of 3 give 67%.
 */
const percent = (part: number, whole: number) => `${whole ? Math.round((part / whole) * 100) : 0}%`
const topOf = (sites: Site[], safety: boolean, key: 'kind' | 'unit' | 'project') =>
  tally(recent(sites, safety), (one) => one[key]).slice(0, 6)

function rectification(sites: Site[], safety: boolean) {
  const found = recent(sites, safety)
  return {
    totalNum: found.length,
    majorNum: found.filter(({ major }) => major).length,
    rate: percent(found.filter(({ open }) => !open).length, found.length),
  }
}

/** For each name, what the sites have of it; there is more of what comes later. */
const counts = (sites: Site[], names: string[], matter: string) =>
  names.map((name, rank) => ({
    name,
    value: total(sites, (site) => onSite(site, between(site, `${matter} ${name}`, rank, (rank + 1) * sizeOf(site)))),
  }))

/**
 * Completed sites count as zero in counts, so once all are completed the list is empty instead of
 * four zeros. It is empty for no sites too, as every holds for an empty list.
 */
const risks = (sites: Site[], safety: boolean) =>
  sites.every(isCompleted) ? [] : counts(sites, LEVELS, String(safety))
const dangerousWorks = (sites: Site[]) => counts(sites, ['超危工程', '危大工程'], 'works')
const equipment = (site: Site) =>
  isCompleted(site) ? [] : EQUIPMENT.map((name) => ({ name, value: between(site, name, 1, sizeOf(site) + 1) }))

export function firmInspection(sites: Site[], safety: boolean) {
  const count = (stage: Site['stage']) => sites.filter((site) => site.stage === stage).length
  // Stopped sites belong here, though underWay leaves them out of projectMap.
  const running = sites.filter((site) => !isCompleted(site))
  // A site counts as using the application if it has at least one finding from the last 92 days.
  const useNum = running.filter((site) => recent([site], safety).length).length
  return {
    projectNum: {
      inProjectNum: count('building'),
      shutdownProjectNum: count('stopped'),
      acceptedProjectNum: count('closing'),
      completedProjectNum: count('completed'),
    },
    projectMap: byProvince(sites.filter(underWay)),
    projectApplicationStatistics: { useNum, notUseNum: running.length - useNum, rate: percent(useNum, running.length) },
    atBigProject: safety ? dangerousWorks(sites) : [],
    atRiskStatistics: risks(sites, safety),
    rectificationStatistics: rectification(sites, safety),
    problemRank: topOf(sites, safety, 'kind'),
    projectRank: topOf(sites, safety, 'project'),
  }
}

export const siteAnswers: Record<string, (site: Site, safety: boolean) => unknown> = {
  'KanbanQualityAndSafe/getKanbanRectificationStatistics': (site) => ({
    quality: rectification([site], false),
    safe: rectification([site], true),
  }),
  'KanbanProjectQualitySafe/getSupplierNum'(site) {
    const intoNum = unitsOf(site).length
    // While building, all units are present; when closing or stopped, one has left; when
    // completed, all have. Three units on a stopped site give atNum 2 and exitNum 1.
    const atNum = onSite(site, site.stage === 'building' ? intoNum : intoNum - 1)
    return { intoNum, exitNum: intoNum - atNum, atNum }
  },
  'KanbanProjectQualitySafe/getEquipmentNum': (site) =>
    total(equipment(site), ({ name, value }) => (LARGE_EQUIPMENT.includes(name) ? value : 0)),
  'KanbanProjectQualitySafe/getAtBigProject': (site) => dangerousWorks([site]),
  'KanbanProjectQualitySafe/getAtRiskStatistics': (site, safety) => risks([site], safety),
  'KanbanProjectQualitySafe/getRectificationStatistics': (site, safety) => rectification([site], safety),
  'KanbanProjectQualitySafe/getAtEquipment': equipment,
  'KanbanProjectQualitySafe/getHiddenNumChart'(site, safety) {
    const all = findingsOf(site, safety)
    return monthsSoFar().map((month) => {
      // isSame compares the year as well, so findings of last year fall outside the chart, though
      // ages reach back 364 days. The bar counts the part of the line that is still open.
      const found = all.filter((one) => month.isSame(one.found, 'month'))
      return { barValue: found.filter(({ open }) => open).length, lineValue: found.length }
    })
  },
  'KanbanProjectQualitySafe/getProblemRank': (site, safety) => ({
    problemRank: topOf([site], safety, 'kind'),
    unitRank: topOf([site], safety, 'unit'),
  }),
}
