import { afterEach, beforeAll, expect, it } from 'vitest'
import { get } from '@/api/client'
import type { PageResult } from '@/api/types'
import { closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { useClient } from '../../../tests/client'
import inspection from './seEquipmentInspection/bill'

useClient()
const path = '/safetyment/seEquipmentInspection'

interface Device {
  deviceMobilizationId: string
  billStateId: string
}
const devices = async () =>
  (await get<PageResult<Device>>(String(inspection.list!.fetchList), { flag: false, size: 50 })).records
const openFor = ({ deviceMobilizationId }: Device) =>
  openForm(inspection, path, { operateType: 'add', deviceMobilizationId })

beforeAll(() => signIn('admin'))
afterEach(closeForms)

it('inspects a device whose last inspection is completed, once at a time', async () => {
  const device = (await devices()).find(({ billStateId }) => billStateId === '4')!
  const form = await openFor(device)
  expect([form.editable.value, form.dataForm.value.id]).toEqual([true, undefined])

  expect((await form.start()).cancel).toBe(true)
  const lines = form.linesOf('details')
  expect(form.missed.value).toEqual(
    lines.flatMap((_, i) => [`details.${i}.inspectDescribe`, `details.${i}.inspectConclusion`]),
  )
  form.changeLines(
    'details',
    lines.map((line) => ({ ...line, inspectDescribe: '完好', inspectConclusion: '1' })),
  )
  const { cancel, data } = await form.start()
  const { deviceMobilizationId } = device
  expect(cancel).toBe(false)
  expect(await stored(inspection.api, data!.id)).toMatchObject({ deviceMobilizationId, createUser: '林远航' })
  // Read again, it is the stored document, not another new one
  await form.loadData()
  expect(form.dataForm.value).toMatchObject({ id: data!.id, billStateId: '0' })

  const refused = await openFor(device)
  expect([refused.status.value, refused.failure.value]).toEqual(['failed', '当前设备存在未完成的单据，无法新建申请'])
  const task = await openForm(inspection, path, { dataId: data!.id, nodeKey: 'userTask1' })
  expect(task.dataForm.value.id).toBe(data!.id)
})
