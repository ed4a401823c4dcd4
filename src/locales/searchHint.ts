import { imStorage } from '@/platform/storage'

// Apart from the packs, which travel with the chat: every list has a search bar
const hints: Record<string, string> = { 'zh-TW': '請輸入搜索內容', en: 'Search enter content' }

export const searchHint = (): string => hints[imStorage.get('lang') ?? ''] ?? '请输入搜索内容'
