import { defineBill } from '@/bill/define'
import { date, lines, shown } from '@/bill/kinds'
import { byProject } from '@/bill/rules'
import { article, count, remark, sentOn } from '../common'

export default defineBill({
  api: '/material/PmMiMrCheck',
  objOpt: {
    billDate: date('单据日期'),
    projectName: shown('项目名称'),
    stockist: shown('盘点人'),
    remark,
    details: lines('盘点明细', {
      ...article,
      stockRoomNumber: count('库房数量'),
      sceneNumber: count('现场数量'),
      twoSceneNumber: count('二级现场数量'),
    }),
  },
  list: byProject,
  form: {
    ...sentOn,
    required: ['details', 'projectName', 'billDate', 'stockist'],
    lines: { details: { required: ['sceneNumber', 'stockRoomNumber', 'twoSceneNumber'] } },
  },
})
