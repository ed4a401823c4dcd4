import { defineBill } from '@/bill/define'
import { amount, code, date, files, fixed, long, shown, yesNo } from '@/bill/kinds'
import { filteredBy, handlingStep, isFill, withoutApproval } from '@/bill/rules'

/** The owner's reply is entered on the way through approval; whoever writes the claim does not see it yet. */
const reply = handlingStep()

export default defineBill({
  api: '/pmba/PmBaJobcontractClaim',
  objOpt: {
    projectName: shown('项目名称'),
    contractName: shown('合同名称'),
    owner: shown('业主单位'),
    billDate: date('签约日期'),
    applyDate: date('索赔申报日期'),
    amountApply: amount('申请索赔金额'),
    isSettle: yesNo('是否结算'),
    claimReason: long('索赔原因'),
    replayResult: code('索赔批复意见', 'reply_result'),
    replyDate: date('批复日期'),
    amountReply: amount('批复金额'),
    replyOpinion: long('批复意见'),
    attachment: fixed(files('索赔附件')),
    replyAttachment: fixed(files('批复附件')),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'owner', 'amountApply', 'replayResult', 'replyDate', 'amountReply'],
    filterTypes: filteredBy('billStateId', 'isSettle', 'replayResult'),
    card: ['projectName', ['owner', 'amountApply']],
    tags: [
      // "0" is the result of a claim that has none yet
      ({ replayResult }, show) => (Number(replayResult) ? show('replayResult') : ''),
      'replyDate',
      'amountReply',
    ],
    open: () => ({ operateType: 'view' }),
  },
  form: {
    returned: true,
    viewing: 'ignored',
    sections: { 业主批复: { from: 'replayResult', ...reply } },
    required: ['projectName', 'contractName', 'applyDate', 'amountApply'],
    rules: {
      ...Object.fromEntries(
        ['replayResult', 'replyDate', 'amountReply', 'replyOpinion'].map((key) => [key, { starred: isFill() }]),
      ),
      replyAttachment: { visible: reply.visible },
    },
    project: { projectId: 'sealed' },
    dated: withoutApproval,
    datedLate: true,
  },
})
