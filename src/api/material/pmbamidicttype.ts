import { get } from '../client'

/** The catalogue of material categories; `parentId` "-1" with `lazy` gives its top level. */
export const fetchTree = (query: { parentId: string; lazy: boolean }) =>
  get<{ id: string; name: string }[] | null>('/material/pmbamidicttype/tree', query)
