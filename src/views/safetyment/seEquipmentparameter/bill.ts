import { defineBill } from '@/bill/define'
import { currentCompany } from '@/store/company'
import { arrivingLine, device, deviceList } from '../equipment/device'

/** Both choices stay within the user's organisation; where that is not to be had, the server decides what he sees. */
async function states() {
  const orgId = (await currentCompany().catch(() => undefined))?.orgId
  return { '进场/正常': { flag: false, orgId }, 全部: { flag: true, orgId } }
}

export default defineBill({
  api: '/pmsafe/SeEquipmentMobilization/parameter',
  processDefKey: false,
  objOpt: { ...device, ...arrivingLine },
  list: {
    ...deviceList,
    choices: { label: '设备状态', of: states },
    open: (row) => ({ id: undefined, row }),
  },
  pages: { form: () => import('./ParameterPage.vue') },
})
