import { markRaw } from 'vue'
import type { MenuNode } from '@/api/types'
import { whileLoading } from '@/platform/dialog'
import { openPage, topPage } from '@/platform/pages'
import { GetAllRouter } from '@/store/session'
import { useUserStore } from '@/store/user'
import { getMenuObjByMenuPath } from '@/store/who'
import FolderSheet from './menu/FolderSheet.vue'
import { isFolder } from './menu/menus'

type Menu = Pick<MenuNode, 'id' | 'name' | 'path'> & Partial<MenuNode>

/** A menu may name a page of the web instead of one of ours, alone or behind a label: "驾驶舱|https://…" */
const WEB = /^(?:[^|]*\|)?(https?:\/\/.+)$/i

/** Opens what a menu stands for: a page of the app, a web page, or a folder, which may have a path, too. */
export async function openMenu(menu: Menu): Promise<void> {
  if (!menu.path || isFolder(menu)) return openFolder(menu)
  useUserStore().SET_MENU(menu)
  const src = WEB.exec(menu.path)?.[1]
  if (!src) return openPage(`/views${menu.path}`)
  // Only what the server lists among the user's menus may learn who he is
  if (!useUserStore().menuAll.length) await whileLoading('正在加载...', GetAllRouter())
  const granted = Boolean(getMenuObjByMenuPath(menu.path))
  openPage('/views/myiframe/main', { name: menu.name, src }, { granted })
}

/** Lists what is in a folder, over the current page. */
export function openFolder(folder: Menu): void {
  const page = topPage()
  if (!page) return
  const layer = markRaw({
    component: FolderSheet,
    props: {
      folder,
      onChoose: openMenu,
      onClosed: () => (page.layers = page.layers.filter((one) => one !== layer)),
    },
  })
  page.layers = [...page.layers, layer]
}
