import { address } from '@/util/query'
import { entityClient, getRows, put } from '../client'
import type { PageQuery } from '../types'

/** A divisional work, such as foundations or roofing. */
export interface DivisionItem {
  id: string
  /** its name */
  partitionedProject: string
  children?: DivisionItem[]
}

const base = '/pmcommon/DivisionItemClassificationDict'

/** A tree, not a page; `parentId` "-1" with `lazy` gives its top level. */
export const fetchList = (query: PageQuery) => getRows<DivisionItem>(`${base}/treeList`, query)
export const { getObj, addObj, putObj, delObj, delObjs } = entityClient<DivisionItem>(base)
export const updateStateObjs = (ids: string[], state: string) => put(base + address`/${state}`, ids)

export const {
  fetchList: fetchListDetil,
  getObj: getObjDetil,
  addObj: addObjDetil,
  putObj: putObjDetil,
  delObj: delObjDetil,
} = entityClient('/pmcommon/DivisionItemClassificationDictDteail')
