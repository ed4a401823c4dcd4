import { amount, code, orStored, pmcommon } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { lookUp } from '../portal'

export default lookUp({
  api: '/supplier/Receivable',
  objOpt: {
    projectName: '项目名称',
    generalContractUnit: '施工单位',
    qualificationId: orStored(pmcommon(code('资质使用', 'pm_contract_qualification'))),
    contractName: '合同名称',
    contractCode: '合同编号',
    contractState: '合同状态',
    contractAmount: amount('合同金额'),
    amountSettle: amount('结算金额'),
    amountDiscount: amount('优惠金额'),
    amountPaid: amount('已付款金额/已收款金额'),
    amountAwaitPaid: amount('待付金额'),
  },
  list: {
    pageSize: 10,
    orderBy: [],
    smartNames: ['projectName', 'generalContractUnit', 'qualificationId', 'contractName', 'contractState'],
    filterTypes: filteredBy('qualificationId'),
    card: [
      ['projectName', 'generalContractUnit'],
      ['contractName', 'contractAmount'],
    ],
    tags: ['amountSettle', 'amountDiscount'],
  },
  form: { bare: true, sections: { 应收款信息: 'projectName' } },
})
