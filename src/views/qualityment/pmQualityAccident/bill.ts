import { defineBill } from '@/bill/define'
import { code, date, long, project } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmquality/PmQualityAccident',
  objOpt: {
    billDate: date('单据日期'),
    makeTime: date('发生日期'),
    projectName: project('项目名称', { projectCode: 'projectCode' }),
    accidentType: code('事故级别', 'accident_type'),
    accidentBriefing: long('事故简报'),
    accidentMeasures: long('已采取措施'),
    accidentExplain: long('事故原因说明'),
    remarks: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: [
      'billCode',
      'projectName',
      'accidentBriefing',
      'accidentMeasures',
      'accidentExplain',
      'remarks',
      'createUser',
    ],
    filterTypes: filteredBy('billStateId', 'accidentType'),
    card: ['projectName', ['makeTime', 'createUser']],
    tags: ['accidentType'],
  },
  form: { required: ['makeTime', 'projectName', 'accidentType', 'accidentBriefing', 'accidentMeasures'] },
})
