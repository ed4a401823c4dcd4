/*
 * Fills the monthly settlements of each contract kind in settlementBases and lists them for
 * suppliers. The rows take the busy contracts in turn, so each full round goes one month further
 * back. linesOf makes the lines from a tenth of the contract, and sumsOf turns them and the extra
 * documents into totals, once for the period and once for all periods up to and including it. The
 * entry in contents decides whether the lines are works or goods and which document is added.
 */
import { Big } from 'big.js'
import dayjs, { type Dayjs } from 'dayjs'
import { decimal, money, sum, taxIn } from '../../core/amounts'
import type { Context } from '../../core/context'
import { dayOf, isCompleted } from '../../core/documents'
import { pick, rowsOf, text, type Call, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { idOf } from '../../core/store'
import { projectOf } from '../../services/masterData/index'
import { ledgerOf, settlementBases, under } from './ledger'

/** What a kind of settlement takes in: its lines, and in every other month one document. */
interface Contents {
  /** the ends of the keys of its sums, besides the total, "Contract" and "Tax" */
  parts: string[]
  document: { part: string; list: string; code: string; money: number; remark: string }
  /** what the numbers of the documents behind its lines begin with; works have none */
  source?: string
}
/**
 * The money is negative, so adding it to the work lowers the total.
 */
const fine = { part: 'Deduct', list: 'deductDetails', code: 'JF', money: -2000, remark: '未按约定时间到场，扣款' }
/**
 * The keys must be those of settlementBases, as the loop below looks up each kind by them.
 */
const contents: Record<string, Contents> = {
  PmBaSubcontract: {
    parts: ['Visa', 'Other', 'Adjust', 'Deduct', 'Claim'],
    document: { part: 'Visa', list: 'visaDetails', code: 'QZ', money: 12_600, remark: '现场零星用工' },
  },
  PmBaMacontract: {
    parts: ['Adjust', 'Deduct', 'Claim'],
    document: { part: 'Adjust', list: 'adjustDetails', code: 'TC', money: 8400, remark: '按当月信息价调差' },
    source: 'RK',
  },
  PmBaRentcontract: { parts: ['Deduct', 'Claim'], document: fine, source: 'ZL' },
  PmBaOthercontract: { parts: ['Adjust', 'Deduct', 'Claim'], document: fine, source: 'FW' },
}

/** The sums of a settlement by the end of their keys: "amount" itself, "amountContract", … */
function sumsOf(prefix: string, { parts, document }: Contents, contract: Row, work: Big, documents: number): Row {
  const more = new Big(document.money).times(documents)
  const total = work.plus(more)
  // These are written over the '0.00' that each part gets first. A subcontract with 100,000 of
  // work and one visa has a total of 112,600, Contract 100,000 and Visa 12,600, with the tax taken
  // from the total.
  const sums = { '': total, Contract: work, Tax: taxIn(total, contract.rateTax), [document.part]: more }
  return Object.fromEntries([
    ...parts.map((part) => [prefix + part, '0.00']),
    ...Object.entries(sums).map(([part, value]) => [prefix + part, money(value)]),
  ])
}

/** A tenth of each of the contract's lines. */
const linesOf = (id: string, contract: Row, month: Dayjs, source?: string): Row[] =>
  rowsOf(contract.details).map((line, i) => {
    const number = decimal(line.number).div(10)
    const amount = number.times(text(line.price))
    const own = { id: idOf(`${id} ${i}`), number: number.toString(), ...pick(line, ['unit', 'aspect', 'price']) }
    // Without a source the lines are works, summed by money; with one they are goods with a bill
    // each, summed by amount.
    if (!source)
      return {
        ...own,
        ...pick(line, ['work', 'workId']),
        contractId: contract.id,
        finishNumber: own.number,
        money: money(amount),
      }
    // Bills fall on the 6th, 11th, 16th and so on; the fifth, on the 26th, is the last one sure to
    // stay within its month.
    return {
      ...own,
      ...pick(line, ['material', 'materialId', 'spec', 'priceNotTax']),
      billCode: `${source}${month.format('YYYYMM')}0${i + 1}`,
      billDate: month.date(6 + 5 * i).format('YYYY-MM-DD'),
      businessType: '0',
      amount: money(amount),
      amountNotTax: money(amount.minus(taxIn(amount, contract.rateTax))),
    }
  })

/** Month after month under each contract, the latest first. */
export function installSettlements(context: Context): void {
  const { route, table, refine } = context
  const { busy } = ledgerOf(context)

  for (const [entity, base] of Object.entries(settlementBases)) {
    const kind = contents[entity]
    refine(base, (row, i) => {
      const all = busy(entity)
      const nth = i % all.length
      const contract = all[nth]
      const monthsAgo = Math.floor(i / all.length)
      const month = dayjs().subtract(monthsAgo + 1, 'month')
      // How many settlements the contract has up to this one. With 5 contracts and 18 rows, row 0
      // is the fourth of its contract (4 - 0) and row 15 the first (4 - 3).
      const periods = Math.ceil((table(base).rows.length - nth) / all.length) - monthsAgo
      const lines = linesOf(row.id, contract, month, kind.source)
      const work = sum(lines, kind.source ? 'amount' : 'money')
      const { list, code, remark } = kind.document
      // Listed in odd periods alone, in step with the counts given to sumsOf: 4 periods hold 2
      // such documents. In the result its list has to follow the empty ones, or it would be
      // emptied again.
      const document = {
        id: idOf(`document ${row.id}`),
        billCode: `${code}${month.format('YYYYMM')}01`,
        billDate: month.format('YYYY-MM-18'),
        money: money(kind.document.money),
        remark,
      }
      return {
        ...under(contract),
        ...(!kind.source && { provinceName: projectOf(table, contract).province }),
        billDate: dayOf(row),
        // A draft that was entered by hand has its year and month alone
        accountingPeriod: i === 0 && row.billStateId === '0' ? null : month.format('YYYY-MM'),
        year: month.format('YYYY'),
        month: month.format('MM'),
        settleDate: month.format('YYYY-MM-25'),
        supplierBillStateId: isCompleted(row) ? '4' : '0',
        supplierBillState: isCompleted(row) ? '已完成' : '编辑中',
        ...sumsOf('amount', kind, contract, work, periods % 2),
        ...sumsOf('amountPrev', kind, contract, work.times(periods), Math.ceil(periods / 2)),
        [kind.source ? 'details' : 'workDetails']: lines,
        visaDetails: [],
        adjustDetails: [],
        deductDetails: [],
        claimDetails: [],
        [list]: periods % 2 ? [document] : [],
      }
    })

    // The rows are narrowed to the user's credit code before the query and paging are applied;
    // that code reaches them from the contract through under.
    route(`GET ${base.replace('/pmba', '/supplier')}/pageOnSupplier`, ({ query, user }: Call) => {
      const own = table(base).rows.filter(({ creditCode }) => creditCode === user?.creditCode)
      return page(selectRows(own, query), query)
    })
  }
}
