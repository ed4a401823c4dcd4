import type { AnyBill, Fields } from '../../../src/bill/define'
import { documentName, opinions, type Engine, type Past } from '../approval/engine'
import type { Context } from '../../core/context'
import { withoutApproval } from '../menus/data'
import { writtenBy } from '../../core/entities'
import { list, record, text, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { groupBy, idOf, type Stored } from '../../core/store'
import { billsIn, loadDefinitions } from './definitions'
import type { Recipe } from './recipes'
import type { Sparse } from './sparse'
import { choose, createScenes, usualCount, type Scene } from './scene'
import { attached, complete, fill } from './values'

const states: Record<string, string> = { 0: '编辑中', 1: '处理中', 2: '已暂停', 3: '已终止', 4: '已完成' }
/** The states of a kind's documents, the latest first. The second draft is the sparse one. */
const courses = ['01440424434444', '04141402444344', '01404434244444', '04414042444434', '01143044424444']
const agreements = ['同意', '同意，请按计划执行', '情况属实，同意', '已核对附件，同意办理']

/** What every document carries. */
function common({ key, author, created }: Scene, entity: string, i: number, state: string) {
  const time = created.format('YYYY-MM-DD HH:mm:ss')
  return {
    id: idOf(key),
    version: '1',
    billCode: `${entity.replace(/[^A-Z]/g, '')}${created.format('YYYYMMDD')}${String((i % 900) + 1).padStart(3, '0')}`,
    billStateId: state,
    billState: states[state],
    ...writtenBy(author),
    createTime: time,
    updateTime: time,
  }
}

/** What a list asks of all its records tells them from the others of their entity: quality hazards from safety hazards. */
function markOf({ list }: AnyBill): Row {
  if (typeof list?.query !== 'object') return {}
  const { billStateId: _, entityExt, ...mark } = list.query
  const firsts = Object.entries(record(entityExt)).map(([key, wanted]) => [key, [wanted].flat()[0]])
  return { ...mark, ...Object.fromEntries(firsts) }
}

const queryOf = (mark: Row) => Object.fromEntries(Object.entries(mark).map(([key, value]) => [key, list(value)]))

/** The samples of an entity's nth view. */
function runOf(api: string, nth: number) {
  const kind = nth ? `${api} ${nth}` : api
  return { kind, course: choose(courses, kind), idAt: (i: number) => idOf(`${kind} ${i}`) }
}

/** The records of an entity that some pages show. */
function viewOf(pages: [routePath: string, bill: AnyBill][], entity: string) {
  const all = pages.map(([routePath, bill]) => {
    const name = documentName(routePath.replace(/[^/]+$/, 'index')) ?? ''
    // A task leads to the form beside "index", never to a further page
    const key = routePath.endsWith('/index') && (bill.processDefKey ?? entity)
    // What is only looked at has been completed elsewhere
    const filledIn = bill.form?.saveOrUpdate !== false
    return { routePath, bill, name, filledIn, process: !withoutApproval.has(name) && key }
  })
  const main = all.find(({ filledIn, process }) => filledIn && process) ?? all[0]
  return { ...main, mark: markOf(main.bill), routePaths: pages.map(([routePath]) => routePath) }
}
type View = ReturnType<typeof viewOf>

interface Helpers {
  engine: Engine
  recipeOf: (base: string) => Recipe
  sparse: Sparse
}

/** Fills the table of every document that the app knows and nobody has seeded, each when it is first used. */
export async function installSamples(context: Context, { engine, recipeOf, sparse }: Helpers) {
  const { route, table, seed, isSeeded, afterwards, size } = context
  let scenes: ReturnType<typeof createScenes> | undefined
  const definitions = (await loadDefinitions()).flatMap(([folder, bill]) =>
    billsIn(bill).map(([name, one]): [string, AnyBill] => [`${folder}/${name}`, one]),
  )
  // Several pages may show the same records; the supplier's views follow the firm's own.
  const kinds = groupBy(
    definitions.toSorted(([a], [b]) => Number(a.startsWith('/supplier')) - Number(b.startsWith('/supplier'))),
    ([, bill]) => bill.api.toLowerCase(),
  )
  const sparseIds = new Map<string, string>()

  for (const pages of kinds.values()) {
    const { api } = pages[0][1]
    const fields = Object.assign({}, ...pages.toReversed().map(([, { objOpt }]) => objOpt)) as Fields
    const views = [...groupBy(pages, ([, bill]) => JSON.stringify(markOf(bill))).values()].map((some) =>
      viewOf(some, api.split('/').at(-1) ?? ''),
    )
    const made = !isSeeded(api)
    if (made) seed(api, () => views.flatMap((view, nth) => make(api, fields, view, nth)))
    if (views.some(({ process }) => process)) engine.beforeListing(() => void table(api))

    afterwards(api, (held) => {
      for (const [nth, view] of views.entries()) {
        const { course, idAt } = runOf(api, nth)
        const { routePaths, bill, mark } = view
        if (made) for (let i = 0; i < usualCount; i++) finish(api, idAt(i), view, i === course.lastIndexOf('1'))
        else for (const document of held.rows) if (document.billStateId === '1') send(api, document, view)
        const id = made ? idAt(course.lastIndexOf('0')) : selectRows(held.rows, queryOf(mark)).slice(1).at(-1)?.id
        if (!id) continue
        const required = [...(bill.form?.required ?? []), ...Object.keys(mark)]
        sparse.mark(held, id, fields, { ...bill.form, required })
        for (const path of routePaths) sparseIds.set(path, id)
      }
    })

    for (const [, { list, pages: more = {} }] of pages) {
      for (const page of [{ list }, ...Object.values(more)]) {
        const address = typeof page === 'object' && 'list' in page ? page.list?.fetchList : undefined
        if (typeof address === 'string') serve(address, api)
      }
    }
  }

  function make(api: string, fields: Fields, { bill, name, filledIn, process, mark }: View, nth: number): Row[] {
    const cast = (scenes ??= createScenes(context))
    const entity = api.split('/').at(-1) ?? ''
    const { kind, course } = runOf(api, nth)
    const recipe = recipeOf(api)
    const usual = recipe.oncePerProject ? Math.min(usualCount, cast.projectCount) : usualCount
    return Array.from({ length: size === 'large' && entity === 'PmStartReport' ? 10_000 : usual }, (_, i) => {
      // The mass of the large firm is history.
      const planned = course[i] ?? '4'
      const state = filledIn && (process || planned === '0') ? planned : '4'
      const scene = cast.scene({ kind, i, document: name, recipe, isOwn: state === '0' })
      const told = {
        attachment: attached(scene.key),
        remark: '',
        billDate: scene.created.format('YYYY-MM-DD'),
        ...fill(fields, scene),
      }
      return {
        ...complete(told, fields, bill.form),
        ...common(scene, entity, i + nth * usualCount, state),
        ...Object.fromEntries(Object.entries(recipe.values ?? {}).map(([key, all]) => [key, all[i % all.length]])),
        ...mark,
      }
    })
  }

  /** Who wrote a document and who has to decide depends on the project that it has ended up with. */
  function finish(api: string, id: string, view: View, isSent: boolean): void {
    const { bill } = view
    const document = table(api).get(id)
    if (!document) return
    const author = scenes?.substitute(document, recipeOf(api))
    const whole = complete(document, bill.objOpt, { required: bill.form?.required })
    table(api).put({ ...whole, ...(author && writtenBy(author)), id })
    if (document.billStateId !== '0') send(api, document, view, isSent)
  }

  function send(api: string, { id, billStateId }: Stored, { process, routePath }: View, isSent = true): void {
    if (!process) return
    const state = text(billStateId)
    // Of two that are on their way, the newer lies with its author
    const decided = state === '4' ? Infinity : state === '1' && !isSent ? 0 : choose([1, 1, 2, 3], id)
    approve(api, { key: process, dataId: id, routePath, decided, ended: state === '4' || state === '3' }, state)
  }

  /** A list with an address of its own reads its document's table, unless that address is answered already. */
  function serve(address: string, api: string): void {
    const [, base] = /^(\/\w+\/\w+)\/page$/.exec(address) ?? []
    if (base && (kinds.has(base.toLowerCase()) || isSeeded(base))) return
    route(`GET ${address}`, ({ query }) => page(selectRows(table(api).rows, query), query), { unlessTaken: true })
  }

  function approve(api: string, past: Past, state: string): void {
    const decisions = engine.resume(api, past)
    for (const [i, { taskId, node, approver, time }] of decisions.entries()) {
      const refused = state === '3' && i === decisions.length - 1
      table(opinions).add({
        id: idOf(`opinion ${taskId}`),
        version: '1',
        mainId: past.dataId,
        taskId,
        nodeKey: node.key,
        nodeName: node.name,
        commonWord: refused ? '2' : '0',
        approvalOpinion: refused ? '条件尚不具备，先行终止' : choose(agreements, taskId),
        approvalDate: time,
        user: approver.name,
        psmFullName: `${approver.fullName}/${approver.name}`,
        createTime: time,
        approvalDetails: [],
      })
    }
  }

  return {
    sparseOf(this: void, routePath: string): string | undefined {
      const [, bill] = definitions.find(([path]) => path === routePath) ?? []
      if (bill) table(bill.api)
      return sparseIds.get(routePath)
    },
  }
}
