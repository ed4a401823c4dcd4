/*
 * Fills the change orders of each contract family from the contracts that ledgerOf calls busy. An
 * order copies most of its contract, shows the first line grown by a step, and gives the sums
 * before and after. Completed orders count back from the contract's current lines and change
 * number, while the others are one step ahead. linesAt works out both sides, so the difference
 * comes from that first line alone.
 */
import { decimal, money, sum, taxIn } from '../../core/amounts'
import type { Context } from '../../core/context'
import { dayOf, isCompleted } from '../../core/documents'
import { pick, rowsOf, text, type Row } from '../../core/http'
import { idOf } from '../../core/store'
import { labelOf } from '../../services/dictionaries/data'
import { contractFamilies } from '../../services/masterData/data'
import { ledgerOf } from './ledger'

const reasons = [
  '设计变更，工程量增加',
  '现场实测数量大于合同清单',
  '施工范围调整，增加相应工作内容',
  '工期顺延，用量增加',
]
const ownKeys = /^(id|version|bill(Code|State(Id)?|Date)|create\w+|update\w+|manage)$/

/** The contract's lines so many changes from now: each change adds a twentieth to the first. */
function linesAt(contract: Row, changes: number): Row[] {
  const [first, ...rest] = rowsOf(contract.details)
  const grown = decimal(first.number).times(1 + changes / 20)
  // Small quantities keep two decimals so that a step still shows: 10 becomes 10.5, while 100
  // becomes 105.
  const number = grown.round(grown.lt(20) ? 2 : 0)
  const amount = number.times(text(first.price))
  const tax = taxIn(amount, contract.rateTax)
  return [
    {
      ...first,
      number: number.toString(),
      amount: money(amount),
      tax: money(tax),
      amountNotTax: money(amount.minus(tax)),
    },
    ...rest,
  ]
}

/** Completed changes have led to the contract as its ledger has it; the others start from there. */
export function installChanges(context: Context): void {
  const { table, refine } = context
  const { busy } = ledgerOf(context)

  for (const entity of contractFamilies) {
    const base = `/pmba/${entity}Adjust`
    refine(base, (row, i) => {
      const all = busy(entity)
      const completed = table(base).rows.filter(isCompleted)
      const nth = completed.findIndex(({ id }) => id === row.id)
      const contract = all[(nth < 0 ? i : nth) % all.length]
      // With five contracts, completed orders 0 to 4 have led to the contract as it stands (0) and
      // orders 5 to 9 to the state one step earlier (-1); an uncompleted order is one step ahead
      // (1).
      const ahead = nth < 0 ? 1 : -Math.floor(nth / all.length)
      const changeNumber = Math.max(1, Number(contract.changeNumber) + ahead)
      const changeResaon = reasons[i % reasons.length]
      const details = linesAt(contract, ahead)
      // A single line of 100 at a price of 10 gives 950 before and 1000 after at step 0, so
      // moneyAdjust is 50.
      const [before, after] = [linesAt(contract, ahead - 1), details].map((lines) => sum(lines, 'amount'))
      return {
        ...pick(
          contract,
          Object.keys(contract).filter((key) => !ownKeys.test(key)),
        ),
        mainContractCode: contract.contractCode,
        changeTypeId: '0',
        changeType: labelOf('change_type', '0'),
        changeNumber: String(changeNumber),
        versionNumber: `V${changeNumber + 1}.0`,
        changeResaon,
        billDate: dayOf(row),
        moneyBefore: money(before),
        moneyAdjust: money(after.minus(before)),
        money: money(after),
        amountTax: money(taxIn(after, contract.rateTax)),
        details: details.map((line, place) => ({
          ...line,
          id: idOf(`${row.id} ${place}`),
          changeReason: place ? '' : changeResaon,
        })),
      }
    })
  }
}
