/*
 * Fills the documents that close a contract: payables, claims, discounts, stops, final
 * settlements, completion and warranty. The shared frame is tell: it picks a contract for each
 * row, copies what the document repeats of it and sets the bill date, and the callback given to it
 * adds the fields of that kind of document. Amounts are mainly parts of the contract's money, but
 * the final settlement starts from the completed periodic settlements where there are any. Dates
 * of payment, reply and stop are counted from the row's creation time.
 */
import dayjs, { type Dayjs } from 'dayjs'
import { decimal, money, sum, taxIn } from '../../core/amounts'
import type { Context } from '../../core/context'
import { text, type Row } from '../../core/http'
import { idOf, type Stored } from '../../core/store'
import { contractFamilies } from '../../services/masterData/data'
import { ledgerOf, under } from './ledger'

/**
 * These flags run against the usual reading: '0' is yes and '1' is no.
 */
const [YES, NO] = ['0', '1']
const day = (date: Dayjs) => date.format('YYYY-MM-DD')
const periodOf = (date: Dayjs) => ({ year: date.format('YYYY'), month: date.format('M') })
/** A part of the contract's amount, in whole hundreds. */
const share = (contract: Row, part: number) => decimal(contract.money).times(part).round(-2)

/**
 * The highest scores add up to 100. The item names must differ, as the ids of the scored items are
 * made from them.
 */
const evaluation: [item: string, content: string, most: number][] = [
  ['质量', '交付的工程或物资符合合同约定的标准', 30],
  ['进度', '按约定的节点完成，未影响总体工期', 30],
  ['安全文明', '遵守现场管理规定，未发生安全事故', 20],
  ['配合', '服从项目部调度，资料提交及时', 20],
]
const claims = [
  '图纸变更造成停工待料，人员及设备窝工',
  '作业面移交延误，增加二次进场费用',
  '连续暴雨停工期间的现场看护费用',
]
const discounts = ['长期合作，供方同意总价让利', '提前支付进度款，供方给予折让', '结算谈判，双方同意抹去尾数']
const stops = ['设计调整，剩余工作内容取消', '供方履约能力不足，经协商终止', '业主改为甲供，合同不再履行']

/** What is owed, claimed and given up under a contract, and how it ends. */
export function installClosing(context: Context): void {
  const { refine } = context
  const { busy, settled } = ledgerOf(context)
  // A function, so the ledger is read when a row is filled rather than at installation.
  const everyKind = () => contractFamilies.flatMap(busy)
  const subcontracts = () => busy('PmBaSubcontract')

  /** The contracts take turns, each kind of document beginning with another one. */
  function tell(
    entity: string,
    among: () => Stored[],
    own: (contract: Row, written: Dayjs, i: number, row: Stored) => Row,
  ) {
    refine(`/pmba/${entity}`, (row, i) => {
      const all = among()
      // The length of the name shifts the start: with 12 contracts, row 0 of PmBaContractStop (16
      // letters) takes contract 4 and row 0 of PmBaContractClaim (17) takes contract 5. Completion
      // and warranty both have 23 letters, so their rows with the same number share a subcontract.
      const contract = all[(i + entity.length) % all.length]
      // In the result, own comes last and may override the common fields; contractMoney and
      // currencyId are filled only where the row already has such a key.
      const written = dayjs(text(row.createTime))
      return {
        ...under(contract),
        ...('contractMoney' in row && { contractMoney: contract.money }),
        ...('currencyId' in row && { currencyId: contract.currencyId }),
        billDate: day(written),
        ...own(contract, written, i, row),
      }
    })
  }

  tell('PmBaContractPayable', everyKind, (contract, written, i) => {
    // For a contract of 1,000,000, 80,000 is due and 3,000 is taken off, which makes 77,000
    // payable. Rows 0, 3, 6 and so on add 20,000 of history and come to 97,000.
    const [due, before, retained] = [0.08, 0.2, 0.003].map((part) => share(contract, part))
    const history = share(contract, i % 3 ? 0 : 0.02)
    const paid = share(contract, 0.14)
    const payable = share(contract, 0.16)
    return {
      ...periodOf(written),
      accountingPeriod: written.format('YYYY-MM'),
      payDate: day(written.add(20, 'day')),
      amountSettlePayable: money(due),
      amountSettlePayableHistory: money(history),
      amountOffsetAdvance: '0.00',
      amountAdvance: money(retained),
      amountPayable: money(due.plus(history).minus(retained)),
      payment: '按本期预结金额的 80% 支付进度款',
      amountSettle: money(before),
      amountPayableContract: money(payable),
      amountPaid: money(paid),
      maturedLiabilities: money(payable.minus(paid)),
    }
  })

  tell('PmBaContractClaim', everyKind, (contract, written, i, { billStateId }) => {
    const asked = share(contract, 0.004)
    // Odd rows are granted in full, even rows at 60%: of 4,000 asked, 2,400.
    const reply = {
      replyDate: day(written.add(1, 'day')),
      replayResult: i % 2 ? '1' : '2',
      amountReply: money(asked.times(i % 2 ? 1 : 0.6)),
      replyOpinion: i % 2 ? '情况属实，同意计入结算' : '按现场记录核定，其余部分不予认可',
    }
    // Made from the keys of reply, so an unfinished claim has the same fields, all empty.
    const none = Object.fromEntries(Object.keys(reply).map((key) => [key, '']))
    return {
      applyDate: day(written),
      amountApply: money(asked),
      isSettle: billStateId === '4' ? YES : NO,
      claimReason: claims[i % claims.length],
      ...(billStateId === '4' ? reply : none),
    }
  })

  tell('PmBaContractDiscount', everyKind, (contract, written, i) => ({
    discountDate: day(written),
    discountMoney: money(share(contract, 0.005)),
    discountReason: discounts[i % discounts.length],
  }))

  tell('PmBaContractStop', everyKind, (_, written, i) => ({
    stopDate: day(written.add(10, 'day')),
    stopReason: stops[i % stops.length],
  }))

  tell('PmBaContractFinsettle', everyKind, (contract, written, i, { id }) => {
    const earned = sum(settled(contract.id, contract.contractTypeId), 'amount')
    // Without a completed settlement the contract's own money is taken: 1,000,000 gives a discount
    // of 5,000 and a total of 995,000.
    const agreed = earned.gt(0) ? earned : decimal(contract.money)
    const discount = agreed.times(0.005).round(-2)
    const total = agreed.minus(discount)
    // An item loses 0 to 4 points: row 0 loses 0, 2, 4 and 1, which leaves 93 of 100.
    const items = evaluation.map(([evaluationItem, evaluationContent, most], nth) => ({
      id: idOf(`${id} ${evaluationItem}`),
      evaluationItem,
      evaluationContent,
      standardScore: String(most),
      evaluationScore: String(most - ((i + nth * 2) % 5)),
    }))
    return {
      accountingPeriod: written.format('YYYY-MM'),
      settleType: '1',
      settleDate: day(written),
      settleExplain: '双方已核对各期结算及往来款项，无争议事项',
      amountFinsettle: money(agreed),
      amountFindiscount: money(discount),
      money: money(total),
      amountFintax: money(taxIn(total, contract.rateTax)),
      amountFinadvance: money(total.times(0.03)),
      evaluationScore: sum(items, 'evaluationScore').toString(),
      pmBaEvaluationItemList: items,
    }
  })

  tell('PmBaSubcontractComplete', subcontracts, (contract, written, i) => {
    const returns = i % 3 === 1
    return {
      contractStartDate: contract.startDate,
      contractEndDate: contract.endDate,
      totalPeriod: contract.totalPeriod,
      enterDate: day(dayjs(text(contract.startDate)).add(3, 'day')),
      endDate: day(written.subtract(2, 'day')),
      warrantyEndDate: day(written.subtract(2, 'day').add(2, 'year')),
      meetConditions: YES,
      progress: '合同范围内的工作已完成，现场已清理移交',
      againIn: returns ? YES : NO,
      againInComplete: returns ? '预留洞口待机电安装后封堵，不影响完工确认' : '',
      qualityIssues: i % 2 ? YES : NO,
      qualityCorrective: YES,
      consentPenalty: YES,
      qualityIssuesComplete: '',
      periodDelay: NO,
      periodDelaySub: NO,
      periodDelaySubPenalty: YES,
      periodDelaySubComplete: '',
    }
  })

  tell('PmBaSubcontractWarranty', subcontracts, (contract, written, i) => {
    const held = share(contract, 0.03)
    // Rows 0, 3, 6 and so on have repairs: of the 30,000 held for a contract of 1,000,000, 4,800
    // and 1,000 are taken off and 24,200 is payable.
    const [repairs, penalty] = i % 3 ? [0, 0] : [4800, 1000]
    const accepted = written.subtract(20, 'day')
    return {
      ...periodOf(written),
      substance: contract.substance,
      startDate: contract.billDate,
      endDate: day(accepted),
      warrantyEndDate: day(accepted.add(2, 'year')),
      isWarranty: NO,
      notWarrantyOpinion: '分包单位已提交等额质量保函，提前返还质保金',
      cooperateRepair: repairs ? NO : YES,
      repairUnqualified: NO,
      amountRepair: money(held),
      amountSub: money(repairs),
      amountPenalty: money(penalty),
      amountPayable: money(held.minus(repairs + penalty)),
      returnAmountDate: day(written.add(30, 'day')),
      paidExceedPayable: '',
    }
  })
}
