import dayjs, { type Dayjs } from 'dayjs'
import { payContracts, projectBase, supplierBase } from '../masterData/index'
import type { Context } from '../../core/context'
import { demoAccounts } from '../accounts/data'
import { text, type Post, type Row } from '../../core/http'
import { readOrganisation } from '../organisation/index'
import { groupBy } from '../../core/store'
import type { Recipe } from './recipes'

/** What one sample document is about; all its fields tell the same story. */
export interface Scene {
  /** Tells the document from all others, so that it is the same after every start. */
  key: string
  /** What the menus call it. */
  document: string
  project: Row
  contract: Row
  supplier: Row
  /** A person other than the author. */
  person: Row
  /** Those whom its lines may name. */
  people: Row[]
  author: Post
  created: Dayjs
  /** The last day that a field named; the end of a period follows its start. */
  day: Dayjs
  /** The sum that it is about, tax included. */
  amount: number
  /** Rows to take its lines from, by the key of the list. */
  lines?: Recipe['lines']
}

export function hash(content: string): number {
  let value = 2166136261
  for (let i = 0; i < content.length; i++) value = Math.imul(value ^ content.charCodeAt(i), 16777619)
  return (value ^ (value >>> 15)) >>> 0
}

export const choose = <T>(from: readonly T[], key: string): T => from[hash(key) % from.length]

/** Days before today on which the documents of one kind were written, the latest first. */
const ages = [1, 2, 4, 6, 9, 13, 18, 25, 33, 44, 57, 72, 90, 112]
export const usualCount = ages.length

/** Every kind has a pace of its own. */
function ageOf(kind: string, i: number): number {
  if (i >= usualCount) return 200 + (i % 900)
  const pace = 1 + (hash(`pace ${kind}`) % 7) / 10
  return Math.round(ages[i] * pace) + (hash(`rest ${kind}`) % 4)
}

interface Part {
  /** Names the run of samples; `i` counts within it. */
  kind: string
  i: number
  document: string
  recipe: Recipe
  /** It belongs to the first demo account, which finds something to edit in every list. */
  isOwn: boolean
}

/** Casts the people, projects and contracts of the firm for sample documents. */
export function createScenes(context: Pick<Context, 'table'>) {
  const { table } = context
  const { members, postOf } = readOrganisation(context)
  const [{ tenantId }] = members()
  const staff = members()
    .filter((member) => member.tenantId === tenantId)
    .slice(0, 80)
  const everyone = staff.map(postOf)
  const accounts = demoAccounts
    .filter(({ locked }) => !locked)
    .flatMap(
      ({ username }) => everyone.find((_, i) => staff[i].username === username && staff[i].mainFlag === '1') ?? [],
    )

  const people = table('/hr/person').rows.slice(0, 60)
  const projects = table(projectBase).rows.filter(({ state }) => state !== '4')
  const suppliers = table(supplierBase).rows
  const contracts = groupBy(payContracts(table), (contract) => text(contract.projectId))
  const withContract = projects.filter(({ id }) => contracts.has(id))

  const fittingFor = ({ by }: Recipe) => everyone.filter(({ pos, dpt }) => !by || by.includes(pos) || by.includes(dpt))

  /** A site's people write about their own project: who takes the place of an author from another site. */
  function substitute({ id, projectId, createDptId, createDpt }: Row, recipe: Recipe): Post | undefined {
    const site = table(projectBase).get(text(projectId))?.projectDepartmentId
    if (!site || site === createDptId || !text(createDpt).endsWith('项目部')) return undefined
    const there = (post: Post) => post.dptId === site
    return choose(fittingFor(recipe).filter(there), text(id)) ?? everyone.find(there)
  }

  function authorOf(key: string, recipe: Recipe): Post {
    const fitting = fittingFor(recipe)
    if (!fitting.length) throw new Error(`Nobody can write ${key}: the firm has no ${recipe.by?.join(', ')}`)
    // Those with whom one can log in write twice as much
    return choose([...fitting, ...fitting.filter((post) => accounts.includes(post))], `author ${key}`)
  }

  function scene({ kind, i, document, recipe, isOwn }: Part): Scene {
    const key = `${kind} ${i}`
    const author = isOwn ? accounts[0] : authorOf(key, recipe)
    const own = withContract.filter(({ projectDepartmentId }) => projectDepartmentId === author.dptId)
    const project = recipe.oncePerProject
      ? projects[i % projects.length]
      : choose(own.length ? own : withContract, `project ${key}`)
    const contract = choose(contracts.get(project.id) ?? contracts.get(withContract[0].id) ?? [], `contract ${key}`)
    const created = dayjs()
      .startOf('day')
      .subtract(ageOf(kind, i), 'day')
      .add(480 + (hash(`time ${key}`) % 540), 'minute')
      .add(hash(key) % 60, 'second')
    const [least, most] = recipe.amount ?? [0.03, 0.25].map((share) => Math.max(6800, Number(contract.money) * share))
    return {
      key,
      document,
      project,
      contract,
      supplier: suppliers.find(({ id }) => id === contract.supplierId) ?? suppliers[0],
      person: choose(people, `person ${key}`),
      author,
      created,
      day: created,
      amount: Math.round(least + ((most - least) * (hash(`amount ${key}`) % 1000)) / 1000),
      lines: recipe.lines,
      people,
    }
  }

  return { scene, substitute, projectCount: projects.length }
}
