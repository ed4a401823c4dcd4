import { filing } from '@/api/pmsafe/equipment'
import { defineBill, type At } from '@/bill/define'
import { date, files, fixed, hidden } from '@/bill/kinds'
import { getProcessFunction } from '@/store/approval'
import { EDITING } from '@/util/states'
import { device, deviceData, deviceList } from '../equipment/device'

const api = '/pmsafe/SeEquipmentFiling'
const filed = {
  ...device,
  structureType: deviceData.structureType,
  filingDate: date('备案登记日期'),
  filingOgn: '备案单位',
}

/** No filing is begun here, so whoever finds an open one may fill it in. One without a state is open. */
const mayFile = ({ billStateId }: { billStateId: string }, { mode }: At): boolean =>
  (billStateId || EDITING) === EDITING && mode !== 'view'

const devicePage = defineBill({
  api,
  processDefKey: false,
  objOpt: {
    ...filed,
    ...deviceData,
    attachment: fixed(files('附件')),
    rectificationData: fixed(files('整改后现场资料')),
  },
  form: {
    getObj: filing.getDetails,
    saveOrUpdate: false,
    beside: async () => ({ approved: String(await getProcessFunction().catch(() => undefined)) === '0' }),
    tabs: (usual, _, { page }) => (page.approved ? { ...usual, 审批记录: 'approval' } : usual),
    sections: { 设备信息: 'deviceModel' },
    rules: { rectificationData: { visible: ({ rectificationData }) => Boolean(rectificationData) } },
    actions: {
      备案登记: {
        visible: mayFile,
        run: ({ id }, { open, mode, query }) => open({ operateType: mode, id: id || query.id }),
      },
    },
  },
})

export default defineBill({
  api,
  processDefKey: false,
  objOpt: { ...filed, attachment: hidden },
  list: {
    ...deviceList,
    orderBy: [],
    tabs: { 待备案: { flag: false }, 全部: { flag: true } },
    open: () => ({ page: 'add' }),
  },
  form: { editable: mayFile, submit: mayFile, required: ['filingDate', 'filingOgn'], dated: false, leave: 2 },
  pages: { add: devicePage },
})
