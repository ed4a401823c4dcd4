/*
 * Adds up a supplier's contracts and settlements for his dashboard, and serves the page that shows
 * the four main figures. The data route takes the caller's contracts, groups them by province,
 * client or type, and works out the settled sums month by month. What has been received comes from
 * paidOn, while the monthly and receivable figures apply the fixed share PAID to the settlements.
 */
import { Big } from 'big.js'
import dayjs from 'dayjs'
import { sum } from '../../core/amounts'
import type { Context } from '../../core/context'
import { Answer, text, type Row } from '../../core/http'
import { groupBy } from '../../core/store'
import { projectOf } from '../../services/masterData/index'
import { boardPage } from '../../services/site'
import { ledgerOf } from '../payContracts/ledger'
import { PAID, paidOn } from './ledgers'
import { portalOf } from './supplier'

const projectsIn = (contracts: Row[]) => new Set(contracts.map(({ projectId }) => projectId)).size
/**
 * Applies the share to the whole sum and rounds once, so rounding errors of single rows don't add
 * up. Settlements of 1000 give 800 at a share of 0.8.
 */
const total = (rows: Row[], key: string, share = 1) => sum(rows, key).times(share).round(2).toNumber()

/** Stands for the outside dashboard, which knows the supplier by his token. */
const dashboard = boardPage(
  '供应商经营看板',
  ['在施项目', '合同数量', '合同金额（元）', '已收款（元）'].map((name) => [name, '-']),
  `ask('/supplier/Wel/dataBoard').then(({ data }) =>
    ['inProjectNum', 'contractNum', 'contractAmount', 'receiptAmount'].forEach(
      (key, i) => (document.querySelectorAll('dd')[i].textContent = data ? data[key].toLocaleString('en') : '-'),
    ),
  )`,
)

export function installBoard(context: Context): void {
  const { route, table } = context
  const { hisContracts } = portalOf(context)
  const { settled } = ledgerOf(context)
  const paid = paidOn(context)
  const settlementsOf = (contracts: Row[]) => contracts.flatMap(({ id, contractTypeId }) => settled(id, contractTypeId))

  route('GET /supplier/Wel/dataBoard', ({ user }) => {
    // Copies each contract to add its project's province, so that grouping can treat it like the
    // contract's own fields.
    const contracts = hisContracts(user?.creditCode ?? '').map((contract): Row => ({
      ...contract,
      province: projectOf(table, contract).province,
    }))
    const by = (key: string) => [...groupBy(contracts, (contract) => text(contract[key]))]
    const shares = (key: string, value: (some: Row[]) => number) =>
      by(key).map(([name, some]) => ({ name, value: value(some) }))
    const worth = (some: Row[]) => total(some, 'money')
    const top = (key: string, amount = worth) =>
      by(key)
        .map(([name, some]) => ({ name, number: projectsIn(some), amount: amount(some) }))
        .sort((a, b) => b.amount - a.amount)
    const all = settlementsOf(contracts)

    // The dashboard script reads the first four of these by name and fills its cells by position;
    // renaming one breaks that page.
    return {
      inProjectNum: projectsIn(contracts),
      contractNum: contracts.length,
      contractAmount: worth(contracts),
      receiptAmount: contracts.reduce((all, contract) => all.plus(paid(contract)), new Big(0)).toNumber(),
      provincialArea: shares('province', projectsIn),
      contractTypeAmount: shares('contractType', worth),
      partAProject: shares('owner', projectsIn),
      qualification: shares('signCompany', worth),
      incomeStatistics: Array.from({ length: 12 }, (_, i) => {
        // Runs from twelve months ago to last month; the current month is left out.
        const makeDate = dayjs()
          .subtract(12 - i, 'month')
          .format('YYYY-MM')
        // Cut to year and month, the texts sort by time, so `<=` counts the contracts signed up to
        // and including a month.
        const signed = contracts.map(({ billDate }) => text(billDate).slice(0, 7))
        const settlements = all.filter(({ accountingPeriod }) => accountingPeriod === makeDate)
        return {
          makeDate,
          inContractNum: signed.filter((month) => month <= makeDate).length,
          settleContractNum: settlements.length,
          newContractNum: signed.filter((month) => month === makeDate).length,
          amountAccount: total(settlements, 'amount'),
          amountPaid: total(settlements, 'amount', PAID),
        }
      }),
      top10Client: top('owner'),
      top10Mart: top('province'),
      top10ReceivableClient: top('owner', (some) => total(settlementsOf(some), 'amount', 1 - PAID)),
    }
  })

  // Only the page is marked open; its figures come from the data route, which is not.
  route('GET /site/supplierBoard', () => new Answer(dashboard, { 'Content-Type': 'text/html; charset=utf-8' }), {
    open: true,
  })
}
