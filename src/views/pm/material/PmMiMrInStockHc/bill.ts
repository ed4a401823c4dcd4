import { defineBill } from '@/bill/define'
import { code, fixed, long, percent } from '@/bill/kinds'
import { remark } from '../common'
import { details, heading, list, reversing, sums } from '../receipt/reversal'

const api = '/material/PmMiMrInStockHc'

export default defineBill({
  api,
  objOpt: {
    ...heading,
    billTypeId: code('发票类型', 'bill_type'),
    rateTax: fixed(percent('抵扣税率')),
    ...sums,
    hcDesc: long('红冲说明'),
    remark,
    details,
  },
  list,
  form: {
    ...reversing(api, {
      stockNum: '请注意存在物资本次红冲数量大于库存数量，请修改',
      allowInStockHcMaxNum: '请注意存在物资本次红冲数量大于可红冲数量，请修改',
    }),
    required: ['details', 'billDate', 'projectName', 'contractName', 'rateTax'],
  },
})
