import type { SysHomeNotice } from '@/api/home'
import { openPage } from '@/platform/pages'
import { useUserStore } from '@/store/user'

const DOCUMENT = '1'

/** Opens what a notice announces; `list` holds its neighbours, to which the page can step. */
export function openNotice(notice: SysHomeNotice, list = [notice], index = 0): void {
  useUserStore().SET_MENU(notice)
  if (notice.type === DOCUMENT) {
    const form = notice.path.replace(/\/index$/, '/form')
    openPage(`/views${form}`, { id: notice.sourceId, operateType: 'view' })
  } else {
    openPage('/components/list/information', { id: notice.sourceId }, { list, index })
  }
}
