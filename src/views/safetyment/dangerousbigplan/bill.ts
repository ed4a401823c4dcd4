import { defineBill } from '@/bill/define'
import { code, date, inUse, long, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

const schemeType = code('方案类型', 'se_dangerscheme_type')

export default defineBill({
  api: '/pmsafe/SeRiskScheme',
  objOpt: {
    projectName: shown('项目名称'),
    billDate: date('上报日期'),
    workUser: '编制人',
    schemeName: '方案名称',
    schemeType,
    riskHazard: '危险源',
    schemeDescribe: long('方案说明'),
    remarks: long('备注'),
  },
  list: {
    pageSize: 20,
    query: { riskType: '1' },
    smartNames: ['projectName', 'schemeName', 'createUser'],
    filterTypes: filteredBy('schemeType', 'billStateId'),
    fields: { schemeType: inUse(schemeType) },
    card: ['projectName', ['schemeName', 'createUser']],
    tags: ['schemeType'],
  },
  form: {
    datedLate: true,
    editable: false,
    required: ['projectName', 'workUser', 'schemeName', 'schemeType', 'riskHazard', 'schemeDescribe'],
  },
})
