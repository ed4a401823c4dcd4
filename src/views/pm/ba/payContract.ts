/** The contract with a subcontractor, a seller or a lessor: its terms, its lines and what it may cost. */
import { get } from '@/api/client'
import type { Amount, At, Rule } from '@/bill/define'
import {
  amount,
  code,
  date,
  files,
  fixed,
  hidden,
  long,
  percent,
  pmcommon,
  price,
  quantity,
  rate,
  shown,
  signed,
  yesNo,
} from '@/bill/kinds'
import { withoutApproval } from '@/bill/rules'

/* What the lines depend on is fixed: nothing works them out anew on the phone. */
export const parties = {
  projectName: shown('项目名称'),
  contractName: '合同名称',
  billDate: date('签约日期'),
  contractNatureId: code('支出合同属性', 'contract_nature', 'contractNature'),
  signTypeId: code('合同签约方式', 'sign_type', 'signType'),
  signCompany: shown('我方签约主体'),
  supplier: shown('供方单位'),
  qualificationId: pmcommon(code('签约单位', 'pm_contract_qualification')),
  supplierManager: '供方项目负责人',
  supplierManagerPhone: '供方负责人电话',
  contractTempId: hidden,
}
/**
 * `valuationTypeId` is fixed because the line rules compare it to decide which of the two unit
 * prices is required; changing it would turn the requirement to the other price under lines
 * already filled in.
 */
export const sums = {
  money: fixed(amount('合同金额')),
  rateTax: fixed(rate('税率')),
  amountTax: fixed(amount('税额')),
  taxTypeId: code('计税模式', 'pm_contract_tax_type'),
  valuationTypeId: fixed(code('合同计价原则', 'valuation_type', 'valuationType')),
  billTypeId: code('发票类型', 'bill_type', 'billType'),
  currencyId: hidden,
}
export const period = {
  startDate: date('合同开工时间'),
  endDate: date('合同竣工时间'),
  totalPeriod: '合同总工期',
}
export const adjustable = {
  labourCostsAdjust: yesNo('人工费是否可调'),
  mainMaterialAdjust: yesNo('主材价款是否可调'),
}
export const payment = {
  paymentTypeId: code('合同付款方式', 'payment_type', 'paymentType'),
  advanceCharge: code('有无预付款', 'have_or_nohave'),
  advanceChargeTypeId: code('预付款担保形式', 'pm_advance_guarantee_type', 'advanceChargeType'),
  advanceChargeTypeRatio: percent('预付款担保比例'),
  appointmentTypeId: code('履约担保形式', 'pm_advance_guarantee_type', 'appointmentType'),
  appointmentRatio: percent('履约担保比例'),
  discount: '贴息及手续费',
}
/**
 * The word goes into the labels alone: `warranty('质保金')` labels `depositRatio` as 质保金预留比例, and the
 * keys stay the same for both words.
 */
export const warranty = (deposit: '保修金' | '质保金') => ({
  depositTypeId: code(`${deposit}预留方式`, 'pm_warranty_reservation_type', 'depositType'),
  depositRatio: percent(`${deposit}预留比例`),
  depositReturn: `${deposit}全部返回时间`,
})
/**
 * `attachmentActual` and `signedFiles` carry the same label because `rules` shows one or the
 * other, depending on how the contract is signed.
 */
export const breach = {
  periodBreach: long('工期违约处罚'),
  otherBreach: long('其他违约处罚'),
  argueType: long('争议解决方式'),
  attachment: files('合同文本'),
  attachmentActual: files('生效合同文本'),
  signedFiles: signed('生效合同文本'),
}

/**
 * The keys are the first ones of `sums`, `payment` and `breach`, so a form using these headings
 * needs those groups with their order kept.
 */
export const sections = { 金额与计价: 'money', 付款与担保: 'paymentTypeId', 违约与争议: 'periodBreach' } as const

/**
 * `substance` stands in none of the field groups here, so each kind of contract has to bring it.
 * `attachmentActual` is left out because `rules` requires it by the way of signing.
 */
export const required = [
  'attachment',
  'projectName',
  'contractName',
  'signCompany',
  'signTypeId',
  'supplier',
  'money',
  'billTypeId',
  'rateTax',
  'discount',
  'valuationTypeId',
  'substance',
  'supplierManager',
  'supplierManagerPhone',
  'contractNatureId',
  'appointmentTypeId',
  'advanceCharge',
  'periodBreach',
  'otherBreach',
  'argueType',
  'paymentTypeId',
] as const

const coded = [
  'billStateId',
  'signTypeId',
  'contractNatureId',
  'taxTypeId',
  'valuationTypeId',
  'billTypeId',
  'currencyId',
] as const
/**
 * Kept apart from `coded` so that `filters` can put a kind's own keys between the two.
 */
const ofPayment = ['paymentTypeId', 'advanceCharge', 'advanceChargeTypeId', 'appointmentTypeId'] as const

/** The filters of a list: what all contracts have, and what this kind has before and after the terms of payment. */
export const filters = (before: string[], after: string[]): Record<string, number> =>
  Object.fromEntries([['createTime', 20], ...[...coded, ...before, ...ofPayment, ...after].map((key) => [key, 30])])

// ---- lines

export interface Contract {
  id: string
  billStateId: string
  projectId: string
  contractTempId: string
  contractTypeId: string
  valuationTypeId: string
  signTypeId: string
  money: Amount
  details?: Line[]
  /**
   * A contract's type picks which one of these six flags counts; `detailMode` reads that one and
   * ignores the others.
   */
  isMaDetailed?: string
  isLsDetailed?: string
  isMpDetailed?: string
  isElDetailed?: string
  isElcDetailed?: string
  isMpcDetailed?: string
}
interface Line {
  aspect: string
  number: Amount
  workId?: string
  materialId?: string
}

/** How the lines are priced, which each type of contract says in a field of its own. */
const modes = [
  'isMaDetailed',
  'isLsDetailed',
  'isMpDetailed',
  'isElDetailed',
  'isElcDetailed',
  'isMpcDetailed',
] as const
/**
 * Mode "1" makes the lines and their price required; mode "2" lifts the requirement of a quantity.
 */
const [PRICED, WITHOUT_QUANTITY] = ['1', '2']
/**
 * Values of `valuationTypeId`: with "0" the price without tax is the required one, with "1" the
 * price with tax.
 */
const [WITHOUT_TAX, WITH_TAX] = ['0', '1']

export const detailMode = (contract: Pick<Contract, 'contractTypeId' | (typeof modes)[number]>): string | undefined => {
  // The type is used as an index, so the order of `modes` is part of the data: type "2" picks
  // `isMpDetailed`. "0" is a non-empty string and still picks the first; an empty type or one
  // beyond the list gives undefined.
  const mode = contract.contractTypeId && modes[Number(contract.contractTypeId)]
  return mode ? contract[mode] : undefined
}

export const workLine = {
  work: '施工作业名称',
  unit: '单位',
  aspect: '作业特征',
  number: quantity('工程量'),
  price: price('含税单价'),
  amount: amount('含税金额'),
  priceNotTax: price('不含税单价'),
  amountNotTax: amount('不含税金额'),
  remark: '备注',
  workId: hidden,
}
export const materialLine = {
  material: '物资名称',
  spec: '规格',
  unit: '计量单位',
  aspect: '材料特征',
  number: quantity('工程量'),
  price: price('含税单价'),
  priceNotTax: price('不含税单价'),
  tax: amount('税额'),
  amount: amount('含税金额'),
  amountNotTax: amount('不含税金额'),
  remark: '备注',
  materialId: hidden,
}
export const leaseLine = {
  material: '物资名称',
  spec: '规格',
  unit: '计量单位',
  aspect: '材料特征',
  number: quantity('预计数量'),
  price: price('租赁单价'),
  remark: '备注',
  materialId: hidden,
}

type LineRule = Rule<[line: Line, contract: Contract, at: At<Marks>]>
/**
 * Called once per price column with opposite valuations, so at most one of the two is required. In
 * mode "1" with valuation "1", `price` is required and `priceNotTax` is not.
 */
const whenPriced = (valuation: string): LineRule => ({
  required: (_, contract) => detailMode(contract) === PRICED && contract.valuationTypeId === valuation,
})

/** The same item may stand in several lines as long as each names a feature of its own. */
const ownFeature = (item: 'workId' | 'materialId'): LineRule => ({
  // `find` yields the first line with this item and feature, so the first of two equal lines
  // passes and the later one is refused. The comparison is by identity: `line` must be the very
  // object in `details`, since a copy would count as a repetition.
  valid: (line, { details = [] }) =>
    details.find((other) => other[item] === line[item] && other.aspect === line.aspect) === line ||
    '与前面一行的名称、特征重复',
})
/**
 * A contract without a known mode still requires the quantity.
 */
const quantityRule: LineRule = { required: (_, contract) => detailMode(contract) !== WITHOUT_QUANTITY }

export const workRules = {
  aspect: ownFeature('workId'),
  number: quantityRule,
  price: whenPriced(WITH_TAX),
  priceNotTax: whenPriced(WITHOUT_TAX),
}
export const materialRules = {
  aspect: ownFeature('materialId'),
  number: quantityRule,
  price: whenPriced(WITH_TAX),
  priceNotTax: whenPriced(WITHOUT_TAX),
}
export const leaseRules = {
  aspect: ownFeature('materialId'),
  number: quantityRule,
  price: {
    // Leases have a single price column, so the valuation does not decide whether it is required,
    // only what it is called.
    required: (_, contract) => detailMode(contract) === PRICED,
    label: (_, { valuationTypeId }) =>
      ({ [WITHOUT_TAX!]: '租赁不含税单价', [WITH_TAX!]: '租赁含税单价' })[valuationTypeId] ?? '租赁单价',
  } satisfies LineRule,
}

// ---- what the contract may cost

/** What is asked about contracts of every kind. */
export const checks = '/pmba/PmBaPayContract'

/** What is known beside the contract: that it costs more than its cost subject has left. */
export interface Marks {
  /**
   * Set by `markExcess` and read back through `at.page` by the rule that marks `money`.
   */
  overdrawn?: boolean
}
interface Allowance {
  /** "2": `contractAmount` is a limit; "3": the project has no completed plan cost */
  state: string
  /** "1": the limit may be exceeded after a question; "2": it may not */
  planCostPrinciple: string
  contractAmount?: Amount | null
  grandSettleAmount?: Amount | null
}

/**
 * Zero is not empty: a limit of 0 is a real limit. The test has to precede `Number`, which turns
 * null and "" into 0 and would make a missing limit look exceeded by any positive sum.
 */
export const isEmpty = (value: unknown): value is undefined | null | '' =>
  value === undefined || value === null || value === ''

const allowanceOf = async (contract: Contract): Promise<Allowance | undefined> => {
  const { id, projectId, contractTempId: contractLibId, contractTypeId: contractType } = contract
  // Undefined means that there is nothing to measure against, and `withinAllowance` then lets the
  // contract pass without a request.
  if (!projectId || !contractLibId || !contractType) return undefined
  return get(`${checks}/getSubContractAmount`, { id, projectId, contractLibId, contractType })
}
/**
 * Reaching the limit exactly is allowed: with 1000 left, 1000 passes and 1200 exceeds.
 */
const exceeds = ({ money }: Contract, { state, contractAmount }: Allowance): boolean =>
  state === '2' && !isEmpty(contractAmount) && Number(contractAmount) < Number(money)
const excess = ({ money }: Contract, { contractAmount }: Allowance): string =>
  `合同金额${money}大于合同隶属成本科目可发包金额${contractAmount}`

/** Marks a contract that costs too much, and tells whoever has to decide on it. */
async function markExcess(contract: Contract, at: At): Promise<Marks> {
  // In other states no request is made and nothing is marked.
  if (!['0', '1'].includes(contract.billStateId)) return {}
  // A failed request leaves the contract unmarked and does not disturb its display;
  // `withinAllowance` does not catch, so there the failure reaches the caller.
  const allowance = await allowanceOf(contract).catch(() => undefined)
  const overdrawn = allowance?.planCostPrinciple === '1' && exceeds(contract, allowance)
  // Not awaited, so the mark is returned without waiting for the message to be dismissed.
  if (overdrawn && at.query.nodeKey) void at.tell(excess(contract, allowance))
  return { overdrawn }
}

/** A contract stays within the project's material plan, where the tenant binds contracts to it. */
export const planned = {
  of: 'number' as const,
  per: 'materialId' as const,
  // Undefined means no maximum. The first of the tenant's comma-separated values decides: "2,1"
  // binds the contract to the plan, "1,2" does not.
  max: async ({ materialId }: Line, { id, projectId }: Contract, { tenant }: At): Promise<Amount | undefined> => {
    if (!materialId || tenant.matterBindingContract.split(',')[0] !== '2') return undefined
    const query = { projectId, materialId, id }
    return (await get<{ number: Amount }>(`${checks}/connectMaContractMiPlan`, query)).number
  },
  says: (_: Line, most: Amount) => `该物资合计不得大于材料计划的${most}`,
}

/** Contracts may not fall below what was settled under them before they were signed; some kinds are not measured. */
type Settled = (allowance: Allowance) => boolean

/**
 * The order matters: the settled amount is checked first and can end in a refusal, then the limit,
 * then the missing plan. `counts` switches off the first check alone.
 */
export const withinAllowance =
  (counts: Settled = () => true) =>
  async (contract: Contract, at: At<Marks>): Promise<boolean> => {
    const allowance = await allowanceOf(contract)
    if (!allowance) return true
    const { grandSettleAmount: settled, planCostPrinciple, state } = allowance
    const { money } = contract
    // With 800 settled, a contract of 500 is refused, while one of 800 passes.
    if (!isEmpty(settled) && counts(allowance) && Number(settled) > Number(money)) {
      await at.tell(`合同金额${money}小于合同预结金额${settled}，请重新录入.`)
      return false
    }
    if (exceeds(contract, allowance)) {
      if (planCostPrinciple === '1') return at.ask(`${excess(contract, allowance)}，是否继续发起${at.action}?`)
      if (planCostPrinciple === '2') {
        await at.tell(`${excess(contract, allowance)}.`)
        return false
      }
    }
    // An excess under any other principle also arrives here and passes, because `exceeds` holds
    // only in state "2".
    return state !== '3' || at.ask(`当前项目不存在已完成的计划成本,是否继续${at.action}?`)
  }
export const whenLimited: Settled = ({ contractAmount }) => !isEmpty(contractAmount)
export const never: Settled = () => false

// ---- the form

const isElectronic = ({ signTypeId }: Contract): boolean => signTypeId === '1'
type ContractRule = Rule<[contract: Contract, at: At<Marks>]>
export const rules = {
  attachmentActual: {
    visible: (contract) => !isElectronic(contract),
    // Same condition as `visible`, so that a hidden field is never demanded. A contract without a
    // way of signing counts as not electronic.
    required: (contract) => !isElectronic(contract),
  } satisfies ContractRule,
  signedFiles: { visible: isElectronic } satisfies ContractRule,
  money: { marked: (_, { page }) => page.overdrawn === true } satisfies ContractRule,
}
export const linesWhenPriced: ContractRule = { required: (contract) => detailMode(contract) === PRICED }

/**
 * `beside` supplies the marks that `rules` reads. The property `checks` holds functions, unlike
 * the exported `checks`, which is a path. With no argument, `withinAllowance` measures every
 * contract that has an allowance against its settled amount; a kind that differs passes
 * `whenLimited` or `never`.
 */
export const signing = {
  ids: ['mainId', 'id', 'dataId'],
  beside: markExcess,
  sections,
  rules,
  project: { projectId: 'locked' as const },
  checks: [withinAllowance()],
  dated: withoutApproval,
}
