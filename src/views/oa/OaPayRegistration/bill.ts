/*
 * Describes the payments to be confirmed for approved requests. The list reads the requests, while
 * the bill itself works on their details at another address. An opened row is passed on by
 * `handOver`, and `showsRow` sets the form up to show it.
 */
import { defineBill } from '@/bill/define'
import { amount, code } from '@/bill/kinds'
import { COMPLETED } from '@/util/states'
import { actions, pages } from '../../payments/book'
import { handOver, showsRow } from '../../payments/handedRow'

/**
 * `query` holds the list to completed requests in both tabs; the second tab adds no condition of
 * its own.
 */
export default defineBill({
  api: '/oa/OaPayRequestDetail',
  processDefKey: false,
  objOpt: {
    accountingPeriod: '所属账期',
    contractCode: '合同编号',
    contractName: '合同名称',
    contractTypeId: code('合同类型', 'pm_ba_supplier', 'contractType'),
    supplier: '供方单位',
    amountApply: amount('本次应付金额'),
    amountDue: amount('待支付金额'),
    amountPaid: amount('已支付金额'),
  },
  list: {
    fetchList: '/oa/OaPayRequest/page',
    pageSize: 10,
    orderBy: [],
    smartNames: ['contractName', 'supplier', 'amountApply', 'createUser'],
    filterTypes: { createTime: 20, contractTypeId: 30, amountDue: 12 },
    query: { billStateId: COMPLETED },
    tabs: { 确认付款: { amountDue: 0 }, 全部: {} },
    card: [
      ['contractName', 'createTime'],
      ['supplier', 'createUser'],
    ],
    tags: ['contractTypeId', 'amountApply', 'accountingPeriod'],
    zeroTags: true,
    stamp: false,
    // A copy is handed over, so the row in the list stays as it is. A missing `amountPaid` becomes
    // 0 in it.
    open: (row) => handOver({ ...row, amountPaid: row.amountPaid || 0 }),
  },
  form: {
    ...showsRow,
    sections: { 合同信息: 'accountingPeriod' },
    actions: actions('amountDue', 'contractCode'),
  },
  pages,
})
