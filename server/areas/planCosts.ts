/*
 * Builds plan costs from the bottom up: goods are sized as shares of the project's own contract
 * amount, added up into accounts, groups and two top branches, and compared by kind. One table
 * holds three sorts of rows told apart by funFlag, and completing a new or adjusting plan writes
 * the final row of its project. The goods lines stay outside the tree in a map that refining fills
 * and the detail route reads.
 */
import { Big } from 'big.js'
import { decimal, money, sum } from '../core/amounts'
import { projectOf } from '../services/masterData/index'
import type { Context } from '../core/context'
import { isCompleted } from '../core/documents'
import { changed } from '../core/entities'
import { Failure, pick, record, text, type Row } from '../core/http'
import { idOf } from '../core/store'

const base = '/pmba/PmBaPlanCost'

/** Goods of an account with the part of the project's amount that they cost, without tax. */
type Goods = [name: string, spec: string, unit: string, price: number, share: number]
/**
 * A lowest account. `rate` is its tax in percent, `kind` selects the ratio that its amount counts
 * towards, and materials and works are priced alike but listed apart.
 */
interface Account {
  name: string
  kind: 'Labour' | 'Sub' | 'Material' | 'Machinery' | 'Management' | 'Other'
  rate: number
  materials?: Goods[]
  works?: Goods[]
}

/**
 * An array under a top name holds lowest accounts directly, while an object puts named groups
 * between. Direct costs must come first and indirect second, since the tree is later taken apart
 * by position. Each kind must occur at least once, or its ratio would have no amount to divide.
 */
const accounts: Record<string, Record<string, Account[]> | Account[]> = {
  直接成本: {
    人工费: [
      {
        name: '主体结构劳务',
        kind: 'Labour',
        rate: 3,
        works: [
          ['模板安装与拆除', '', '平方米', 46.6, 0.062],
          ['钢筋制作与绑扎', '', '吨', 951.46, 0.041],
          ['混凝土浇筑', '', '立方米', 34.95, 0.012],
        ],
      },
      { name: '砌筑抹灰劳务', kind: 'Labour', rate: 3, works: [['砌体砌筑', '', '立方米', 257.28, 0.024]] },
    ],
    材料费: [
      {
        name: '钢材',
        kind: 'Material',
        rate: 13,
        materials: [
          ['热轧带肋钢筋 Φ25', 'HRB400E', '吨', 3400, 0.083],
          ['热轧带肋钢筋 Φ16', 'HRB400E', '吨', 3338.05, 0.057],
        ],
      },
      { name: '商品混凝土', kind: 'Material', rate: 3, materials: [['预拌混凝土', 'C35', '立方米', 492, 0.096]] },
      {
        name: '防水与保温',
        kind: 'Material',
        rate: 13,
        materials: [['SBS 改性沥青防水卷材', '4mm', '平方米', 28.76, 0.018]],
        works: [['屋面及地下室防水施工', '', '平方米', 21.5, 0.011]],
      },
    ],
    机械费: [
      { name: '起重机械', kind: 'Machinery', rate: 13, works: [['塔式起重机租赁', '', '台·月', 23451.33, 0.021]] },
      { name: '土方与其他机械', kind: 'Machinery', rate: 9, works: [['土方开挖及外运', '', '立方米', 38.5, 0.026]] },
    ],
    专业分包: [
      { name: '机电安装', kind: 'Sub', rate: 9, works: [['给排水、电气及通风空调', '', '平方米', 243.12, 0.148]] },
      { name: '基坑支护与桩基', kind: 'Sub', rate: 9, works: [['钻孔灌注桩', '', '立方米', 1265, 0.072]] },
    ],
  },
  间接成本: [
    { name: '现场管理费', kind: 'Management', rate: 6, works: [['管理人员薪酬及办公', '', '月', 186000, 0.046]] },
    { name: '临时设施、水电及检测', kind: 'Other', rate: 6, works: [['临时设施及水电', '', '项', 480000, 0.019]] },
  ],
}

/** Plan costs add up from the goods of their lowest accounts. */
export default function installPlanCosts({ route, table, refine, sample, onCompleted }: Context): void {
  // Goods lines by account id, held in memory for the detail route.
  const details = new Map<string, Row>()

  function linesOf(account: string, goods: Goods[] = [], name: 'material' | 'work', amount: Big): Row[] {
    return goods.map(([label, spec, unit, price, share], i) => {
      // Rounding up to whole units makes a line cost at least its share. For an amount of
      // 10,000,000, crane hire gets 210,000; divided by 23,451.33 that is 8.95, so 9 units costing
      // 211,061.97.
      const number = amount.times(share).div(price).round(0, Big.roundUp)
      return {
        id: idOf(`${account} ${label} ${i}`),
        [name]: label,
        spec,
        unit,
        number: number.toString(),
        priceNotTax: money(new Big(price)),
        amountNotTax: money(number.times(price)),
        remark: '',
      }
    })
  }

  sample(base, { oncePerProject: true })
  onCompleted(base, (planCost) => {
    // Final rows lie in the same table, so a completed one must not be filed again.
    if (planCost.funFlag === 'final') return
    const before = table(base).find((row) => row.funFlag === 'final' && row.projectId === planCost.projectId)
    // Reusing the id of an existing final row keeps one ledger row per project; only the first
    // filing derives a new id.
    const id = before?.id ?? idOf(`ledger of ${planCost.id}`)
    table(base).put({ ...before, ...planCost, funFlag: 'final', id })
  })
  const ofKind = (kind: unknown) => table(base).rows.filter(({ funFlag }) => funFlag === kind)
  /** Its project, and how its amount compares to the first plan: completed plans are changed, by a hundredth each time. */
  function scopeOf({ id, funFlag, projectId }: Row): { projectId: unknown; growth: number } {
    // Position among the rows of the same funFlag, which the cases below turn into a project and a
    // growth.
    const place = ofKind(funFlag).findIndex((row) => row.id === id)
    // The latest are not completed yet, and should not be about the largest projects
    if (funFlag === 'new') return { projectId: ofKind('final').at(-1 - place)?.projectId, growth: 1 }
    if (funFlag === 'adjust') {
      // Adjustments go round the completed plans, and each further round counts as an earlier
      // change with less growth. With four plans, place 1 gives plan 1 at 1.02 and place 5 gives
      // plan 1 again at 1.01. At least one completed plan is required.
      const plans = ofKind('new').filter(isCompleted)
      const earlier = Math.floor(place / plans.length)
      return { projectId: plans[place % plans.length].projectId, growth: 1.02 - earlier / 100 }
    }
    // A final row takes the growth of the first completed adjustment found for its project. The
    // recursion ends there, as that row is an adjustment.
    const change = ofKind('adjust').find((row) => row.projectId === projectId && isCompleted(row))
    return { projectId, growth: change ? scopeOf(change).growth : 1 }
  }

  refine(base, (planCost) => {
    const { projectId, growth } = scopeOf(planCost)
    const project = projectOf(table, { projectId })
    const amount = decimal(project.selfContractAmount).times(growth)
    // Filled by `lowest` while the tree is built, so `share` may be called only afterwards.
    const kinds: Record<string, Big> = {}

    const lowest = ({ name, kind, rate, materials, works }: Account): Row => {
      // The plan's id is part of the account's id, which keeps the goods of the same account in
      // two plans apart in `details`.
      const id = idOf(`account ${text(planCost.id)} ${name}`)
      const planCostMaterialList = linesOf(id, materials, 'material', amount)
      const planCostWorkList = linesOf(id, works, 'work', amount)
      details.set(id, { planCostMaterialList, planCostWorkList })
      const amountNotTax = sum([...planCostMaterialList, ...planCostWorkList], 'amountNotTax')
      // Tax is rounded to two places per account, before anything is added up, so that totals
      // agree with the amounts shown below them.
      const amountTax = amountNotTax.times(rate).div(100).round(2)
      // Counted with tax, like the total that the ratios divide by.
      kinds[kind] = (kinds[kind] ?? new Big(0)).plus(amountNotTax).plus(amountTax)
      return {
        id,
        planCostAccountId: id,
        cost: name,
        rateTax: String(rate),
        amountNotTax: money(amountNotTax),
        amountTax: money(amountTax),
        amount: money(amountNotTax.plus(amountTax)),
        remark: '',
        children: null,
      }
    }
    // Adds up the children's finished amounts instead of the goods. The tax rate stays blank,
    // because accounts below may have different ones.
    const above = (cost: string, children: Row[]): Row => {
      const total = (key: string) => money(sum(children, key))
      const id = idOf(`account ${text(planCost.id)} ${cost}`)
      const amounts = { amountNotTax: total('amountNotTax'), amountTax: total('amountTax'), amount: total('amount') }
      return { id, planCostAccountId: id, cost, rateTax: '', ...amounts, remark: '', children }
    }
    const tree = Object.entries(accounts).map(([cost, below]) =>
      above(
        cost,
        Array.isArray(below)
          ? below.map(lowest)
          : Object.entries(below).map(([name, leaves]) => above(name, leaves.map(lowest))),
      ),
    )
    const [direct, indirect] = tree
    const total = sum(tree, 'amount')
    // A percentage with two decimals; a total of zero gives '0' instead of a division by zero.
    const share = (kind: Account['kind']) => (total.eq(0) ? '0' : kinds[kind].div(total).times(100).toFixed(2))
    const own =
      'ownerId owner modelAppId modelApp modelLineId modelLine qualificationId qualification areaId area address manage'
    return {
      ...pick(project, own.split(' ')),
      projectId: project.id,
      projectName: project.projectAbbreviation,
      money: project.contractAmount,
      selfContractAmount: project.selfContractAmount,
      moneyOwnerSub: money(decimal(project.contractAmount).minus(decimal(project.selfContractAmount))),
      amountTax: money(sum(tree, 'amountTax')),
      amount: money(total),
      amountDirectCost: direct.amount,
      amountIndirectCost: indirect.amount,
      ratioLabourCosts: share('Labour'),
      ratioSubCosts: share('Sub'),
      ratioMaterialCosts: share('Material'),
      ratioMachineryCosts: share('Machinery'),
      ratioManagementCosts: share('Management'),
      ratioOtherCots: share('Other'),
      projectForm: undefined,
      accountList: undefined,
      planCostAccountTreeList: tree,
    }
  })

  route(`POST ${base}/save`, ({ body }) => {
    const { accountList, planCostId, ...given } = record(body)
    // The plan is found by planCostId, and both checks throw before anything is written.
    const stored = table(base).get(text(planCostId))
    if (!stored) throw new Failure('计划成本不存在或已被删除')
    if (!Array.isArray(accountList) || !accountList.length) throw new Failure('请填写成本科目')
    return table(base).put(changed(stored, given))
  })
  route(`GET ${base}/getPlanCostAccountDetail`, ({ query }) => {
    // The result is discarded, so the call matters only for its effect: `details` has entries only
    // for plans that have been refined. An unknown account gets two empty lists.
    void table(base)
    return details.get(text(query.planCostAccountId)) ?? { planCostMaterialList: [], planCostWorkList: [] }
  })
}
