import { defineBill } from '@/bill/define'
import { long } from '@/bill/kinds'
import { remark } from '../common'
import { details, heading, list, reversing, sums } from '../receipt/reversal'

const api = '/material/PmMiConcreteInStockHc'

export default defineBill({
  api,
  objOpt: { ...heading, ...sums, hcReason: long('红冲说明'), remark, details },
  list,
  form: {
    ...reversing(api, { allowInStockHcMaxNum: '请注意存在物资本次红冲数量大于入库数量，请修改' }),
    required: ['details', 'projectName', 'contractName'],
  },
})
