/*
 * Declares the hot work permit as data: its fields, its list with four coded filters, and its
 * form. It shares the applicant's and expected fields with other permits through the permit
 * module, and demands a supervisor's fields besides what every permit needs.
 */
import { defineBill } from '@/bill/define'
import { code, date, long } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { applicant, everyPermitNeeds, expected } from '../permit'

/**
 * hotworkType is demanded by its place in `required`; its rule only changes the wording of the
 * message, which says 动火种类 where the label says 动火类别.
 */
export default defineBill({
  api: '/pmsafe/SeHotworkOperation',
  objOpt: {
    billDate: date('申请日期'),
    ...applicant,
    hotworkPosition: '动火部位',
    hotworkPerson: '动火负责人',
    hotworkType: code('动火类别', 'hotwork_type'),
    hotworkLevel: code('动火级别', 'hotwork_level'),
    hotworkCharacteristic: code('动火特点', 'hotwork_characteristic'),
    ...expected,
    hotworkMonitor: '看火人员',
    safetyMeasures: long('主要安全措施器材'),
    operatorsNum: '作业人员',
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'applicationOgn', 'createUser'],
    filterTypes: filteredBy('billStateId', 'hotworkType', 'hotworkLevel', 'hotworkCharacteristic'),
    card: ['projectName', ['applicationOgn', 'createUser']],
    tags: ['hotworkType', 'hotworkLevel'],
  },
  form: {
    datedLate: true,
    editable: false,
    sections: { 动火信息: 'hotworkPosition' },
    required: [
      ...everyPermitNeeds,
      'supervise',
      'supervisePerson',
      'hotworkPosition',
      'hotworkPerson',
      'hotworkType',
      'hotworkLevel',
      'hotworkCharacteristic',
      'hotworkMonitor',
    ],
    rules: { hotworkType: { message: '动火种类不能为空' } },
  },
})
