/*
 * Pins down how amounts are shown, cleaned, added, taxed and checked while typing. The tenant's
 * rules come from the stored "basedatainfo" record, which is written afresh before each test, so a
 * test may change or clear it. Most results are compared as texts, because trailing zeros and
 * "NaN" count.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { writeRecord } from '@/platform/storage'
import * as money from './money'

const config = { amountRule: '2', numberRule: '0', totalRule: '0' }
beforeEach(() => writeRecord('basedatainfo', config))

describe('display', () => {
  // Digits are cut, not rounded, and the sign takes one of the 13 places: the long negative number
  // keeps 12 digits. The number 0 shows nothing, but the text "0" stays. "12." keeps its point.
  it.each([
    [1234567.891, undefined, '1,234,567.89'],
    [-1234.5, undefined, '-1,234.5'],
    [-123456, undefined, '-123,456'],
    [1234.5678, '11-4', '1,234.5678'],
    [0.0000001, '11-7', '0.0000001'],
    ['12345678912345678', undefined, '1,234,567,891,234'],
    ['-12345678912345678', undefined, '-123,456,789,123'],
    [0, undefined, ''],
    [null, undefined, ''],
    ['0', undefined, '0'],
    ['-', undefined, '-'],
    ['12.', undefined, '12.'],
  ])('formatMoney(%j, %j) is %j', (value, format, shown) => expect(money.formatMoney(value, format)).toBe(shown))

  // A "-" goes when a digit or point stands before it: "1a2.3-4" loses the letter, then the sign,
  // and gives "12.34".
  it.each([
    ['1a2.3-4', '12.34'],
    ['-5', '-5'],
    ['5-3', '53'],
    ['.', ''],
    ['-', '-'],
    ['1.2.3', '1.2.3'],
    [String(1e-7), '0.0000001'],
    [undefined, ''],
  ])('inputNumber(%j) is %j', (text, kept) => expect(money.inputNumber(text)).toBe(kept))
})

describe('arithmetic', () => {
  // Rounding after every step shows in the total: 1.005 becomes 1.01, and 1.01 + 1.005 = 2.015
  // becomes 2.02, where the exact sum is 2.01. The number NaN counts as 0, but the text "NaN"
  // spoils the total.
  it.each([
    [money.numPlus('', 'NaN'), '0.00'],
    [money.numPlus(0.005, 0), '0.01'],
    [money.numMinus(0, 0.005), '-0.01'],
    [money.numMinus(0.001, 0.002), '0.00'],
    [money.numPlus('1.2.3', 1), 'NaN'],
    [money.numMultipliedBy('2.50', 4), '10'],
    [money.totalAmount([]), 0],
    [money.totalAmount(['1.005', '1.005', null, Number.NaN]), '2.02'],
    [money.totalAmount([1, 'NaN', 1]), 'NaN'],
  ])('%j is %j', (result, expected) => expect(result).toBe(expected))

  it('rounds line totals each for itself, or the running total', () => {
    // Built anew for each call, because totalRule writes 0 over empty values in the rows it is
    // given.
    const rows = () => [
      { number: 1, priceNotTax: '0.004' },
      { number: 1, priceNotTax: '0.004' },
      { number: 3, priceNotTax: '0.335' },
      { number: '', priceNotTax: 'NaN' },
    ]
    // The lines are 0.004, 0.004, 1.005 and 0. Either rule gives 1.01, not the exact 1.013; the
    // running total is a text, the other a number.
    expect(money.totalRule(rows())).toBe('1.01')
    writeRecord('basedatainfo', { ...config, totalRule: '1' })
    expect(money.totalRule(rows())).toBe(1.01)
    expect(money.totalRule([{ number: 'x', priceNotTax: 1 }])).toBeNaN()
    localStorage.clear()
    expect(money.totalRule(rows())).toBe(0)
    expect(money.totalRule(rows(), config)).toBe('1.01')
  })
})

describe('tax', () => {
  // The table holds functions, not results, since it is built before beforeEach writes the rules.
  // An empty rate returns the value untouched, while the text "0" still rounds 99.999 to 100.00. A
  // rate of -100 makes the divisor 0.
  it.each([
    [money.priceToPriceNotTax, 113, 13, '100.00'],
    [money.priceToPriceNotTax, '100', 13, '88.50'],
    [money.priceToPriceNotTax, '100', '', '100'],
    [money.priceToPriceNotTax, 99.999, '0', '100.00'],
    [money.priceToPriceNotTax, '', 13, ''],
    [money.priceToPriceNotTax, 100, -100, 'NaN'],
    [money.priceNotTaxToPrice, 100, '13', '113.00'],
    [money.amountNotTaxToAmount, '0.05', 10, '0.06'],
    [money.moneyToAmountTax, 113, 13, '13.00'],
    [money.moneyToAmountTax, 100, undefined, '0.00'],
    [money.moneyToAmountTax, 100, 0, '0.00'],
    [money.moneyToAmountTax, 0, 13, ''],
  ])('%o of %j and the rate %j is %j', (convert, value, rate, expected) => expect(convert(value, rate)).toBe(expected))

  it('rounds to the places of the tenant, given or stored', () => {
    expect(money.supplierMoneyToAmountTax(100, 13, { amountRule: '4' })).toBe('11.5044')
    // "0" is a rule of its own and does not fall back to 2 places: 88.4956 becomes 88.
    writeRecord('basedatainfo', { amountRule: '0' })
    expect(money.priceToPriceNotTax(100, 13)).toBe('88')
  })
})

it('checks typed amounts by the places of the tenant', () => {
  const { pattern, message } = money.amountRuleVerify()
  expect(['0', '12', '0.5', '12.55'].every((text) => pattern.test(text))).toBe(true)
  expect(['012', '12.555', '.5', '5.', '-1', ''].some((text) => pattern.test(text))).toBe(false)
  expect(message).toBe('只允许输入数字,可保留2位小数')
  // Without decimals the pattern is a plainer one, which also takes leading zeros such as "012".
  expect(money.numberRuleVerify()).toEqual({ pattern: /^\d+$/, message: '只允许输入数字' })
})
