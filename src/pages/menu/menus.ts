import { computed } from 'vue'
import type { MenuNode } from '@/api/types'
import { useUserStore } from '@/store/user'
import { sameCode } from '@/util/text'

/** Which hue an area of the firm's work has; the first that fits its name. */
const areas: [RegExp, string][] = [
  [/质量|安全/, 'orange'],
  [/材料|采|供/, 'teal'],
  [/设备|机械|资金/, 'green'],
  [/合同|成本|法务/, 'violet'],
  [/人事|办公|客户/, 'amber'],
  [/项目|技术|市场/, 'blue'],
]
export const hueOfArea = (name: string): string | undefined => areas.find(([words]) => words.test(name))?.[1]

/** Menus without their directory at hand: each takes the hue of the area in which the user finds it. */
export function useMenuHues(): (menu: Pick<MenuNode, 'path'>) => string | undefined {
  const user = useUserStore()
  const hues = computed(() => {
    const found = new Map<string, string | undefined>()
    const paint = (menu: MenuNode, hue: string | undefined): void => {
      if (menu.path) found.set(menu.path, hue)
      for (const child of menu.children ?? []) paint(child, hue)
    }
    const inner = new Set(user.menuAll.flatMap(({ children }) => children ?? []))
    for (const menu of user.menuAll) if (!inner.has(menu)) paint(menu, hueOfArea(menu.name))
    return found
  })
  return ({ path }) => hues.value.get(path)
}

const FOLDER = '9'
export const isFolder = ({ type }: Partial<MenuNode>): boolean => sameCode(type, FOLDER)
export const iconOf = (menu: MenuNode): string => (isFolder(menu) ? 'i-folder' : 'i-doc')

/** On the phone a register is looked at, not kept. */
export const filer = (name: string): string => name.replace(/登记$/, '台账').replace(/维护$/, '查看')
/** The words that the server knows in place of those, also while the last one is being typed. */
export const storedWords = (shown: string): string =>
  shown
    .replace(/台(账?)$/, (_, more) => (more ? '登记' : '登'))
    .replace(/查(看?)$/, (_, more) => (more ? '维护' : '维'))
