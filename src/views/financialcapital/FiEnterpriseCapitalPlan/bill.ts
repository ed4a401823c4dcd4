import { defineBill } from '@/bill/define'
import { hidden, long } from '@/bill/kinds'
import { MISSING } from '@/util/prompt'
import { period, readWithPeriod, yearMonth } from '../../payments/accountingPeriod'
import { planned, required } from '../fundPlan'

const api = '/fi/FiPlanCorpFund'

export default defineBill({
  api,
  objOpt: { ...period, ...planned('计划收入金额', '甲指付款'), remark: long('备注'), detailList: hidden },
  list: {
    pageSize: 10,
    smartNames: ['year', 'month', 'amountApply', 'createUser'],
    card: [
      [yearMonth, 'createTime'],
      ['amountApply', 'createUser'],
    ],
  },
  form: {
    getObj: readWithPeriod(api),
    required: [...required],
    checks: [({ detailList }) => detailList?.length > 0 || MISSING],
  },
})
