/** Construction equipment. A device is known by the id of its mobilization, `deviceMobilizationId`. */
import { entityClient, get, getPage, post } from '@/api/client'
import type { BillRecord, PageQuery } from '@/api/types'
import { address, type Query } from '@/util/query'

/** The calls of a kind of document that is about one device. */
export const perDeviceClient = (base: string) => ({
  ...entityClient(base),
  /** the devices */
  fetchList: (query: PageQuery) => getPage<object>(`${base}/checkpage`, query),
  /** the documents */
  fetchList2: entityClient(base).fetchList,
  /** a new document for the device; none while it has an unfinished one */
  getObj: (deviceMobilizationId: string) => get<Query | null>(base + address`/mobilization/${deviceMobilizationId}`),
  getObj2: entityClient(base).getObj,
})

export interface CheckLine {
  id: string
  inspectName: string
  inspectContent: string
  inspectConclusion: string
  remarks: string
}

export const acceptanceCheck = {
  ...perDeviceClient('/pmsafe/SeEquipmentAcceptanceCheck'),
  /** what a type of acceptance asks of a device */
  getChild: (query: { deviceMobilizationId: string; acceptanceType: string }) =>
    get<{ inspectId?: string; details?: CheckLine[] | null } | null>(
      '/pmsafe/SeEquipmentAcceptanceCheck/acceptancetype',
      query,
    ),
}

export const enableRequest = {
  ...perDeviceClient('/pmsafe/SeEquipmentEnableRequest'),
  getCheck: (query: Query) => get('/pmsafe/SeEquipmentEnableRequest/checkmission', query),
  getRequest: (query: Query) => get('/pmsafe/SeEquipmentConstructionMission/enablerequest/page', query),
}

export const safetyDisclosure = {
  ...perDeviceClient('/pmsafe/SeEquipmentSafetyDisclosure'),
  getCheck: (query: Query) => get('/pmsafe/SeEquipmentSafetyDisclosure/checkmission', query),
}

export const filing = {
  ...entityClient('/pmsafe/SeEquipmentFiling'),
  /** by the id of a row of the list */
  getDetails: (id: string) => get<BillRecord | null>(address`/pmsafe/SeEquipmentFiling/equipment/${id}`),
}

export const mobilization = {
  ...entityClient('/pmsafe/SeEquipmentMobilization'),
  getPlan: (query: Query) => get('/pmsafe/SeEquipmentMobilization/sedevicepage', query),
  subMit: (body: unknown) => post('/pmsafe/SeEquipmentMobilization/submit', body),
}

export const exit = {
  ...entityClient('/pmsafe/SeEquipmentExit'),
  getRepet: (query: Query) => get('/pmsafe/SeEquipmentExit/exit', query),
  getPlan: (query: Query) => get('/pmsafe/SeEquipmentMobilization/mobilization/page', query),
}

/** The conclusions that check lines may come to. */
export const fetchList4 = (query: PageQuery) =>
  getPage<{ id: string; conclusion: string }>('/pmsafe/SeDeviceConclusion/page', query)
