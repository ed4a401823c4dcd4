import { stankBookDetail, stankBookMain } from '@/api/hr/HrCycleprojectPersonPlan'
import { defineBill } from '@/bill/define'
import { code, date, hidden, lines } from '@/bill/kinds'

export default defineBill({
  api: '/hr/HrCycleprojectPersonPlanFinal',
  processDefKey: false,
  objOpt: {
    constructionNode: hidden,
    atpersonqty: hidden,
    productLineId: hidden,
    projectstate: hidden,
    records: lines('汇总信息', {
      dpt: '需求部门',
      pos: '需求岗位',
      atpersondetailqty: '在编人员',
      own: '其中:自有',
      labor: '劳务派遣',
      needperosnqty: '需求人数',
      lockperosnqty: '缺编人数',
      beyondperosnqty: '超编人数',
      date: date('最晚到位日期'),
      lastperosnqty: '最少就位人数',
    }),
  },
  list: {
    pageSize: 10,
    smartNames: [],
    fetchList: ({ current, size, smartVal }) => stankBookMain({ current, size, keyword: smartVal }),
    fields: { projectstate: code('项目施工状态', 'pm_project_state') },
    card: ['projectName', [(row) => row.constructionNode ?? '', (row) => `在编 ${row.atpersonqty ?? 0} 人`]],
    tags: ['projectstate'],
    stamp: false,
    open: ({ productLineId }) => ({ productLineId }),
  },
  form: {
    saveOrUpdate: false,
    getObj: async (id) => ({ id, records: (await stankBookDetail(id)).records }),
    tabs: () => ({ 基本信息: 'records', 附件信息: 'files' }),
  },
})
