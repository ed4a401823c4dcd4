/** Documents about one device on one site: device list, device, new document, its documents, one of them, one line. */
import { get } from '@/api/client'
import type { At, List, RecordOf } from '@/bill/define'
import { code, date, fixed, hidden, shown } from '@/bill/kinds'
import { toast } from '@/platform/dialog'
import { RequestError } from '@/router/axios'
import { at as address } from '@/util/query'

/** Which device it is. */
export const device = {
  projectName: shown('项目名称'),
  deviceKind: shown('设备类型'),
  positionNumber: shown('现场编号'),
  deviceState: fixed(code('施工设备状态', 'equipment_state')),
  deviceMobilizationId: hidden,
}
export const deviceData = {
  deviceModel: shown('设备型号'),
  structureType: fixed(code('结构形式', 'device_structure_type')),
  leaseOgn: shown('租赁单位'),
  mobilizationDate: fixed(date('进场日期')),
  propertyNumber: shown('产权备案编号'),
  manufacturer: shown('生产厂家'),
  productionNumber: shown('生产许可证号'),
  manufactureDate: fixed(date('出厂日期')),
  manufactureNumber: shown('出厂编号'),
}
type Device = RecordOf<typeof device & typeof deviceData>

export const filterTypes = { billStateId: 11, createTime: 20, deviceKind: 30, structureType: 30, deviceState: 30 }

/** The devices that stand on the sites, or ever stood there. */
export const devices = (api: string) =>
  ({
    fetchList: `${api}/checkpage`,
    pageSize: 20,
    orderBy: [],
    filterTypes,
    tabs: { 进场: { flag: false }, 全部: { flag: true } },
    card: ['projectName', ['deviceKind', 'positionNumber']],
    tags: ['structureType', 'deviceState'],
    open: (row) => ({ page: 'add', id: undefined, deviceMobilizationId: row.deviceMobilizationId, row }),
  }) satisfies Partial<List<Device>>

/** The documents of the device that the address names. */
export const ofDevice = {
  pageSize: 20,
  query: ({ query }) => ({ deviceMobilizationId: query.deviceMobilizationId, billStateId: 0 }),
  filterTypes,
  open: () => ({ page: 'record' }),
} satisfies Partial<List<Device>>

/** A stored document is read by its id. A new one is prepared by the server, as long as none is unfinished. */
export const deviceForm = (api: string, refusal: string) => ({
  ids: ['id', 'dataId', 'deviceMobilizationId'],
  async getObj(id: string, { query }: At): Promise<unknown> {
    if (id !== query.deviceMobilizationId) return get(api + address`/${id}`)
    const prepared = await get(api + address`/mobilization/${id}`)
    if (prepared) return prepared
    toast(refusal, 3000)
    throw new RequestError(refusal, 200)
  },
  // Back to the devices, or to the tasks that the document was opened from
  leave: ({ query }: At) => (query.dataId ? 1 : 2),
})

export const devicePages = {
  add: () => import('./DevicePage.vue'),
  record: 'form' as const,
  details: { line: 'details' as const },
}
