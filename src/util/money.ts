import { Big } from 'big.js'
import type { SysBusinessConfig } from '@/api/types'
import { tenantConfig } from './tenant'

export type MaybeAmount = string | number | null | undefined
type Config = Partial<SysBusinessConfig> | undefined

const Decimal = Big()
Decimal.DP = 20
Decimal.RM = Decimal.roundHalfUp

const NOT_A_NUMBER = 'NaN'
const isEmpty = (value: MaybeAmount): value is '' | null | undefined =>
  value === undefined || value === null || value === ''
const isBlank = (value: MaybeAmount): value is '' | 'NaN' | null | undefined => isEmpty(value) || value === NOT_A_NUMBER
const orZero = (value: MaybeAmount): string | number => (isBlank(value) ? 0 : value)

/** The text of an exact result; "NaN" when an operand is no number, or the divisor is 0. */
function exactly(work: () => Big, places?: number): string {
  try {
    const text = work().toFixed(places)
    return /[1-9]/.test(text) ? text : text.replace('-', '')
  } catch {
    return NOT_A_NUMBER
  }
}

/** Numbers as people write them: 1e-7 is 0.0000001. */
const plain = (value: string | number): string =>
  typeof value === 'number' || /^-?[\d.]+e[-+]\d+$/.test(value) ? exactly(() => new Decimal(value)) : value

/** What may stand in an amount: digits, points and one leading "-". */
export function inputNumber(value: MaybeAmount): string {
  if (isEmpty(value)) return ''
  const text = plain(value)
  return text === '.' ? '' : text.replace(/[^\d.-]/g, '').replace(/([\d.])-+/g, '$1')
}

/** For display. The format "13-2" keeps 13 characters before the point and 2 after it, without rounding. */
export function formatMoney(value: MaybeAmount, format = '13-2'): string {
  if (!value) return ''
  const [whole = 13, places = 2] = format.split('-').map(Number)
  const [integer = '', fraction] = plain(value).split('.')
  const grouped = integer.slice(0, whole).replace(/\B(?=(\d{3})+$)/g, ',')
  return fraction === undefined || !places ? grouped : `${grouped}.${fraction.slice(0, places)}`
}

/** One number and nothing else, grouped or not: neither "7-14" nor "3.5万". */
export const isPlainNumber = (value: MaybeAmount): boolean =>
  /^-?(\d+|\d{1,3}(,\d{3})+|(?=\.\d))(\.\d*)?$/.test(plain(value ?? '').trim())

/** A stored figure for display, with all its whole digits and two decimals or more. Any other text stays as it is. */
export function showFigure(value: MaybeAmount, format = '13-2'): string {
  if (!isPlainNumber(value)) return isBlank(value) ? '' : String(value)
  const [, places = 0] = format.split('-').map(Number)
  const digits = inputNumber(value)
  return formatMoney(digits, `${digits.length}-${Math.max(places, 2)}`).replace(/\.$/, '')
}

export const numPlus = (a: MaybeAmount, b: MaybeAmount): string =>
  exactly(() => new Decimal(orZero(a)).plus(orZero(b)), 2)
export const numMinus = (a: MaybeAmount, b: MaybeAmount): string =>
  exactly(() => new Decimal(orZero(a)).minus(orZero(b)), 2)
export const numMultipliedBy = (a: MaybeAmount, b: MaybeAmount): string =>
  exactly(() => new Decimal(orZero(a)).times(orZero(b)))

/** The sum without rounding; what is empty counts as 0. */
export const exactSum = (...values: MaybeAmount[]): string =>
  exactly(() => values.reduce<Big>((sum, value) => sum.plus(orZero(value)), new Decimal(0)))
export const isMore = (a: MaybeAmount, b: MaybeAmount): boolean =>
  Number(exactly(() => new Decimal(orZero(a)).minus(orZero(b)))) > 0

/** The sum, rounded after every addition. */
export const totalAmount = (values: MaybeAmount[]): string | number =>
  values.reduce<string | number>((total, value) => {
    const next = isEmpty(value) || Number.isNaN(value) ? 0 : value
    return exactly(() => new Decimal(total).plus(next), 2)
  }, 0)

/** Quantity times price over all lines, rounded as the tenant wants it. Empty values in the lines become 0. */
export function totalRule(rows: { number: MaybeAmount; priceNotTax: MaybeAmount }[], given?: Config): string | number {
  const config = tenantConfig() ?? given
  if (!config) return 0
  for (const row of rows) {
    row.number = orZero(row.number)
    row.priceNotTax = orZero(row.priceNotTax)
  }
  const lines = rows.map(({ number, priceNotTax }) => numMultipliedBy(number, priceNotTax))
  if (config.totalRule !== '1') return totalAmount(lines)
  return Number(exactly(() => lines.reduce((sum, line) => sum.plus(new Decimal(line).round(2)), new Decimal(0))))
}

const placesOf = (rule: MaybeAmount): number => Number(rule || 2)

/** Without a value the result is empty; without a rate the value stays as it is. */
function taxed(
  value: MaybeAmount,
  rate: MaybeAmount,
  config: Config,
  convert: (value: Big, rate: Big) => Big,
): string | number {
  if (isBlank(value) || value === 0) return ''
  if (isBlank(rate) || rate === 0) return value
  return exactly(() => convert(new Decimal(value), new Decimal(rate).div(100)), placesOf(config?.amountRule))
}

export const priceToPriceNotTax = (price: MaybeAmount, rate: MaybeAmount): string | number =>
  taxed(price, rate, tenantConfig(), (value, share) => value.div(share.plus(1)))

export const priceNotTaxToPrice = (price: MaybeAmount, rate: MaybeAmount): string | number =>
  taxed(price, rate, tenantConfig(), (value, share) => value.times(share.plus(1)))

export const amountNotTaxToAmount = priceNotTaxToPrice

/** The tax contained in an amount; no rate means no tax. */
export const supplierMoneyToAmountTax = (amount: MaybeAmount, rate: MaybeAmount, config: Config): string | number =>
  taxed(amount, isBlank(rate) ? '0' : String(rate), config, (value, share) => value.div(share.plus(1)).times(share))

export const moneyToAmountTax = (amount: MaybeAmount, rate: MaybeAmount): string | number =>
  supplierMoneyToAmountTax(amount, rate, tenantConfig())

export interface Rule {
  pattern: RegExp
  message: string
}

function digitRule(rule: MaybeAmount): Rule {
  const places = placesOf(rule)
  if (!places) return { pattern: /^\d+$/, message: '只允许输入数字' }
  return {
    pattern: new RegExp(`^(0|[1-9]\\d*)(\\.\\d{1,${places}})?$`),
    message: `只允许输入数字,可保留${places}位小数`,
  }
}

export const amountRuleVerify = (): Rule => digitRule(tenantConfig()?.amountRule)
export const amountRuleVerifyFormula = (): RegExp => amountRuleVerify().pattern
export const amountRuleVerifyLabel = (): string => amountRuleVerify().message
export const numberRuleVerify = (): Rule => digitRule(tenantConfig()?.numberRule)
export const numberRuleVerifyFormula = (): RegExp => numberRuleVerify().pattern
export const numberRuleVerifyLabel = (): string => numberRuleVerify().message

/** 0.1234 is "12.3%". */
export const toPercent = (fraction: number): string => `${exactly(() => new Decimal(fraction).times(100), 1)}%`
export const toPoint = (percent: string): number =>
  Number(exactly(() => new Decimal(percent.replace('%', '')).div(100)))
