/*
 * Builds the bill of a subcontract's settlement for the firm or its supplier, with its fields,
 * helpers and limits all in one place. When the form opens, `limitOf` asks how much may have been
 * settled so far and the result is kept as the page's data. The mark on the cumulative sum and the
 * question before an action both compare with that same answer. Each work has a further limit of
 * its own, asked line by line.
 */
import { get } from '@/api/client'
import { defineBill, type Amount, type At } from '@/bill/define'
import { amount, code, date, fixed, hidden, lines, price, rate, shown } from '@/bill/kinds'
import { withoutApproval } from '@/bill/rules'
import { EDITING, PROCESSING, sameNode } from '@/util/states'
import { checks, detailMode, isEmpty } from './payContract'

const api = '/pmba/PmBaSubcontractSettle'

/** The works of some contracts have no prices of their own. */
const WITHOUT_PRICES = '3'

/**
 * The part of the record that the limit needs: what identifies the contract, and the sum to
 * compare.
 */
interface Settlement {
  id: string
  contractId: string
  contractTypeId: string
  amountPrev: Amount
}
/** The most that may have been settled under the contract so far; nothing when that is not known. */
interface Limit {
  /**
   * Undefined when it was not asked or the request failed, null when the service has none; both
   * count as no limit.
   */
  limit?: Amount | null
}

/**
 * Compared as numbers, because as text '900' would be greater than '1000'. Reaching the limit is
 * allowed: 1000.00 against 1000 is no excess, 1000.01 is.
 */
const exceeds = ({ amountPrev }: Settlement, { limit }: Limit): boolean =>
  !isEmpty(limit) && Number(amountPrev) > Number(limit)

/** Asked while the settlement is open; whoever has to decide on an excess is told. */
async function limitOf(settlement: Settlement, state: string, at: At): Promise<Limit> {
  const { id, contractId, contractTypeId: contractType, amountPrev } = settlement
  // The service needs both the contract and its type, and a settlement that is neither being
  // edited nor in process is past changing. The empty result means no mark and no question.
  if (!contractId || !contractType || ![EDITING, PROCESSING].includes(state)) return {}
  const query = { id, contractId, contractType }
  // A failed request ends as undefined instead of an error, so the form still opens, only without
  // a limit.
  const limit = await get<{ money?: Amount }>(`${checks}/settleValid`, query).then(
    ({ money }) => money,
    () => undefined,
  )
  // Empty when the record is opened outside a task. Then nothing is told and the mark has to do.
  const { nodeKey } = at.query
  // The first node belongs to the author, who gets the question from `confirmExcess` instead. The
  // dialog is not waited for, so the limit is returned at once and the form can go on loading.
  if (exceeds(settlement, { limit }) && nodeKey && !sameNode(nodeKey, 'userTask1'))
    void at.tell(`结算金额${amountPrev}大于合同累计预结金额${limit}`)
  return { limit }
}

/**
 * Gives true at once when there is no excess; otherwise the answer to the question decides. With
 * 1000.01 against 1000 it names both sums and the action about to be taken. It uses the limit read
 * on opening and sends no request.
 */
const confirmExcess = (settlement: Settlement, { page, action, ask }: At<Limit>) =>
  !exceeds(settlement, page) ||
  ask(`累计预结金额${settlement.amountPrev}大于合同累计预结金额${page.limit}，是否继续发起${action}?`)

/** The documents behind one of the sums. */
const documents = (label: string) =>
  lines(label, { billCode: '单据编号', billDate: date('单据日期'), money: amount('金额'), remark: '备注' })

/** What was earned under a subcontract in one period. The firm and its supplier see the same record, each in a state of his own. */
export function subcontractSettlement(side: 'firm' | 'supplier') {
  const isSupplier = side === 'supplier'
  const sum = (label: string) => fixed(amount(label))
  // The two sides label the same stored sums differently: up to the last period for the supplier,
  // up to this one for the firm.
  const soFar = (label: string) => sum(`截止${isSupplier ? '上期' : '本期'}累计${label}`)
  // Everything below that depends on the state reads it through this key, so neither side is
  // opened or closed by the state of the other.
  const state = isSupplier ? 'supplierBillStateId' : 'billStateId'
  // Only the supplier's form uses this, for editing and submitting alike: once his state leaves
  // EDITING, both end together.
  const isOpen = (settlement: { [K in typeof state]: string }) => settlement[state] === EDITING
  // A list that is missing altogether counts as empty and hides its section, just as one of length
  // 0 does.
  const whenFilled = (key: 'claimDetails' | 'visaDetails' | 'adjustDetails' | 'deductDetails') => ({
    visible: (settlement: { [K in typeof key]?: object[] }) => Boolean(settlement[key]?.length),
  })

  return defineBill({
    api,
    state,
    objOpt: {
      projectName: shown('项目名称'),
      contractName: shown('合同名称'),
      billDate: date(isSupplier ? '单据日期' : '签约日期'),
      accountingPeriod: shown('所属账期'),
      settleDate: date('结算截止日期'),
      signCompany: shown('我方签约主体'),
      supplier: shown('供方单位'),
      supplierManager: '供方项目负责人',
      supplierManagerPhone: isSupplier ? '供方责任人电话' : '供方负责人电话',
      contractTypeId: fixed(code('合同类型', 'subcontract_type')),
      contractNatureId: fixed(code('支出合同属性', 'contract_nature')),
      taxTypeId: fixed(code('计税模式', 'pm_contract_tax_type')),
      valuationTypeId: fixed(code('合同计价原则', 'valuation_type')),
      billTypeId: fixed(code('发票类型', 'bill_type')),
      rateTax: fixed(rate('税率')),
      amount: sum('本期预结总计'),
      amountContract: sum('本期合同预结'),
      amountOther: sum('本期其他'),
      amountTax: sum('本期税额'),
      amountVisa: sum('本期零星签证'),
      amountAdjust: sum('本期分包签证'),
      amountDeduct: sum('本期奖罚款'),
      amountClaim: sum('本期索赔'),
      amountPrev: soFar('预结总计'),
      amountPrevContract: soFar('合同预结'),
      amountPrevOther: soFar('其他'),
      amountPrevTax: soFar('税额'),
      amountPrevVisa: soFar('零星签证'),
      amountPrevAdjust: soFar('分包签证'),
      amountPrevDeduct: soFar('奖罚款'),
      amountPrevClaim: soFar('索赔'),
      workDetails: lines('施工作业', {
        work: '施工作业名称',
        unit: '单位',
        aspect: '作业特征',
        number: '工程量',
        finishNumber: '完成工程量',
        price: price('单价'),
        money: amount('金额'),
        remark: '备注',
        workId: hidden,
        contractId: hidden,
      }),
      visaDetails: documents('零星签证'),
      adjustDetails: documents('分包签证'),
      deductDetails: documents('奖罚款'),
      claimDetails: documents('索赔'),
      provinceName: hidden,
      contractId: hidden,
      isMaDetailed: hidden,
      isLsDetailed: hidden,
      supplierBillStateId: hidden,
    },
    list: {
      pageSize: 20,
      ...(isSupplier && { fetchList: '/supplier/PmBaSubcontractSettle/pageOnSupplier' }),
      smartNames: ['projectName', 'contractName', 'accountingPeriod', 'amount', 'createUser'],
      filterTypes: {
        createTime: 20,
        billStateId: 30,
        contractTypeId: 30,
        contractNatureId: 30,
        taxTypeId: 30,
        billTypeId: 30,
      },
      card: [
        ['projectName', 'contractName'],
        ['provinceName', 'createUser'],
      ],
      tags: ['accountingPeriod', 'amount'],
    },
    form: {
      // Who filled it in does not matter to the supplier: it is his turn until he has completed his side
      ...(isSupplier
        ? { editable: isOpen, submit: isOpen }
        : { ids: ['mainId', 'id', 'dataId'], project: { projectId: 'sealed' as const }, dated: withoutApproval }),
      // Passes the state of the side that is looking, since `limitOf` cannot tell which of the two
      // applies.
      beside: (settlement, at) => limitOf(settlement, settlement[state], at),
      sections: { 本期预结: 'amount', 累计预结: 'amountPrev' },
      required: ['projectName', 'contractName', 'settleDate', 'supplierManager', 'supplierManagerPhone'],
      rules: {
        amountPrev: { marked: (settlement, { page }) => exceeds(settlement, page) },
        visaDetails: whenFilled('visaDetails'),
        adjustDetails: whenFilled('adjustDetails'),
        deductDetails: whenFilled('deductDetails'),
        claimDetails: whenFilled('claimDetails'),
      },
      lines: {
        workDetails: {
          required: isSupplier ? [] : ['finishNumber'],
          rules: { price: { required: (_, settlement) => !isSupplier && detailMode(settlement) !== WITHOUT_PRICES } },
          limits: [
            {
              of: 'number',
              max: async ({ contractId, workId }, settlement) => {
                // A line without a contract of its own, such as one added by hand, has no limit.
                if (!contractId) return undefined
                // The contract is taken from the settlement and not from the line; the line only
                // tells whether to ask at all.
                const query = { contractId: settlement.contractId, workId }
                return (await get<{ maxNumber: Amount }>(`${checks}/grandSubSettleDetail`, query)).maxNumber
              },
              says: ({ work }) => `${work}的完成工程量大于最大工程量，请修改`,
            },
          ],
        },
      },
      checks: [confirmExcess],
    },
  })
}
