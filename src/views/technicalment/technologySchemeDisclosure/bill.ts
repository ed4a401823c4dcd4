/*
 * Defines the bill for the briefing on a scheme: who gave it, which units attended and what was
 * covered. Its list starts from byScheme and replaces smartNames and tags.
 */
import { defineBill } from '@/bill/define'
import { date, long, project } from '@/bill/kinds'
import { today } from '@/util/date'
import { byScheme, scheme } from '../scheme'

export default defineBill({
  api: '/pmtechnology/TechnologySchemeDisclosure',
  objOpt: {
    projectName: project('项目名称'),
    ...scheme,
    disclosureDate: date('交底日期'),
    disclosure: '交底人',
    attendUnits: long('参加单位部门'),
    disclosureContent: long('交底内容'),
  },
  list: {
    ...byScheme,
    smartNames: ['projectName', 'disclosureDate', 'planName', 'programsName', 'createUser'],
    tags: ['programsName', 'disclosureDate'],
  },
  form: {
    // Sets the date on the record itself; the test beside this bill expects that alone not to
    // count as a change.
    start: (record) => {
      record.disclosureDate = today()
    },
    sections: { 交底信息: 'disclosureDate' },
    required: [
      'disclosureDate',
      'projectName',
      'disclosure',
      'planName',
      'programsName',
      'planLevel',
      'attendUnits',
      'disclosureContent',
    ],
    dated: ['billDate', 'disclosureDate'],
    datedLate: true,
  },
})
