/*
 * Builds menu trees from nested name-to-path outlines and answers the menu and favourites queries
 * from them. Each request first picks a tree, the supplier one for users with a credit code and
 * otherwise the staff one for the request's host; lists, searches and lookups then work on a
 * flattened form of that tree. Favourites are kept in memory per user as lists of page ids, so
 * they start afresh with each installation.
 */
import type { Context } from '../../core/context'
import { favourites, menus, supplierFavourites, supplierMenus, withoutApproval, type MenuGroup } from './data'
import { text, type Call } from '../../core/http'
import { page } from '../../core/query'
import { remember } from '../../core/remember'
import { idOf } from '../../core/store'

/**
 * At the top level parentId is '-1'. id and menuId are always equal, as are name and label.
 */
interface Menu {
  id: string
  menuId: string
  parentId: string
  name: string
  label: string
  fullName: string
  /** Page path below "/views"; folders have none. */
  path: string
  /** "0" page, "9" folder. */
  type: string
  icon: string
  /** "1": the author completes the document himself. */
  fillInAndProcessFlag: string
  children: Menu[]
}

const pageType = '0'
const folderType = '9'

/**
 * A string target makes a page, a nested group a folder. The id comes from the full path of names,
 * so equal names in different folders get different ids, and a page has the same id for every
 * host. Renaming a folder therefore changes the ids of everything below it.
 */
function build(group: MenuGroup, host = '', parent?: Menu): Menu[] {
  return Object.entries(group).map(([name, target]) => {
    const fullName = parent ? `${parent.fullName}/${name}` : name
    const id = idOf(`menu ${fullName}`)
    const menu: Menu = {
      id,
      menuId: id,
      parentId: parent?.id ?? '-1',
      name,
      label: name,
      fullName,
      path: typeof target === 'string' ? target.replace('{host}', host) : '',
      type: typeof target === 'string' ? pageType : folderType,
      icon: '',
      fillInAndProcessFlag: withoutApproval.has(name) ? '1' : '0',
      children: [],
    }
    // Children are built after their parent exists, because they take its id and fullName.
    if (typeof target !== 'string') menu.children = build(target, host, menu)
    return menu
  })
}

/**
 * Built once without a host and shared by all supplier calls, so handlers must copy a node before
 * changing it, as flat and marked do.
 */
const supplierTree = build(supplierMenus)

/**
 * Lists each folder before its contents. The nodes still hold their children; flat takes those off
 * where an answer must not nest.
 */
function flatten(tree: Menu[]): Menu[] {
  return tree.flatMap((menu) => [menu, ...flatten(menu.children)])
}

export function installMenus({ route }: Context): void {
  const collected = new Map<string, string[]>()

  // Other systems answer at the host that the app was opened from
  const staffTree = remember((host: string) => build(menus, host))
  const treeOf = ({ user, headers }: Call) => (user?.creditCode ? supplierTree : staffTree(headers.host ?? ''))
  const allOf = (call: Call) => flatten(treeOf(call))
  const pagesOf = (call: Call) => allOf(call).filter((menu) => menu.type === pageType)
  // Matches the whole path, so a folder's name finds every page below it, and an empty word finds
  // all pages.
  const search = (call: Call, word: unknown) =>
    pagesOf(call).filter((menu) => menu.fullName.includes(text(word).trim()))
  const below = (call: Call, parentId: unknown) => allOf(call).filter((menu) => menu.parentId === text(parentId))
  const flat = (menu: Menu) => ({ ...menu, children: undefined })

  /** The ids of the user's favourites; at first the ones that most people start with. */
  function favouritesOf(call: Call): string[] {
    const key = call.user?.id ?? ''
    let ids = collected.get(key)
    if (!ids) {
      const pages = pagesOf(call)
      // Defaults are given by name, and the first page with that name is taken. A name without a
      // page in the user's tree is dropped.
      ids = (call.user?.creditCode ? supplierFavourites : favourites).flatMap(
        (name) => pages.find((menu) => menu.name === name)?.id ?? [],
      )
      collected.set(key, ids)
    }
    // Hands out the stored array itself, not a copy: the add and remove routes change it in place,
    // and would have no effect on a copy.
    return ids
  }
  const marked = (call: Call, menu: Menu) => ({ ...flat(menu), checked: favouritesOf(call).includes(menu.id) })

  route('GET /admin/menu', (call) => {
    const parentId = text(call.query.parentId)
    // Without a parent, or with '-1', the whole nested tree is returned; otherwise the direct
    // children of that parent.
    return parentId && parentId !== '-1' ? below(call, parentId) : treeOf(call)
  })
  for (const name of ['tree', 'getTree', 'getTreeMenuNoBtn', 'getMenuTreeList', 'getTenantMenuTree']) {
    route(`GET /admin/menu/${name}`, treeOf)
  }
  // Cuts the tree after its second level.
  route('GET /admin/menu/getTreeDirList', (call) =>
    treeOf(call).map((directory) => ({ ...directory, children: directory.children.map(flat) })),
  )
  route('GET /admin/menu/getMenuListByParentId', (call) => below(call, call.query.parentId).map(flat))
  route('GET /admin/menu/queryMenuList', (call) => search(call, call.query.keyword).map(flat))
  route('GET /admin/menu/getMenuListByCurrUserId', (call) =>
    page(search(call, call.query.keyword).map(flat), call.query),
  )
  route('GET /admin/menu/getMenuByPath', (call) => pagesOf(call).find((menu) => menu.path === text(call.query.path)))
  route('GET /admin/menu/:id', (call) => allOf(call).find((menu) => menu.id === call.params.id))
  route('GET /admin/SysTenantMenu/getMenuProcessFunctionFlag', (call) => {
    const menu = allOf(call).find(({ id }) => id === text(call.query.menuId))
    // An unknown menu id also gives '1', since only an explicit '0' on a found menu gives '0'.
    return menu?.fillInAndProcessFlag === '0' ? '0' : '1'
  })

  route('GET /admin/SysMenuCollect/getList', (call) => {
    // The map serves for lookup only; the answer follows the order in which favourites were added.
    const pages = new Map(pagesOf(call).map((menu) => [menu.id, menu]))
    return favouritesOf(call)
      .flatMap((id) => pages.get(id) ?? [])
      .map(flat)
  })
  // Folders are opened here, so that every page can be chosen.
  route('GET /admin/SysMenuCollect/getLvl13MenuList', (call) =>
    treeOf(call).map((directory) => ({
      ...directory,
      children: flatten(directory.children)
        .filter(({ type }) => type === pageType)
        .map((menu) => marked(call, menu)),
    })),
  )
  route('GET /admin/SysMenuCollect/getLvl3List', (call) =>
    search(call, call.query.keyword).map((menu) => marked(call, menu)),
  )
  route('GET /admin/SysMenuCollect/add', (call) => {
    const id = text(call.query.menuId)
    const ids = favouritesOf(call)
    // Refuses a duplicate, and also any id that is not a page in the caller's own tree, folders
    // included.
    if (ids.includes(id) || !pagesOf(call).some((menu) => menu.id === id)) return false
    ids.push(id)
    return true
  })
  route('GET /admin/SysMenuCollect/remove', (call) => {
    const ids = favouritesOf(call)
    const at = ids.indexOf(text(call.query.menuId))
    // Needed before the splice, because splice(-1, 1) would remove the last favourite.
    if (at < 0) return false
    ids.splice(at, 1)
    return true
  })
}
