import { relabelled } from '@/bill/kinds'
import firm from '@/views/pm/ba/PmBaContractClaim/bill'
import { handlingStep } from '@/bill/rules'
import { lookUp, ourSide } from '../portal'

export default lookUp({
  api: firm.api,
  processDefKey: 'PmBaContractClaim',
  objOpt: relabelled(firm.objOpt, { ...ourSide, signCompany: '我方签约主体', replayResult: '索赔批复结果' }),
  list: firm.list!,
  form: {
    approves: false,
    sections: { 索赔批复: { from: 'replyDate', visible: handlingStep().visible }, 合同信息: 'signCompany' },
  },
})
