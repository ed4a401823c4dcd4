import { defineBill } from '@/bill/define'
import { code, date, files, inUse, long, orStored, shown, supplier, user } from '@/bill/kinds'
import { getProcessFunction } from '@/store/approval'
import { COMPLETED } from '@/util/states'
import { filterTypes } from '../siteRecords/inspection'

export default defineBill({
  api: '/pmproject/PmRectificationNotice',
  objOpt: {
    projectName: shown('项目名称'),
    inspectionType: code('检查类型', 'inspect_type'),
    inspectUser: '检查人',
    rectificationState: orStored(code('整改状态', 'rectification_state')),
    inspDate: date('检查日期'),
    inspName: '检查项目',
    riskLevel: code('安全隐患级别', 'pm_danger_level'),
    rectificationDate: date('整改时限'),
    nonconformities: long('不合格事项'),
    rectificationRequirement: long('整改要求'),
    inspAttachment: files('检查附件'),
    rectificationPerson: user('整改责任人', { rectificationPersonId: 'userId' }, { title: '请选择整改责任人' }),
    distributeDate: date('下发日期'),
    supplier: supplier('供方单位', { supplierCreditCode: 'creditCode' }, { title: '请选择' }),
    executeUserName: '执行人',
    rectificationExplain: long('整改说明'),
    completeDate: date('整改完成时间'),
    rectificationAttachment: files('整改附件'),
    reviewUser: '复核人',
    reviewConclusion: inUse(code('复核结论', 'task_examine_state_list')),
    reviewDate: date('复核时间'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'inspDate', 'createUser'],
    filterTypes,
    tabs: { 待整改: { rectificationState: '2' }, 全部: { rectificationState: '' } },
    card: ['projectName', ['inspDate', 'createUser']],
    tags: ['inspectionType', 'riskLevel'],
    open: (_, { tab }) => ({ currentIndex: tab === '全部' ? '1' : '0' }),
  },
  form: {
    editable: false,
    dated: false,
    // Whatever is on its way counts as in approval, also where nobody is there to approve it
    beside: async () => ({ approved: String(await getProcessFunction()) === '0' }),
    submit: ({ id, billStateId }, { page }) => Boolean(id) && billStateId !== COMPLETED && page.approved === false,
    sections: { 检查信息: 'projectName', 整改信息: 'rectificationPerson', 复核信息: 'reviewUser' },
    actions: {
      任务分配: {
        visible: ({ id, billStateId }, { query }) =>
          Boolean(id) && billStateId !== COMPLETED && query.currentIndex !== '1',
        run: ({ id }, { open }) => open({ page: 'details', id }),
      },
    },
  },
})
