import { defineBill } from '@/bill/define'
import { amount, date, hidden } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { actions, pages } from '../../payments/book'
import { handOver, showsRow } from '../../payments/handedRow'
import { payableContract } from '../payableContract'

export default defineBill({
  api: '/fi/FiPayProjectRegDetail',
  processDefKey: false,
  objOpt: {
    billDate: date('单据日期'),
    projectName: '项目名称',
    manage: '所属公司',
    accountingPeriod: '所属账期',
    contractCode: '合同编号',
    ...payableContract,
    amountApply: amount('本次应付金额'),
    amountToBePaid: amount('待支付金额'),
    amountPaid: amount('已支付金额'),
    attachment: hidden,
  },
  list: {
    fetchList: '/fi/FiPayProject/getPayRegPageList',
    pageSize: 10,
    orderBy: [],
    smartNames: ['accountingPeriod', 'contractName', 'amountApply'],
    filterTypes: filteredBy('contractTypeId', 'contractNatureId'),
    tabs: { 确认付款: { showAll: false }, 全部: { showAll: true } },
    card: ['projectName', 'contractName'],
    tags: ['accountingPeriod', 'amountApply'],
    zeroTags: true,
    stamp: false,
    open: handOver,
  },
  form: {
    ...showsRow,
    sections: { 付款情况: 'amountApply' },
    actions: actions('amountToBePaid'),
  },
  pages,
})
