import type { Context } from './context'
import { Failure, list, record, text, type Call, type Post, type Row, type User } from './http'
import { page, selectRows } from './query'
import { day, now } from './store'

/** The six calls that every "/service/Entity" answers unless a module has a route of its own. */
export function installEntities({ route, table }: Context): void {
  const tableOf = ({ params }: Call) => table(`/${params.service}/${params.entity}`)
  const missing = () => new Failure('数据不存在或已被删除')

  route('GET /:service/:entity/page', (call) => page(selectRows(tableOf(call).rows, call.query), call.query))

  route('GET /:service/:entity/:id', (call) => {
    const found = tableOf(call).get(call.params.id)
    if (!found) throw missing()
    return found
  })

  route('POST /:service/:entity', (call) => {
    const given = record(call.body)
    const rows = tableOf(call)
    const time = now()
    return rows.add({
      ...given,
      ...numbered(given, call.params.entity, rows.rows),
      ...creator(call),
      id: '',
      version: '1',
      createTime: time,
      updateTime: time,
    })
  })

  route('PUT /:service/:entity', (call) => {
    const given = record(call.body)
    const stored = tableOf(call).get(text(given.id))
    if (!stored) throw missing()
    const version = String(Number(stored.version ?? 1) + 1)
    return tableOf(call).put({ ...stored, ...given, id: stored.id, version, updateTime: now() })
  })

  route('DELETE /:service/:entity/ids', (call) => {
    const ids = list(call.body)
    if (!ids.length) throw new Failure('请选择要删除的数据')
    ids.forEach((id) => tableOf(call).remove(id))
    return true
  })

  route('DELETE /:service/:entity/:id', (call) => {
    if (!tableOf(call).remove(call.params.id)) throw missing()
    return true
  })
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
