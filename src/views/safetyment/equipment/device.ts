/** What is known of a device, and how lists show it. */
import type { List, RecordOf } from '@/bill/define'
import { code, date, fixed, hidden, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

/** Which device it is. */
export const device = {
  projectName: shown('项目名称'),
  deviceKind: shown('设备类型'),
  positionNumber: shown('现场编号'),
  deviceState: fixed(code('施工设备状态', 'equipment_state')),
  deviceMobilizationId: hidden,
}
const model = {
  deviceModel: shown('设备型号'),
  structureType: fixed(code('结构形式', 'device_structure_type')),
}
const origin = {
  propertyNumber: shown('产权备案编号'),
  manufacturer: shown('生产厂家'),
  productionNumber: shown('生产许可证号'),
  manufactureDate: fixed(date('出厂日期')),
  manufactureNumber: shown('出厂编号'),
}
export const deviceData = {
  ...model,
  leaseOgn: shown('租赁单位'),
  mobilizationDate: fixed(date('进场日期')),
  ...origin,
}
export type DeviceFields = typeof device & typeof deviceData

/** A device as a line of the document that brings it or takes it away. */
export const deviceLine = { deviceKind: device.deviceKind, ...model, positionNumber: device.positionNumber, ...origin }

export const parameters = {
  firstInstallHight: shown('首次安装高度'),
  armLength: shown('臂长'),
  height: shown('高度'),
  extent: shown('幅度'),
  moment: shown('起重力矩'),
  maxLiftingCapacity: shown('最大起重量'),
  pressureWeight: shown('中心压重量'),
  balanceLiftingCapacity: shown('平衡起重量'),
  armLiftingCapacity: shown('臂端起重量'),
  liftingHeight: shown('起升高度'),
  attachDistance: shown('附着距离'),
  attachTracks: shown('附着道数'),
}
export const installation = { ...parameters, installOgn: shown('安装单位'), capacity: shown('额定载重量（吨）') }
/** All that is said of a device when it arrives. */
export const arrivingLine = { ...deviceLine, ...installation }

export const deviceList = {
  pageSize: 20,
  smartNames: ['projectName', 'deviceKind', 'positionNumber'],
  filterTypes: filteredBy('structureType', 'deviceState'),
  card: ['projectName', ['deviceKind', 'positionNumber']],
  tags: ['structureType', 'deviceState'],
} satisfies List<RecordOf<DeviceFields>>
