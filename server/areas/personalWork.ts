/*
 * Completes generated personnel documents from fixed lists, mostly chosen by the row's index
 * modulo the list's length, so that neighbouring rows differ. The certificate list ties several
 * tables together: the state seed adds a certificate record and reuses its id, the register route
 * joins both by that id, and filings and loans quote the same codes. Work reports draw on the task
 * table instead.
 */
import type { Context } from '../core/context'
import { record, text } from '../core/http'
import { page, selectRows } from '../core/query'
import { day, daysAfter, idOf } from '../core/store'
import { taskBase } from '../services/approval/tasks'
import { projectBase } from '../services/masterData/index'

/** Holder, kind, subject, and the post for which it is filed. */
const certificates = [
  ['李国栋', '一级建造师', '建筑工程', '0'],
  ['曹文博', '一级建造师', '市政公用工程', '1'],
  ['赵一鸣', '注册安全工程师', '建筑施工安全', '2'],
  ['夏雨晴', '质量员', '土建', '3'],
  ['邓凯', '二级建造师', '建筑工程', '4'],
  ['周敏', '材料员', '土建', '5'],
].map(([holder, kind, major, post], i) => ({ holder, kind, major, post, code: `JZ${idOf(holder).slice(-8)}`, i }))

/** Name, level, and who gives it. */
const awards = [
  ['年度先进工作者', '0', '江州云岳建设集团有限公司'],
  ['市优秀项目经理', '1', '江州市建筑业协会'],
  ['省建设工程技术能手', '2', '省住房和城乡建设厅'],
  ['全国优秀质量管理小组成员', '3', '全国建筑业质量评审委员会'],
]

/**
 * Title and text. The order matters, because the refiner of requests picks by position: 0 to 2 for
 * project departments, 1 or 3 for other departments.
 */
const requests = [
  [
    '关于增配一台施工升降机的请示',
    '二次结构即将开始，现有一台升降机不能满足垂直运输需要，拟增配一台，租期六个月。妥否，请批示。',
  ],
  [
    '关于组织特种作业人员复审培训的请示',
    '十二名特种作业人员的证书将于下季度到期，拟统一组织复审培训，预计费用一万八千元。妥否，请批示。',
  ],
  ['关于调整冬期作业时间的请示', '为保证混凝土施工质量，拟自下月起将浇筑作业调整至上午十时至下午四时。妥否，请批示。'],
  ['关于更新办公电脑的请示', '本部门五台电脑使用已满六年，故障频繁，拟予更新。妥否，请批示。'],
]

/** Kind, days, reason, and who is visited. */
const leaves = [
  ['1', 3, '家中老人住院，需陪护三天', ''],
  ['0', 5, '休本年度年假，工作已交接', ''],
  ['2', 2, '感冒发烧，遵医嘱休息两天', ''],
  ['6', 7, '回老家探望父母', '0'],
  ['7', 1, '上周末加班配合浇筑，调休一天', ''],
] as const

/**
 * Two different certificates for row i, wrapping at the end of the list: with six entries, i = 5
 * gives entries 5 and 1.
 */
const some = (i: number) => [i, i + 2].map((n) => certificates[n % certificates.length])

/** The staff's own certificates, awards, requests and work reports. */
export default function installPersonalWork({ refine, route, seed, table }: Context): void {
  refine('/hr/HrRequestReport', (request, i) => {
    const onSite = text(request.createDpt).endsWith('项目部')
    // Entry 0, about a site hoist, can reach only departments whose name ends in 项目部; the office
    // computers of entry 3 go only to the others.
    const [name, content] = requests[onSite ? i % 3 : 1 + 2 * (i % 2)]
    const { createDpt: org, createDptId: orgId, createUser: userName, createUserId: userId } = request
    return { name, content, org, orgId, userName, userId }
  })

  refine('/hr/hrleaveapplication', ({ createTime, billStateId }, i) => {
    const [leaveType, days, leaveCause, visitFamily] = leaves[i % leaves.length]
    // Leave starts the day after filing and both ends count: three days filed on the 10th run from
    // the 11th to the 13th, with the return on the 14th.
    const leaveEndTime = `${daysAfter(createTime, days)} 18:00:00`
    // A return time needs state '4' and an end before today. Comparing strings works because dates
    // are written year first; leave that ends today still sorts after the bare date and stays
    // open.
    return {
      leaveType,
      leaveCause,
      visitFamily,
      leaveStartTime: `${daysAfter(createTime, 1)} 08:00:00`,
      leaveEndTime,
      leaveBackTime: billStateId === '4' && leaveEndTime < day(0) ? `${daysAfter(createTime, days + 1)} 08:00:00` : '',
    }
  })

  refine('/hr/HrReportDaily', (report) => {
    const tasks = table(taskBase).rows.filter(({ executeUserId }) =>
      text(executeUserId).includes(text(report.createUserId)),
    )
    // Tasks that overlap the period: begun by its end and not finished before its start. Cutting
    // pbDate to its date keeps a task begun on the last day, whose time would otherwise sort it
    // after a bare end date.
    const present = tasks.filter(
      ({ pbDate, pfDate }) =>
        text(pbDate).slice(0, 10) <= text(report.endTime) && text(pfDate) >= text(report.startTime),
    )
    // A task that runs beyond the period appears here as well as among the present ones.
    const next = tasks.filter(({ pfDate }) => text(pfDate).slice(0, 10) > text(report.endTime))
    return {
      sysBaseTaskinfoListPresent: present,
      currentTaskId: present.map(({ id }) => id).join(','),
      sysBaseTaskinfoListNextTime: next,
      nextTimeTaskId: next.map(({ id }) => id).join(','),
    }
  })

  // The id comes from the name by the same expression that the registrations use for dictAwardsId,
  // so the link holds without a lookup. Change both together.
  seed('/hr/hrdictawards', () => awards.map(([name, level]) => ({ id: idOf(`award ${name}`), name, level, state: 1 })))
  refine('/hr/HrIndividualAwardRegistration', (award, i) => {
    const [dictAwardsName, dictAwardsLevel, awardDept] = awards[i % awards.length]
    const person = table('/hr/person').find(({ userId }) => userId === award.createUserId)
    const awardState = ['0', '2', '1'][i % 3]
    // Blank loan fields for awards that are not lent. In state '2' the spread adds nothing, so the
    // row's own loan data stays.
    const lent = { borrowOrg: '', borrowOrgId: '', borrowPerson: '', borrowPersonId: '', lendDate: '', returnDate: '' }
    return {
      personId: person?.id,
      personName: award.createUser,
      posName: person?.posName,
      deptName: person?.deptName,
      dictAwardsId: idOf(`award ${dictAwardsName}`),
      dictAwardsName,
      dictAwardsLevel,
      awardDept,
      awardCode: `${text(award.awardDate).slice(0, 4)}-${award.id.slice(-4)}`,
      originalLocation: '集团档案室',
      remark: '',
      awardState,
      ...(awardState !== '2' && lent),
    }
  })

  refine('/hr/HrCertificateFiling', (filing, i) => {
    // The fixed 4 requires at least four project rows; with fewer, destructuring a missing row
    // would throw.
    const { id, projectAbbreviation, area } = table(projectBase).rows[i % 4]
    // Of the two certificates in a filing, the first gets isLock '0' and an unlock date 365 days
    // after filing, the second '1' and null.
    return {
      filingDept: filing.createDpt,
      filingDeptId: filing.createDptId,
      filingProject: projectAbbreviation,
      filingProjectId: id,
      filingAreaName: area,
      filingTermOfValidity: ['一年', '两年', '至工程竣工'][i % 3],
      remarks: '',
      hrCertificateFilingDetailList: some(i).map(({ holder, kind, code, post }, n) => ({
        certificatePerson: holder,
        certificateType: kind,
        certificateCode: code,
        filingMode: String(i % 2),
        filingDept: post,
        isLock: String(n),
        unlockDate: n ? null : daysAfter(filing.createTime, 365),
        remarks: null,
      })),
    }
  })

  // The last character of the kind decides its class: 质量员 counts as a post certificate with
  // borrowType '3', 一级建造师 as a professional qualification with '2'.
  refine('/hr/HrCertificateBorrow', (loan, i) => ({
    applyPerson: loan.createUser,
    applyDeptName: loan.createDpt,
    applyDeptId: loan.createDptId,
    ourContact: '冯雅琴',
    borrowReason: '主管部门要求核验证书原件，用毕即还。',
    hrCertificateBorrowDetailList: some(i).map(({ holder, kind, major, code }) => ({
      certificatePersonName: holder,
      certificateType: kind.endsWith('员') ? '岗位证书' : '执业资格',
      certificateName: kind,
      certificateCode: code,
      registeredMajor: major,
      borrowType: kind.endsWith('员') ? '3' : '2',
      returnDate: daysAfter(loan.createTime, 10),
    })),
  }))

  seed('/hr/HrCerinfoState', () =>
    certificates.map(({ holder, kind, major, code, i }) => {
      // This seed also fills a second table. The grade is read from the start of the kind, so
      // 一级建造师 gives 一级 and 材料员 gives undefined.
      const { id } = table('/admin/SysMyCerinfo').add({
        myInformName: holder,
        cerinfoClassificationName: kind,
        code,
        fileCode: `ZS-${101 + i}`,
        cerinfoMajor: major,
        cerinfoRegisterOrg: '江州云岳建设集团有限公司',
        issueCerinfoDate: day(-900 - 130 * i),
        issueCerinfoOffice: '省住房和城乡建设厅',
        cerinfoGrade: /^[一二]级/.exec(kind)?.[0],
        access: '考试',
        employingUnit: '江州云岳建设集团有限公司',
        certificateKeepingUnit: '人力资源部',
        annualReviewDate: day(120 + 40 * i),
        createUser: '冯雅琴',
        createTime: `${day(-20 - 9 * i)} 09:30:00`,
      })
      const lent = { borrowPerson: '王雪梅', borrowOrg: '合约成本部', borrowDate: day(-3), returnDate: day(7) }
      // Entries 1 and 4 of the six are out on loan. Only the first has isLock '0' and an unlock
      // date.
      return {
        id,
        isLock: i ? '1' : '0',
        unlockDate: i ? null : day(300),
        ...(i % 3 === 1 ? { scriptState: '2', isScriptOrg: '1', ...lent } : { scriptState: '1', isScriptOrg: '0' }),
      }
    }),
  )
  route('GET /hr/HrCerinfoState/registerPage', ({ query }) => {
    // Both records are flattened into one row so that a query can match fields of either; where
    // names coincide, the certificate's value wins. The untouched records travel along as `pair`,
    // which is unwrapped after filtering and before paging.
    const rows = table('/hr/HrCerinfoState').rows.map((hrCerinfoState) => {
      const sysMyCerinfo = record(table('/admin/SysMyCerinfo').get(hrCerinfoState.id))
      return { ...hrCerinfoState, ...sysMyCerinfo, pair: { sysMyCerinfo, hrCerinfoState } }
    })
    return page(
      selectRows(rows, query).map(({ pair }) => pair),
      query,
    )
  })
}
