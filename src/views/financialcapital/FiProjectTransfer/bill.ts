import { remote } from '@/api/admin/dict'
import { defineBill } from '@/bill/define'
import { amount, code, date, long, options, own, project } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { period, readWithPeriod } from '../../payments/accountingPeriod'
import { OUTGOING, validateAmount } from './limit'

const api = '/fi/FiProjectTransfer'

export default defineBill({
  api,
  objOpt: {
    projectName: project('项目名称'),
    ...period,
    oppositeOgn: '对方单位',
    transferType: code('内部转账类型', 'transfer_type'),
    expenseType: options('费用类型', ({ transferType }) =>
      remote(transferType === OUTGOING ? 'expense_type_out' : 'expense_type_in'),
    ),
    allocationBillCode: own('关联单据', () => import('./DocumentNumber.vue')),
    billDate: date('转账日期'),
    transferAmount: amount('转账金额'),
    transferDescription: long('转账说明'),
    remark: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: [
      'billCode',
      'accountingPeriod',
      'projectName',
      'oppositeOgn',
      'transferAmount',
      'allocationBillCode',
      'transferDescription',
      'remark',
      'createTime',
    ],
    filterTypes: filteredBy('transferType', 'expenseType', 'billStateId'),
    card: [
      ['projectName', 'billDate'],
      ['oppositeOgn', 'createUser'],
    ],
    tags: ['transferType', 'transferAmount'],
    zeroTags: true,
  },
  form: {
    getObj: readWithPeriod(api),
    sections: { 本次转账: 'billDate' },
    required: [
      'billDate',
      'projectName',
      'transferType',
      'expenseType',
      'oppositeOgn',
      'transferDescription',
      'allocationBillCode',
      'transferAmount',
    ],
    rules: { allocationBillCode: { label: () => '单号' } },
    // The number names a document of this project and kind, and each direction has expense types of its own
    changes: {
      projectName: { clears: ['allocationBillCode'] },
      transferType: { clears: ['expenseType', 'allocationBillCode'] },
      expenseType: { clears: ['allocationBillCode'] },
    },
    checks: [validateAmount],
  },
})
