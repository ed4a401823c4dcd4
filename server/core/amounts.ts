import { Big } from 'big.js'
import { text, type Row } from './http'

/** A figure of a record; an empty one counts as 0. */
export const decimal = (value: unknown): Big => new Big(text(value) || 0)

/** As records carry sums of money: with two decimals. */
export const money = (value: Big | number): string => new Big(value).toFixed(2)

/** What the rows hold under the key, together. */
export const sum = (rows: Row[], key: string): Big =>
  rows.reduce((total, row) => total.plus(decimal(row[key])), new Big(0))

/** The tax that a sum includes. */
export const taxIn = (total: Big, rate: unknown): Big => total.times(decimal(rate)).div(decimal(rate).plus(100))
