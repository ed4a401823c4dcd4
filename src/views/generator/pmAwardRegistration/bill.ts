import { labelOf, remote } from '@/api/admin/dict'
import type { PmProjectInfo } from '@/api/types'
import { defineBill } from '@/bill/define'
import { code, composed, date, files, fixed, hidden, long, picker, shown, whether, year } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { scaleUnit, unseen } from '../lead'

type Facts = 'projectDepartment' | 'structureTypeId' | 'floorage' | 'floorageUnit' | 'startDate' | 'endDate'
const project = picker<PmProjectInfo & Record<Facts, string>>('project', 'projectAbbreviation')

export default defineBill({
  api: '/market/PmAwardRegistration',
  objOpt: {
    billDate: date('登记日期'),
    tenantName: shown('履约单位'),
    projectName: project('项目名称', {
      projectId: 'id',
      parentProjectId: 'mainId',
      province: 'province',
      projectDepartment: 'projectDepartment',
      proState: 'state',
      projectType: 'projectTypeId',
      structureType: 'structureTypeId',
      floorage: 'floorage',
      floorageUnit: 'floorageUnit',
      startDate: 'startDate',
      endDate: 'endDate',
    }),
    province: shown('项目地点'),
    projectDepartment: shown('所属项目部'),
    proState: fixed(code('项目施工状态', 'pm_project_state')),
    projectType: fixed(code('工程类型', 'programme_type')),
    structureType: fixed(code('结构类型', 'structure_type')),
    floorage: hidden,
    floorageUnit: scaleUnit,
    projectScale: hidden,
    scale: composed('工程规模', (show) =>
      show('floorage') ? show('floorage') + show('floorageUnit') : show('projectScale'),
    ),
    startDate: fixed(date('实际开工时间')),
    endDate: fixed(date('实际竣工时间')),
    name: '奖项名称',
    prizeType: code('奖项类型', 'pm_prize_type'),
    awardYear: year('获奖年度'),
    awardDate: date('获奖日期'),
    investigationUnit: whether('是否列为推荐考察单位'),
    awardOgn: '获奖单位',
    awardGive: '颁奖单位',
    certificateNum: '证书编号',
    remark: long('备注'),
    attachment: fixed(files('证书资料')),
    insdustryType: code('所属行业', 'market_industry_type'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'awardDate', 'name', 'createUser'],
    filterTypes: filteredBy('billStateId', 'name', 'investigationUnit', 'prizeType'),
    card: ['projectName', ['name', 'createUser']],
    tags: ['prizeType', 'insdustryType', 'awardDate'],
  },
  form: {
    returned: true,
    datedLate: true,
    sections: { 获奖信息: 'name' },
    required: [
      'billDate',
      'projectName',
      'awardYear',
      'awardDate',
      'investigationUnit',
      'prizeType',
      'name',
      'awardGive',
      'certificateNum',
    ],
    rules: { floorageUnit: unseen, insdustryType: unseen },
    changes: {
      projectName: {
        clears: ['projectScale'],
        async after(award) {
          if (!award.floorage) return
          const units = await remote('market_metering_segment')
          award.projectScale = `${award.floorage}${labelOf(units, award.floorageUnit)}`
        },
      },
    },
  },
})
