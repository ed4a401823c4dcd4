import { defineBill } from '@/bill/define'
import { amount, code, date, fixed, long, year, yesNo } from '@/bill/kinds'
import { filteredBy, withoutApproval } from '@/bill/rules'
import { byContract, parties, subcontractType, subject, unlessSealed } from '../settlement/underContract'

export default defineBill({
  api: '/pmba/PmBaSubcontractWarranty',
  objOpt: {
    ...subject,
    contractTypeId: subcontractType,
    supplier: parties.supplier,
    substance: fixed(long('分包范围')),
    billDate: date('签约日期'),
    year: year('年度'),
    month: code('月份', 'month_type'),
    startDate: date('合同签订时间'),
    endDate: date('验收完成时间'),
    warrantyEndDate: date('保修完成时间'),
    isWarranty: yesNo('是否已过质保期'),
    notWarrantyOpinion: long('未过质保期付款说明'),
    cooperateRepair: yesNo('质保期间分包是否配合维修'),
    repairUnqualified: yesNo('维修是否存在不合格情况'),
    amountRepair: amount('质保金额总计'),
    amountSub: amount('其他分包代修费用'),
    amountPenalty: amount('罚扣金额'),
    amountPayable: amount('应付质保金额'),
    returnAmountDate: date('返还日期'),
    paidExceedPayable: long('实付金额超过应付金额说明'),
  },
  list: {
    ...byContract,
    smartNames: ['projectName', 'contractName', 'createUser'],
    filterTypes: filteredBy('billStateId', 'contractTypeId', 'isWarranty', 'cooperateRepair', 'repairUnqualified'),
    tags: [({ amountRepair }) => String(amountRepair || '')],
  },
  form: {
    sections: { 质保情况: 'startDate', 质保金: 'amountRepair' },
    required: ['year', 'month', 'projectName', 'contractName', 'startDate', 'endDate', 'amountSub', 'amountPenalty'],
    project: unlessSealed,
    dated: withoutApproval,
  },
})
