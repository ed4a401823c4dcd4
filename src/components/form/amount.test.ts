/*
 * Covers an amount from keystroke to display: first the pure functions that cut, tidy and evaluate
 * a text, then the input that uses them while it is focused, left or disabled.
 */
import { mount } from '@vue/test-utils'
import { describe, expect, it, test } from 'vitest'
import { amountOf, tidyAmount, typedAmount } from './amount'
import MicromeOperator from './MicromeOperator.vue'

// A format gives the length of the whole part, then the decimal places; extra digits are cut, not
// rounded. "12a3.4.567" splits at its points, the parts after the first join to "4567", and two
// places leave "123.45". The minus takes one of the 11 places in "-1234567890".
test.each([
  ['1234.567', '13-2', '1234.56'],
  ['12a3.4.567', '13-2', '123.45'],
  ['5-3', '13-2', '53'],
  ['-5', '13-2', '-5'],
  ['1,234.5', '13-2', '1234.5'],
  ['12345678901234', '11-4', '12345678901'],
  ['-12345678901', '11-4', '-1234567890'],
  ['12。5', '13-2', '12.5'],
  ['－１２．５', '13-2', '-12.5'],
  ['120㎡', '13-2', '120'],
  ['12.', '13-2', '12.'],
  ['12.5', '11-0', '12.'],
])('typing %s with the format %s leaves %s', (text, format, left) => {
  expect(typedAmount(text, format)).toBe(left)
})

// The last amount has more digits than a number can hold exactly, so its value stays a text.
test.each([
  ['', '', ''],
  ['-', '', ''],
  ['.', '', ''],
  ['12.', '12', 12],
  ['.5', '0.5', 0.5],
  ['-007.10', '-7.10', -7.1],
  ['0', '0', 0],
  ['12345678901234567.89', '12345678901234567.89', '12345678901234567.89'],
])('%s stands for %s and has the value %s', (text, tidy, value) => {
  expect(tidyAmount(text)).toBe(tidy)
  expect(amountOf(text)).toBe(value)
})

describe('MicromeOperator', () => {
  it('shows groups, lets the raw text be edited and keeps a point that the form answers without', async () => {
    // Each change goes straight back in as the new `value`, as a form would do it.
    const view = mount(MicromeOperator, { props: { value: 1234.5, onChange: (value) => view.setProps({ value }) } })
    const input = view.get('input')
    expect(input.element.value).toBe('1,234.5')

    await input.trigger('focus')
    expect(input.element.value).toBe('1234.5')

    // The form answers 1234567 without the point; the input must keep it, or no decimals could be
    // typed after it.
    await input.setValue('1234567.')
    expect(view.props('value')).toBe(1234567)
    expect(input.element.value).toBe('1234567.')

    await input.trigger('blur')
    expect(input.element.value).toBe('1,234,567')
    expect(view.emitted('input')).toEqual([[1234567]])
  })

  it('follows the form while it is edited', async () => {
    const view = mount(MicromeOperator, { props: { value: 1 } })
    await view.get('input').trigger('focus')
    await view.setProps({ value: 2500 })
    expect(view.get('input').element.value).toBe('2500')
  })

  // Zero is an amount and not an empty field. JavaScript would write the last number as "1e-7", so
  // plain decimals are demanded here.
  it.each([
    [0, '0元'],
    ['', ''],
    [null, ''],
    [0.0000001, '0.0000001元'],
  ])('shows %s as "%s" where it cannot be edited', (value, text) => {
    expect(mount(MicromeOperator, { props: { value, disabled: true, format: '13-8' } }).text()).toBe(text)
  })
})
