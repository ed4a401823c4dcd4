import type { SysHomeNotice } from '@/api/home'
import { openPage } from '@/platform/pages'
import { useUserStore } from '@/store/user'

/** What the information page is handed: a list of notices, and which of them to show. */
export interface NoticeList {
  list: SysHomeNotice[]
  index: number
}

/** Some notices announce a document, all others a text. */
export const isDocument = ({ type }: SysHomeNotice): boolean => String(type) === '1'

export function openDocument({ path, sourceId }: SysHomeNotice): void {
  openPage(`/views${path.replace(/\/index$/, '/form')}`, { id: sourceId, operateType: 'view' })
}

/** Opens what a notice announces; `list` holds its neighbours, to which the page can step. */
export function openNotice(notice: SysHomeNotice, list = [notice], index = 0): void {
  if (!isDocument(notice)) return openNoticePage(notice, list, index)
  useUserStore().SET_MENU(notice)
  openDocument(notice)
}

export function openNoticePage(notice: SysHomeNotice, list = [notice], index = 0): void {
  useUserStore().SET_MENU(notice)
  const { sourceId: id, type } = notice
  openPage('/components/list/information', { id, type }, { list, index } satisfies NoticeList)
}
