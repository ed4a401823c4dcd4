import { getProject } from '@/api/project/PmProjectInfo'
import type { PmProjectInfo } from '@/api/types'

/** The project under construction, where the user's organisation has only one. */
export async function onlyProject(): Promise<PmProjectInfo | undefined> {
  const projects = await getProject({ state: 2 })
  return projects?.length === 1 ? projects[0] : undefined
}
