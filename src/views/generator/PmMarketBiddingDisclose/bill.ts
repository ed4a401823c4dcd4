/*
 * Defines the disclosure of a bid from the shared fields of a lead, its outcome, the project
 * manager and the contract terms. Terms that depend on another answer get their rule from
 * termRules, and the rest are required outright.
 */
import { defineBill } from '@/bill/define'
import { NO, shown, YES } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { keysOf } from '@/util/list'
import { contractTerms, termRules, termSections } from '../contractTerms'
import { lead, outcome, scaleIn, scaleTag, scaleUnit, staff, unseen } from '../lead'

/**
 * Both conditions are stated as exclusions, so they also hold while the answer is still empty.
 */
const rules = termRules({
  progress: (type) => type !== '2',
  nocashpayType: (part) => part !== NO,
  openGuarantee: false,
})
/**
 * A term with a rule is left to that rule. The appointmentType has none, so it is taken out by
 * name and is not required.
 */
const always = keysOf(contractTerms).filter((key) => !(key in rules) && key !== 'appointmentType')

export default defineBill({
  api: '/market/PmMarketBiddingDisclose',
  objOpt: {
    ...lead,
    projectScaleUnit: scaleUnit,
    scale: scaleIn('projectScaleUnit', 'projectScaleUnitId'),
    qualification: shown('资质使用'),
    ...outcome,
    projectManager: staff.projectManager,
    ...contractTerms,
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'owner', 'modelApp', 'modelLine', 'qualification', 'projectScale', 'bidAmount'],
    filterTypes: filteredBy(
      'tenderee',
      'tenderer',
      'limitAudit',
      'progressType',
      'nocashpayPart',
      'nocashpayType',
      'abandon',
      'depositType',
      'argueType',
      'advanceChargeType',
      'appointmentType',
      'billStateId',
    ),
    card: ['projectName', ['owner', 'qualification']],
    tags: ['modelApp', 'modelLine', scaleTag, 'bidAmount'],
    zeroTags: true,
  },
  form: {
    returned: true,
    // These values meet the two conditions above: '0' is not '2', and YES is not NO.
    start: (record) => {
      record.progressType = '0'
      record.nocashpayPart = record.abandon = record.whetherPeriodBreachLimit = record.nostopWork = YES
    },
    sections: { 项目信息: 'owner', 中标信息: 'bidAmount', ...termSections },
    required: ['projectName', 'projectManager', ...always],
    rules: { ...rules, projectScaleUnitId: unseen, projectScaleUnit: unseen },
  },
})
