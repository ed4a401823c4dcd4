import { remotes } from '@/api/admin/dict'
import { getStationBypersonId } from '@/api/hr/person'
import { IN_WORK, onlyProject } from '@/api/project/PmProjectInfo'
import { defineBill } from '@/bill/define'
import {
  amount,
  code,
  date,
  files,
  fixed,
  long,
  options,
  pmcommon,
  project,
  shown,
  supplier,
  user,
  whether,
} from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { admittedSuppliers, departmentOf, managerOf, onlyProjectsWithSuppliers } from '../siteRecords/siteEntries'

export default defineBill({
  api: '/pmproject/PmRewardPunishment',
  processDefKey: 'engineeringrap',
  objOpt: {
    projectName: project('项目名称', { itemDate: 'itemDate', manage: 'manage' }),
    itemDate: fixed(date('立项日期')),
    manage: shown('我方签约主体'),
    target: supplier('奖罚单位', { targetId: 'id' }),
    supplierManager: shown('单位负责人'),
    billDate: date('奖罚日期'),
    rewardCategory: pmcommon(code('奖罚类别', 'reward_category')),
    rewardType: code('奖罚类型', 'reward_type'),
    reviewType: whether('是否评审'),
    money: amount('奖罚金额'),
    reason: long('奖罚原因'),
    signPerson: user('签发人', { signPersonId: 'orgId' }),
    signDpt: '签发人部门',
    remark: long('备注'),
    attachment: files('附件'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'target', 'money', 'createUser'],
    filterTypes: filteredBy('billStateId', 'rewardCategory', 'rewardType', 'reviewType'),
    fields: { rewardCategory: options('奖罚类别', () => remotes('reward_category', '1')) },
    card: ['projectName', ['target', 'createUser']],
    tags: ['rewardCategory', 'money'],
    add: true,
  },
  form: {
    returned: true,
    remove: 'delObj',
    inUse: true,
    async start(record) {
      const only = await onlyProject({ state: IN_WORK })
      if (!only) return
      record.projectId = only.id
      record.parentProjectId = only.mainId
      record.projectName = only.projectAbbreviation
      record.itemDate = only.itemDate
      record.manage = only.manage
    },
    sections: { 奖罚信息: 'billDate' },
    required: [
      'projectName',
      'billDate',
      'target',
      'rewardCategory',
      'rewardType',
      'money',
      'signPerson',
      'signDpt',
      'reviewType',
    ],
    changes: {
      projectName: { before: onlyProjectsWithSuppliers, clears: ['signPerson', 'signDpt'] },
      target: {
        before: admittedSuppliers,
        after: async (record, _, { id }) => {
          record.supplierManager = id ? ((await managerOf(record.projectId, id)) ?? record.supplierManager) : ''
        },
      },
      signPerson: {
        before: departmentOf,
        clears: ['signDpt'],
        after: async (record, _, { personId }) => {
          if (!personId) return
          const posts = await getStationBypersonId({ isPerson: true, id: String(personId), isMain: true })
          record.signDpt = posts?.[0]?.deptName ?? ''
        },
      },
    },
  },
})
