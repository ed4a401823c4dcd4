import { defineBill } from '@/bill/define'
import { amount, code, date, long, shown, yesNo } from '@/bill/kinds'
import { filteredBy, handlingStep } from '@/bill/rules'
import {
  byContract,
  contractFacts,
  currencyId,
  itemDate,
  named,
  parties,
  subject,
  unlessSealed,
} from '../settlement/underContract'

export default defineBill({
  api: '/pmba/PmBaContractClaim',
  objOpt: {
    ...subject,
    billDate: date('单据日期'),
    applyDate: date('索赔申报日期'),
    amountApply: amount('申请索赔金额'),
    isSettle: yesNo('是否结算'),
    claimReason: long('索赔说明'),
    replyDate: date('批复日期'),
    replayResult: code('索赔批复意见', 'reply_result'),
    amountReply: amount('索赔批复金额'),
    replyOpinion: long('批复意见'),
    ...parties,
    ...contractFacts,
    contractCode: shown('合同编码'),
    currencyId,
    itemDate,
  },
  list: {
    ...byContract,
    smartNames: [],
    filterTypes: filteredBy(
      'contractTypeId',
      'contractNatureId',
      'taxTypeId',
      'currencyId',
      'billTypeId',
      'rateTax',
      'isSettle',
      'replayResult',
      'billStateId',
    ),
    tags: ['replayResult', 'amountReply'],
  },
  form: {
    returned: true,
    sections: { 索赔批复: { from: 'replyDate', ...handlingStep() }, 合同信息: 'signCompany' },
    required: [...named, 'amountApply', 'applyDate'],
    rules: {
      replyDate: { required: true },
      replayResult: { required: true },
      amountReply: { required: true, message: '批复金额不能为空' },
    },
    project: unlessSealed,
  },
})
