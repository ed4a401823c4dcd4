import { afterEach, beforeAll, expect, it } from 'vitest'
import { get, post } from '@/api/client'
import { choose, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import type { BillForm } from '@/bill/form/useBillForm'
import { overlays } from '@/platform/dialog'
import { useClient } from '../../../../tests/client'
import { siteEntries } from '../siteRecords/siteEntries'
import bill from './bill'

const client = useClient()
const path = '/pmproject/PmSubcontractShutdownNotice'
beforeAll(() => signIn('liguodong'))
afterEach(closeForms)

const pickIn = (form: BillForm, key: string) => form.openPick(form.columns.find((column) => column.key === key)!)
const project = (id: string) => ({ id, projectAbbreviation: `项目 ${id}`, mainId: '' })

it('offers only subcontractors on the site, and forgets them and its address with the project', async () => {
  const [entry] = await siteEntries()
  const form = await openForm(bill, path)

  await pickIn(form, 'creditCodeName')
  expect(overlays.toast).toBe('请先选择项目名称')
  await choose(form, 'projectName', project('1'))
  await pickIn(form, 'creditCodeName')
  expect(overlays.toast).toBe('当前项目没有供方入场')

  const offered = await choose(form, 'projectName', project(entry!.projectId))
  expect(offered.searchParams).toMatchObject({ state: 2, inProjectIds: expect.arrayContaining([entry!.projectId]) })
  const suppliers = await choose(form, 'creditCodeName', { id: entry!.supplierId, name: '分包', creditCode: '91' })
  expect(suppliers.inSupplierId).toContain(entry!.supplierId)
  const { supplierManager } = entry!
  expect(form.dataForm.value).toMatchObject({ creditCodeName: '分包', creditCode: '91', supplierManager })
  expect(client.sent.at(-1)!.call).toMatch(/list\?projectId=\d+&supplierId=\d+$/)

  await choose(form, 'projectName', project(entry!.projectId))
  expect(form.dataForm.value).toMatchObject({ creditCode: '91', supplierManager })
  client.backend.fault({ match: 'GET /pmba/pmbasubcontractorinto/list?*supplierId*', status: 500 })
  await choose(form, 'creditCodeName', { id: '2', name: '另一家', creditCode: '92' })
  expect(form.dataForm.value).toMatchObject({ creditCode: '92', supplierManager: '' })

  form.setValue('address', '江州市滨江路 8 号')
  await choose(form, 'projectName', project('2'))
  const forgotten = { address: '', creditCodeName: '', creditCode: '', supplierManager: '' }
  expect(form.dataForm.value).toMatchObject({ projectId: '2', ...forgotten })
})

it('makes no notice that nobody wrote', async () => {
  const form = await openForm(bill, path)
  client.sent.length = 0
  expect([await form.saveData(true), client.sent]).toEqual(['unchanged', []])
  form.setValue('attachment', '12')
  expect(await form.saveData(true)).toBe('saved')
})

it('opens the notice that "mainId" names, and can delete it', async () => {
  const own = { billStateId: '0' }
  const [notice, other] = [await post<{ id: string }>(bill.api, own), await post<{ id: string }>(bill.api, own)]
  const form = await openForm(bill, path, { operateType: 'edit', mainId: notice.id, id: other.id })
  expect([form.dataForm.value.id, form.deletes.value]).toEqual([notice.id, true])
  const deleted = form.deleteHandle()
  while (!overlays.modals.length) await new Promise((done) => setTimeout(done, 5))
  overlays.modals[0]!.answer(true)
  await deleted
  await expect(stored(bill.api, notice.id)).rejects.toThrow()
  expect(await get(`${bill.api}/${other.id}`)).toMatchObject(own)
})
