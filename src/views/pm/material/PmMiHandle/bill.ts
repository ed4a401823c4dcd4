import { fetchTree } from '@/api/material/pmbamidicttype'
import { defineBill } from '@/bill/define'
import { amount, asEntries, code, date, fixed, options, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { remark, sentOn } from '../common'
import { givenUp, withinStock } from '../stock'

const categories = async () => asEntries(await fetchTree({ parentId: '-1', lazy: true }))

export default defineBill({
  api: '/material/PmMiHandle',
  objOpt: {
    billDate: date('申报日期'),
    materialTypeId: fixed(options('物资种类', categories, 'materialType')),
    projectName: shown('项目名称'),
    costAccount: shown('冲抵成本科目'),
    recoverUnit: shown('中标回收单位'),
    amount: amount('实际处置金额'),
    payType: code('工程款非现金支付方式', 'nocashpay_type'),
    handleDate: date('处置日期'),
    remark,
    details: givenUp('处置明细'),
  },
  list: {
    pageSize: 20,
    smartNames: ['billDate', 'projectName', 'recoverUnit', 'amount', 'createUser'],
    filterTypes: filteredBy('payType', 'billStateId', 'materialTypeId'),
    card: ['projectName', ['recoverUnit', 'createUser']],
    tags: ['billDate', 'materialTypeId', 'amount'],
  },
  form: {
    ...sentOn,
    required: [
      'details',
      'projectName',
      'billDate',
      'materialTypeId',
      'costAccount',
      'recoverUnit',
      'payType',
      'handleDate',
    ],
    lines: { details: { limits: withinStock.limits } },
  },
})
