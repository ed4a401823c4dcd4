/*
 * Defines a check on site of how construction schemes are applied, listed by project, with one
 * line for each scheme looked at.
 */
import { defineBill } from '@/bill/define'
import { date, files, lines, long, project } from '@/bill/kinds'
import { byProject } from '@/bill/rules'
import { anyMajorType, scheme } from '../scheme'

/**
 * The lines take `anyMajorType`, because a checked scheme may carry a division that `majorType` no
 * longer offers.
 */
export default defineBill({
  api: '/pmtechnology/TechnologyApplicationCheck',
  objOpt: {
    projectName: project('项目名称'),
    billDate: date('检查日期'),
    applicationDescription: long('应用情况说明'),
    details: lines('检查明细', {
      ...scheme,
      majorType: anyMajorType,
      disclosureDate: date('交底日期'),
      applicationSite: '应用部位',
      attachment: files('影像资料'),
    }),
  },
  list: { ...byProject, card: ['projectName', ['createTime', 'createUser']] },
  form: {
    required: ['billDate', 'projectName', 'applicationDescription', 'details'],
    lines: { details: { add: true } },
  },
})
