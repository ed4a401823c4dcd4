/*
 * Checks how an existing disclosure gets its date, for each starting value in the table. A save
 * without edits must report no change, so filling in the date may not count as an edit; after a
 * real edit the date is stored and billDate stays.
 */
import { afterEach, beforeAll, expect, it } from 'vitest'
import { post } from '@/api/client'
import { closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { today } from '@/util/date'
import { useClient } from '../../../../tests/client'
import bill from './bill'

useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

it.each([null, ''])('is dated today once it is changed, if it came with the date %j', async (disclosureDate) => {
  const { id } = await post<{ id: string }>(bill.api, { billStateId: '0', billDate: '2026-03-01', disclosureDate })
  const form = await openForm(bill, '/technicalment/technologySchemeDisclosure', { operateType: 'edit', id })
  expect(await form.saveData(false)).toBe('unchanged')
  form.setValue('disclosure', '曹文博')
  expect(await form.saveData(false)).toBe('saved')
  expect(await stored(bill.api, id)).toMatchObject({ disclosureDate: today(), billDate: '2026-03-01' })
})
