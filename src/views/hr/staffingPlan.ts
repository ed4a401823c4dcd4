import { getObj } from '@/api/hr/HrCycleprojectPersonPlan'
import { defineBill, type Cell, type RecordOf } from '@/bill/define'
import { code, composed, date, fixed, hidden, lines, long, number, shown } from '@/bill/kinds'
import { today } from '@/util/date'

const people = (label: string) => number(label, '13-0')

const fields = (project: string) => ({
  project: shown(project),
  projectId: hidden,
  billDate: date('单据日期'),
  applyDate: date('申报日期'),
  remark: long('备注'),
  company: shown('所属公司'),
  projectDepartment: shown('所属项目部'),
  projectArea: shown('项目地点'),
  region: shown('所属地区'),
  useQualification: shown('资质使用'),
  constructionUnit: shown('建设单位'),
  designUnit: shown('设计单位'),
  supervisionUnit: shown('监理单位'),
  modelLine: shown('模式线'),
  productLine: hidden,
  productName: shown('产品线'),
  projectType: fixed(code('工程类型', 'programme_type')),
  structureType: fixed(code('结构类型', 'structure_type')),
  constructionArea: fixed(number('工程规模', '13-6')),
  floorageUnit: fixed(code('规模单位', 'market_metering_segment')),
  scale: composed(
    '工程规模',
    (show) => show('constructionArea') && `${show('constructionArea')} ${show('floorageUnit')}`,
  ),
  planStartDate: fixed(date('计划开工日期')),
  planEndDate: fixed(date('计划竣工日期')),
  tableType: hidden,
  funFlag: hidden,
  detailList: lines('人员计划', {
    period: composed('年月', (show) => `${show('year')}年${show('month')}月`),
    year: '年度',
    month: '月份',
    constructionNode: '施工节点',
    amount: people('需求数量'),
    remark: long('备注'),
    detailPosList: lines('岗位需求', {
      dpt: '部门',
      pos: '岗位',
      amount: people('需求数量'),
      latestDate: date('最晚就位日期'),
      latestAmount: people('最少就位人数'),
    }),
  }),
})
type Plan = RecordOf<ReturnType<typeof fields>>

interface Settings {
  /** tells plans from their changes, which the server keeps together */
  funFlag: 'new' | 'adjust'
  tableType: string
  /** what the project is called */
  project: string
  card: (Cell<Plan> | [Cell<Plan>, Cell<Plan>])[]
}

/** How many people a project needs month by month, and in which posts. */
export const staffingPlan = ({ funFlag, tableType, project, card }: Settings) =>
  defineBill({
    api: '/hr/HrCycleprojectPersonPlan',
    objOpt: fields(project),
    list: {
      pageSize: 10,
      query: { funFlag },
      smartNames: ['project', 'company', 'productName', 'constructionArea', 'createUser', 'createTime'],
      card,
      tags: ['productName', 'projectType', 'scale'],
      // There it is cut like money
      fields: { constructionArea: number('工程规模') },
    },
    form: {
      getObj: (id) => getObj(id, { funFlag }),
      start(plan) {
        plan.applyDate = today()
        plan.tableType = tableType
        plan.funFlag = funFlag
      },
      sections: { 项目概况: 'company' },
      required: funFlag === 'new' ? ['project', 'detailList'] : ['detailList'],
      rules: {
        constructionArea: { visible: false },
        floorageUnit: { visible: false },
        detailList: {
          valid: ({ detailList }) => detailList.every((line) => line.detailPosList.length) || '有的月份还没有岗位需求',
        },
      },
      lines: {
        detailList: {
          brief: ['constructionNode', 'amount', 'remark'],
          required: ['year', 'month', 'constructionNode'],
          refuses: ({ detailPosList }) => (detailPosList.length ? undefined : '未查到该明细的岗位需求信息'),
        },
      },
      prepare(plan) {
        if (funFlag === 'adjust') plan.funFlag = funFlag
      },
    },
  })
