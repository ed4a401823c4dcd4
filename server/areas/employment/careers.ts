/*
 * Fills the documents that accompany an employee's career: induction, probation, promotion,
 * transfer, part-time posts, acting posts, departure and change of identity. Most go through
 * about(), which supplies the employee's facts, so the callbacks here add what belongs to the
 * event itself. Dates are counted from the sample's createTime, which keeps each event in step
 * with its document. The identity change is the exception: it concerns two people and is refined
 * directly, and its detail list is flattened from those same documents.
 */
import type { Context } from '../../core/context'
import { rowsOf, text } from '../../core/http'
import { daysAfter, idOf } from '../../core/store'
import { turn } from '../office/staff'
import { aboutEmployees, contractFrom, dossier, monthsAfter, only } from './dossier'

const sites = ['科创园一期项目部', '南湖中学项目部', '东环高架维修项目部', '会展中心项目部']
const personColumns = [
  'person',
  'gender',
  'degree',
  'inductionDate',
  'deptName',
  'posFullName',
  'contractType',
  'termOfContract',
  'contractStarteDate',
  'contractEndDate',
  'isAnnualSalary',
  'compensation',
]

/** From induction to departure. */
export function installCareers(context: Context): void {
  const { refine, seed, table } = context
  const about = aboutEmployees(context)

  // The emergency contact shares the first character of the employee's name, and his number is 137
  // plus the last eight characters of an id made from that name, so it depends on nothing but the
  // name. A party date is given for partyStatus '2' alone.
  about('HrPersonInduction', ({ createTime }, employee) => {
    const inductionDate = daysAfter(createTime, 7)
    return {
      inductionDate,
      phoneFamily: '',
      icePerson: `${text(employee.name)[0]}建民`,
      icePhone: `137${idOf(`kin ${text(employee.name)}`).slice(-8)}`,
      partyDate: employee.partyStatus === '2' ? employee.highestGraduationDate : '',
      isTrial: '0',
      trialEndDate: monthsAfter(inductionDate, 3),
      isPositive: '1',
      positiveDate: '',
      restartDate: '',
      retiredDate: '',
    }
  })

  // Starting the contract 80 days back lets its three months of probation run out soon after the
  // form is written: a form of 20 March 2025 gives a start on 30 December 2024 and an end on 30
  // March 2025. These dates replace the blank ones in the dossier.
  about('HrProbationAssessment', ({ createTime }, { deptName }, i) => ({
    ...only(contractFrom(daysAfter(createTime, -80)), [
      'contractStarteDate',
      'contractEndDate',
      'trialStarteDate',
      'trialEndDate',
    ]),
    trialOrgName: deptName,
    regularOpinion: turn(['试用期内能独立完成本职工作，同意按期转正。', '熟悉现场较快，与班组配合良好，建议转正。'], i),
  }))

  // The pattern drops 员 or 专员 from the end before 主管 is added, so 预算员 becomes 预算主管. A post without
  // that ending, such as 会计, just gains the word.
  about('HrPersonPromotion', ({ createTime }, { deptName, posName }, i) => ({
    proDate: daysAfter(createTime, 15),
    afterDept: deptName,
    afterPos: `${text(posName).replace(/专?员$/, '')}主管`,
    isPosPartime: i % 4 ? '1' : '0',
    reason: turn(['连续两年考核优秀，已能带领小组独立开展工作。', '在内部竞聘中综合成绩第一，公示期内无异议。'], i),
  }))

  // The present department is filtered out first, so nobody is transferred to where he already
  // works.
  about('HrPersonRedeploy', ({ createTime }, { deptName, posName }, i) => ({
    outDate: daysAfter(createTime, 10),
    outTypeId: '内部调动',
    afterDept: turn(
      sites.filter((site) => site !== deptName),
      i,
    ),
    afterPos: posName,
    isPosPartime: '1',
    reason: turn(['新项目进入主体施工阶段，需要补充有经验的人员。', '原岗位工作已移交完毕，按年度轮岗计划调动。'], i),
  }))

  about('HrPersonPartime', ({ createTime }, _, i) => ({
    partimePosName: `${turn(sites, i)}/资料员`,
    partimeStarteDate: daysAfter(createTime, 5),
    partimeEndDate: daysAfter(createTime, 185),
  }))

  about('HrBusinessAgent', ({ createTime }, { attributeId }, i) => ({
    personAttributeId: attributeId,
    partPosFullName: `${turn(sites, i)}/${turn(['资料员', '预算员', '材料员'], i)}`,
    startDate: daysAfter(createTime, 3),
    endDate: daysAfter(createTime, 63),
    remark: turn(['原任人员休产假期间代理', '新人到岗前临时代理'], i),
  }))

  // A completed departure, state '4', also switches the contract state and the formalities; both
  // must follow the same test.
  about('HrPersonDeparture', ({ createTime, billStateId }) => ({
    contractStateId: billStateId === '4' ? '3' : '0',
    departureTypeId: '2',
    departureDate: daysAfter(createTime, 30),
    realDepartureDate: daysAfter(createTime, 30),
    departureFormalit: billStateId === '4' ? '0' : '1',
  }))

  // Document i takes employees 2i and 2i + 1, so neighbours don't share people. The new contract
  // is spread after the dossier to replace the old dates. changeType and changeThat test the same
  // remainder, which keeps the wording true to the type.
  refine('/hr/HrIdentityChange', ({ createTime, billStateId }, i) => ({
    changeType: i % 3 === 2 ? '1' : '0',
    laborDispatchUnit: String(i % 2),
    changeThat: i % 3 === 2 ? '项目辅助岗位统一改为劳务派遣，已征得本人同意。' : '派遣满两年且考核合格，转为正式员工。',
    finishedTime: billStateId === '4' ? `${daysAfter(createTime, 1)} 16:30:00` : '',
    hrIdentityChangeDetailList: [0, 1].map((n) =>
      only({ ...dossier(context, 2 * i + n), ...contractFrom(daysAfter(createTime, 10)) }, personColumns),
    ),
  }))
  // Each person becomes a row of his own, with the fields of the change laid over his.
  seed('/hr/HrIdentityChangeDetail', () =>
    table('/hr/HrIdentityChange').rows.flatMap((change) =>
      rowsOf(change.hrIdentityChangeDetailList).map((row) => ({
        ...row,
        ...only(change, ['changeType', 'laborDispatchUnit', 'createUser', 'createTime', 'billStateId']),
      })),
    ),
  )
}
