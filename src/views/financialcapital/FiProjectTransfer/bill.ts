import { remote } from '@/api/admin/dict'
import { defineBill } from '@/bill/define'
import { amount, code, date, fillable, long, options, project, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { period, readWithPeriod } from '../../payments/accountingPeriod'
import { OUTGOING, validateAmount } from './limit'

const api = '/fi/FiProjectTransfer'

export default defineBill({
  api,
  objOpt: {
    projectName: fillable(project('项目名称')),
    ...period,
    oppositeOgn: fillable(shown('对方单位')),
    allocationBillCode: fillable(shown('单号')),
    // The number names a document of this kind: under another one it would not be found, and set no limit
    transferType: fillable(code('内部转账类型', 'transfer_type')),
    expenseType: fillable(
      options('费用类型', ({ transferType }) =>
        remote(transferType === OUTGOING ? 'expense_type_out' : 'expense_type_in'),
      ),
    ),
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
    changes: {
      transferType: {
        // Each direction has expense types of its own; one that came with the draft could not be chosen again
        after(transfer, { gaps }) {
          if (gaps.has('expenseType')) transfer.expenseType = ''
        },
      },
    },
    checks: [validateAmount],
  },
})
