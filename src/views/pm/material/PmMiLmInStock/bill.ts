import { defineBill } from '@/bill/define'
import { code, contract, date, files, fixed, hidden, lines, rate, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { keysOf } from '@/util/list'
import { byContract, remark } from '../common'
import { heading, terms } from '../receipt/goods'
import { afterProject, contactRules, takeOnlyProject } from '../receipt/subject'
import { adds, api, columns, details } from './lines'

/** A setting that the server has yet to fill in. */
const UNSET = '-1'
const MATERIAL_LEASE = '5'

/** What the server notes of the contract. */
const figures = {
  contractMoney: hidden,
  amountSettle: hidden,
  amountPayableContract: hidden,
  amountPaid: hidden,
  maturedLiabilities: hidden,
}

export default defineBill({
  api,
  objOpt: {
    billDate: date('入库日期'),
    projectName: heading.projectName,
    contractName: contract('合同名称', { ...terms, isElcDetailed: 'isElcDetailed' }),
    contractCode: shown('合同编号'),
    contractTypeId: fixed(code('合同类型', 'rentcontract_type', 'contractType')),
    supplier: shown('供应商'),
    supplierManager: '供应商联系人',
    supplierManagerPhone: '联系电话',
    billTypeId: code('发票类型', 'bill_type'),
    rateTax: rate('税率'),
    remark,
    details: lines('本次收货', columns),
    ...figures,
    orderCode: hidden,
    maContractRelationInStock: hidden,
    isRevisePrice: hidden,
    isAllowedOutMp: hidden,
    overchargeAmount: hidden,
    overchargeNum: hidden,
    attachment: files('附件'),
  },
  list: { ...byContract, filterTypes: filteredBy('billStateId', 'billTypeId'), add: true },
  form: {
    adds,
    returned: true,
    remove: 'delObjs',
    inUse: true,
    start: async (record, { tenant }) => {
      record.isRevisePrice = record.isAllowedOutMp = record.overchargeAmount = record.overchargeNum = UNSET
      record.maContractRelationInStock = tenant.maContractRelationInStock
      record.valuationTypeId = (await takeOnlyProject(record))?.valuationTypeId ?? '0'
    },
    required: ['details', 'billDate', 'projectName', 'contractName', 'supplierManager', 'supplierManagerPhone'],
    rules: contactRules,
    changes: {
      projectName: {
        clears: ['contractName', 'contractType', 'details', ...keysOf(figures)],
      },
      contractName: {
        before: afterProject({ leftType: MATERIAL_LEASE }),
        clears: ['contractType', 'details'],
        after: (record, { tenant }) => {
          if (String(record.isRevisePrice) === UNSET) record.isRevisePrice = tenant.isRevisePrice
        },
      },
    },
    lines: { details },
    project: { projectId: 'sealed' },
  },
})
