import { defineBill } from '@/bill/define'
import { amount, code, date, fillable, fixed, long, picker, project, shown } from '@/bill/kinds'
import { period, readWithPeriod } from '../../payments/accountingPeriod'

const api = '/fi/FiCollectionReg'
const WITHOUT_CONTRACT = '3'

const ownerContract = picker<Record<'id' | 'contractName' | 'contractCode' | 'owner' | 'money', string>>(
  'contract',
  'contractName',
)

export default defineBill({
  api,
  objOpt: {
    projectName: fillable(project('项目名称')),
    contractName: fillable(
      ownerContract(
        '合同名称',
        { contractId: 'id', contractCode: 'contractCode', supplier: 'owner', money: 'money' },
        { currentType: 'PmBaJobcontract' },
      ),
    ),
    contractCode: fillable(shown('合同编号')),
    supplier: fillable(shown('往来单位')),
    money: fixed(amount('合同金额')),
    amountAccount: fixed(amount('累计批量')),
    amountPayable: fixed(amount('应收款金额')),
    amountPaid: fixed(amount('累计收款金额')),
    cumulativeUncollectedAmount: fixed(amount('累计未收款金额')),
    ...period,
    billDate: date('收款日期'),
    collectionType: code('收款类型', 'collection_type'),
    paymentMethod: code('收款方式', 'payment_type'),
    currentCollectionAmount: amount('本次收款金额'),
    ownerCollectionAmount: amount('其中甲指收款'),
    selfConstructionProjectCollectionAmount: amount('其中自施项目收款'),
    remark: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'contractName', 'currentCollectionAmount', 'createUser'],
    filterTypes: { billStateId: 30, collectionType: 30, paymentMethod: 30 },
    card: ['projectName', ['contractName', 'createUser']],
    tags: ['collectionType', 'currentCollectionAmount'],
    zeroTags: true,
  },
  form: {
    getObj: readWithPeriod(api),
    start(record) {
      record.collectionType = '1'
    },
    sections: { 本次收款: 'accountingPeriod' },
    required: ['collectionType', 'paymentMethod', 'projectName', 'contractCode', 'supplier', 'currentCollectionAmount'],
    rules: {
      contractName: {
        required: ({ collectionType }) => collectionType !== WITHOUT_CONTRACT,
        // Also where none is needed: one that was picked by mistake can be taken out again
        editable: (_, { editable, gaps }) => editable && gaps.has('contractName'),
      },
    },
    changes: {
      projectName: { clears: ['contractName'] },
      contractName: { before: ({ projectName }) => (projectName ? {} : '请先选择项目') },
    },
  },
})
