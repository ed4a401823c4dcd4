import { idOf } from '../../core/store'

/** Who acts at a node: the document's author, whoever heads his unit, or the nearest holders of a post. */
export type By = 'author' | 'superior' | { post: string }

export interface Node {
  key: string
  name: string
  by: By
  /** Nodes that may follow; those of one group are taken together, and only one group is. Without any the process ends. */
  next: string[][]
  /** Hears of the document when it leaves this node, and decides nothing. */
  notices: { key: string; name: string; by: By }[]
  /** Questions that the approver answers beside his opinion. */
  review: boolean
}

export interface Definition {
  id: string
  key: string
  name: string
  nodes: Node[]
}

interface Step extends Partial<Omit<Node, 'name' | 'by'>> {
  name: string
  by: By
}
type Flow = [name: string, ...steps: Step[]]

const apply: Step = { name: '发起申请', by: 'author' }
const superior: Step = { name: '部门负责人审批', by: 'superior' }
const deputy: Step = { name: '分管领导审批', by: { post: '分管副总经理' } }
const step = (name: string, post: string): Step => ({ name, by: { post } })
const costs = step('合约成本部审核', '合约成本部经理')
const law = step('法务审核', '法务经理')
const finance = step('财务审核', '财务总监')
const evaluates: Step = { name: '部门负责人评价', by: 'superior' }
const archive = { key: 'noticeTask1', name: '财务部备案', by: { post: '财务总监' } }

/** The department that checks a document, by the beginning of its process key. */
const departments: [RegExp, ...Step[]][] = [
  [/^La/, law],
  [/^(Hr|SysMy)/, step('人力资源部审核', '人力资源部经理')],
  [/^Oa.*(Contract|Pay|Collect)/, costs],
  [/^Oa/, step('综合办公室审核', '办公室主任')],
  [/^(Fi|PmFc)/, finance],
  [/^(PmMi|PmMaterial)/, step('物资设备部审核', '物资设备部经理')],
  [/^(Se|PmSafe|PmQuality|safety)/, step('质量安全部审核', '质量安全部经理')],
  [/^Pm(Ba|Sub)/, costs],
  [/^(PmMarket|Customer)/i, step('市场经营部审核', '市场经营部经理')],
  [/^Technology/i, step('技术中心审核', '技术中心主任')],
  [/^/, step('工程管理部审核', '工程管理部经理'), step('资料归档', '资料员')],
]

/** A countersignature of two departments, or the short way over the deputy manager. */
const contract = (...end: Step[]): Step[] => [
  apply,
  superior,
  { ...costs, review: true, next: [['userTask4', 'userTask5'], ['userTask6']] },
  { ...law, next: [['userTask6']] },
  { ...finance, next: [['userTask6']] },
  deputy,
  ...end,
]

const special: Record<string, Flow[]> = {
  SysAgent: [['代理设置审批', apply, superior]],
  HrLeaveApplication: [
    ['三天以内请假', apply, superior],
    ['三天以上请假', apply, superior, step('人力资源部审核', '人力资源部经理'), deputy],
  ],
  HrProbationAssessment: [['试用考核', apply, evaluates]],
  HrContractRenewal: [['合同续签审批', apply, evaluates]],
  HrPersonDeparture: [['离职审批', apply, evaluates]],
  PmSubOrder: [['分包指令单审批', apply, superior]],
  PmMaterialPurchase: [
    [
      '材料入库审批',
      apply,
      { name: '项目经理审批', by: { post: '项目经理' }, notices: [archive] },
      step('物资设备部审核', '物资设备部经理'),
    ],
  ],
  PmBaSubcontract: [['分包合同审批', ...contract()]],
  PmBaMacontract: [
    ['材料采购合同审批', ...contract({ key: 'CONTRACTSIGN', name: '电子签章', by: { post: '法务经理' } })],
  ],
  PmComplaintRegistration: [
    [
      '投诉处理',
      apply,
      step('项目部答复', '项目经理'),
      step('质量安全部答复', '质量安全部经理'),
      step('工程管理部答复', '工程管理部经理'),
      step('综合办公室归档', '办公室主任'),
    ],
  ],
}

/** Processes whose nodes are written in small letters. */
const smallLetters = /^(La|HrOfficialBusinessApplication$|safetyhazard$|PmBaLiaison$)/

/** The processes among which the author of a document chooses; every key has at least one. */
export function definitionsOf(key: string): Definition[] {
  const [, ...checks] = departments.find(([pattern]) => pattern.test(key))!
  const flows: Flow[] = special[key] ?? [['通用审批', apply, superior, ...checks]]
  return flows.map(([name, ...steps]) => {
    const keys = steps.map((step, i) => step.key ?? `${smallLetters.test(key) ? 'usertask' : 'userTask'}${i + 1}`)
    return {
      id: idOf(`process ${key} ${name}`),
      key,
      name,
      nodes: steps.map((step, i) => ({
        next: keys[i + 1] ? [[keys[i + 1]]] : [],
        notices: [],
        review: false,
        ...step,
        key: keys[i],
      })),
    }
  })
}
