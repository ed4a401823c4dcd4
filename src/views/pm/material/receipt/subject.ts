/** What a receipt is about: goods of a contract, the contract of a project. */
import { onlyProject } from '@/api/project/PmProjectInfo'
import type { PmProjectInfo } from '@/api/types'
import type { At, Query } from '@/bill/define'
import { today } from '@/util/date'
import type { Counted, Line, Receipt } from './goods'
import { reprice } from './prices'

interface OfProject {
  projectId: string
  parentProjectId: string
  projectName: string
  projectCode: string
  itemDate: string
}

/** Fills in the project when the user's organisation has only one whose books are open. */
export async function takeOnlyProject(record: OfProject, type?: string): Promise<PmProjectInfo | undefined> {
  const project = await onlyProject({ type, financeState: 0 })
  if (!project) return undefined
  record.projectId = project.id
  record.parentProjectId = project.mainId
  record.projectName = project.projectAbbreviation
  record.projectCode = project.projectCode
  record.itemDate = project.itemDate
  return project
}

/** A receipt under a purchase contract is dated by `inStockDate` alone. */
export function dateToday(record: { inStockDate: string; billDate?: string }): void {
  record.inStockDate = today()
  delete record.billDate
}

/** For `before`: the contract picker opens with these limits once there is a project. */
export const afterProject =
  (limits: Query) =>
  ({ projectId }: Pick<OfProject, 'projectId'>): Query | string =>
    projectId ? { ...limits, notStopFlag: true } : '请先选择项目'

export const contactRules = {
  supplierManagerPhone: {
    valid: ({ supplierManagerPhone }: { supplierManagerPhone: string }) =>
      /^1[345789]\d{9}$/.test(supplierManagerPhone) || '手机号格式不正确',
  },
}

/** Whoever picks the project or the contract begins anew below it. `figures` are what else the contract brought. */
export function underContract<Q extends Counted, K extends string = never>(counted: Q, figures: K[] = []) {
  const after = reprice(counted)
  return {
    projectName: { clears: ['contractName' as const, 'details' as const, ...figures], after },
    contractName: {
      before: afterProject({ dictionary: 'macontract_type' }),
      clears: ['details' as const, ...figures],
      after: (record: Receipt<Line<Q>>, at: At) => {
        record.isRevisePrice = at.tenant.isRevisePrice
        after(record, at)
      },
    },
    rateTax: { after },
    details: { after },
  }
}
