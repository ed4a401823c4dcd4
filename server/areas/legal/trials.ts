/*
 * Turns the sampled first-instance cases into complete lawsuits and grows the later stages out of
 * them: an appeal, a retrial after remand and two kinds of rehearing. `firstInstance` settles the
 * parties, the sums and the preserved assets. `laterTrial` then takes these facts from the first
 * trial, but cites the court, case number and judge of the stage before it. Serial numbers, judges
 * and phones derive from a hash of the row's id.
 */
import { decimal, money } from '../../core/amounts'
import type { Context } from '../../core/context'
import { dayOf, isCompleted } from '../../core/documents'
import { rowsOf, text, type Row } from '../../core/http'
import { day, daysAfter, idOf } from '../../core/store'
import { labelOf } from '../../services/dictionaries/data'
import { hash } from '../../services/samples/scene'
import { factsOf, FIRST, follow, share, writtenOn, type Moment, type Sequel } from './cases'
import { agents, disputes, FIRM, judges, owed } from './data'
import { accountOf } from './preservation'

const APPEAL = '/la/LaAppealRegister'
const DISTRICT = '江州市滨江区人民法院'
const CITY = '江州市中级人民法院'

/**
 * The hash is padded to ten digits before its last eight are cut out, so the identity keeps its
 * length even for a small hash. It depends on the name alone, which gives a party the same
 * identity in whichever list it stands.
 */
const party = (disputingName: string, cisPosition: string): Row[] => [
  {
    cisPosition,
    disputingName,
    disputingIdentity: '1',
    identity: `91329900MA${String(hash(disputingName)).padStart(10, '0').slice(-8)}`,
    ifDisputing: '0',
    priority: '1',
  },
]
/**
 * The serial lies between 100 and 8999: a hash of 12345 leaves 3445 and so gives 3545.
 */
const numbered = (date: string, court: string, id: string) =>
  `(${date.slice(0, 4)})江${court}${100 + (hash(id) % 8900)}号`

/**
 * The outcome fields start empty. Both callers spread this row before their own fields, so
 * whatever they set afterwards wins over it.
 */
const hearingOf = (id: string, date: string): Row => ({
  holdDate: `${daysAfter(date, 45)} 09:30:00`,
  judge: judges[hash(id) % judges.length],
  judgePhone: `0599-8612${1000 + (hash(id) % 9000)}`,
  identificationOrgName: '',
  issueDate: '',
  conclusion: '',
  remark: '',
  laAuthorizedManagementList: agents,
})

/** What the courts award of a claim. */
export function awardOf({ capital, interest }: Row) {
  // The total is added up from the finished parts, so it agrees with what the row shows. Capital
  // of 1,000,000 with interest of 40,000 awards 900,000, 32,000 and 10,000 in costs, 942,000
  // together.
  const parts = { capital: share(capital, 0.9), interest: share(interest, 0.8), costs: share(capital, 0.01) }
  return { ...parts, total: money(decimal(parts.capital).plus(parts.interest).plus(parts.costs)) }
}

/**
 * `age` is 0 for the last row of the register and grows towards the first. The case of age 0 is
 * special: it has the largest claim and a seized office besides the frozen account.
 */
function firstInstance(own: Row, age: number): Row {
  const id = text(own.id)
  const [opponent, caseAgainst, sues] = disputes[age % disputes.length]
  const [plaintiff, defendant] = sues ? [FIRM, opponent] : [opponent, FIRM]
  // Completed cases are spaced a week apart, from 790 days ago for age 0 to 769 days ago for age
  // 3. The others keep the date of their own document.
  const crimeDate = isCompleted(own) ? day(-790 + 7 * age) : dayOf(own)
  // Always a multiple of 10,000, so the claim's wording can divide it into whole units. Age 0
  // claims 8,600,000, the others between 200,000 and 3,190,000; just above 2,000,000 the case tier
  // changes.
  const capital = 10_000 * (age ? 20 + (hash(id) % 300) : 860)
  // The flag `g` matters: prefix and suffix are two separate matches, and without it a name that
  // has both would lose only the prefix.
  const short = (name: string) => name.replace(/^江州|(集团)?有限公司$/g, '')
  // The amount is the sum of its parts: capital, 4% interest, 2% damages and the counsel fee of
  // 20,000. For capital of 8,600,000 that is 9,136,000, so a change to one share must also reach
  // the factor 1.06.
  const facts = {
    ...hearingOf(id, crimeDate),
    ...(isCompleted(own) && writtenOn(crimeDate)),
    tableType: 'first_instance',
    inquisitionStage: '1',
    caseFinalId: idOf(`case ${id}`),
    caseName: `${short(plaintiff)}诉${short(defendant)}${labelOf('la_ay', caseAgainst)}`,
    caseCode: `AJ${crimeDate.slice(0, 4)}${String(age + 1).padStart(3, '0')}`,
    caseNo: numbered(crimeDate, '0102民初', id),
    crimeDate,
    caseAgainst,
    crimeType: sues ? '0' : '1',
    ourPosition: sues ? '0' : '1',
    ...Object.fromEntries(
      ['caseTier', 'caseTierName'].map((key) => [key, capital > 2_000_000 ? '重大案件' : '一般案件']),
    ),
    joinder: '2',
    ifProjectSuit: '0',
    ifCounterclaim: '1',
    subjectLitigationName: FIRM,
    dutyMain: own.createOgnId,
    dutyMainName: FIRM,
    caseOfficerName: age % 2 ? '范冰洁' : '谢宏亮',
    courtName: DISTRICT,
    amount: money(capital * 1.06 + 20_000),
    capital: money(capital),
    interest: share(capital, 0.04),
    damages: share(capital, 0.02),
    counselFee: '20000.00',
    otherCharges: '0.00',
    rawReport: `判令${defendant}支付${owed[caseAgainst]}${capital / 10_000}万元及逾期利息，并承担本案诉讼费、保全费。`,
    laFirstPlaintiffList: party(plaintiff, '第一原告'),
    laFirstDefendantList: party(defendant, '第一被告'),
    laFirstThirdList: [],
  }
  // The account is worked out from the finished facts, which is why they are built first and the
  // preservation fields are added only afterwards.
  const account = accountOf(facts)
  const { startDate, endDate, freezeDate } = account
  const building = {
    name: '滨江路 88 号办公楼三层',
    typeId: '1',
    actualityId: '3',
    bookValue: '620',
    freezeValue: share(capital, 0.3),
  }
  // The office shares the start and freeze date of the account but has an end of its own, which
  // must be the same in `realEndDate` and in the asset's row.
  const landEnd = daysAfter(startDate, 1094)
  return {
    ...facts,
    ifSaveFrom: '0',
    saveNature: age ? '0' : '0,1',
    preservationAmount: facts.amount,
    saveDefiniteMess: `冻结${defendant}名下银行存款${age ? '' : '，查封其办公用房一处'}。`,
    bankStartDate: startDate,
    bankEndDate: endDate,
    realStartDate: age ? '' : startDate,
    realEndDate: age ? '' : landEnd,
    laAttachmentRegisterList: [account],
    laFreezeAssetsList: age ? [] : [{ ...building, freezeDate, startDate, endDate: landEnd }],
  }
}

interface Later extends Sequel {
  tableType: string
  inquisitionStage: string
  courtName: string
  /** the middle of its case numbers */
  mark: string
  /**
   * Without it, the later trial repeats the claim of the first instance.
   */
  request?: string
  /** the dictionary of who has applied for it */
  applicants?: string
}

/**
 * Keyed by the path of each register. `Object.entries` keeps this order, so the appeal is
 * installed before the two stages that name it in `after`. A stage without `applicants` is one
 * that nobody applied for, and `laterTrial` gives it a decision date instead.
 */
const later: Record<string, Later> = {
  [APPEAL]: {
    days: 150,
    tableType: 'appeal',
    inquisitionStage: '2',
    courtName: CITY,
    mark: '01民终',
    request: '撤销一审判决，依法改判或发回重审。',
    applicants: 'la_yssssqf',
  },
  '/la/LaRemandRetrial': {
    after: APPEAL,
    days: 260,
    tableType: 'retrial',
    inquisitionStage: '5',
    courtName: DISTRICT,
    mark: '0102民初',
  },
  '/la/LaFirstRehear': {
    days: 430,
    tableType: 'first_rehear',
    inquisitionStage: '3',
    courtName: DISTRICT,
    mark: '0102民再',
    request: '有新的结算证据，请求撤销原判并依法改判。',
    applicants: 'la_yszssqf',
  },
  '/la/LaTwoRehear': {
    after: APPEAL,
    days: 530,
    tableType: 'two_rehear',
    inquisitionStage: '4',
    courtName: CITY,
    mark: '01民再',
    request: '原判认定利息起算日有误，请求依法改判。',
    applicants: 'la_eszssqf',
  },
}

/** It is the defendant who carries a case on. */
function laterTrial(
  { first, before, date, own }: Moment,
  { tableType, inquisitionStage, courtName, mark, request, applicants }: Later,
): Row {
  // Taken from the first trial at every stage, so an appeal and a rehearing of one case quote the
  // same sums.
  const award = awardOf(first)
  // The parties are copied, not changed in place, since the rows belong to the first trial.
  // Without applicants the inner spread adds nothing and they keep their positions.
  const side = (key: string, appelleeIdentity: string) =>
    rowsOf(first[key]).map((one) => ({ ...one, ...(applicants && { cisPosition: '第一顺位', appelleeIdentity }) }))
  const [plaintiffs, defendants] = [side('laFirstPlaintiffList', '0'), side('laFirstDefendantList', '1')]
  // The sides swap only where someone applies; a retrial after remand keeps plaintiff and
  // defendant as they were.
  const [applying, answering] = applicants ? [defendants, plaintiffs] : [plaintiffs, defendants]
  // Order counts here: the copied facts come first, so the new hearing, court, case number and
  // claim replace those of the first trial. The court also decides the names of the party lists,
  // as the city court's rows use the appeal lists.
  return {
    ...factsOf(first),
    ...hearingOf(own.id, date),
    tableType,
    inquisitionStage,
    sourceId: before.id,
    courtName,
    caseNo: numbered(date, mark, own.id),
    rawReport: request ?? first.rawReport,
    ...(applicants
      ? { thisApplicationParty: '1', thisApplicationPartyName: labelOf(applicants, '1') }
      : { againDecisionDate: date }),
    courtOne: before.courtName,
    caseNoOne: before.caseNo,
    judgeOne: before.judge,
    judgePhoneOne: before.judgePhone,
    concludeDate: daysAfter(date, -12),
    appealAbortDate: daysAfter(date, 3),
    caseState: '已审结',
    wrongful: award.total,
    capitalOne: award.capital,
    interestOne: award.interest,
    saveCostOne: award.costs,
    damagesOne: '0.00',
    counselFeeOne: '0.00',
    otherChargesOne: '0.00',
    ...(courtName === CITY
      ? { laTwoAppealList: applying, laTwoAppelleeList: answering, laTwoThirdList: [] }
      : { laFirstPlaintiffList: applying, laFirstDefendantList: answering, laFirstThirdList: [] }),
  }
}

export function installTrials(context: Context): void {
  // Turns the index round: of eight rows, the last gets age 0 and the first age 7.
  context.refine(FIRST, (own, i) => firstInstance(own, context.table(FIRST).rows.length - 1 - i))
  for (const [api, trial] of Object.entries(later))
    follow(context, api, { ...trial, once: true }, (moment) => laterTrial(moment, trial))
}
