/*
 * Works out the money on the boards from the contract amount, dates and stage of the sites.
 * planned spreads the amount over the site's time, built takes a share of it, approved trails
 * built and received trails approved; cost and debts follow from these. Such a function gives the
 * total reached by a day, so the output of a month or year is the difference between two days.
 * Three maps tie the results to the paths that the boards ask for.
 */
import dayjs, { type Dayjs } from 'dayjs'
import { text } from '../../core/http'
import { between, byProvince, isCompleted, monthsSoFar, tally, total, underWay, type Site } from './sites'

const tenThousands = (yuan: number) => Math.round(yuan / 1e4)
const millions = (yuan: number, decimals = 0) => Number((yuan / 1e6).toFixed(decimals))

/** How much gets built in each month: little at the Spring Festival, less in the rains. */
const SEASON = [0.8, 0.45, 0.95, 1.1, 1.15, 0.9, 0.95, 1.05, 1.15, 1.2, 1.2, 1.1]
/**
 * Counts seasonal months since year 0. The shares in SEASON must add up to 12, the step from one
 * year to the next, or the curve would jump at New Year. 16 March gives year * 12 + 0.8 + 0.45 +
 * 0.95 * 15 / 31, about 1.71 past the start of the year.
 */
const effort = (date: Dayjs): number =>
  date.year() * 12 +
  total(SEASON.slice(0, date.month()), (share) => share) +
  (SEASON[date.month()] * (date.date() - 1)) / date.daysInMonth()

/** What a site has reached by a day. */
type Reached = (site: Site, by?: Dayjs) => number

/**
 * The share is held between 0 and 1, so nothing is planned before the start and no more than the
 * amount after the end. A site that starts and ends on the same day divides by 1 instead of 0.
 */
const planned: Reached = ({ amount, start, end }, by = dayjs()) =>
  amount * Math.min(1, Math.max(0, (effort(by) - effort(start)) / (effort(end) - effort(start) || 1)))
/**
 * Unlike planned, this stops at today: a later day counts as now, so the current month and year
 * hold only what has been built so far.
 */
const built: Reached = (site, by = dayjs()) => {
  // A building site's pace hangs on its name alone and stays the same over time, so the total does
  // not fall from one day to a later one.
  const pace = { building: between(site, 'pace', 86, 99), closing: 98, stopped: 62, completed: 100 }[site.stage]
  return (planned(site, by.isAfter(dayjs()) ? dayjs() : by) * pace) / 100
}
/**
 * Future days are cut to today before the delay is taken off. On 10 June the month's end, 1 July,
 * becomes 31 May with a delay of 10 days; the other way round it would be 21 June, which built
 * cuts to 10 June, and the delay would be lost.
 */
const daysBefore = (days: number, by = dayjs()) => (by.isAfter(dayjs()) ? dayjs() : by).subtract(days, 'day')
const approved: Reached = (site, by) => built(site, daysBefore(10, by)) * 0.95
/**
 * The delays add up: approved goes back another 10 days, so this is the output of 35 days ago. Of
 * that, 0.95 * 0.84, about 80%, has come in, or 89% on a completed site.
 */
const received: Reached = (site, by) => approved(site, daysBefore(25, by)) * (isCompleted(site) ? 0.94 : 0.84)
const receivable: Reached = (site, by) => approved(site, by) - received(site, by)
/**
 * The plan cost in proportion to the output, give or take a few percent: a plan of 57 million,
 * half built, with a roll of 100 gives 28.5 million. Like payable and overdue it ignores the day
 * and stands for today, so within would make 0 of it.
 */
const cost: Reached = (site) =>
  (site.planCost * built(site) * between(site, 'cost', 94, 103)) / (site.amount || 1) / 100
const payable: Reached = (site) => cost(site) * (isCompleted(site) ? 0.04 : 0.17)
/**
 * Nothing is overdue while a site is building; in the other stages 20 to 55% of the receivable is.
 */
const overdue: Reached = (site) =>
  site.stage === 'building' ? 0 : (receivable(site) * between(site, 'late', 20, 55)) / 100

/**
 * The end of one period is the start of the next, so the months add up to the year without gap or
 * overlap.
 */
const within = (of: Reached, from: Dayjs, unit: 'month' | 'year') => (site: Site) =>
  of(site, from.add(1, unit)) - of(site, from)
/**
 * The year is fixed when this is called, so call it inside an answer; at module level it would
 * outlive New Year.
 */
const thisYear = (of: Reached) => within(of, dayjs().startOf('year'), 'year')
const monthly = (sites: Site[], of: Reached) =>
  monthsSoFar().map((month) => tenThousands(total(sites, within(of, month, 'month'))))

/**
 * Rounds site by site, before tally adds up. Names whose total comes to 0 are then dropped by
 * tally.
 */
const scaled = (of: (site: Site) => number) => (site: Site) => tenThousands(of(site))
const amountOf = ({ amount }: Site) => amount
const field =
  (key: string) =>
  ({ row }: Site) =>
    text(row[key])
const nameOf = ({ name }: Site) => name
/** The names of the firm's partners all begin with their town. */
const short = (key: string) => (site: Site) => field(key)(site).replace(/^江州市?|有限公司$/g, '')

/** The ten largest, with two amounts each. */
function pairs(
  sites: Site[],
  by: (site: Site) => string,
  first: (site: Site) => number,
  second: (site: Site) => number,
) {
  const rows = tally(sites, by, scaled(first)).slice(0, 10)
  // Only the first amount decides who is listed and in what order. The second is looked up by
  // name, and a name that tally dropped for having none gets 0.
  const others = new Map(tally(sites, by, scaled(second)).map(({ name, value }) => [name, value]))
  return {
    list1: rows.map(({ name }) => name),
    list2: rows.map(({ value }) => value),
    list3: rows.map(({ name }) => others.get(name) ?? 0),
  }
}

/** The app draws the first entry at the bottom. */
const top15 = (sites: Site[], by: (site: Site) => string, of: (site: Site) => number) =>
  tally(sites, by, scaled(of)).slice(0, 15).reverse()

/** Lying bars too: the largest comes last. */
function output(sites: Site[], by: (site: Site) => string) {
  const { list1, list2, list3 } = pairs(sites, by, thisYear(planned), thisYear(built))
  return { list1: list1.reverse(), list2: list2.reverse(), list3: list3.reverse() }
}

function customers(sites: Site[], of: (site: Site) => number) {
  const rows = top15(sites, short('owner'), of)
  return { list1: rows.map(({ name }) => name), list2: rows.map(({ value }) => value) }
}

type Answers = Record<string, (sites: Site[]) => unknown>

/**
 * Money in getBaseInfo is in millions of yuan; elsewhere in this map it is in units of 10,000.
 */
export const firmAnswers: Answers = {
  'KanbanCompany/getBaseInfo'(sites) {
    const building = sites.filter(underWay)
    const carried = building.filter(({ start }) => start.year() < dayjs().year())
    // completedProjectAmount sums the full contracts of these sites, whereas
    // currYearCompletedAmount is what all sites have built since 1 January.
    const completed = sites.filter(isCompleted)
    return {
      inProjectNum: building.length,
      inProjectAmount: millions(total(building, amountOf)),
      carryForwardProjectNum: carried.length,
      carryForwardProjectAmount: millions(total(carried, amountOf)),
      completedProjectNum: completed.length,
      completedProjectAmount: millions(total(completed, amountOf)),
      currYearCompletedAmount: millions(total(sites, thisYear(built))),
      shutdownProjectNum: sites.filter(({ stage }) => stage === 'stopped').length,
    }
  },
  'KanbanCompany/getOutputCashflowAnalysisList': (sites) => ({
    list1: monthly(sites, built),
    list2: monthly(sites, approved),
    list3: monthly(sites, received),
  }),
  'KanbanCompany/getAccountsReceivableAnalysisList'(sites) {
    // The balance at the end of a month, not its change. For the current month daysBefore cuts
    // that end to today.
    const list3 = monthsSoFar().map((month) =>
      tenThousands(total(sites, (site) => receivable(site, month.add(1, 'month')))),
    )
    // What was approved in a month is still owed at its end
    const list2 = monthly(sites, approved).map((added, month) => Math.min(added, list3[month]))
    // Splits the balance into older and new debt. With 500 owed and 200 approved the parts are 300
    // and 200; with only 150 owed they are 0 and 150, as the minimum keeps list1 from going
    // negative.
    return { list1: list3.map((owed, month) => owed - list2[month]), list2, list3 }
  },
  'KanbanCompany/getProjectNumRanking': (sites) => byProvince(sites.filter(underWay)),
  'KanbanCompany/getProjectAmountRanking': (sites) => byProvince(sites.filter(underWay), scaled(amountOf)),
  'KanbanCompany2/getOutputValue': (sites) => output(sites, short('manage')),
  'KanbanCompany2/getCompletedAmount': (sites) => output(sites, field('projectType')),
  'KanbanCompany2/getInProject': (sites) => pairs(sites.filter(underWay), nameOf, receivable, payable),
  'KanbanCompany2/getCompletedProject': (sites) => pairs(sites.filter(isCompleted), nameOf, receivable, payable),
  'KanbanCompany2/getTop15Customer': (sites) => customers(sites, amountOf),
  'KanbanCompany2/getOverdueCustomer': (sites) => customers(sites, overdue),
  'KanbanCompany2/getUndertakeProject': (sites) => tally(sites, short('manage')).slice(0, 9),
  'KanbanBusiness/getProjectOutputValue': (sites) => byProvince(sites, scaled(thisYear(built))),
  'KanbanBusiness/getProjectReceivable': (sites) => byProvince(sites, scaled(receivable)),
}

/**
 * Text that is no date gives an invalid day, for which isAfter is false, so such a site does not
 * count as won.
 */
const wonOn = (site: Site) => dayjs(field('itemDate')(site))
/** The last twelve months count as the year, so that the board is not bare in spring. */
const won = (sites: Site[]) => sites.filter((site) => wonOn(site).isAfter(dayjs().subtract(1, 'year')))
const customerType = (site: Site) => (field('owner')(site).endsWith('公司') ? '国有企业' : '政府及事业单位')

export const marketAnswers: Answers = {
  'KanbanMarket/getKanbanMarket'(sites) {
    const bids = won(sites)
    // Where the firm builds, it follows a few more tenders
    const tracked = (site: Site) => between(site, 'tenders', 2, 4)
    // With at least 2 tenders per site the three numbers stay in order: 10 sites with 4 wins have
    // 20 or more tracked, 14 submitted and 4 won. bidProjectMap repeats the same rolls and so adds
    // up to bidProjectNum.
    return {
      bidProjectNum: total(sites, tracked),
      submitBidProjectNum: sites.length + bids.length,
      winBidProjectNum: bids.length,
      currentYearWinBidContractMoney: total(bids, scaled(amountOf)),
      bidProjectMap: byProvince(sites, tracked),
      winBidProjectMap: byProvince(bids),
      modelLine: tally(bids, field('modelLine'), scaled(amountOf)),
      modelApp: tally(bids, field('modelApp'), scaled(amountOf)),
      qualification: tally(bids, short('qualification'), scaled(amountOf)),
      customerType: tally(bids, customerType, scaled(amountOf)),
    }
  },
  'KanbanMarket/getBidProjectAnalyze': (sites) =>
    SEASON.map((_, month) => {
      // The entries run from January to December, but won spans the last twelve months, so months
      // still to come show the wins of last year.
      const bids = won(sites).filter((site) => wonOn(site).month() === month)
      return { barValue: total(bids, scaled(amountOf)), lineValue: bids.length }
    }),
  'KanbanMarket/getBidAmount': (sites) => top15(won(sites), nameOf, amountOf),
}

const COSTS = { 材料费: 46, 人工费: 22, 分包费: 17, 机械费: 9, 间接费: 6 }

export const projectAnswers: Record<string, (site: Site) => unknown> = {
  'KanbanProject/getProjectImage'(site) {
    const count = (...kinds: string[]) =>
      site.contracts.filter(({ contractTypeId }) => kinds.includes(text(contractTypeId))).length
    // The first six fields hold numbers of contracts by type. The last four are in millions with
    // one decimal: receivable, payable, plan cost and cost so far.
    return {
      actualDate: count('0'),
      amountAccount: count('1'),
      amountReceivable: count('2'),
      amountReceived: count('5'),
      amountPayable: count('4'),
      amountPaid: count('3', '6'),
      projectSettlementAmount: millions(receivable(site), 1),
      actualCost: millions(payable(site), 1),
      internalLendingAmount: millions(site.planCost, 1),
      incomeAmount: millions(cost(site), 1),
    }
  },
  'KanbanProject/getCostAnalysis'(site) {
    const weights = Object.entries(COSTS).map(([name, usual]) => ({
      name,
      weight: usual * between(site, name, 85, 115),
    }))
    // The weights vary by up to 15% around their usual share, so dividing by their sum is what
    // makes the parts add up to the cost, apart from rounding.
    const whole = total(weights, ({ weight }) => weight)
    return weights.map(({ name, weight }) => ({ name, value: tenThousands((cost(site) * weight) / whole) }))
  },
  'KanbanProject/getRiskAnalysis': (site) => ({
    list: Array.from(
      { length: 7 },
      (_, axis) => between(site, `risk ${axis}`, 25, 70) + (site.stage === 'stopped' ? 25 : 0),
    ),
  }),
}
