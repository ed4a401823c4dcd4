import type { Field } from '@/bill/define'
import { code, date, lines, long, project, shown } from '@/bill/kinds'

/** What may happen on a site, why, and how it is checked. */
export const hazard = {
  riskType: code('风险类型', 'risk_type'),
  riskCode: '风险代码',
  potentialAccidentType: code('潜在事故类型', 'potential_accident_type'),
  riskElementType: code('风险因素类型', 'risk_element_type'),
  riskDescribe: long('风险描述'),
  riskLevel: code('安全隐患级别', 'pm_danger_level'),
  activityFrequency: code('活动频率', 'pm_activity_frequency'),
  standard: long('检查标准'),
  inspPoints: long('检查要点'),
  areaPlace: '区域部位',
}

/** The hazards of a project on one day; the two kinds of identification call its type differently. */
export const identification = (projectType: Field) => ({
  projectName: project('项目名称', { province: 'province', projectTypeId: 'projectTypeId' }),
  billDate: date('识别日期'),
  province: shown('项目地点'),
  projectTypeId: projectType,
  riskOverview: long('项目风险概述'),
  details: lines('危险源', hazard),
})

export const brief: (keyof typeof hazard)[] = ['riskLevel', 'areaPlace', 'riskDescribe']
