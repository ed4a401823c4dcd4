import Decimal from 'big.js'
import { inputNumber } from '@/util/money'

/** A Chinese keyboard may write "１２．５", or "。" for the point. */
const inAscii = (text: string): string =>
  text.replace(/[！-～]/g, (one) => String.fromCharCode(one.charCodeAt(0) - 0xfee0)).replace(/。/g, '.')

/** What stays of a text while it is typed: one number, cut to the digits of the format. */
export function typedAmount(text: string, format: string): string {
  const [whole, places] = format.split('-').map(Number)
  const [integer = '', ...fraction] = inAscii(text).split('.')
  const start = inputNumber(integer).slice(0, whole)
  return fraction.length ? `${start}.${fraction.join('').replace(/\D/g, '').slice(0, places)}` : start
}

/** The typed text made tidy: ".5" is "0.5", "007" is "7", "12." is "12", a lone "-" is nothing. */
export const tidyAmount = (text: string): string =>
  /\d/.test(text)
    ? text.replace(/^(-?)0*(\d*)(\.\d+)?.*$/, (_, sign, whole, fraction = '') => `${sign}${whole || 0}${fraction}`)
    : ''

/** The value of a typed text: a number or, where a number would lose digits, the decimal text itself. */
export function amountOf(text: string): number | string {
  const tidy = tidyAmount(text)
  return tidy && new Decimal(Number(tidy)).eq(tidy) ? Number(tidy) : tidy
}
