import type { Amount, At } from '@/bill/define'
import { moneyToAmountTax, numPlus, priceNotTaxToPrice, priceToPriceNotTax, totalAmount, totalRule } from '@/util/money'
import { WITH_TAX, WITHOUT_TAX } from '@/views/contracts/codes'
import type { Counted, Line, Receipt } from './goods'

type Terms = Pick<Receipt<unknown>, 'valuationTypeId' | 'rateTax'>
type Prices = Pick<Line<never>, 'priceNotTax' | 'priceTax'>

/** The prices of goods that were ordered at `price`. */
export function pricesOf(price: Amount, { valuationTypeId, rateTax }: Terms): Partial<Prices> {
  if (valuationTypeId === WITHOUT_TAX) return { priceNotTax: price, priceTax: priceNotTaxToPrice(price, rateTax) }
  if (valuationTypeId === WITH_TAX) return { priceTax: price, priceNotTax: priceToPriceNotTax(price, rateTax) }
  return {}
}

/** Works out prices, amounts and totals after every change of goods, quantities, prices or rate. */
export const reprice =
  <Q extends Counted>(counted: Q) =>
  (record: Pick<Receipt<Line<Q>>, keyof Terms | 'inStockMoney' | 'amountTax' | 'details'>, { tenant }: At): void => {
    const { valuationTypeId, rateTax, details } = record
    for (const line of details) {
      // Delivery notes state both prices
      if (line.orderDetailId) {
        if (valuationTypeId === WITHOUT_TAX) line.priceTax = priceNotTaxToPrice(line.priceNotTax, rateTax)
        else line.priceNotTax = priceToPriceNotTax(line.priceTax, rateTax)
      }
      // What is no number counts as nothing
      const amountAt = (price: Amount): Amount =>
        numPlus(totalRule([{ number: line[counted], priceNotTax: price }], tenant), 0)
      line.amountNotTax = amountAt(line.priceNotTax)
      line.amountTax = amountAt(line.priceTax)
    }
    record.inStockMoney = totalAmount(details.map(({ amountTax }) => amountTax))
    record.amountTax = moneyToAmountTax(record.inStockMoney, rateTax)
  }

type Setting = Pick<Receipt<unknown>, 'valuationTypeId' | 'isRevisePrice'>
/** The price that the contract sets can be typed, also by an approver when the order or the contract leaves it open. */
const open =
  (follows: string) =>
  (line: Pick<Line<never>, 'contractId' | 'readjust'>, receipt: Setting, { editable }: At): boolean =>
    receipt.valuationTypeId !== follows &&
    (editable || !line.contractId || (String(line.readjust) === '0' && String(receipt.isRevisePrice) === '1'))

export const priceRules = {
  priceNotTax: { editable: open(WITH_TAX), required: open(WITH_TAX) },
  priceTax: { editable: open(WITHOUT_TAX), required: open(WITHOUT_TAX) },
}
