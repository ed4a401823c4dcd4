/*
 * Declares the record of a subcontractor leaving a site: fields, list and form in one object for
 * `defineBill`. The representative's fields and the list layout come from `../supplier/site` and
 * are shared with the entry document, so a change there reaches both.
 */
import { defineBill } from '@/bill/define'
import { date, long, shown } from '@/bill/kinds'
import { whileEditable } from '@/bill/rules'
import { representative, siteList } from '../supplier/site'

/**
 * Shared by four fields. Because the demand holds only while the form is editable, an exit that
 * arrives without a contact can still be decided.
 */
const filledIn = { required: whileEditable }

export default defineBill({
  api: '/pmba/pmbasubcontractorexit',
  processDefKey: 'PmBaSubcontractorExit',
  objOpt: {
    projectName: shown('项目名称'),
    province: shown('项目地点'),
    supplier: shown('分包单位'),
    billDate: date('申请日期'),
    endDate: date('拟退场日期'),
    ...representative,
    projectComplection: long('工程完成情况'),
    qualityComplection: long('工程质量情况'),
    salaryComplection: long('退场人员花名册及工资发放情况'),
    planExitMaterial: long('拟退还物资设备清单'),
    argeementComplection: long('分包合同及补充协议内工作内容完成情况'),
  },
  list: siteList('endDate'),
  form: {
    returned: true,
    sections: { 退场情况: 'projectComplection' },
    rules: { endDate: filledIn, supplierManager: filledIn, post: filledIn, contact: filledIn },
  },
})
