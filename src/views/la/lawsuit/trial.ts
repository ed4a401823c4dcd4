/** What the five trials of a case share. */
import { defineBill, type Amount, type List, type RecordOf, type Tabs } from '@/bill/define'
import { allFixed, amount, code, date, hidden, long, nameWithId, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { caseFacts, claim, legal } from './case'
import { agents, side, thirdParties } from './parties'

export const caseBlock = { ...caseFacts, caseTierName: shown('案件层级'), tableType: hidden }

export const hearing = (request: string) => ({
  courtName: nameWithId('管辖法院/仲裁委', 'court'),
  caseNo: '案件号',
  holdDate: date('开庭时间'),
  judge: '法官',
  judgePhone: '联系方式',
  remark: long('备注'),
  ...claim,
  rawReport: long(request),
})

export const forensics = {
  identificationOrgName: '鉴定单位',
  issueDate: date('鉴定报告出具日期'),
  conclusion: long('鉴定结论'),
}

/** A later trial repeats the case, and how the instance before it ended. */
export const earlier = allFixed({
  ...caseBlock,
  courtOne: '管辖法院/仲裁委',
  caseNoOne: '案件号',
  judgeOne: '法官',
  judgePhoneOne: '联系方式',
  concludeDate: date('审结日期'),
  appealAbortDate: date('上诉截止日期'),
  caseState: '案件状态',
  wrongful: amount('裁决金额'),
  capitalOne: amount('本金'),
  interestOne: amount('利息'),
  damagesOne: amount('违约金/损失'),
  counselFeeOne: amount('诉请律师费'),
  saveCostOne: amount('诉讼费和保全费'),
  otherChargesOne: amount('其他'),
})

type Trial = RecordOf<typeof caseBlock & ReturnType<typeof hearing>>

/** The searched columns; a trial may search some more after those of its case or of its hearing. */
export const searchedOfCase = [
  'caseName',
  'caseCode',
  'crimeDate',
  'caseTierName',
  'subjectLitigationName',
  'dutyMainName',
  'projectName',
  'caseOfficerName',
] as const
export const searchedOfHearing = ['courtName', 'caseNo', 'holdDate', 'judge', 'judgePhone', 'remark'] as const

export const trialList = {
  pageSize: 10,
  filterTypes: filteredBy('billStateId', 'crimeType', 'caseAgainst', 'ourPosition', 'joinder', 'ifProjectSuit'),
  card: [['caseNo', 'crimeDate'], 'caseName', ['subjectLitigationName', 'amount']],
  tags: ['ourPosition', 'caseTierName', 'crimeType'],
} satisfies Partial<List<Trial>>

/** The list of a trial for which one side has applied. */
export const appliedList = { ...trialList, filterTypes: { ...trialList.filterTypes, thisApplicationParty: 30 } }

/** Begins a new trial of this kind, whose claim starts at `sum`. */
export const begins =
  (tableType: string, sum: Amount) =>
  (record: Trial): void => {
    record.tableType = tableType
    Object.assign(record, Object.fromEntries(Object.keys(claim).map((key) => [key, sum])))
  }

/** The sections of a trial after the first; `from` is the first field of its own hearing. */
export const laterSections = <K extends string>(from: K) =>
  ({ 原审情况: 'courtOne', 本次审理: from, 诉讼请求: 'amount', 鉴定信息: 'identificationOrgName' }) as const

/** Its files are called the case's materials. */
export const laterTabs = <R>(usual: Tabs<R>): Tabs<R> =>
  Object.fromEntries(Object.entries(usual).map(([title, pane]) => [pane === 'files' ? '案件资料' : title, pane]))

interface SecondInstance {
  tableType: string
  /** "上诉" or "再审" */
  called: string
  /** the dictionaries of who has applied, and of what the parties were before */
  applicants: string
  roles: string
  sides: [applying: string, answering: string]
  /** what the amounts of a new claim start at */
  sum: Amount
}

/** An appeal, or the retrial of one. */
export const secondInstance = (entity: string, { tableType, called, applicants, roles, sides, sum }: SecondInstance) =>
  defineBill({
    ...legal(entity),
    objOpt: {
      ...earlier,
      thisApplicationParty: code(`本次${called}申请方`, applicants, 'thisApplicationPartyName'),
      ...hearing(`${called}请求`),
      ...forensics,
      laTwoAppealList: side(sides[0], roles),
      laTwoAppelleeList: side(sides[1], roles),
      laTwoThirdList: thirdParties,
      laAuthorizedManagementList: agents(),
    },
    list: { ...appliedList, smartNames: [...searchedOfCase, ...searchedOfHearing, 'createUser', 'createTime'] },
    form: {
      returned: true,
      dated: false,
      start: begins(tableType, sum),
      sections: laterSections('thisApplicationParty'),
      tabs: laterTabs,
      // No appeal lies against a judgement of the second instance
      rules: { appealAbortDate: { visible: tableType === 'appeal' } },
    },
  })
