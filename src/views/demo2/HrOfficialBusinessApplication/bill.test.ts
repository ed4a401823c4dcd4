import { afterEach, beforeAll, expect, it } from 'vitest'
import { closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { useClient } from '../../../../tests/client'
import bill from './bill'

useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

it('gives a new trip no date by itself', async () => {
  const form = await openForm(bill, '/demo2/HrOfficialBusinessApplication', {})
  form.setValue('user', '周敏')
  await form.saveData(false)
  expect(await stored(bill.api, form.dataForm.value.id)).toMatchObject({ user: '周敏', billDate: '' })
})
