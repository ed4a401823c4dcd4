import dayjs, { type Dayjs } from 'dayjs'
import { projectBase, supplierBase } from '../masterData/index'
import type { Context } from '../../core/context'
import { demoAccounts } from '../accounts/data'
import { text, type Post, type Row } from '../../core/http'
import { readOrganisation } from '../organisation/index'
import { groupBy } from '../../core/store'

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
  author: Post
  created: Dayjs
  /** The last day that a field named; the end of a period follows its start. */
  day: Dayjs
  /** The sum that it is about, tax included. */
  amount: number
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

/** Casts the people, projects and contracts of the firm for sample documents. */
export function createScenes(context: Pick<Context, 'table'>) {
  const { table } = context
  const { members, postOf } = readOrganisation(context)
  const [{ tenantId }] = members()
  const staff = members().filter((member) => member.tenantId === tenantId && member.mainFlag === '1')
  const demo = new Set(demoAccounts.filter(({ locked }) => !locked).map(({ username }) => username))
  const posts = new Map(staff.slice(0, 60).map((member) => [member.username, postOf(member)]))
  const everyone = [...posts.values()]
  const first = posts.get(demoAccounts[0].username)!
  const users = [...posts].flatMap(([username, post]) => (demo.has(username) ? [post] : []))
  /** The firm's leaders ask for leave, and write no site documents. */
  const authors = (from: Post[], own: boolean) => (own ? from : from.filter(({ dpt }) => !dpt.endsWith('领导')))

  const people = table('/hr/person').rows.slice(0, everyone.length)
  const projects = table(projectBase).rows.filter(({ state }) => state !== '4')
  const suppliers = table(supplierBase).rows
  const contracts = groupBy(
    ['Subcontract', 'Macontract', 'Rentcontract', 'Othercontract'].flatMap(
      (kind) => table(`/pmba/PmBa${kind}Final`).rows,
    ),
    (contract) => text(contract.projectId),
  )
  const withContract = projects.filter(({ id }) => contracts.has(id))

  return (key: string, document: string, i: number, running: boolean): Scene => {
    // What waits for approval comes from the whole firm, so that nobody's desk is buried.
    // The first demo account finds a document of its own in every list.
    const author =
      i === 0 ? first : choose(authors(running ? everyone : users, /^\/(hr|oa)\//.test(key)), `author ${key}`)
    const own = withContract.filter(({ projectDepartmentId }) => projectDepartmentId === author.dptId)
    const project = choose(own.length ? own : withContract, `project ${key}`)
    const contract = choose(contracts.get(project.id) ?? [], `contract ${key}`)
    const minutes = hash(`time ${key}`) % 540
    const age = ages[i] ?? 112 + (i % 900)
    const created = dayjs()
      .startOf('day')
      .subtract(age, 'day')
      .add(480 + minutes, 'minute')
      .add(hash(key) % 60, 'second')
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
      amount: Math.max(6800, Math.round((Number(contract.money) * (3 + (hash(key) % 22))) / 100)),
    }
  }
}
