/** The office's own contracts: income from a customer, spend with a supplier. Their terms are those of a project's contracts. */
import { allFixed, amount, code, date, fillable, fixed, long, nameWithId, rate, shown, whether } from '@/bill/kinds'
import { isElectronic } from '@/views/contracts/codes'
import { terms } from '../../pm/ba/payContract/terms'

/**
 * Picks terms in the order of `keys`. `Object.fromEntries` forgets which keys it was given, hence
 * the cast. The field objects are those of `terms` and not copies: changing one in place would
 * change it for the project's contracts as well, so wrap it instead, as `disputes` does.
 */
export const termsOf = <K extends keyof typeof terms>(...keys: K[]) =>
  Object.fromEntries(keys.map((key) => [key, terms[key]])) as Pick<typeof terms, K>

/**
 * The name has `otherCompanyId` stored beside it. A party that came with the contract is
 * read-only; one that came empty can be filled in.
 */
export const customer = {
  otherCompany: nameWithId('对方单位', 'otherCompanyId'),
  otherManager: '对方负责人',
  otherManagerPhone: '对方负责人电话',
}
export const supplier = {
  supplier: shown('供方单位'),
  supplierManager: '供方负责人',
  supplierManagerPhone: '供方负责人电话',
}
export const customerContact = ['otherManager', 'otherManagerPhone'] as const
export const supplierContact = ['supplierManager', 'supplierManagerPhone'] as const

export const ourSide = { signCompany: shown('我方签约单位') }

// ---- the contract itself

export const heading = { ...termsOf('contractName', 'contractCode', 'billDate', 'signTypeId'), ...ourSide }
export const typed = { contractTypeId: code('合同类型', 'pm_ba_supplier', 'contractType') }
/**
 * `deadline` is a field of its own; nothing here works it out from the two dates.
 */
export const scope = {
  startDate: date('合同开始时间'),
  endDate: date('合同截止时间'),
  deadline: '合同期限',
  contractContent: long('合同内容'),
}
/**
 * Whoever needs another label for `money` must put it after spreading these, as `changed` and
 * `standing` do; placed before, it would be overwritten.
 */
export const sums = {
  money: amount('合同金额'),
  ...termsOf('billTypeId'),
  rateTax: rate('税率'),
  amountTax: amount('税额'),
  currency: shown('计价币种'),
}

const payment = termsOf('paymentTypeId', 'advanceCharge', 'advanceChargeTypeId', 'advanceChargeTypeRatio')
/**
 * Only the two attachments are wrapped by `allFixed`; `otherBreach` and `argueType` stay as
 * `terms` has them.
 */
const disputes = { ...termsOf('otherBreach', 'argueType'), ...allFixed(termsOf('attachment', 'attachmentActual')) }
export const incomeTerms = { ...payment, ...disputes }
/**
 * Shares `payment` and `disputes` with `incomeTerms`, so a term added to either group appears on
 * both sides. The spread order is the order of the keys.
 */
export const spendTerms = {
  labourCostsAdjust: whether('人工费是否可调'),
  mainMaterialAdjust: whether('主材价款是否可调'),
  ...payment,
  ...termsOf('appointmentTypeId', 'appointmentRatio', 'discount', 'depositTypeId', 'depositRatio'),
  depositReturn: '保修金全部返还时间',
  ...termsOf('periodBreach'),
  ...disputes,
}

// ---- documents under a contract

export const named = { contractName: fillable(shown('合同名称')), contractCode: fillable(shown('合同编号')) }
export const invoice = { ...termsOf('billDate', 'billTypeId'), rateTax: rate('税率') }
export const contractSum = fixed(amount('合同金额'))

export const electronically = { visible: isElectronic }
/**
 * The exact opposite of `electronically`: of two fields that take one each, a contract shows one
 * and hides the other.
 */
export const onPaper = { visible: (contract: { signTypeId: string }) => !isElectronic(contract) }

// ---- lists

export const listWith = <Party extends string>(party: Party) => ({
  pageSize: 10,
  card: [
    ['contractName', 'createTime'],
    [party, 'createUser'],
  ] as [['contractName', 'createTime'], [Party, 'createUser']],
  zeroTags: true as const,
})
