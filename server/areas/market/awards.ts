/*
 * Completes the sampled awards with the facts of the project that each one names, and derives year
 * and certificate number from the award date.
 */
import type { Context } from '../../core/context'
import { pick, text, type Row } from '../../core/http'
import { projectBase } from '../../services/masterData/index'

const base = '/market/PmAwardRegistration'

export function installAwards({ sample, refine, table }: Context): void {
  sample(base, {
    values: {
      name: ['江州市优质结构工程', '省建筑施工安全生产标准化工地', '省建设科技创新奖', '省绿色施工示范工程'],
      prizeType: ['0', '1', '2', '3'],
      awardGive: ['江州市建筑业协会', '省住房和城乡建设厅'],
      insdustryType: [''],
    },
  })
  refine(base, ({ projectId, awardDate }, i) => {
    // An award whose project is not found still gets a row, only without the project's facts.
    // Certificate numbers rise by 13 a row: 218, 231, 244.
    const project: Row = table(projectBase).get(text(projectId)) ?? {}
    const awardYear = text(awardDate).slice(0, 4)
    return {
      ...pick(project, ['province', 'projectDepartment', 'floorage', 'floorageUnit', 'startDate']),
      endDate: '',
      tenantName: project.qualification,
      awardOgn: project.manage,
      proState: project.state,
      projectType: project.projectTypeId,
      structureType: project.structureTypeId,
      awardYear,
      certificateNum: `JZ${awardYear}-${218 + i * 13}`,
    }
  })
}
