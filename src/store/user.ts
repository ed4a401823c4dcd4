/*
 * Holds the signed-in user's tokens, record, menus and chosen post as Pinia state. Most fields
 * start from stored entries, and the SET_ actions write state and entry together, so a reload
 * finds the same values. SET_LOGIN fills the state from a token answer and CLEAR_LOGIN empties it.
 * The lookups in who.ts read userInfo, psmId and menuAll from here.
 */
import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'
import type { MenuNode, PsmInfo, TokenAnswer, UserInfo } from '@/api/types'
import { inTexts } from '@/util/text'
import { getStore, removeStore, setStore } from './entries'

/** What a page was opened from: a menu, or a task or notice that names its page in `routePath`. */
export type CurrentMenu = Partial<MenuNode> & { routePath?: string }

/**
 * A function, so that each reset gets a record and a psmList of its own.
 */
const nobody = (): UserInfo => ({
  id: '',
  username: '',
  name: '',
  phone: '',
  avatar: '',
  tenantId: '',
  tenantName: '',
  creditCode: '',
  imOpenid: '',
  mainPsmId: '',
  psmList: [],
})

/** Who is signed in, where he works, and what he may open. `@/store/session` signs him in and out. */
export const useUserStore = defineStore('user', () => {
  const access_token = ref(getStore<string>({ name: 'access_token' }) ?? '')
  // Kept in memory only, like expires_in: after a reload it is empty until SET_LOGIN runs again.
  const refresh_token = ref('')
  const expires_in = ref(0)
  const userInfo = ref(getStore<UserInfo>({ name: 'userInfo' }) ?? nobody())
  const agentInfo = ref(getStore<{ agentPermissions?: string[] }>({ name: 'agentInfo' }))

  /** the part of the menus that `GetMenu` loaded */
  const menu = shallowRef<MenuNode[]>([])
  /** every menu of the user, without levels */
  const menuAll = shallowRef<MenuNode[]>([])
  const menuPostPermissionsMap = ref<Record<string, string>>({})

  // Shallow: watchers notice a new object, not a change inside the present one, so replace it
  // through SET_MENU.
  const currentMenu = shallowRef(getStore<CurrentMenu>({ name: 'menu' }))
  const psmId = ref(getStore<string>({ name: 'psmId' }) ?? '')

  const loginFlag = ref(getStore<boolean>({ name: 'loginFlag' }) ?? false)
  const passwdState = ref(getStore<boolean>({ name: 'passwdState' }) ?? false)
  const code = ref(getStore<string>({ name: 'code' }) ?? '')

  const roles = computed(() => userInfo.value.roles ?? [])
  // An agent's list wins even when it is empty: [] beside the user's own ["a"] gives []. Only a
  // missing list falls back.
  const permissions = computed(() => agentInfo.value?.agentPermissions ?? userInfo.value.permissions ?? [])

  function SET_USER_INFO(given: Omit<UserInfo, 'psmList'> & { psmList: PsmInfo[] | null }): void {
    // The spread comes first so that the converted posts replace the raw psmList. A null list
    // becomes [], which lets postOf search it without a check.
    const next = { ...inTexts(given), psmList: (given.psmList ?? []).map(inTexts) }
    userInfo.value = next
    setStore({ name: 'userInfo', content: next })
  }

  function SET_LOGIN(answer: TokenAnswer): void {
    access_token.value = answer.access_token
    refresh_token.value = answer.refresh_token
    expires_in.value = answer.expires_in
    setStore({ name: 'access_token', content: answer.access_token })
    SET_USER_INFO(answer.user_info)
  }

  /** Leaves the login form's own choices alone. */
  function CLEAR_LOGIN(): void {
    access_token.value = refresh_token.value = psmId.value = ''
    expires_in.value = 0
    userInfo.value = nobody()
    // Without agentInfo, permissions falls back to the empty user record, which has neither
    // permissions nor roles, so both lists become [].
    agentInfo.value = currentMenu.value = undefined
    menu.value = menuAll.value = []
    menuPostPermissionsMap.value = {}
    removeStore({ name: 'access_token' })
  }

  function SET_MENU(entry: CurrentMenu): void {
    currentMenu.value = entry
    setStore({ name: 'menu', content: entry })
  }

  // Takes any id unchecked. One that is not among the user's posts makes getCurrPsmInfo fall back
  // to the main post.
  function SET_PSMID(next: string): void {
    psmId.value = next
    setStore({ name: 'psmId', content: next })
  }

  /** Within this menu the user works under the given post. */
  function SET_PAGE_POST({ menuId, orgId }: { menuId: string; menuPath: string; orgId: string }): void {
    // The map remembers a post for each menu, while psmId holds just the latest: p1 under menu 1,
    // then p2 under menu 2, leaves both in the map and p2 in psmId.
    menuPostPermissionsMap.value[menuId] = orgId
    SET_PSMID(orgId)
  }

  function SET_LOGIN_FLAG(flag: boolean): void {
    loginFlag.value = flag
    setStore({ name: 'loginFlag', content: flag })
  }

  function SET_PASSWD_STATE(flag: boolean): void {
    passwdState.value = flag
    setStore({ name: 'passwdState', content: flag })
  }

  function SET_CODE(text: string): void {
    code.value = text
    setStore({ name: 'code', content: text })
  }

  // Pinia takes refs returned here as state and computed values as getters; a new field must be
  // added to this list too.
  return {
    access_token,
    refresh_token,
    expires_in,
    userInfo,
    agentInfo,
    menu,
    menuAll,
    menuPostPermissionsMap,
    currentMenu,
    psmId,
    loginFlag,
    passwdState,
    code,
    roles,
    permissions,
    SET_USER_INFO,
    SET_LOGIN,
    CLEAR_LOGIN,
    SET_MENU,
    SET_PSMID,
    SET_PAGE_POST,
    SET_LOGIN_FLAG,
    SET_PASSWD_STATE,
    SET_CODE,
  }
})
