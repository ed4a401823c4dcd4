/*
 * Reads indented text outlines of companies, departments, posts and people into one flat table of
 * nodes, and answers the organisation queries from it as lists or trees. The hierarchy lives in
 * two fields: parentId leads one step up, and fullId holds the whole path, which makes a search
 * below a unit a simple prefix test. Lists and trees start from the nodes of the caller's own
 * tenant. Other services reach the same table through readOrganisation, which gives them typed
 * nodes and members.
 */
import type { Context } from '../../core/context'
import { firm, supplierFirm } from './data'
import { people, type StaffMember } from './people'
import { Failure, list, pick, text, type Call, type Post, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { groupBy, idOf } from '../../core/store'

export interface OrgNode extends Row {
  id: string
  orgId: string
  parentId: string
  name: string
  /** "1" company, "2" department, "3" post, "4" post member. */
  orgType: string
  /** Own segment behind those of all units above: "0.0/<company>.1/<department>.2". */
  fullId: string
  fullParentId: string
  fullName: string
  orgLevel: string
  state: string
  tenantId: string
  sort: number
}

/**
 * One person's hold on one post, not the person: somebody with two posts has two members with
 * different ids but the same userId and personId. psmId repeats the node's own id.
 */
export interface Member extends OrgNode {
  psmId: string
  userId: string
  personId: string
  username: string
  phone: string
  avatar: string
  imOpenid: string
  mainFlag: string
}

/**
 * Start of every fullId; nodes without a parent hang directly below it.
 */
const top = '0.0'
const base = '/admin/org'
/**
 * Worked out from the username alone, so any service can name a user without a lookup. The
 * different prefixes keep user ids and person ids apart.
 */
export const userIdOf = (username: string) => idOf(`user ${username}`)
export const personIdOf = (username: string) => idOf(`person ${username}`)

/** Reads an outline of units, posts and people into nodes, parents first. */
function readOutline(outline: string, staff: StaffMember[]): OrgNode[] {
  // Outlines refer to people by name, so names must be unique in the staff list; of two equal ones
  // the later would win.
  const byName = new Map(staff.map((member) => [member.name, member]))
  const nodes: OrgNode[] = []
  // path[d] is the latest unit seen at depth d. A line at depth d reads only path[d - 1], so
  // entries left over from deeper, finished branches do no harm.
  const path: OrgNode[] = []
  // The first line of an outline names its tenant, so two outlines stay separate as long as their
  // first lines differ.
  const tenantId = idOf(`tenant ${outline.trim().split('\n')[0]}`)

  function add(parent: OrgNode | undefined, name: string, orgType: string, more: Row = {}): OrgNode {
    const fullName = parent ? `${parent.fullName}/${name}` : name
    // Ids come from the full name, so they are the same on every start, but two siblings with the
    // same name would share one.
    const long = idOf(`organisation ${fullName}`)
    // The id of a post member also travels as a number
    const id = orgType === '4' ? long.slice(0, 15) : long
    const fullParentId = parent?.fullId ?? top
    // A company without a parent has level '1' and one below another node '2'. Names ending in 项目部
    // have '4', and everything else '3', posts and members included.
    const orgLevel = orgType === '1' ? (parent ? '2' : '1') : name.endsWith('项目部') ? '4' : '3'
    const node: OrgNode = {
      id,
      orgId: id,
      parentId: parent?.id ?? '0',
      name,
      orgType,
      fullId: `${fullParentId}/${id}.${orgType}`,
      fullParentId,
      fullName,
      orgLevel,
      state: '1',
      tenantId,
      sort: nodes.length + 1,
      ...more,
    }
    nodes.push(node)
    return node
  }

  for (const line of outline.trim().split('\n')) {
    // Two spaces make one level: a line with four has depth 2 and its parent is path[1]. At depth
    // 0 the parent is path[-1], which is undefined, and so the node becomes a root.
    const depth = line.search(/\S/) / 2
    const parent = path[depth - 1]
    // Only post lines have ': ' followed by names; a line without it is a unit.
    const [name, holders] = line.trim().split(': ')
    if (!holders) {
      path[depth] = add(parent, name, name.endsWith('公司') ? '1' : '2')
      continue
    }
    const post = add(parent, name, '3')
    for (const holder of holders.split(' ')) {
      // A trailing * marks a post that is not the holder's main one. It is no part of the name, so
      // it goes before the lookup and sets mainFlag to '0' below.
      const member = byName.get(holder.replace('*', ''))
      if (!member) throw new Error(`${holder} is not in the list of people`)
      const node = add(post, member.name, '4', {
        userId: userIdOf(member.username),
        personId: personIdOf(member.username),
        username: member.username,
        phone: phoneOf(member.username),
        avatar: '',
        imOpenid: member.username,
        mainFlag: holder.endsWith('*') ? '0' : '1',
      })
      // Set afterwards because add works out the id.
      node.psmId = node.id
      // The list shows it under the person's name, so it ends at the post.
      node.fullName = post.fullName
    }
  }
  return nodes
}

/**
 * Two fixed digits and the last nine characters of an id, so a username always gets the same
 * number.
 */
export function phoneOf(username: string): string {
  return `13${idOf(`phone ${username}`).slice(-9)}`
}

/** The firm's people and units; the large firm has 5,000 and 1,000 of them. */
export function createFirm(size: Context['size']): { staff: StaffMember[]; outline: string } {
  if (size === 'normal') return { staff: people, outline: firm }
  const surnames = '王李张刘陈杨黄赵吴周徐孙马朱胡郭何高林罗郑梁谢宋唐许韩冯邓曹彭曾肖田董袁潘于蒋蔡'
  const given = '伟芳娜敏静丽强磊军洋勇艳杰娟涛明超霞平刚桂英华玉兰国庆建文志'
  // The number at the end of each name makes it unique, which readOutline needs to find people by
  // name. Names must also contain no space, since holders are split at spaces.
  const more: StaffMember[] = Array.from({ length: 5000 - people.length }, (_, i) => ({
    name: surnames[i % 40] + given[Math.floor(i / 40) % 30] + given[(i * 7 + Math.floor(i / 1200)) % 30] + (i + 1),
    username: `user${i + 1}`,
    gender: String(i % 2),
    born: 1965 + (i % 35),
    joined: 1995 + (i % 28),
    education: ['本科', '大专', '硕士'][i % 3],
  }))
  const units: string[] = []
  const companies = 20
  const departments = 48
  // Rounded up so that nobody is left over; the last departments may therefore stay empty. For
  // example, 4,900 people in 960 departments give 5.1, so 6 each: 816 departments are full, the
  // next has 4 people and the others none.
  const perDepartment = Math.ceil(more.length / (companies * departments))
  for (let c = 0; c < companies; c++) {
    units.push(`  第${c + 1}工程公司`)
    for (let d = 0; d < departments; d++) {
      const from = (c * departments + d) * perDepartment
      const names = more.slice(from, from + perDepartment).map((member) => member.name)
      // Departments are numbered across companies: the first one of the second company is 48 + 0 +
      // 1 = 49. manyProjects picks its sites by this form of name.
      units.push(`    第${c * departments + d + 1}项目部`)
      // A post without names must not be written: its line would be trimmed to end at the colon,
      // and readOutline would take it for a department.
      if (names.length) units.push(`      施工员: ${names.join(' ')}`)
    }
  }
  // The new companies are indented by one level, so they become children of the last unindented
  // unit in the firm's outline.
  return { staff: [...people, ...more], outline: `${firm.trimEnd()}\n${units.join('\n')}\n` }
}

/** The post behind a membership, with the department and the company above it. */
export function postOf(member: Member, nodeOf: (id: string) => OrgNode | undefined): Post {
  // Collects the chain from the post upwards, so find returns the nearest unit of a type. The
  // member's post must exist, as the first entry is used without a check.
  const above: OrgNode[] = []
  for (let node = nodeOf(member.parentId); node; node = nodeOf(node.parentId)) above.push(node)
  const [post] = above
  const company = above.find((node) => node.orgType === '1') ?? post
  // A post that hangs directly below a company reports the company as its department too.
  const department = above.find((node) => node.orgType === '2') ?? company
  return {
    psmId: member.psmId,
    psm: member.name,
    psmFullId: member.fullId,
    psmFullName: `${post.fullName}/${member.name}`,
    userId: member.userId,
    user: member.name,
    phone: member.phone,
    ognId: company.id,
    ogn: company.name,
    ognFullId: company.fullId,
    ognFullName: company.fullName,
    dptId: department.id,
    dpt: department.name,
    dptFullId: department.fullId,
    dptFullName: department.fullName,
    posId: post.id,
    pos: post.name,
  }
}

/**
 * Tells members by type alone; a missing node gives false.
 */
export function isMember(node: Row | undefined): node is Member {
  return node?.orgType === '4'
}

const isNode = (row: Row | undefined): row is OrgNode => typeof row?.fullId === 'string'

/** Typed access to the stored organisation for everybody who needs a unit or a person. */
export function readOrganisation({ table }: Pick<Context, 'table'>) {
  // The one-element array lets find apply the type guard, so the result is a typed node or
  // undefined.
  const nodeOf = (id: string): OrgNode | undefined => [table(base).get(id)].find(isNode)
  return {
    nodeOf,
    all: (): OrgNode[] => table(base).rows.filter(isNode),
    members: (): Member[] => table(base).rows.filter(isMember),
    postOf: (member: Member): Post => postOf(member, nodeOf),
  }
}

/**
 * Fields common to both answer shapes; fullId, state, sort and phone are not among them.
 */
const told = 'name orgType parentId fullParentId orgLevel userId personId avatar fullName imOpenid'.split(' ')
/** A node's id is `orgId` in lists, and `id` in trees. */
const listed = (node: OrgNode) => pick(node, ['orgId', ...told])
const branch = (node: OrgNode) => pick(node, ['id', ...told])

export function installOrganisation(context: Context): void {
  const { route, seed, size } = context
  const organisation = readOrganisation(context)
  seed(base, () => {
    const { staff, outline } = createFirm(size)
    // Both outlines look up their people in the same staff list and share one table; only tenantId
    // separates them afterwards.
    return [...readOutline(outline, staff), ...readOutline(supplierFirm, staff)]
  })

  // Every node has a tenantId, so a call without a user matches none.
  const all = ({ user }: Call) => organisation.all().filter((node) => node.tenantId === user?.tenantId)
  const found = (id: unknown) => {
    const node = organisation.nodeOf(text(id))
    if (!node) throw new Failure('组织不存在或已被删除')
    return node
  }

  /** The flat list that pickers and pages ask for. */
  function select(call: Call): OrgNode[] {
    const { query } = call
    const parentId = text(query.parentId) || '0'
    const types = list(query.orgTypes)
    const states = list(query.states)
    const keyword = text(query.keyword).trim()
    // Only the text 'false' limits the search to direct children; a missing flag means all levels.
    const levels = text(query.allLevelFlag) !== 'false'
    const above = parentId === '0' ? undefined : found(parentId)
    // The closing slash keeps the parent itself out of the result, and stops a path that merely
    // begins with the same characters from matching.
    const start = `${above?.fullId ?? top}/`
    const below = all(call).filter(
      (node) =>
        (levels ? node.fullId.startsWith(start) : node.parentId === parentId) &&
        (!types.length || types.includes(node.orgType)) &&
        (!states.length || states.includes(node.state)) &&
        (text(query.mainFlag) !== 'true' || node.mainFlag === '1') &&
        node.name.includes(keyword),
    )
    // The parent goes first and skips the type, state and keyword conditions. For the top there is
    // no parent node to add.
    return above && text(query.containParentFlag) === 'true' ? [above, ...below] : below
  }

  function tree(call: Call, parentId: string, types: string[]): Row[] {
    // Groups the nodes once, so the recursion need not scan the whole table for each node.
    const children = groupBy(all(call), (node) => node.parentId)
    const below = (id: string): Row[] =>
      (children.get(id) ?? []).flatMap((node) =>
        types.includes(node.orgType) ? [{ ...branch(node), children: below(node.id) }] : below(node.id),
      )
    // The top has no node of its own, so it gives a list of roots; any other parent gives a single
    // tree that starts with that parent.
    return parentId === '0' ? below('0') : [{ ...branch(found(parentId)), children: below(parentId) }]
  }

  // The default stands before the caller's query, so a caller can still ask for all levels.
  // getListByParentId puts it last and thereby forces direct children.
  route('GET /admin/org/getOrgList', (call) =>
    select({ ...call, query: { allLevelFlag: 'false', ...call.query } }).map(listed),
  )
  route('GET /admin/org/getTreeOrgList', (call) =>
    tree(call, text(call.query.parentId) || '0', list(call.query.orgTypes || '1,2,3')),
  )
  route('GET /admin/org/getPostListByKeyword', (call) => select(call).map(listed))
  route('GET /admin/org/initTree', (call) => tree(call, '0', ['1', '2', '3']))
  route('GET /admin/org/getOrgPageList', (call) => page(selectRows(select(call), call.query), call.query))
  route('GET /admin/org/getListByParentId', (call) =>
    select({ ...call, query: { ...call.query, allLevelFlag: 'false' } }),
  )
  route('GET /admin/org/getTreeByParentId', (call) => tree(call, text(call.query.parentId) || '0', ['1', '2', '3']))
  route('GET /admin/org/getTreeIncludeOgnAndDept', (call) => tree(call, text(call.query.parentId) || '0', ['1', '2']))
  route('GET /admin/org/getTreeIncludeUserByParentId', (call) =>
    tree(call, text(call.query.parentId) || '0', ['1', '2', '3', '4']),
  )
  route('GET /admin/syshierachicalorg/getTreeManageOrgList', (call) =>
    tree(call, text(call.query.parentId) || '0', ['1', '2']),
  )
  // One unknown id fails the whole request.
  route('GET /admin/org/getListByOrgIds', ({ query }) => list(query.orgIds).map(found))
  route('GET /admin/org/getOrgInfoByOrgId', ({ query }) => found(query.orgId))
  // Fails for a root, whose parentId '0' belongs to no node.
  route('GET /admin/org/getParentInfoByOrgId', ({ query }) => found(found(query.orgId).parentId))
  route('GET /admin/org/getOrgUserDetailInfo', ({ query }) => {
    const member = found(query.psmId)
    // postOf needs a post above the node, so units and posts are turned away here.
    if (!isMember(member)) throw new Failure('岗位人员不存在')
    return organisation.postOf(member)
  })
  // Every post may use every menu that its holder sees.
  route('GET /admin/org/getOrgIdsByMenuId', ({ user }) => user?.psmList.map((post) => post.psmId))
}
