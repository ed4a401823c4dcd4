import { fetchList as fetchBusinessConfig } from '@/api/admin/businessConfig'
import { getMenu } from '@/api/admin/menu'
import { loginBySocial, loginByUsername, logout } from '@/api/login'
import type { MenuNode, TokenAnswer } from '@/api/types'
import { readAddress } from '@/platform/address'
import { keptAs } from '@/platform/keepThroughReload'
import { backPage, openPage, pageStack, resetTo, showTab, topPage } from '@/platform/pages'
import { getSecret, removeSecret, setSecret } from '@/platform/secrets'
import { tabBar } from '@/platform/tabBar'
import { isLost, serveSession } from '@/router/axios'
import { setTenantConfig, tenantConfig } from '@/util/tenant'
import { inTexts, sameCode } from '@/util/text'
import { connectChat, disconnectChat } from '@/wfc'
import { useUserStore, type CurrentMenu } from './user'
import { enterMenuOfPage } from './who'

export const LOGIN = '/pages/login/index'

interface Interrupted {
  userId: string
  currentMenu?: CurrentMenu
  psmId: string
}
const place = keptAs<Interrupted>('interrupted')
/** Whose pages still lie under the login page, and where he worked. A phone may end the app while he looks for his password. */
let interrupted = place.read()
function setInterrupted(next?: Interrupted): void {
  interrupted = next
  place.write(next)
}
export const isInterrupted = (): boolean => Boolean(interrupted)

/** An address that was opened before the login. */
let wanted = ''
export const continueAt = (address: string): void => void (wanted = address)

/** The session's own requests do not wait for what they bring. */
let isOwn = false
function atOnce<T>(send: () => Promise<T>): Promise<T> {
  isOwn = true
  try {
    return send()
  } finally {
    isOwn = false
  }
}

/** What every login needs once. After a failure the next call tries again. */
function oncePerLogin(load: () => Promise<void>) {
  let loading: Promise<void> | undefined
  let loaded = false
  return {
    loaded: () => loaded,
    ready(): Promise<void> {
      if (loading) return loading
      const mine = atOnce(load)
      loading = mine
      mine.then(
        () => void (loading === mine && (loaded = true)),
        () => void (loading === mine && (loading = undefined)),
      )
      return mine
    },
    forget(): void {
      loading = undefined
      loaded = false
    },
  }
}

const flat = (menus: MenuNode[]): MenuNode[] => menus.flatMap((menu) => [menu, ...flat(menu.children ?? [])])

async function ofThisLogin<T>(answer: Promise<T>): Promise<T> {
  const user = useUserStore()
  const token = user.access_token
  const value = await answer
  if (token !== user.access_token) throw new Error('signed out')
  return value
}

const menus = oncePerLogin(async () => {
  useUserStore().menuAll = flat(await ofThisLogin(getMenu()))
  enterMenuOfPage(topPage()?.path ?? '')
})
/** The tenant's settings, without which amounts would follow the rules of the last one. */
const tenant = oncePerLogin(async () => {
  const { records } = await ofThisLogin(fetchBusinessConfig())
  setTenantConfig(records[0] && inTexts(records[0]))
})

let isRenewed = false
/** Those that the phone still has are renewed once per start, and nobody waits for them. */
function settings(): Promise<void> | undefined {
  if (tenant.loaded()) return undefined
  if (!tenantConfig()) return tenant.ready()
  if (!isRenewed) tenant.ready().catch((error: unknown) => void (isRenewed = !isLost(error)))
  isRenewed = true
  return undefined
}

/** All menus of the user, whatever road led into the app. */
export const GetAllRouter = menus.ready

/** Requests wait for both, since their headers name a menu and their answers are shown by the settings. */
function basics(): Promise<unknown> | undefined {
  if (isOwn || !useUserStore().access_token) return undefined
  const missing = [menus.loaded() ? undefined : menus.ready(), settings()].filter(Boolean)
  return missing.length ? Promise.all(missing).catch(() => {}) : undefined
}

export async function GetMenu(below: { id?: string; agentFlag: boolean; clientUserId: number }): Promise<void> {
  useUserStore().menu = await getMenu(below.id, below.agentFlag, below.clientUserId)
}

function forget(): void {
  menus.forget()
  tenant.forget()
  setInterrupted()
  useUserStore().CLEAR_LOGIN()
  setTenantConfig()
}

/** Every login ends here: it fills the store, prepares the app and leaves the login page. */
async function startSession(answer: TokenAnswer): Promise<void> {
  const user = useUserStore()
  const back = sameCode(interrupted?.userId, answer.user_info.id) ? interrupted : undefined
  forget()
  setInterrupted(back)
  // The next user's come as soon as he is known, while his menus are still on their way
  if (!back) tabBar.badges = {}
  user.SET_LOGIN(answer)
  if (back?.currentMenu) user.SET_MENU(back.currentMenu)
  if (back?.psmId) user.SET_PSMID(back.psmId)

  // The chat needs neither settings nor menus, but it does not go on behind a login that has failed
  const loaded = Promise.all([menus.ready(), tenant.ready()])
  void connectChat({ imOpenId: answer.user_info.imOpenid })
  await loaded.catch((error: unknown) => {
    disconnectChat().catch(() => {})
    throw error
  })

  setInterrupted()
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
export const resumeSession = (): void => void basics()

/** Every logout: login, current menu and post, tenant settings, chat. It waits for no server. */
export async function endSession(): Promise<void> {
  // A call that waits for menus would go out without the token that it is to end
  if (useUserStore().access_token) atOnce(logout).catch(() => {})
  forget()
  await disconnectChat().catch(() => {})
}

function expire(): void {
  if (topPage()?.path === LOGIN) return
  const { userInfo, currentMenu, psmId } = useUserStore()
  const left = userInfo.id ? { userId: userInfo.id, currentMenu, psmId } : interrupted
  void endSession()
  setInterrupted(left)
  openPage(LOGIN)
}

serveSession({ loading: basics, expired: expire })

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
