import { fetchList as fetchBusinessConfig } from '@/api/admin/businessConfig'
import { getMenu } from '@/api/admin/menu'
import { loginBySocial, loginByUsername, logout } from '@/api/login'
import type { MenuNode, TokenAnswer } from '@/api/types'
import { readAddress } from '@/platform/address'
import { backPage, openPage, pageStack, resetTo, showTab, topPage } from '@/platform/pages'
import { getSecret, removeSecret, setSecret } from '@/platform/secrets'
import { storage, writeRecord } from '@/platform/storage'
import { tabBar } from '@/platform/tabBar'
import { serveSession } from '@/router/axios'
import { inTexts, sameCode } from '@/util/text'
import { connectChat, disconnectChat } from '@/wfc'
import { useUserStore, type CurrentMenu } from './user'
import { enterMenuOfPage } from './who'

const LOGIN = '/pages/login/index'

/** Whose pages still lie under the login page, and where he worked. */
let interrupted: { userId: string; currentMenu?: CurrentMenu; psmId: string } | undefined

/** An address that was opened before the login. */
let wanted = ''
export const continueAt = (address: string): void => void (wanted = address)

let menusLoaded = false
let menusLoading: Promise<void> | undefined

const flat = (menus: MenuNode[]): MenuNode[] => menus.flatMap((menu) => [menu, ...flat(menu.children ?? [])])

async function loadMenus(): Promise<void> {
  const user = useUserStore()
  const token = user.access_token
  const menus = await getMenu()
  if (token !== user.access_token) throw new Error('signed out')
  user.menuAll = flat(menus)
  menusLoaded = true
  enterMenuOfPage(topPage()?.path ?? '')
}

/** Loads all menus of the user; requests that start meanwhile wait for them. */
export function GetAllRouter(): Promise<void> {
  const load = loadMenus().finally(() => {
    if (menusLoading === load) menusLoading = undefined
  })
  menusLoading = load
  return load
}

/** Settled menus, whatever road led into the app. After a failure the next call tries again. */
export const menusReady = async (): Promise<void> => {
  if (!menusLoaded) await (menusLoading ?? GetAllRouter())
}

export async function GetMenu(below: { id?: string; agentFlag: boolean; clientUserId: number }): Promise<void> {
  useUserStore().menu = await getMenu(below.id, below.agentFlag, below.clientUserId)
}

/** The tenant's settings, without which amounts would follow the rules of the last one. */
async function loadTenant(): Promise<void> {
  const { records } = await fetchBusinessConfig()
  if (records[0]) writeRecord('basedatainfo', inTexts(records[0]))
}

function forget(): void {
  menusLoaded = false
  menusLoading = undefined
  interrupted = undefined
  useUserStore().CLEAR_LOGIN()
  storage.remove('basedatainfo')
}

/** Every login ends here: it fills the store, prepares the app and leaves the login page. */
async function startSession(answer: TokenAnswer): Promise<void> {
  const user = useUserStore()
  const back = sameCode(interrupted?.userId, answer.user_info.id) ? interrupted : undefined
  forget()
  interrupted = back
  // The next user's come as soon as he is known, while his menus are still on their way
  if (!back) tabBar.badges = {}
  user.SET_LOGIN(answer)
  if (back?.currentMenu) user.SET_MENU(back.currentMenu)
  if (back?.psmId) user.SET_PSMID(back.psmId)

  // The chat needs neither settings nor menus, but it does not go on behind a login that has failed
  const loaded = Promise.all([loadTenant(), GetAllRouter()])
  void connectChat({ imOpenId: answer.user_info.imOpenid })
  await loaded.catch((error: unknown) => {
    disconnectChat().catch(() => {})
    throw error
  })

  interrupted = undefined
  if (back && pageStack().length > 1) return backPage()
  // Nothing that the last user saw may stay, tab pages included
  resetTo(LOGIN)
  showTab(0)
  if (wanted) {
    enterMenuOfPage(readAddress(wanted).path)
    openPage(wanted)
    wanted = ''
  }
}

/** After a restart or reload: the stored login goes on. */
export function resumeSession(): void {
  if (useUserStore().access_token) GetAllRouter().catch(() => {})
}

/** Every logout: login, current menu and post, tenant settings, chat. It waits for no server. */
export async function endSession(): Promise<void> {
  // A call that waits for menus would go out without the token that it is to end
  menusLoading = undefined
  if (useUserStore().access_token) logout().catch(() => {})
  forget()
  await disconnectChat().catch(() => {})
}

function expire(): void {
  if (topPage()?.path === LOGIN) return
  const { userInfo, currentMenu, psmId } = useUserStore()
  const left = userInfo.id ? { userId: userInfo.id, currentMenu, psmId } : interrupted
  void endSession()
  interrupted = left
  openPage(LOGIN)
}

serveSession({ loading: () => menusLoading?.catch(() => {}), expired: expire })

interface LoginChoice {
  /** the login outlasts a restart */
  automatic: boolean
  /** name and password are filled in next time */
  remember: boolean
}

export async function LoginByUsername(
  { username, password }: { username: string; password: string },
  { automatic, remember }: LoginChoice,
): Promise<void> {
  const answer = await loginByUsername(username, password, '', 'blockPuzzle')
  const user = useUserStore()
  user.SET_LOGIN_FLAG(automatic)
  user.SET_PASSWD_STATE(remember)
  user.SET_CODE(remember ? JSON.stringify({ username }) : '')
  if (remember) void setSecret('password', password, 'device')
  else removeSecret('password')
  await startSession(answer)
}

export async function LoginBySocial({ state, code }: { state: 'WX_APP' | 'QQ_APP'; code: string }): Promise<void> {
  await startSession(await loginBySocial(state, code))
}

/** What the login form shows at first. */
export function rememberedLogin(): { username: string; password: string } {
  const { passwdState, code } = useUserStore()
  if (!passwdState || !code) return { username: '', password: '' }
  return { username: (JSON.parse(code) as { username: string }).username, password: getSecret('password') ?? '' }
}

/** After a change of password the login form must not offer the old one. */
export function renewPassword(username: string, password: string): void {
  if (getSecret('password') && rememberedLogin().username === username) void setSecret('password', password, 'device')
}
