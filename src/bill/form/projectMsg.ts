import { getObj } from '@/api/project/PmProjectInfo'
import type { ProjectCheck } from '../define'

/** The project as the back end holds it now; rejects when it cannot be had, so that whoever asks stops. */
export async function projectMsg(projectId: string): Promise<{ financeState: string; businessState: string }> {
  const project = await getObj(projectId)
  if (!project) throw new Error(`no project ${projectId}`)
  return project
}

const isOpen = (flag: unknown): boolean => String(flag ?? '') === '0'

/** Why documents of this project cannot be saved; nothing when they can. */
export async function projectRefusal(projectId: string, check: ProjectCheck): Promise<string | undefined> {
  const { is, says } = typeof check === 'string' ? { is: check, says: '当前项目已封账，请重新选择！' } : check
  const { financeState, businessState } = await projectMsg(projectId)
  if (!isOpen(financeState)) return says
  return is === 'locked' && !isOpen(businessState) ? '当前项目成本已锁定，请重新选择!' : undefined
}
