/*
 * Fills in the office's income and spending contracts and the documents that hang on them, down to
 * recorded payments. One loop runs per side: refined signing documents draw on the deal list,
 * completed ones are copied into a standbook, and under ties changes, stops, settlements and dues
 * to those same completed contracts. Amounts derive from the contract's money by fixed shares.
 * After the loop, payments are seeded from completed pay requests, and two routes list requests
 * with their open balance and book further payments against it.
 */
import dayjs from 'dayjs'
import { decimal, money, sum, taxIn } from '../core/amounts'
import type { Context } from '../core/context'
import { isCompleted } from '../core/documents'
import { Failure, record, text, type Row } from '../core/http'
import { page, selectRows } from '../core/query'
import { idOf, now } from '../core/store'
import { labelOf } from '../services/dictionaries/data'
import { completed, finished, less, paymentsOn, periodOf, plus, ratio, refuseExcess, share } from './finance/books'

const [requests, payments] = ['/oa/OaPayRequest', '/oa/OaPayRequestDetail']

type Deal = [subject: string, party: string, manager: string, phone: string, yearly: number, rate: string]
const deals: Record<'Income' | 'Spend', Deal[]> = {
  Income: [
    ['总部大楼底层商铺出租', '江州邻里便利连锁有限公司', '庄丽华', '13857120936', 216_000, '9'],
    ['工程技术咨询服务', '江州城南置业有限公司', '聂文斌', '13906714482', 380_000, '6'],
    ['培训基地场地出租', '江州建工职业技能培训学校', '阮小梅', '13777410528', 96_000, '9'],
    ['闲置仓库出租', '江州顺达仓储物流有限公司', '毕长河', '13666583107', 154_000, '9'],
    ['建筑信息模型建模服务', '江州新港开发建设有限公司', '谷雨', '13588247719', 265_000, '6'],
  ],
  Spend: [
    ['总部大楼物业服务', '江州安居物业服务有限公司', '盛国强', '13805719264', 468_000, '6'],
    ['办公电脑采购', '江州恒达办公设备有限公司', '麦晓峰', '13967105573', 182_000, '13'],
    ['年度财务审计', '江州正信会计师事务所', '章慧敏', '13757168840', 120_000, '6'],
    ['公务用车租赁', '江州畅行汽车租赁有限公司', '龚建新', '13819152306', 144_000, '13'],
    ['职工食堂承包', '江州家味餐饮管理有限公司', '苗秀英', '13645708815', 520_000, '6'],
  ],
}

const coded = (name: string, dictionary: string, code: string) => ({
  [`${name}Id`]: code,
  [name]: labelOf(dictionary, code),
})

/** The office's own contracts, and what is paid and collected under them. */
export default function installOfficeContracts({ route, table, seed, refine, afterwards }: Context): void {
  // Adds a sign flow under the document's own id if it is completed and its signTypeId is '1';
  // other documents are passed over. The flow lists the pdf rows of the file table.
  const signedElectronically = (document: Row) => {
    if (document.signTypeId !== '1' || !isCompleted(document)) return
    const files = table('/admin/sys-file')
      .rows.filter(({ type }) => type === 'pdf')
      .map(({ original, url }) => ({ fileName: original, downloadUrl: url }))
    table('/esign/EsignSignFlow').add({ bizNum: document.id, signFlowStatus: '2', files })
  }

  for (const side of ['Income', 'Spend'] as const) {
    const base = `/oa/Oa${side}Contract`
    const isSpend = side === 'Spend'
    const [party, contact] = isSpend ? ['supplier', 'supplierManager'] : ['otherCompany', 'otherManager']

    refine(`${base}Sign`, (contract, i) => {
      const [subject, name, manager, phone, yearly, rateTax] = deals[side][i % deals[side].length]
      // The term starts a week after the bill date and ends 364 days after its start, which makes
      // 365 days with both ends counted, as deadline says.
      const start = dayjs(text(contract.billDate)).add(7, 'day')
      const whole = money(yearly + i * 2000)
      // Codes count down with the row, 040 for row 0 and 039 for row 1. The contractType codes are
      // picked by i % 5 and so must keep the order of the five Spend deals.
      return {
        contractId: contract.id,
        contractName: `${subject}合同`,
        contractCode: `${isSpend ? 'BGZC' : 'BGSR'}-${start.year()}-${String(40 - i).padStart(3, '0')}`,
        contractContent: `${subject}，期限一年，按季度结算`,
        signCompany: labelOf('pm_contract_qualification', '0'),
        signCompanyFullId: contract.createPsmFullId,
        [party]: name,
        [contact]: manager,
        [`${contact}Phone`]: phone,
        money: whole,
        rateTax,
        amountTax: money(taxIn(decimal(whole), rateTax)),
        startDate: start.format('YYYY-MM-DD'),
        endDate: start.add(364, 'day').format('YYYY-MM-DD'),
        deadline: '365',
        ...coded('currency', 'currency_type', '0'),
        ...coded('paymentType', 'payment_type', '0'),
        ...coded('billType', 'bill_type', '0'),
        advanceCharge: '1',
        ...coded('advanceChargeType', 'pm_advance_guarantee_type', '4'),
        advanceChargeTypeRatio: '',
        otherBreach: '逾期付款的，按日支付万分之三的违约金',
        argueType: '协商，协商不成向我方所在地人民法院提起诉讼',
        ...(isSpend && {
          ...coded('contractType', 'pm_ba_supplier', ['6', '3', '6', '4', '6'][i % 5]),
          ...coded('appointmentType', 'pm_advance_guarantee_type', '1'),
          ...coded('depositType', 'pm_warranty_reservation_type', '0'),
          appointmentRatio: '5',
          depositRatio: '3',
          depositReturn: '1',
          discount: '无',
          periodBreach: '每延误一日，按合同金额的千分之一支付违约金',
        }),
      }
    })

    const book = `${base}Standbook`
    // The new id keeps the standbook row apart from its signing document, while contractId, copied
    // by the spread, still points back to that document.
    seed(book, () =>
      completed(table(`${base}Sign`).rows).map((contract) => ({
        ...contract,
        id: idOf(`standing ${text(contract.id)}`),
        changeNumber: '0',
        versionNumber: '1',
        taxTypeId: '0',
        valuationTypeId: '1',
      })),
    )
    afterwards(book, ({ rows }) => isSpend && rows.forEach(signedElectronically))

    /** Documents of this kind belong to the signed contracts in turn, and repeat what they show of them. */
    const under = (kind: string, own: (contract: Row, document: Row) => Row) =>
      refine(kind, (document, i) => {
        // Needs at least one completed contract; with none, the remainder is NaN, contract is
        // undefined and Object.entries throws.
        const signed = completed(table(`${base}Sign`).rows)
        const contract = signed[i % signed.length]
        // Copies a contract value where the document already has that key, leaving out what
        // identifies or tracks the document itself. The lookahead lets billTypeId and billType
        // through, while billCode and billStateId stay the document's own.
        const shown = Object.entries(contract).filter(
          ([key]) => key in document && !/^(id|version|create|update|bill(?!Type)|attachment|remark)/.test(key),
        )
        // Later spreads win: the contract's bill date replaces the document's, and own may replace
        // that and the copied values, as the collection registrations do with billDate.
        return { ...Object.fromEntries(shown), billDate: contract.billDate, ...own(contract, document) }
      })

    under(`${base}Change`, ({ money: before, rateTax }, change) => {
      // A change raises the price by a tenth: 216,000 gains 21,600 and becomes 237,600, from which
      // the tax is worked out anew.
      const moneyAdjust = share(before, 0.1)
      const after = plus(before, moneyAdjust)
      return {
        moneyBefore: before,
        moneyAdjust,
        money: after,
        amountTax: money(taxIn(decimal(after), rateTax)),
        ...coded('changeType', 'change_type', '0'),
        ...(isSpend && !isCompleted(change) && { billTypeId: null, appointmentTypeId: null }),
        changeNumber: '1',
        versionNumber: '2',
        changeResaon: '服务范围扩大，双方协商调增合同金额',
      }
    })
    under(`${base}Stop`, (contract) => ({
      facilitator: contract[party],
      contractType: contract.contractType ?? '租赁及服务',
      stopReason: '对方经营调整，双方协商一致提前终止，已发生的费用据实结清',
    }))
    under(`${base}Finsettle`, ({ money: whole, rateTax }, settlement) => {
      // On 468,000 the discount is 4,680, leaving 463,320 as money; 351,000 counts as paid and,
      // when spending, 14,040 goes into amountFinadvance.
      const amountFindiscount = share(whole, 0.01)
      const [due, paid] = isSpend ? ['amountPayable', 'amountPaid'] : ['amountRece', 'amountPut']
      return {
        accountingPeriod: periodOf(settlement).accountingPeriod,
        contractMoney: whole,
        [due]: whole,
        [paid]: share(whole, 0.75),
        amountFinsettle: whole,
        amountFintax: money(taxIn(decimal(whole), rateTax)),
        amountFindiscount,
        ...(isSpend && { amountFinadvance: share(whole, 0.03) }),
        money: less(whole, amountFindiscount),
        settleExplain: '合同已履行完毕，双方对结算金额无异议',
      }
    })
    if (isSpend) afterwards(`${base}Finsettle`, ({ rows }) => rows.forEach(signedElectronically))

    under(base + (isSpend ? 'Payable' : 'Receivable'), ({ money: whole }, due) => {
      const [quarter, half] = [share(whole, 0.25), share(whole, 0.5)]
      const figures = isSpend
        ? {
            amountPayable: half,
            amountPaid: quarter,
            amountSettlePayable: quarter,
            amountSettlePayableHistory: '0.00',
            amountAdvance: '0.00',
            maturedLiabilities: quarter,
            totalAmountPayable: quarter,
          }
        : {
            amountRece: quarter,
            amountPut: quarter,
            amountSettleRece: quarter,
            amountSettleReceHistory: '0.00',
            totalAmountRece: quarter,
          }
      return { ...periodOf(due), ...figures, taxTypeId: '0', amountOffsetAdvance: '0.00', payment: '第二季度费用' }
    })

    // The figures must agree with each other: half of the contract is payable, a quarter has been
    // paid, and the remaining quarter is what the request applies for. Collections follow the same
    // split.
    if (isSpend)
      under(requests, ({ money: whole }, request) => ({
        ...periodOf(request),
        ...finished(request),
        amountTotalPayable: share(whole, 0.5),
        amountPayable: share(whole, 0.5),
        amountTotalPaid: share(whole, 0.25),
        amountSettle: share(whole, 0.5),
        amountApply: share(whole, 0.25),
        payScale: ratio(share(whole, 0.5), whole),
      }))
    else
      under('/oa/OaCollectRegistration', ({ money: whole, otherCompany }, collection) => ({
        ...periodOf(collection),
        billDate: collection.billDate,
        oppositeName: otherCompany,
        amountDue: share(whole, 0.5),
        amountTotalCollect: share(whole, 0.25),
        amountTotalUncollect: share(whole, 0.25),
        amountThisCollect: share(whole, 0.25),
      }))
  }

  seed(payments, () => paymentsOn(completed(table(requests).rows)))

  // Paid and due are worked out from the payment rows on each call, replacing whatever amountPaid
  // the request holds. With 117,000 applied for and 40,000 booked, 77,000 is due.
  const withPayments = (request: Row): Row => {
    const amountPaid = money(
      sum(
        table(payments).rows.filter(({ mainId }) => mainId === request.id),
        'amountPay',
      ),
    )
    return { ...request, amountPaid, amountDue: less(request.amountApply, amountPaid) }
  }
  // amountDue is taken out of the query because it is a lower bound, not a value to match; the
  // rest goes to selectRows. The comparison is strict, so a bound of 0 lists the requests with
  // something still open.
  route(`GET ${requests}/page`, ({ query: { amountDue: above, ...query } }) => {
    const all = table(requests).rows.map(withPayments)
    const shown = all.filter(({ amountDue }) => above === undefined || Number(amountDue) > Number(above))
    return page(selectRows(shown, query), query)
  })
  route(`PUT ${requests}/pay`, ({ body }) => {
    const payment = record(body)
    const request = table(requests).get(text(payment.requestId))
    if (!request) throw new Failure('数据不存在或已被删除')
    // The check must see the balance before the new row is added, or the payment would count
    // against itself.
    refuseExcess(payment.amountPaid, withPayments(request).amountDue)
    // mainId and amountPay follow the spread so that the body cannot override them; withPayments
    // finds and sums the payment by exactly these two fields.
    table(payments).add({
      ...payment,
      mainId: request.id,
      amountPay: payment.amountPaid,
      createTime: now(),
    })
    return true
  })
}
