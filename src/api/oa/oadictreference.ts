import { fetchTree } from '../admin/baseData'
import { entityClient } from '../client'

const REFERENCES = { tableType: '发文字字典', businessType: 'OA_REFERENCE' }
const { fetchList } = entityClient<{ name: string }>('/oa/oadictreference')

/** The types of official documents. */
export const getDocumentTypes = () => fetchTree(REFERENCES)

/** The words with which a department's documents of one type are numbered. */
export const getReferences = (deptId: string, typeId: string) => fetchList({ ...REFERENCES, deptId, mainId: typeId })
