import { get } from '@/api/client'
import type { PageResult } from '@/api/types'
import { defineBill } from '@/bill/define'
import { lines, long, month, options, shown } from '@/bill/kinds'
import { device, deviceData, deviceForm, devicePages, devices, ofDevice } from '../device'
import { lineOnPage } from '../lineOnPage'

const api = '/pmsafe/SeEquipmentInspection'

/** The conclusions in use for this kind of inspection. */
const conclusions = options('检查结论', async ({ inspectId }) => {
  const query = { current: 1, size: 9999, mainId: inspectId, state: '1' }
  const { records } = await get<PageResult<{ id: string; conclusion: string }>>(
    '/pmsafe/SeDeviceConclusion/page',
    query,
  )
  return records.map(({ id, conclusion }) => ({ value: String(id), label: conclusion }))
})

export default defineBill({
  api,
  objOpt: {
    mobilizationMonth: month('月份'),
    ...device,
    details: lines('检查项目', {
      inspectName: '检查项目',
      inspectContent: long('检查内容及要求'),
      inspectDescribe: long('检查情况描述'),
      inspectConclusion: conclusions,
    }),
    ...deviceData,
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
    capacity: shown('额定载重量'),
  },
  list: {
    ...devices(api),
    smartNames: [
      'projectName',
      'deviceModel',
      'positionNumber',
      'leaseOgn',
      'propertyNumber',
      'manufacturer',
      'productionNumber',
      'manufactureNumber',
    ],
  },
  form: {
    ...deviceForm(api, '当前设备存在未完成的单据，无法新建申请'),
    required: ['projectName', 'mobilizationMonth', 'details'],
    sections: { 设备信息: 'deviceModel', 设备参数: 'firstInstallHight' },
    rules: { projectName: { message: '项目名称必须填写' }, mobilizationMonth: { message: '月份必须填写' } },
    lines: {
      details: {
        ...lineOnPage,
        editable: ['inspectDescribe', 'inspectConclusion'],
        required: ['inspectName', 'inspectContent', 'inspectDescribe', 'inspectConclusion'],
      },
    },
    // An inspection without a date stays so
    dated: false,
  },
  pages: {
    ...devicePages,
    recordList: {
      list: {
        ...ofDevice,
        smartNames: ['mobilizationMonth', 'projectName'],
        card: ['mobilizationMonth', 'createUser'],
      },
    },
  },
})
