import { defineBill } from '@/bill/define'
import { date, shown } from '@/bill/kinds'
import { byProject, filteredBy } from '@/bill/rules'
import { remark, sentOn } from '../common'
import { givenUp, withinStock } from '../stock'

export default defineBill({
  api: '/material/PmMiIdleMi',
  objOpt: {
    billDate: date('单据日期'),
    projectName: shown('项目名称'),
    projectDepartment: shown('项目部'),
    remark,
    details: givenUp('闲置明细'),
  },
  list: { ...byProject, filterTypes: filteredBy('billStateId', 'billTypeId') },
  form: { ...sentOn, required: ['details', 'projectName', 'billDate'], lines: { details: withinStock } },
})
