/*
 * Builds the samples that accompany a case: authority of agents, hearing minutes, forensic report,
 * closing, execution and evaluations. Each kind is tied to a case by follow, with a day count from
 * the filing that keeps the events in order. Sums pass from one to the next: the report and the
 * closing take theirs from the same award, and the execution works from the ruling stored in the
 * closing.
 */
import { decimal, money } from '../../core/amounts'
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { text, type Row } from '../../core/http'
import { daysAfter } from '../../core/store'
import { hash } from '../../services/samples/scene'
import { CLOSING, factsOf, follow, labelsOf, share } from './cases'
import { agents, attorney, FIRM, graded } from './data'
import { awardOf } from './trials'

export const MINUTES = '/la/LaCaseTrialMinutes'
export const FORENSICS = '/la/LaForensicInformationRegistration'
export const EXECUTION = '/la/LaCaseExecutionRegistration'
export const EVALUATION = '/la/LaCaseEvaluation'

/**
 * Repeats the court under the second name that these documents use.
 */
const ofCase = (first: Row, caseState = '审理中'): Row => ({ ...factsOf(first), court: first.courtName, caseState })

/** What accompanies a case, from the authority of its agents to its evaluation. */
export function installRecords(context: Context): void {
  follow(context, '/la/LaAuthorizeManagement', { days: 2, once: true }, ({ first }) => ({
    casename: first.caseName,
    casecode: first.caseCode,
    casenumber: first.caseNo,
    authorizationmatters: '代为出庭、举证质证、参加调解、签收法律文书。',
    details: agents,
  }))

  // Without once, a case can have several sessions, 14 days apart: days 45, 59, 73. The one that
  // falls on the holdDate of the first instance is told as the opening hearing, the others as
  // mediation.
  follow(context, MINUTES, { days: 45 }, ({ first, date, own }) => ({
    ...ofCase(first),
    date,
    address: `${text(first.courtName)}第${'三五八'[hash(own.id) % 3]}法庭`,
    ourpeople: agents.map(({ personname }) => personname).join('、'),
    otherpeople: '对方法定代表人及代理律师',
    tripartitepeople: '',
    processdescription: text(first.holdDate).startsWith(date)
      ? '首次开庭，双方举证质证。对方对结算金额有异议，法庭准许鉴定。'
      : '核对往来账目并组织调解，双方对利息起算日未达成一致。',
  }))

  // The report is issued on day 95, and the date 35 days earlier puts the commission on day 60.
  follow(context, FORENSICS, { days: 95, once: true }, ({ first, date }) => ({
    ...ofCase(first),
    identificationpeoplename: FIRM,
    date: daysAfter(date, -35),
    issuedate: date,
    identificationorg: '江州公信工程造价司法鉴定所',
    conclusion: `争议价款经鉴定为${awardOf(first).capital}元。`,
  }))

  // The time limits end on days 615 and 625, ahead of the first execution on day 630.
  follow(context, CLOSING, { days: 600, once: true }, ({ first, date }) => {
    const { capital, interest, costs, total } = awardOf(first)
    return {
      ...ofCase(first, '已审结'),
      date,
      type: '0',
      isimplement: '0',
      servicedate: date,
      deadline: daysAfter(date, 15),
      expiryDate: daysAfter(date, 25),
      result: `被告于判决生效之日起十日内支付${total}元，驳回原告其他诉讼请求。`,
      rulingmoney: total,
      rulingprincipal: capital,
      rulinginterest: interest,
      litigationandpreservation: costs,
      rulingloss: '0.00',
      rulinglawyerfee: '0.00',
      rulingother: '0.00',
    }
  })

  // Here before is the closing. A ruling of 1,000,000 yields 200,000 paid, of which 8,000 is
  // interest and 192,000 principal, with a fee of 2,000. Principal is found by subtraction so that
  // both parts add up to the payment.
  follow(context, EXECUTION, { after: CLOSING, days: 630 }, ({ first, before, date }) => {
    const paid = share(before.rulingmoney, 0.2)
    const interest = share(paid, 0.04)
    return {
      ...ofCase(first, '执行中'),
      executiondate: date,
      executiontype: '1',
      executionway: '1',
      executionstatus: '1',
      servicedate: before.servicedate,
      phone: first.judgePhone,
      executerequest: '划拨被执行人银行存款，用于清偿判决确定的债务。',
      limithigh: '1',
      untrustworthy: '1',
      rulingmoney: before.rulingmoney,
      executionmoney: paid,
      executionfee: share(paid, 0.01),
      cash: paid,
      penaltyinterest: interest,
      repaymentofdebt: '0.00',
      penaltyinterestywdz: '0.00',
      cashBackPrincipal: money(decimal(paid).minus(interest)),
      cashBackOther: interest,
    }
  })
  // Earlier payments are counted, not added up, which holds only while all executions of a case
  // pay the same sum. Two earlier ones of 200,000 give 400,000, and the first gives zero. The
  // strict comparison leaves out the document itself.
  context.refine(EXECUTION, ({ caseFinalId, executiondate, executionmoney }) => {
    const earlier = context
      .table(EXECUTION)
      .rows.filter(
        (one) => one.caseFinalId === caseFinalId && isCompleted(one) && text(one.executiondate) < text(executiondate),
      )
    return { implementedmoney: share(executionmoney, earlier.length) }
  })

  // The weights add up to 100. Grades starting from the top give 50 + 24 + 12 = 86, and the hash
  // only shifts which item gets which grade.
  follow(context, EVALUATION, { after: CLOSING, days: 680, once: true }, ({ first, own }) => ({
    ...factsOf(first),
    ...labelsOf(first),
    lawcaseName: first.caseName,
    lawcaseCode: first.caseCode,
    ifDutyMain: FIRM,
    remarks: '主要争议已由判决厘清。过程签证和对账资料不全，今后应按月书面确认。',
    details: graded({ 诉讼目标实现程度: 50, 证据准备: 30, 办案时效: 20 }, hash(own.id)),
  }))

  // Rates the attorney five days after the case evaluation, again once per closed case.
  follow(context, '/la/LaAttorneyjudge', { after: CLOSING, days: 685, once: true }, ({ first, date, own }) => ({
    ...attorney,
    agencyCaseName: first.caseName,
    evaluateDate: date,
    evaluation: '1',
    laAttorneyjudgeDatail: graded({ 专业能力: 50, 勤勉尽责: 30, 沟通反馈: 20 }, hash(own.id)),
  }))
}
