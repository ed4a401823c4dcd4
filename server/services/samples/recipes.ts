import type { Row } from '../../core/http'

/** How the samples of one kind of document are made. What has to be worked out from a row is for `refine`. */
export interface Recipe {
  /** The posts or departments whose people write them. */
  by?: string[]
  /** The least and the most that one is about, in yuan; else a part of its contract. */
  amount?: [least: number, most: number]
  /** Values by field. The nth sample takes the nth of each list, so lists of one length tell one story. */
  values?: Record<string, unknown[]>
  /** Rows by list. A sample takes two or three of them; the columns that they leave out are made up. */
  lines?: Record<string, Row[]>
  /** No project has two of them. */
  oncePerProject?: boolean
}

export type Sample = (bases: string | string[], recipe: Recipe) => void

/** By a document's base path; the first match counts. */
const usual: [RegExp, Recipe][] = [
  [/^\/hr\/.*(leave|evection|business.*application|report)/, { amount: [300, 6000] }],
  [/^\/hr\//, { by: ['人力资源部'], amount: [5000, 18_000] }],
  [/^\/oa\//, { by: ['行政专员', '办公室主任'], amount: [800, 90_000] }],
  [/^\/la\//, { by: ['法务风控部'], amount: [60_000, 4_000_000] }],
  [/^\/fi\/|\/(fi[a-z]+|pmfc\w+)$/, { by: ['会计', '出纳'], amount: [20_000, 1_500_000] }],
  [/market|customer/, { by: ['市场经营部'], amount: [8_000_000, 300_000_000] }],
  [/technology/, { by: ['技术专员', '项目总工'], amount: [5000, 200_000] }],
  [/^\/material\//, { by: ['材料员'] }],
  [/quality/, { by: ['质量专员', '施工员'], amount: [500, 30_000] }],
  [/safe/, { by: ['安全员', '安全专员'], amount: [500, 30_000] }],
  [/^\/pmba\//, { by: ['合约成本部', '预算员'] }],
  [/^/, { by: ['项目总工', '施工员', '资料员'], amount: [8000, 400_000] }],
]

export function createRecipes() {
  const given = new Map<string, Recipe>()
  const sample: Sample = (bases, recipe) => {
    for (const base of [bases].flat()) {
      if (given.has(base.toLowerCase())) throw new Error(`The samples of ${base} are described twice`)
      given.set(base.toLowerCase(), recipe)
    }
  }
  const recipeOf = (base: string): Recipe => ({
    ...usual.find(([pattern]) => pattern.test(base.toLowerCase()))?.[1],
    ...given.get(base.toLowerCase()),
  })
  return { sample, recipeOf }
}
