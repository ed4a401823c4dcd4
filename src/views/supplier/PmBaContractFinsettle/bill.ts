import { relabelled } from '@/bill/kinds'
import { filteredBy, withoutRecords } from '@/bill/rules'
import firm from '@/views/pm/ba/PmBaContractFinsettle/bill'
import { filtered } from '@/views/pm/ba/settlement/periodic'
import { currencyId } from '@/views/pm/ba/settlement/underContract'
import { lookUp, ourSide } from '../portal'

const { evaluationScore, pmBaEvaluationItemList, ...settlement } = firm.objOpt

export default lookUp({
  api: firm.api,
  processDefKey: 'PmBaContractFinsettle',
  objOpt: {
    ...relabelled(settlement, { ...ourSide, supplierManagerPhone: '我方项目负责人电话' }),
    currencyId,
    evaluationScore,
    pmBaEvaluationItemList,
  },
  list: {
    pageSize: 20,
    smartNames: [
      'billDate',
      'billCode',
      'projectName',
      'itemDate',
      'contractCode',
      'contractName',
      'contractNatureId',
      'contractMoney',
      'supplier',
      'supplierManager',
      'supplierManagerPhone',
      'settleDate',
      'money',
      'settleExplain',
      'amountFinsettle',
      'amountFintax',
      'amountFindiscount',
      'amountFinadvance',
      'createUser',
      'createTime',
    ],
    filterTypes: filteredBy(...filtered, 'currencyId'),
    card: ['projectName', ['contractName', 'supplierManager']],
    tags: ['accountingPeriod', 'money'],
    zeroTags: true,
  },
  form: {
    ids: ['mainId', 'id', 'dataId'],
    sections: { 结算金额: 'money', 合同信息: 'signCompany', 供方评价: 'evaluationScore' },
    tabs: withoutRecords,
  },
})
