import { getCurrPsmInfo } from '@/store/who'
import { entityClient, getPage, postRows } from '../client'
import type { PageQuery, PmProjectInfo } from '../types'

const base = '/pmproject/PmProjectInfo'

/** The `state` of a project under construction. */
export const IN_WORK = 2

export const { fetchList, getObj } = entityClient<PmProjectInfo>(base)

/** The projects to choose from. */
export const alertProjectInfo = (query: PageQuery) => getPage<PmProjectInfo>(`${base}/alertProjectInfo`, query)

/** The projects of the organisation in which the user acts; null when they cannot be had. */
export const getProject = (query: PageQuery): Promise<PmProjectInfo[] | null> =>
  alertProjectInfo({
    orderBy: ['createTime:desc'],
    projectDepartmentFullId: getCurrPsmInfo()?.ognFullId,
    current: 1,
    size: 10,
    filterTypes: JSON.stringify({ projectDepartmentFullId: 40 }),
    ...query,
  }).then(
    (page) => page?.records ?? null,
    () => null,
  )

/** The project that fits the query, where the user's organisation has only one. */
export async function onlyProject(query: PageQuery): Promise<PmProjectInfo | undefined> {
  const projects = await getProject(query)
  return projects?.length === 1 ? projects[0] : undefined
}

/** The ways in which projects are carried out, such as general contracting. */
export const matchList = (filter: object) =>
  postRows<{ id: string; name: string }>('/pmproject/pmperformancemodedict/match', filter)
