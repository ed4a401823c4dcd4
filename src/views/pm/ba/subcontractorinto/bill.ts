/*
 * Declares the record of a subcontractor arriving on a site, with fields, list and form in one
 * object for `defineBill`. Project and supplier are chosen here rather than just shown as on an
 * exit, and the choice fills companions such as `supplierId`.
 */
import { defineBill } from '@/bill/define'
import { date, hidden, long, project, supplier } from '@/bill/kinds'
import { keysOf } from '@/util/list'
import { representative, siteList } from '../supplier/site'

/**
 * Manager, post and contact belong to the supplier chosen before, so another choice empties them.
 * The keys come from `representative`, which means that a field added there is cleared too.
 */
export default defineBill({
  api: '/pmba/pmbasubcontractorinto',
  processDefKey: 'PmBaSubcontractorInto',
  objOpt: {
    projectName: project('项目名称'),
    supplier: supplier('分包单位', { supplierId: 'id' }),
    billDate: date('申请日期'),
    endIntoDate: date('拟进场日期'),
    ...representative,
    sigingOfSubcontract: long('分包合同签订情况'),
    laborContactSubcontract: long('分包商人员花名册及劳务合同分包'),
    famousPeasantWorkers: long('农民工工资保证金单据'),
    subontractorUserShchedule: long('分包施工方案及使用进度计划'),
    demandFacilties: long('临时设施需求计划'),
    certificatePersonnel: long('特种作业人员证书及花名册'),
    materials: long('物资机具清单'),
    state: hidden,
  },
  list: siteList('endIntoDate'),
  form: {
    returned: true,
    datedLate: true,
    // Not admitted yet
    start: (record) => void (record.state = '0'),
    sections: { 进场准备: 'sigingOfSubcontract' },
    changes: { supplier: { clears: keysOf(representative) } },
    required: ['projectName', 'supplier', 'endIntoDate', 'supplierManager', 'post', 'contact'],
  },
})
