import { defineBill } from '@/bill/define'
import { lines, long } from '@/bill/kinds'
import { period, readWithPeriod, yearMonth } from '../../payments/accountingPeriod'
import { planned, required } from '../fundPlan'

const api = '/fi/FiPlanCorpFund'

export default defineBill({
  api,
  objOpt: {
    ...period,
    ...planned('计划收入金额', '甲指付款'),
    remark: long('备注'),
    detailList: lines('计划明细', {}),
  },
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
    required: [...required, 'detailList'],
    // Nobody reads them here, but a plan without any cannot be sent on
    rules: { detailList: { visible: ({ detailList }) => !detailList?.length } },
  },
})
