import dayjs, { type Dayjs } from 'dayjs'
import type { Context } from '../../core/context'
import { text, type Row } from '../../core/http'
import { groupBy } from '../../core/store'
import { payContracts, projectBase } from '../../services/masterData/index'
import { hash } from '../../services/samples/scene'

/** A project as the statistics see it. Amounts are in yuan. */
export interface Site {
  id: string
  name: string
  row: Row
  province: string
  stage: 'building' | 'closing' | 'stopped' | 'completed'
  amount: number
  /** as the ledger of plan costs has it */
  planCost: number
  start: Dayjs
  end: Dayjs
  contracts: Row[]
}

/** The sample firm's town is on no map, so its projects are dealt out to provinces. */
const PROVINCES = '浙江省 浙江省 山东省 湖北省 浙江省 浙江省 广东省 四川省 山东省 浙江省 陕西省'.split(' ')
/** By the codes of "pm_project_state"; the others are no building sites. */
const STAGES: Record<string, Site['stage']> = {
  2: 'building',
  3: 'stopped',
  4: 'completed',
  6: 'building',
  7: 'closing',
}

export function sitesOf({ table }: Pick<Context, 'table'>): Site[] {
  const contracts = groupBy(payContracts(table), ({ projectId }) => text(projectId))
  const planned = table('/pmba/PmBaPlanCost').rows.filter(({ funFlag }) => funFlag === 'final')
  const planCosts = new Map(planned.map(({ projectId, amount }) => [projectId, Number(amount)]))
  return table(projectBase)
    .rows.filter((row) => STAGES[text(row.state)] && row.startDate && row.endDate)
    .map((row, i) => ({
      id: row.id,
      name: text(row.projectAbbreviation),
      row,
      province: PROVINCES[i % PROVINCES.length],
      stage: STAGES[text(row.state)],
      amount: Number(row.contractAmount) || 0,
      planCost: planCosts.get(row.id) ?? (Number(row.contractAmount) || 0) * 0.57,
      start: dayjs(text(row.startDate)),
      end: dayjs(text(row.endDate)),
      contracts: contracts.get(row.id) ?? [],
    }))
}

export const underWay = ({ stage }: Site): boolean => stage === 'building' || stage === 'closing'
export const isCompleted = ({ stage }: Site): boolean => stage === 'completed'

/** A whole number that is always the same for this site and this matter. */
export const between = ({ name }: Pick<Site, 'name'>, matter: string, least: number, most: number): number =>
  least + (hash(`${name} ${matter}`) % (most - least + 1))

export const total = <T>(items: T[], of: (item: T) => number): number => items.reduce((sum, item) => sum + of(item), 0)

/** Totals by name, the largest first. */
export const tally = <T>(items: T[], nameOf: (item: T) => string, of: (item: T) => number = () => 1) =>
  [...groupBy(items, nameOf)]
    .map(([name, group]) => ({ name, value: total(group, of) }))
    .filter(({ value }) => value > 0)
    .sort((a, b) => b.value - a.value)

export const byProvince = (sites: Site[], of?: (site: Site) => number) => tally(sites, ({ province }) => province, of)

/** This year's months so far. */
export const monthsSoFar = (): Dayjs[] =>
  Array.from({ length: dayjs().month() + 1 }, (_, month) => dayjs().startOf('year').month(month))
