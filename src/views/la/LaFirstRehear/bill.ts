import { defineBill } from '@/bill/define'
import { code } from '@/bill/kinds'
import { legal } from '../lawsuit/case'
import { agents, side, thirdParties } from '../lawsuit/parties'
import {
  appliedList,
  begins,
  earlier,
  forensics,
  hearing,
  laterSections,
  laterTabs,
  searchedOfCase,
  searchedOfHearing,
} from '../lawsuit/trial'

export default defineBill({
  ...legal('LaFirstRehear'),
  objOpt: {
    ...earlier,
    thisApplicationParty: code('本次再审申请方', 'la_yszssqf', 'thisApplicationPartyName'),
    ...hearing('再审请求'),
    ...forensics,
    laFirstPlaintiffList: side('再审申请人', 'la_sssfyyszssfsf'),
    laFirstDefendantList: side('再审被申请人', 'la_sssfyyszssfsf'),
    laFirstThirdList: thirdParties,
    laAuthorizedManagementList: agents(),
  },
  list: {
    ...appliedList,
    smartNames: [...searchedOfCase, ...searchedOfHearing, 'rawReport', 'createUser', 'createTime'],
  },
  form: {
    returned: true,
    dated: false,
    start: begins('first_rehear', ''),
    sections: laterSections('thisApplicationParty'),
    tabs: laterTabs,
    required: ['courtName', 'caseNo'],
  },
})
