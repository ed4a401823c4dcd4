/** The sections of a supplier's file: what each shows, and where it comes from. */
import { fetchTree } from '@/api/admin/baseData'
import { labelOf, remote } from '@/api/admin/dict'
import * as file from '@/api/pmba/supplierFile'
import type { Fields, Query } from '@/bill/define'
import { amount, code, date, files, lines, long, number } from '@/bill/kinds'
import type { StatTile } from '@/components/board/board'
import { RequestError } from '@/router/axios'
import { currentCompany, scopeOf } from '@/store/company'
import { prequalificationLine, yearlyResult } from '../supplier/assessment'

export interface Supplier {
  id: string
  creditCode: string
}

/** Asked without one, the services would answer for all suppliers. */
function known(key: string): string {
  if (!key) throw new RequestError('供方信息不全，无法查询', 200)
  return key
}

const figures = [
  ['bidNum', '参投次数', 'color_b'],
  ['successfulNum', '中标次数', 'color_b'],
  ['signContractNum', '签约数量', 'color_b'],
  ['contractInProcessNum', '在施合同数量', 'color_g'],
  ['yearNewContractNum', '本年新签合同数量', 'color_g'],
  ['cooperationFixedNumberOfYears', '合作年限', 'color_g'],
] as const

export async function statisticsOf({ creditCode }: Supplier): Promise<StatTile[]> {
  const record = (await file.quailfiedPage({ creditCode: known(creditCode) })).records[0]
  return figures.map(([key, name, color]) => ({ name, color, num: record?.[key] ?? '—' }))
}

export interface Interests {
  tags: Record<string, string[]>
  estimate: string
}

export async function interestsOf({ creditCode }: Supplier): Promise<Interests> {
  const [settings, categories, productLines] = await Promise.all([
    file.getByCreditCode(known(creditCode)),
    remote('pm_ba_supplier').catch(() => []),
    fetchTree({ businessType: 'MK_LINE_PRODUCT', parentId: '-1', tableType: '产品线字典' }).catch(() => []),
  ])
  const setting = settings?.[0] ?? {}
  const estimate = [setting.estimatedAmountStart ?? '', setting.estimatedAmountEnd ?? '']
  const told = (kind: string): string[] =>
    (setting.pmBaBiddingConcernSettingDetailTwoList ?? []).flatMap(
      (row) => (row.typeName === kind && row.valueData) || [],
    )
  const named = (keys: string | null | undefined, nameOf: (key: string) => string | undefined): string[] =>
    String(keys ?? '')
      .split(',')
      .flatMap((key) => nameOf(key) || [])
  return {
    tags: {
      招标名称: told('招标名称关键字'),
      项目属地: told('项目属地'),
      招标类型: named(setting.biddingType, (one) => labelOf(categories, one)),
      项目类别: named(setting.projectType, (id) => productLines?.find((line) => String(line.id) === id)?.name),
    },
    estimate: estimate.join('') && `${estimate.join('万元-')}万元`,
  }
}

/** A section that lists records. */
export interface Listing {
  title: string
  /** null: the section is left out */
  load(supplier: Supplier): Promise<Query[] | null>
  /** with these below the name of its project a record folds */
  summary?: Fields
  fields: Fields
}

const amounts = {
  contractMoney: amount('合同金额'),
  settlePayableAmount: amount('应付金额'),
  countAcAmount: amount('实付金额'),
  makeCollectionAmount: amount('到期债务'),
  amountDiscount: amount('优惠金额'),
}

export const contracts: Listing = {
  title: '签约合同明细',
  fields: {
    projectName: '项目名称',
    contractName: '合同名称',
    contractType: '合同类型',
    signDate: date('签订日期'),
    ...amounts,
  },
  async load({ creditCode }) {
    const company = await currentCompany()
    // Nothing would keep the contracts of other companies out
    if (!company) return null
    const found = await file.getContracts({
      creditCode: known(creditCode),
      projectDepartmentFullId: scopeOf(company),
      filterTypes: JSON.stringify({ projectDepartmentFullId: 40, contractMethod: 10, creditCode: 10 }),
      entityExt: { contractMethod: [1] },
    })
    return found.records.map((row) => ({
      ...row,
      ...Object.fromEntries(Object.keys(amounts).map((key) => [key, row[key] || 0])),
    }))
  },
}

export const assessments: Listing[] = [
  {
    title: '资质审核',
    fields: prequalificationLine(),
    load: async ({ id }) => file.getBySupplierId(known(id)),
  },
  {
    title: '年度评价',
    fields: { year: '评价年度', dateEvaluation: date('评价日期'), ...yearlyResult },
    load: async ({ id }) => file.getSupplierEvaluation(known(id)),
  },
  {
    title: '底线评价',
    summary: { adjustment: code('评价结论', 'pmba_adjustment'), evaluationDate: date('评价日期') },
    fields: {
      supplierManager: '供方联系人',
      supplierManagerPhone: '联系方式',
      user: '考核人',
      timeLimit: code('不良供方投标锁定期限', 'pmba_time_limit'),
      badBehavior: long('不良行为投诉'),
      attachment: files('附件'),
      details: lines('不良行为', {
        leavel: code('程度分级', 'pmba_bad_leavel'),
        auditContent: '业务类型',
        timeLimit: code('投标限制', 'pmba_time_limit'),
        adjustment: code('级别调整', 'pmba_adjustment'),
      }),
    },
    load: async ({ id }) => file.getSupplierbottom(known(id)),
  },
  {
    title: '履约评价',
    summary: { billDate: date('结算日期'), evaluationScore: number('评价得分') },
    fields: {
      pmBaEvaluationItemList: lines('', {
        evaluationItem: '评价项目',
        evaluationContent: long('评价内容'),
        standardScore: number('标准分值'),
        evaluationScore: number('评价得分'),
      }),
    },
    load: async ({ creditCode }) => file.getContractFinsettle(known(creditCode)),
  },
]
