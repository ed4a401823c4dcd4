import type { Context } from './context'
import { Failure, list, record, text, type Call, type Post, type Row, type User } from './http'
import { page, selectRows } from './query'
import { day, now, type Stored } from './store'

/** A supplier gets nothing that names another firm. */
export const isOpenTo =
  (user: User | undefined) =>
  (row: Row): boolean =>
    !user?.creditCode || !('creditCode' in row) || row.creditCode === user.creditCode

/** The six calls that every "/service/Entity" answers unless a module has a route of its own. */
export const installEntities = (context: Context): void =>
  serveEntity(context, '/:service/:entity', ({ params }) => `/${params.service}/${params.entity}`)

/** Answers the six calls below `path` from the table that `baseOf` names. */
export function serveEntity({ route, table }: Context, path: string, baseOf: (call: Call) => string): void {
  const tableOf = (call: Call) => table(baseOf(call))
  function stored(call: Call, id: string): Stored {
    const found = tableOf(call).get(id)
    if (!found || !isOpenTo(call.user)(found)) throw new Failure('数据不存在或已被删除')
    return found
  }

  route(`GET ${path}/page`, (call) =>
    page(selectRows(tableOf(call).rows.filter(isOpenTo(call.user)), call.query), call.query),
  )

  route(`GET ${path}/:id`, (call) => stored(call, call.params.id))

  route(`POST ${path}`, (call) => {
    const given = record(call.body)
    const rows = tableOf(call)
    const time = now()
    return rows.add({
      ...given,
      ...numbered(given, baseOf(call).split('/')[2], rows.rows),
      ...creator(call),
      ...(call.user?.creditCode && { creditCode: call.user.creditCode }),
      id: '',
      version: '1',
      createTime: time,
      updateTime: time,
    })
  })

  route(`PUT ${path}`, (call) => {
    const given = record(call.body)
    return tableOf(call).put(changed(stored(call, text(given.id)), given))
  })

  route(`DELETE ${path}/ids`, (call) => {
    const ids = list(call.body)
    if (!ids.length) throw new Failure('请选择要删除的数据')
    const rows = tableOf(call)
    for (const id of ids) if (isOpenTo(call.user)(rows.get(id) ?? {})) rows.remove(id)
    return true
  })

  route(`DELETE ${path}/:id`, (call) => tableOf(call).remove(stored(call, call.params.id).id))
}

/** A record with what is new in it, as its next version. A document refuses whoever has seen only an earlier one. */
export function changed(before: Stored, given: Row): Stored {
  if (isDocument(before) && text(given.version) && text(given.version) !== text(before.version))
    throw new Failure('单据已有更新，请返回后重新打开')
  const version = String(Number(before.version ?? 1) + 1)
  return { ...before, ...given, id: before.id, version, updateTime: now() }
}

/** Who wrote a record, as every document carries it. */
export function creator({ user, post }: { user?: Pick<User, 'name' | 'userId'>; post?: Post }): Row {
  if (!user) return {}
  return {
    createUser: user.name,
    createUserId: user.userId,
    ...(post && {
      createPsmId: post.psmId,
      createPsmFullId: post.psmFullId,
      createPsmFullName: post.psmFullName,
      createDptId: post.dptId,
      createDpt: post.dpt,
      createOgnId: post.ognId,
      createOgn: post.ogn,
    }),
  }
}

/** The same for a record that the holder of a post wrote. */
export const writtenBy = (post: Post): Row => creator({ user: { name: post.user, userId: post.userId }, post })

function isDocument(row: Row): boolean {
  return 'billStateId' in row || 'billCode' in row
}

/** A new document's number: the entity's capitals, the day and a running number, "PMSR20251118001". */
function numbered(given: Row, entity: string, rows: Row[]): Row {
  const key = 'inStockCode' in given ? 'inStockCode' : 'billCode'
  if (!isDocument(given) || given[key]) return {}
  const start = entity.replace(/[^A-Z]/g, '') + day().replaceAll('-', '')
  const last = rows.reduce((max, row) => {
    const code = text(row[key])
    return code.startsWith(start) ? Math.max(max, Number(code.slice(start.length)) || 0) : max
  }, 0)
  return { [key]: start + String(last + 1).padStart(3, '0') }
}
