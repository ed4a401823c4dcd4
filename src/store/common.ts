/*
 * Keeps how the app is shown in a Pinia store that has two sorts of state. The switches and the
 * theme come from `stored`, which reads the saved value when the store is created and writes it
 * back through the setter. The rest, such as collapse, full screen and shade, lives in memory and
 * starts from its default again after a reload. Change the saved ones through their `SET_`
 * functions: a value assigned straight to the ref shows at once but is gone after a restart.
 */
import { defineStore } from 'pinia'
import { computed, ref, type Ref } from 'vue'
import { website } from '@/config'
import { getStore, setStore } from './entries'

/** A value that outlasts a restart, and the function that changes it. */
function stored<T>(name: string, first: T): [Ref<T>, (value: T) => void] {
  // Only a missing or null entry gives way to `first`; a saved `false` or empty text is kept,
  // which `||` would lose.
  const state = ref(getStore<T>({ name }) ?? first) as Ref<T>
  return [
    state,
    (value) => {
      state.value = value
      setStore({ name, content: value })
    },
  ]
}

/** How the app is shown. */
export const useCommonStore = defineStore('common', () => {
  const isCollapse = ref(true)
  const isFullScreen = ref(false)
  const isShade = ref(false)
  // -1 until `SET_SCREEN` reports a size.
  const screen = ref(-1)
  const customItems = ref<unknown[]>([])
  // Collapsing counts from screen 2 upwards: with `isCollapse` true, screen 1 gives false and
  // screen 2 gives true.
  const keyCollapse = computed(() => screen.value > 1 && isCollapse.value)

  // The text is the name of the stored entry, so changing it drops what users have saved.
  const [showTag, SET_SHOW_TAG] = stored('showTag', false)
  const [showDebug, SET_SHOW_DEBUG] = stored('showDebug', false)
  const [showCollapse, SET_SHOW_COLLAPSE] = stored('showCollapse', false)
  const [showSearch, SET_SHOW_SEARCH] = stored('showSearch', false)
  const [showLock, SET_SHOW_LOCK] = stored('showLock', false)
  const [showFullScreen, SET_SHOW_FULL_SCREEN] = stored('showFullScreen', false)
  const [showTheme, SET_SHOW_THEME] = stored('showTheme', false)
  const [showColor, SET_SHOW_COLOR] = stored('showColor', false)
  const [showMenu, SET_SHOW_MENU] = stored('showMenu', false)
  const [theme, SET_THEME] = stored('theme', '#409EFF')
  const [themeName, SET_THEME_NAME] = stored('themeName', 'theme-white')

  return {
    website,
    isCollapse,
    isFullScreen,
    isShade,
    screen,
    customItems,
    keyCollapse,
    showTag,
    showDebug,
    showCollapse,
    showSearch,
    showLock,
    showFullScreen,
    showTheme,
    showColor,
    showMenu,
    theme,
    themeName,
    // Takes no value and flips the present one, so calling it twice changes nothing.
    SET_COLLAPSE: () => void (isCollapse.value = !isCollapse.value),
    SET_FULLSCREEN: () => void (isFullScreen.value = !isFullScreen.value),
    SET_SHADE: (shade: boolean) => void (isShade.value = shade),
    SET_SCREEN: (size: number) => void (screen.value = size),
    SET_CUSTOM: (item: unknown) => void customItems.value.push(item),
    SET_SHOW_TAG,
    SET_SHOW_DEBUG,
    SET_SHOW_COLLAPSE,
    SET_SHOW_SEARCH,
    SET_SHOW_LOCK,
    SET_SHOW_FULL_SCREEN,
    SET_SHOW_THEME,
    SET_SHOW_COLOR,
    SET_SHOW_MENU,
    SET_THEME,
    SET_THEME_NAME,
  }
})
