/*
 * Runs one composition through both kinds of text field: a value that arrives in the middle must
 * not replace the letters.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import LongText from './LongText.vue'
import TextField from './TextField.vue'

test.for([
  ['one line', TextField],
  ['several lines', LongText],
] as const)('what arrives while an input method composes in %s goes, and not the letters', async ([, field]) => {
  const view = mount(field, { props: { label: '部门', value: '工程' } })
  const input = view.get<HTMLInputElement>('input, textarea')
  await input.trigger('compositionstart')
  await input.setValue('工程bu')
  await view.setProps({ value: '财务部' })
  expect(input.element.value).toBe('工程bu')

  input.element.value = '工程部'
  // The end of composing reports the text, which therefore wins over "财务部"; later values fill the
  // input again.
  await input.trigger('compositionend')
  expect(view.emitted('change')?.at(-1)).toEqual(['工程部'])

  await view.setProps({ value: '市场部' })
  expect(input.element.value).toBe('市场部')
})
