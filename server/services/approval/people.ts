import type { Context } from '../../core/context'
import type { Row } from '../../core/http'
import { isMember, type Member, type OrgNode } from '../organisation/index'
import { remember } from '../../core/remember'
import { groupBy } from '../../core/store'
import type { By } from './definitions'

export interface Executor extends Row {
  id: string
  name: string
  orgType: string
  fullId: string
  fullName: string
  children?: Executor[]
}

const units = (member: Member) => member.fullName.split('/')
const postOf = (member: Member) => units(member).at(-1) ?? ''
const leads = (post: string) => /(经理|主任|总监|科长)$/.test(post)

/** Finds the people who act on a document. */
export function createPeople({ table }: Pick<Context, 'table'>) {
  const all = remember(() => table('/admin/org').rows.filter(isMember))
  const byId = remember(() => new Map(all().map((one) => [one.psmId, one])))
  const byPost = remember(() => groupBy(all(), postOf))
  const leaders = remember(() => all().filter((one) => leads(postOf(one))))
  const member = (psmId: string) => byId().get(psmId)

  /** Who leads the smallest unit around this person, himself not counted. */
  const superiors = remember((psmId: string): Member[] => {
    const of = member(psmId)
    if (!of) return []
    const path = of.fullId.split('/')
    for (let depth = path.length - 2; depth > 1; depth--) {
      const unit = `${path.slice(0, depth).join('/')}/`
      const heads = leaders().filter((one) => {
        if (one.userId === of.userId || !one.fullId.startsWith(unit)) return false
        // A company is led by the department of its managers.
        const [first, second, ...deeper] = units(one).slice(depth - 1)
        return !second || (!deeper.length && first.endsWith('领导'))
      })
      if (heads.length) return heads
    }
    return holders('分管副总经理', of.fullId)
  })

  /** The holders of a post who share the most units with this place in the organisation. */
  const holders = remember((post: string, place: string): Member[] => {
    const path = place.split('/')
    const near = groupBy(byPost().get(post) ?? [], (one) => {
      const other = one.fullId.split('/')
      const shared = path.findIndex((unit, i) => unit !== other[i])
      return String(shared < 0 ? path.length : shared).padStart(2, '0')
    })
    return near.get([...near.keys()].sort().at(-1) ?? '') ?? []
  })

  return {
    member,
    /** `place` is where the document belongs: its project's department, else its author's post. */
    acting(by: By, author: string, place: string): Member[] {
      const writer = member(author)
      if (by === 'author') return writer ? [writer] : []
      if (by === 'superior') return writer ? superiors(author) : holders('分管副总经理', place)
      return holders(by.post, place)
    },
    /** What the chat server knows these users or posts by. */
    chatIds: (ids: string[]) => [
      ...new Set(
        all()
          .filter(({ psmId, userId }) => ids.includes(psmId) || ids.includes(userId))
          .map(({ imOpenid }) => imOpenid),
      ),
    ],
    executor: ({ id, name, orgType, fullId, fullName }: OrgNode): Executor => ({ id, name, orgType, fullId, fullName }),
    /** The firm with its people, to choose any of them; units without people are left out. */
    tree(tenantId: string): Executor[] {
      const nodes = table('/admin/org').rows.filter((node): node is OrgNode => node.tenantId === tenantId)
      const children = groupBy(nodes, (node) => node.parentId)
      const below = (id: string): Executor[] =>
        (children.get(id) ?? []).flatMap((node) => {
          const executor = this.executor(node)
          if (isMember(node)) return executor
          const inside = below(node.id)
          return inside.length ? { ...executor, children: inside } : []
        })
      return below('0')
    },
  }
}
