import { defineBill } from '@/bill/define'
import { date } from '@/bill/kinds'
import { legal } from '../lawsuit/case'
import { agents, litigants } from '../lawsuit/parties'
import {
  begins,
  earlier,
  forensics,
  hearing,
  laterSections,
  laterTabs,
  searchedOfCase,
  searchedOfHearing,
  trialList,
} from '../lawsuit/trial'

const ofParty = ['cisPosition', 'ifDisputing', 'disputingIdentity', 'disputingName', 'priority'] as const

export default defineBill({
  ...legal('LaRemandRetrial'),
  objOpt: {
    ...earlier,
    againDecisionDate: date('重新裁定日期'),
    ...hearing('原告起诉诉讼请求'),
    ...forensics,
    ...litigants,
    laAuthorizedManagementList: agents(),
  },
  list: {
    ...trialList,
    smartNames: [...searchedOfCase, 'againDecisionDate', ...searchedOfHearing, 'createUser', 'createTime'],
    card: [['caseNo', 'againDecisionDate'], ...trialList.card.slice(1)],
  },
  form: {
    returned: true,
    dated: false,
    start: begins('retrial', 0),
    sections: laterSections('againDecisionDate'),
    tabs: laterTabs,
    required: [
      'caseName',
      'againDecisionDate',
      'courtName',
      'caseNo',
      'capital',
      'interest',
      'damages',
      'counselFee',
      'otherCharges',
      'rawReport',
    ],
    lines: {
      laFirstPlaintiffList: { required: [...ofParty] },
      laFirstDefendantList: { required: [...ofParty] },
      laFirstThirdList: { required: [...ofParty, 'haveIndependent'] },
    },
  },
})
