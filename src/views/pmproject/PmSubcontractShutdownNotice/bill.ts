import { defineBill } from '@/bill/define'
import { code, date, files, long, project, shown, supplier } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { admittedSuppliers, managerOf, projectsWithSuppliers } from '../siteRecords/siteEntries'

export default defineBill({
  api: '/pmproject/PmSubcontractShutdownNotice',
  objOpt: {
    billDate: date('签发日期'),
    projectName: project('项目名称'),
    address: '项目地点',
    creditCodeName: supplier('分包单位', { creditCode: 'creditCode' }),
    supplierManager: shown('分包单位负责人'),
    stopResaonId: code('停工原因', 'pm_stop_reason'),
    stopDate: date('停工日期'),
    returnWorkDate: date('预计复工日期'),
    projectImageProgressExplain: long('项目形象进度说明'),
    stopRange: long('停工范围'),
    stopSituationExplain: long('停工情况说明'),
    attachment: files('附件'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'creditCodeName', 'stopDate', 'returnWorkDate', 'createUser'],
    filterTypes: filteredBy('stopResaonId', 'billStateId'),
    card: ['projectName', ['creditCodeName', 'createUser']],
    tags: ['stopDate', 'returnWorkDate'],
    add: true,
  },
  form: {
    returned: true,
    remove: 'delObjs',
    inUse: true,
    ids: ['mainId', 'id', 'dataId'],
    sections: { 停工信息: 'stopResaonId' },
    required: ['projectName', 'creditCodeName', 'stopResaonId', 'stopDate', 'returnWorkDate'],
    changes: {
      projectName: { before: projectsWithSuppliers, clears: ['address', 'creditCodeName', 'supplierManager'] },
      creditCodeName: {
        before: admittedSuppliers,
        clears: ['supplierManager'],
        after: async (record, _, { id }) => {
          if (id) record.supplierManager = (await managerOf(record.projectId, id)) ?? ''
        },
      },
    },
  },
})
