import { get } from '@/api/client'
import { defineBill } from '@/bill/define'
import { amount, code, date, fixed, hidden, long, shown, time } from '@/bill/kinds'
import { fields as bond, list } from '../bond'

const api = '/fi/PmFcBondReturn'

export default defineBill({
  api,
  objOpt: {
    billCode: shown('保证金编码'),
    ourPosition: fixed(bond.ourPosition),
    category: fixed(code('保证金类别', 'pm_fc_margin_category')),
    projectName: shown('项目名称'),
    oppositeName: shown('对方单位'),
    depositAmount: fixed(bond.depositAmount),
    bondForm: fixed(bond.bondForm),
    payDate: fixed(bond.payDate),
    depositReturnTime: date('保证金实际退回时间'),
    actualReturn: amount('保证金/保函返还金额'),
    penaltyDeduction: amount('保证金罚扣'),
    remark: long('备注'),
    finishedTime: fixed(time('完成时间')),
    /** the id of the bond */
    mainId: hidden,
  },
  list: {
    ...list,
    filterTypes: { payDate: 20, ourPosition: 30, category: 30, bondForm: 30, billStateId: 30 },
    open: ({ mainId }) => ({ mainId }),
  },
  form: {
    getObj: (id, { query }) => get(`${api}/getById`, { id, mainId: query.mainId }),
    sections: { 填报信息: 'finishedTime' },
    required: ['actualReturn', 'depositReturnTime'],
  },
})
