import { defineBill } from '@/bill/define'
import { date, hidden, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { keysOf } from '@/util/list'
import { hazard } from '../hazards'

const { riskType, riskLevel, potentialAccidentType, riskElementType, activityFrequency } = hazard
const { riskCode, inspPoints, riskDescribe, areaPlace, standard } = hazard

const told = {
  billDate: date('识别日期'),
  projectName: shown('项目名称'),
  riskLevel,
  potentialAccidentType,
  riskElementType,
  activityFrequency,
  riskCode,
  inspPoints,
  riskDescribe,
  areaPlace,
  standard,
}

export default defineBill({
  api: '/pmsafe/SeHazardRisk',
  processDefKey: false,
  objOpt: { ...told, riskType: hidden },
  list: {
    pageSize: 20,
    orderBy: [],
    smartNames: ['projectName'],
    filterTypes: filteredBy('riskType', 'potentialAccidentType', 'riskElementType', 'riskLevel', 'activityFrequency'),
    fields: { riskType },
    card: ['projectName', ['riskType', 'riskElementType']],
  },
  form: {
    saveOrUpdate: false,
    tabs: () => ({ 基本信息: keysOf(told) }),
    sections: { 项目信息: 'billDate', 危险源信息: 'riskLevel' },
  },
})
