import { reactive } from 'vue'

export const tabBar = reactive({ shown: true, badges: {} as Record<number, string>, onMiddle: () => {} })

export const showTabBar = (): void => void (tabBar.shown = true)
export const hideTabBar = (): void => void (tabBar.shown = false)
/** As every counter writes its number. */
export const atMost99 = (count: number): string => (count > 99 ? '99+' : String(count))

/** An empty text removes the badge. */
export const setTabBadge = (tab: number, text: string): void => void (tabBar.badges[tab] = text)
export const onTabBarMiddle = (handler: () => void): void => void (tabBar.onMiddle = handler)
