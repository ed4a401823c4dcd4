/*
 * Defines the bill that records the acceptance of a scheme, built on the shared scheme fields. Its
 * list starts from byScheme and replaces smartNames and tags, keeping the other shared settings.
 */
import { defineBill } from '@/bill/define'
import { date, long, project } from '@/bill/kinds'
import { today } from '@/util/date'
import { byScheme, scheme } from '../scheme'

export default defineBill({
  api: '/pmtechnology/TechnologySchemeAcceptance',
  objOpt: {
    billDate: date('单据日期'),
    projectName: project('项目名称'),
    ...scheme,
    endDate: date('计划完成时间'),
    acceptanceDate: date('验收日期'),
    actualEndDate: date('实际完成时间'),
    schemeDescription: long('方案应用情况'),
    remarks: long('备注'),
  },
  list: {
    ...byScheme,
    smartNames: ['projectName', 'acceptanceDate', 'planName', 'createUser'],
    tags: ['programsName', 'acceptanceDate'],
  },
  form: {
    datedLate: true,
    // Changes the given record in place, replacing whatever acceptance date it held.
    start: (record) => {
      record.acceptanceDate = today()
    },
    sections: { 验收信息: 'acceptanceDate' },
    required: ['acceptanceDate', 'projectName', 'planName', 'actualEndDate', 'schemeDescription'],
  },
})
