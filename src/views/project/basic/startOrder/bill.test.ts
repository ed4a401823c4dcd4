import { afterEach, beforeAll, expect, it } from 'vitest'
import { closeForms, openForm, signIn } from '@/bill/testForm'
import { useClient } from '../../../../../tests/client'
import bill from './bill'

useClient()
beforeAll(() => signIn('liguodong'))
afterEach(closeForms)

it('asks for the payment terms that the others leave open, while they are edited', async () => {
  const form = await openForm(bill, '/project/basic/startOrder')
  const keys = ['progressMonthRatio', 'progressJointRatio', 'jointPayDate'] as const
  const cases: [type: string, month: string, joint: string, interval: string, required: string][] = [
    ['0', '', '', '', 'progressMonthRatio progressJointRatio jointPayDate'],
    ['0', '80', '', '', 'progressMonthRatio'],
    ['0', '80', '60', '', 'jointPayDate'],
    ['0', '80', '', '每季度', 'progressJointRatio'],
    ['0', '', '60', '每季度', 'progressJointRatio jointPayDate'],
    ['1', '80', '60', '每季度', 'progressMonthRatio progressJointRatio jointPayDate'],
    ['2', '', '', '', ''],
    ['2', '', '60', '', 'jointPayDate'],
    ['', '', '', '每季度', 'progressJointRatio'],
  ]
  for (const [type, month, joint, interval, required] of cases) {
    form.setValue('progressTypeId', type)
    keys.forEach((key, i) => form.setValue(key, [month, joint, interval][i]))
    expect([type, month, joint, interval, keys.filter(form.isRequired).join(' ')]).toEqual([
      type,
      month,
      joint,
      interval,
      required,
    ])
  }
})

it.each([
  ['', false],
  ['0', true],
  ['3', false],
  ['4', false],
])('with the performance guarantee "%s" its figure is required: %s', async (type, required) => {
  const form = await openForm(bill, '/project/basic/startOrder')
  form.setValue('appointmentTypeId', type)
  expect(form.isRequired('appointmentLimit')).toBe(required)
})
