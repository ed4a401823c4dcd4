import type { AnyBill } from '../../../src/bill/define'
import { documentName, opinions, type Engine } from '../approval/engine'
import type { Context } from '../../core/context'
import { completedWithoutApproval } from '../menus/data'
import { writtenBy } from '../../core/entities'
import type { Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { groupBy, idOf } from '../../core/store'
import { loadDefinitions } from './definitions'
import { choose, createScenes, hash, usualCount, type Scene } from './scene'
import { attached, fill } from './values'

const states: Record<string, string> = { 0: '编辑中', 1: '处理中', 2: '已暂停', 3: '已终止', 4: '已完成' }
/** The states of a kind's documents, the latest first. */
const course = '01440424434444'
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
  const { billStateId: _, ...mark } = list.query
  return mark
}

/** Fills the table of every document that the app knows, each when it is first used. Seeds given later take its place. */
export async function installSamples(context: Context, engine: Engine): Promise<void> {
  const { route, table, seed, afterwards, size } = context
  let scenes: ReturnType<typeof createScenes> | undefined
  const definitions = await loadDefinitions()
  // Several pages may show the same records; the supplier's views follow the firm's own.
  const kinds = groupBy(
    definitions.toSorted(([a], [b]) => Number(a.startsWith('/supplier')) - Number(b.startsWith('/supplier'))),
    ([, bill]) => bill.api,
  )

  for (const [api, pages] of kinds) {
    const fields = Object.assign({}, ...pages.toReversed().map(([, { objOpt }]) => objOpt)) as AnyBill['objOpt']
    const entity = api.split('/').at(-1) ?? ''
    const count = size === 'large' && entity === 'PmStartReport' ? 10_000 : usualCount
    const views = [...groupBy(pages, ([, bill]) => JSON.stringify(markOf(bill))).values()].map(
      ([[routePath, bill]]) => {
        const name = documentName(routePath) ?? ''
        const key = bill.processDefKey ?? entity
        const approved = key !== false && !completedWithoutApproval.includes(name)
        // What is only looked at has been completed elsewhere
        const filledIn = bill.form?.saveOrUpdate !== false
        return { routePath, name, key, approved, filledIn, mark: markOf(bill) }
      },
    )

    const approvals: (() => void)[] = []
    // Who has to decide depends on the project that a document ends up with
    afterwards(api, () => approvals.forEach((begin) => begin()))
    seed(api, () => {
      scenes ??= createScenes(context)
      for (const [nth, { routePath, name, key, approved, filledIn, mark }] of views.entries()) {
        for (let i = 0; i < count; i++) {
          // The mass of the large firm is history.
          const planned = course[i] ?? '4'
          const state = filledIn && (approved || planned === '0') ? planned : '4'
          const scene = scenes([api, ...(nth ? [nth] : []), i].join(' '), name, i, state === '1' || state === '2')
          const document = {
            attachment: attached(scene.key),
            remark: '',
            billDate: scene.created.format('YYYY-MM-DD'),
            ...fill(fields, scene),
            ...common(scene, entity, i + nth * usualCount, state),
            ...mark,
          }
          // The table stands already, so the process finds its document there.
          table(api).add(document)
          if (key !== false && approved && state !== '0' && i < usualCount)
            approvals.push(() => approve(api, key, routePath, document.id, state))
        }
      }
      return []
    })
    // Lists with an address of their own read the same table, unless a module answers them.
    for (const [, { list, pages: more = {} }] of pages) {
      for (const page of [{ list }, ...Object.values(more)]) {
        const address = typeof page === 'object' && 'list' in page ? page.list?.fetchList : undefined
        if (typeof address === 'string' && !/^\/\w+\/\w+\/page$/.test(address)) serve(address, api)
      }
    }
    if (views.some(({ approved }) => approved)) engine.beforeListing(() => void table(api))
  }

  function serve(address: string, api: string): void {
    route(`GET ${address}`, ({ query }) => page(selectRows(table(api).rows, query), query))
  }

  function approve(api: string, key: string, routePath: string, dataId: string, state: string): void {
    const ended = state === '4' || state === '3'
    const decided = state === '4' ? Infinity : 1 + (hash(dataId) % 3)
    const decisions = engine.resume(api, { key, dataId, routePath, decided, ended })
    for (const [i, { taskId, node, approver, time }] of decisions.entries()) {
      const refused = state === '3' && i === decisions.length - 1
      table(opinions).add({
        id: idOf(`opinion ${taskId}`),
        version: '1',
        mainId: dataId,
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
}
