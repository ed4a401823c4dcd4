import { defineStore } from 'pinia'
import { ref } from 'vue'
import { showTabBar } from '@/platform/tabBar'

/** The More menu, which lies over all tab pages. */
export const useMenuStore = defineStore('menu', () => {
  const showMenu = ref(false)

  function changeShowMenu(show: boolean): void {
    if (!show) showTabBar()
    showMenu.value = show
  }

  return { showMenu, changeShowMenu }
})
