import { getRows } from '../client'

/** The catalogue of material categories; `parentId` "-1" with `lazy` gives its top level. */
export const fetchTree = (query: { parentId: string; lazy: boolean }) =>
  getRows<{ id: string; name: string }>('/material/pmbamidicttype/tree', query)
