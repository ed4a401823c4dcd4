import { nextTick, watch } from 'vue'
import { platform, publicFile } from '@/config'
import { audioPlay } from '@/platform/tone'
import { onAppVisible, onNetworkChange } from '@/platform/device'
import { toast } from '@/platform/dialog'
import { findPage, stack, topPage } from '@/platform/pages'
import { phoneApp } from '@/platform/phoneApp'
import { CONVERSATIONS } from '@/pages/tabs'
import { atMost99, hideTabBar, onTabBarMiddle, setTabBadge } from '@/platform/tabBar'
import { useMenuStore } from '@/store/menu'
import { useUserStore } from '@/store/user'
import { reconnectChat, watchUnread } from '@/wfc'

const WELCOME = '/pages/login/welcome'

/** The app was started. */
export function launch(): void {
  onTabBarMiddle(() => {
    hideTabBar()
    useMenuStore().changeShowMenu(true)
  })
  onNetworkChange((connected) => {
    if (!connected) toast('当前网络异常')
  })
  onAppVisible((visible) => {
    if (visible) show()
  })
  let before = 0
  watchUnread((unread) => {
    if (unread > before) audioPlay(publicFile('assets/music/tixing.mp3'))
    before = unread
    phoneApp()?.setIconBadge?.(Math.min(unread, 99))
    setTabBadge(CONVERSATIONS, unread ? atMost99(unread) : '')
  })
  // What waits for the user shows whichever tab he sees first
  const watchWork = () => import('./pages/workBadge').then((badge) => badge.watchWork()).catch(() => {})
  if (platform === 'app_saas')
    watch(
      () => inside() && useUserStore().userInfo.id,
      (user) => user && watchWork(),
      { immediate: true },
    )
  // Whoever is in and has his menus hears of a newer release, once for each start
  if (phoneApp()) {
    const lookForUpdate = async () => (await import('./appUpgrade')).checkForUpdate()
    watch(() => useUserStore().menuAll.length > 0, lookForUpdate, { once: true })
  }
  // Documents are what he opens next, once the first tab has had the line to itself.
  // What fails here is asked for again, and told of, when it is needed.
  const fetchAhead = () => import('./pages/table').then(({ fetchEngine }) => fetchEngine()).catch(() => {})
  watch(inside, (now) => now && setTimeout(fetchAhead, 1500), { immediate: true })
  void firstPage().then(closeSplash)
  show()
}

const inside = (): boolean => stack.tab >= 0
const closeSplash = (): void => phoneApp()?.closeSplash?.()

/** Settles when there is something to see. The welcome page is empty and only leads on. */
async function firstPage(): Promise<void> {
  const path = await new Promise<string>((arrive) => {
    const look = (now = '') => void (now && now !== WELCOME && arrive(now))
    watch(() => topPage()?.path, look, { immediate: true })
  })
  await findPage(path).catch(() => {})
  await nextTick()
}

/** The app came to the foreground. */
function show(): void {
  if (useUserStore().access_token) void reconnectChat()
  setTimeout(closeSplash, 2000)
}
