import { watch } from 'vue'
import { publicFile } from '@/config'
import { audioPlay } from '@/platform/tone'
import { onAppVisible, onNetworkChange } from '@/platform/device'
import { toast } from '@/platform/dialog'
import { stack } from '@/platform/pages'
import { phoneApp } from '@/platform/phoneApp'
import { CONVERSATIONS } from '@/pages/tabs'
import { atMost99, hideTabBar, onTabBarMiddle, setTabBadge } from '@/platform/tabBar'
import { useMenuStore } from '@/store/menu'
import { useUserStore } from '@/store/user'
import { reconnectChat, watchUnread } from '@/wfc'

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
    setTabBadge(CONVERSATIONS, unread ? atMost99(unread) : '')
  })
  // Whoever is in and has his menus hears of a newer release, once for each start
  if (phoneApp()) {
    const lookForUpdate = async () => (await import('./appUpgrade')).checkForUpdate()
    watch(() => useUserStore().menuAll.length > 0, lookForUpdate, { once: true })
  }
  // Documents are what he opens next, once the first tab has had the line to itself.
  // What fails here is asked for again, and told of, when it is needed.
  const fetchAhead = () => import('./pages/table').then(({ fetchEngine }) => fetchEngine()).catch(() => {})
  watch(
    () => stack.tab >= 0,
    (inside) => inside && setTimeout(fetchAhead, 1500),
    { immediate: true },
  )
  show()
}

/** The app came to the foreground. */
function show(): void {
  if (useUserStore().access_token) void reconnectChat()
  setTimeout(() => phoneApp()?.closeSplash?.(), 2000)
}
