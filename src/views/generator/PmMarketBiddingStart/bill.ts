/*
 * Defines the start of a bid from the lead, its tracking, the proposed staff and the contract
 * terms. All staff fields are required, as are the terms without a rule; the remaining terms
 * follow the conditions given to termRules.
 */
import { defineBill } from '@/bill/define'
import { fixed, YES } from '@/bill/kinds'
import { keysOf } from '@/util/list'
import { contractTerms, termRules, termSections } from '../contractTerms'
import { lead, namedQualification, staff, tracking, unseen } from '../lead'

/**
 * Both conditions name the answers that count, so neither holds while the answer is still empty.
 */
const rules = termRules({
  progress: (type) => type === '0' || type === '1',
  nocashpayType: (part) => part === YES,
  openGuarantee: true,
})

export default defineBill({
  api: '/market/PmMarketBiddingStart',
  objOpt: {
    ...lead,
    qualificationId: fixed(namedQualification),
    ...tracking,
    ...staff,
    ...contractTerms,
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'owner', 'modelApp', 'modelLine', 'contractAmount'],
    card: ['projectName', ['owner', 'qualificationId']],
    tags: ['modelApp', 'modelLine', 'contractAmount'],
    zeroTags: true,
  },
  form: {
    returned: true,
    sections: { 项目信息: 'owner', 拟派人员: 'managerCertificate', ...termSections },
    required: ['billDate', 'projectName', ...keysOf(staff), ...keysOf(contractTerms).filter((key) => !(key in rules))],
    rules: { ...rules, projectScaleUnitId: unseen },
  },
})
