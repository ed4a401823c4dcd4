/*
 * Mounts the picker with its sheets stubbed and checks the text it shows: the label of the
 * matching option, or the hint when none matches.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import PickerVal from './PickerVal.vue'

const list = [
  { value: '0', label: '编辑中' },
  { value: '1', label: '处理中' },
]
const show = (props: { value: string | number | string[] | null; list?: typeof list; choices?: boolean }) =>
  mount(PickerVal<(typeof list)[number]>, {
    props: { list, rangVal: 'value', rangKey: 'label', tips: '请选择', ...props },
    global: { stubs: { WheelSheet: true, CheckSheet: true } },
  })

// The number 0 finds the option "0". Several choices appear in the order of the list, without the
// unknown "7". An empty value is matched like any other if the list has an option for it.
test.each([
  [{ value: 0 }, '编辑中'],
  [{ value: '1' }, '处理中'],
  [{ value: '7' }, '请选择'],
  [{ value: null }, '请选择'],
  [{ value: ['1', '7', '0'], choices: true }, '处理中,编辑中'],
  [{ value: '', list: [{ value: '', label: '全部' }] }, '全部'],
])('%o shows %s', (props, text) => {
  expect(show(props).text()).toBe(text)
})

test('options that arrive after the value are matched', async () => {
  const view = show({ list: [], value: '1' })
  await view.setProps({ list })
  expect(view.text()).toBe('处理中')
})
