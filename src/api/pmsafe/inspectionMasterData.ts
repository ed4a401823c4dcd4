/** What inspections of equipment are made of: their types, items and conclusions. Pages read the conclusions alone. */
import { address, type Query } from '@/util/query'
import { remote } from '../admin/dict'
import { entityClient, get, put } from '../client'

/**
 * The entity calls for types, items and conclusions share one module, so the same client functions
 * are renamed with the suffixes 3 and 4 further down; those without a suffix belong to the types.
 */
const types = '/pmsafe/SeDeviceInspect'
export const { fetchList, getObj, addObj, putObj, delObj } = entityClient(types)
export const editStateZ = (id: string, record: object) => put(`${types}/updatestate` + address`/${id}`, record)
export const getChecktype = (query: Query) => get(`${types}/checktype`, query)
export const fetchList2 = (code: string) => remote(code)

const items = '/pmsafe/SeDictDeviceInspect'
export const {
  fetchList: fetchList3,
  getObj: getObj3,
  addObj: addObj3,
  putObj: putObj3,
  delObj: delObj3,
} = entityClient(items)
/**
 * The id follows the entity's own path directly, where `editStateZ` and `editStateZ4` put
 * "/updatestate" before it.
 */
export const editStateZ3 = (id: string, record: object) => put(items + address`/${id}`, record)

const conclusions = '/pmsafe/SeDeviceConclusion'
export { fetchList4 } from './equipment'
/**
 * The list call comes from `./equipment` instead of this client, and deletion is `delObjs`, where
 * the other two take `delObj`.
 */
export const { getObj: getObj4, addObj: addObj4, putObj: putObj4, delObjs: delObjs4 } = entityClient(conclusions)
export const editStateZ4 = (id: string, record: object) => put(`${conclusions}/updatestate` + address`/${id}`, record)
export const uniqueness = (query: Query) => get(`${conclusions}/checkCode`, query)
