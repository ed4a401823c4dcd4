/*
 * Fills the contract documents, from signing and lending through renewal, change and supplement to
 * rehiring and termination. About() lays an employee's dossier under each sample, and the
 * callbacks override the parts that the document alters, mostly dates counted from createTime and
 * pay counted from the present compensation. Documents that name several people draw them
 * separately through several().
 */
import type { Context } from '../../core/context'
import { daysAfter } from '../../core/store'
import { staffOf, turn } from '../office/staff'
import { aboutEmployees, contractFrom, dossier, monthsAfter, noTrial, only } from './dossier'

/**
 * Picks the term out of contractFrom() without the probation dates it also returns.
 */
const dates = ['contractStarteDate', 'contractEndDate']

export function installContracts(context: Context): void {
  const about = aboutEmployees(context)
  const { named, authorOf } = staffOf(context)
  // Document i lists employees 3i to 3i + 2, so document 2 has 6, 7 and 8. This count is
  // independent of the employee that about() chose.
  const several = (i: number, keys: string[]) => [0, 1, 2].map((n) => only(dossier(context, 3 * i + n), keys))

  // The dossier says there is no probation, so isTrial has to be set to '0' where there is one. In
  // every third document noTrial, spread last, blanks the dates that contractFrom() gave.
  about('HrContractSign', ({ createTime }, _, i) => ({
    ...contractFrom(daysAfter(createTime, 7)),
    inductionDate: daysAfter(createTime, 7),
    isIdentityChange: '1',
    ...(i % 3 === 2 ? noTrial : { isTrial: '0' }),
  }))

  // The dispatch unit is filled just when attributeId is '1', the same pairing that the dossier
  // keeps.
  about('HrContractSignBatch', ({ createTime }, _, i) => ({
    ...contractFrom(daysAfter(createTime, 7)),
    isTrial: '0',
    attributeId: i % 3 === 2 ? '0' : '1',
    laborDispatchUnit: i % 3 === 2 ? '' : String(i % 2),
    verNumber: 'V1.0',
    hrContractSignBatchDetailList: several(i, [
      'person',
      'idcard',
      'birthDate',
      'phoneMobile',
      'school',
      'major',
      'degree',
      'posFullName',
    ]),
  }))

  about('HrContractBorrow', (loan, _, i) => {
    const applicant = authorOf(loan)
    const contact = named('yaohui')
    // The applicant is whoever wrote the loan, not the employee that about() passes in. The
    // contact's phone stays undefined if he has no personnel record.
    return {
      applyPersonId: applicant.personId,
      applyPerson: applicant.user,
      applyDeptId: applicant.dptId,
      applyDept: applicant.dpt,
      contactId: contact.personId,
      contact: contact.user,
      contactPhone: context.table('/hr/person').get(contact.personId)?.phoneMobile,
      returnDate: daysAfter(loan.createTime, 10),
      borrowReason: turn(['投标资格审查需核验项目班子的劳动合同原件。', '资质延续申报，需提供人员劳动合同原件。'], i),
      hrContractBorrowDetailList: several(i, ['person', 'contractCode', 'contractType', 'termOfContract']),
    }
  })

  about('HrContractRenewal', ({ createTime }, { compensation }, i) => {
    // The old contract ends on the day the new one starts. A document of 1 March 2025 gives 31
    // March 2025, with the old term going back to 31 March 2022 and the new one running to 31
    // March 2028.
    const start = daysAfter(createTime, 30)
    // Every fourth document has contractType '0' with no term or end; that spread must stay after
    // the dates, or the end date would return.
    return {
      verNumber: 'V2.0',
      beforeContractType: turn(['1', '固定期限'], i),
      beforeTermOfContract: turn(['3', '三年'], i),
      beforeContractStarteDate: monthsAfter(start, -36),
      beforeContractEndDate: start,
      beforeIsAnnualSalary: '1',
      beforeCompensation: compensation,
      isRenewal: '0',
      opinion: turn(['合同期内考核均为合格以上，同意续签。', '业务熟练，所在部门建议续签并上调薪酬。'], i),
      ...only(contractFrom(start), dates),
      ...(i % 4 === 3 && { contractType: '0', termOfContract: '', contractEndDate: '' }),
      compensation: (Number(compensation) + 800).toFixed(2),
    }
  })

  about('HrContractChange', (_, { compensation }) => {
    // One figure feeds both the column and the sentence, so they can't disagree: 7200.00 becomes
    // 7800.00 and 7800 元.
    const raised = Number(compensation) + 600
    return { compensation: raised.toFixed(2), changes: `因岗位职责调整，月薪调整为 ${raised} 元，其余条款不变。` }
  })

  // Probation is worked out anew from the contract's start, because the dossier leaves those dates
  // blank.
  about('HrContractSupplement', (_, { contractStarteDate, contractEndDate }, i) => ({
    trialStarteDate: contractStarteDate,
    trialEndDate: monthsAfter(contractStarteDate, 3),
    supplementValidDate: contractEndDate,
    supplementContent: turn(
      ['派驻外地项目期间，每月发放驻外补贴 1,500 元。', '公司承担执业资格培训费用，取证后服务期不少于两年。'],
      i,
    ),
  }))

  about('HrContractRestart', ({ createTime }, _, i) => {
    const start = daysAfter(createTime, 7)
    // The term of '1' and the twelve months state the same length and must change together.
    return {
      attributeId: '2',
      laborDispatchUnit: '',
      termOfContract: '1',
      contractStarteDate: start,
      contractEndDate: monthsAfter(start, 12),
      restartOpinion: turn(['熟悉在建项目情况，同意返聘一年，协助竣工结算。', '同意返聘一年，负责带教新员工。'], i),
    }
  })

  about('HrContractRelieve', ({ createTime }, _, i) => ({
    relieveDate: daysAfter(createTime, 30),
    leaveProcedureDate: daysAfter(createTime, 28),
    relieveReason: turn(['本人因家庭迁居提出辞职。', '经双方协商一致，解除劳动合同。'], i),
  }))
}
