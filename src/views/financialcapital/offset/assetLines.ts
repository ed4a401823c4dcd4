/** The assets of a debt offset, and below each the receivables or payables that it settles. All come from the server. */
import type { Amount, AnyLines, Fields } from '@/bill/define'
import { amount, code, lines, number, percent, whether } from '@/bill/kinds'
import { isMore } from '@/util/money'

export const receivable = {
  projectName: '项目名称',
  manage: '管理公司',
  contractAmount: amount('合同金额'),
  confirmedAmount: amount('已确权金额'),
  amountPayable: amount('应收金额'),
  amountDiscount: amount('优惠金额'),
  amountPaid: amount('已收款金额'),
  receivableBalanceAccounts: amount('应收账款余额'),
  debtRepaymentAmount: amount('抵债金额'),
  remark: '备注',
}

const creditor = { projectName: '项目名称', creditCodeName: '供方名称' }
/**
 * Kept apart from the creditor so that unionPayable can place the contract code between the two;
 * spreading keeps the order of the keys.
 */
const owed = {
  contractMoney: amount('合同金额'),
  completedAmount: amount('已完成产值'),
  contractPayableAmount: amount('合同约定应付金额'),
  amountDiscount: amount('优惠金额'),
  paidAmount: amount('已付款金额'),
}
export const payable = {
  ...creditor,
  ...owed,
  payableBalanceAccounts: amount('应付款余额'),
  debtRepaymentAmount: amount('本次拟抵金额'),
  paymentProportionAfterOffset: percent('抵出后付款比例'),
}
/**
 * Besides the contract code, this differs from payable in two labels and in the proportion after
 * the offset, which is a plain text here and a percentage there.
 */
export const unionPayable = {
  ...creditor,
  contractCode: '合同编号',
  ...owed,
  payableBalanceAccounts: amount('应付账款余额'),
  debtRepaymentAmount: amount('抵债金额'),
  paymentProportionAfterOffset: '抵出后付款比例',
}

const described = {
  assetName: '资产名称',
  assetClass: code('资产类别', 'debt_assets_type'),
  detailInfo: '房产坐落地址、车牌号、规格型号',
}
/**
 * Separate because givenOut goes without it, while the other two kinds require it.
 */
const transferred = { transferFlag: whether('是否办理权属过户') }
const valued = {
  measureUnit: '计量单位',
  number: number('数量'),
  unitPrice: amount('单价(含税)'),
  valuationValue: amount('评估价值(含税)'),
}
/**
 * The same two fields are used under different keys: proposedOffsetValue where an asset moves one
 * way, and a key for each direction where it is passed on.
 */
const [valueIn, valueOut] = [amount('拟抵入价值(含税)'), amount('拟抵出价值(含税)')]
const result = { disposalProfitLoss: amount('处置损益') }
const remark = { remark: '备注' }

/**
 * What debtOffset needs to know of one kind of asset: the columns make up the field assetsList,
 * and the settings govern its lines.
 */
export interface Assets {
  label: string
  columns: Fields
  settings: AnyLines
  /** what is said of a document without any */
  message?: string
}

/** Lines whose rows stand in a drawer. */
const withDrawer = (label: string, required: Fields, optional: Fields, rows: Fields): Assets => ({
  label,
  columns: { ...required, ...optional, projectList: lines('抵债项目信息', rows) },
  settings: {
    required: Object.keys(required),
    brief: Object.keys({ ...required, ...optional }),
    // A single row below the asset is enough. An asset without one is refused with this text, even
    // if its own fields are complete.
    refuses: ({ projectList }) => (projectList.length ? undefined : '未查到抵债项目信息'),
  },
  message: '请至少添加一条抵入资产',
})

export const takenIn = withDrawer(
  '抵入资产',
  { ...described, ...transferred, ...valued, proposedOffsetValue: valueIn },
  remark,
  receivable,
)

/** A line that is given away at a loss stands out as a whole. */
export function givenOut(rows: Fields): Assets {
  // The profit or loss goes in as an optional column, so it shows in the brief view without being
  // required.
  const assets = withDrawer('抵出资产', { ...described, ...valued, proposedOffsetValue: valueOut }, result, rows)
  // A result of -5 is below zero and marks the line, whereas 0 or 12 does not.
  const loss = { marked: (line: { disposalProfitLoss: Amount }) => isMore(0, line.disposalProfitLoss) }
  // Marking is set for each field, so every column gets the same rule in order to colour the whole
  // line.
  const rules = Object.fromEntries(Object.keys(assets.columns).map((key) => [key, loss]))
  return { ...assets, settings: { ...assets.settings, rules } }
}

export const bothSides = {
  inProjectList: lines('抵债项目信息', receivable),
  outProjectList: lines('抵付项目信息', payable),
}
/**
 * Exactly these columns are required; the result and the remark are added further down and stay
 * optional.
 */
const passed = {
  ...described,
  ...transferred,
  ...valued,
  proposedOffsetInValue: valueIn,
  proposedOffsetOutValue: valueOut,
}
export const passedOn: Assets = {
  label: '抵债资产',
  columns: { ...passed, ...result, ...remark, ...bothSides },
  settings: {
    required: Object.keys(passed),
    // Rows on one side are enough, and the line is refused only when both lists are empty.
    refuses: ({ inProjectList, outProjectList }) =>
      inProjectList.length || outProjectList.length ? undefined : '未查到抵债项目信息/抵付项目信息',
    // These lines open a page of their own instead of a drawer. It needs two ids, and the line's
    // goes along as rowId.
    open: (line, { id }) => ({ page: 'projectForm', id, rowId: line.id }),
  },
}
