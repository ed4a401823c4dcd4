import { createI18n } from 'vue-i18n'
import { imStorage } from '@/platform/storage'
import en from './en'
import zhCN from './zh-CN'
import zhTW from './zh-TW'

export type Pack = typeof zhCN

const { global } = createI18n({
  legacy: false,
  locale: imStorage.get('lang') ?? 'zh-CN',
  fallbackLocale: 'zh-CN',
  messages: { 'zh-CN': zhCN, 'zh-TW': zhTW, en },
})

/** The chat's words in the user's language; a list fills {0}, {1} … */
export const { t } = global
