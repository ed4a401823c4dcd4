import { defineBill } from '@/bill/define'
import { amount, code, date, files, fixed, hidden, long, reworked, whether } from '@/bill/kinds'
import { ofCase, recordList } from '../lawsuit/caseRecord'
import { legal } from '../lawsuit/case'

/** So many of the dictionary's states can be chosen. */
const CHOSEN_HERE = 4

const { caseName, caseCode, crimeType, ourPosition } = ofCase

export default defineBill({
  ...legal('LaCaseExecutionRegistration'),
  objOpt: {
    caseName,
    caseCode,
    // Only the rows of the list show these
    caseNo: hidden,
    caseTier: hidden,
    crimeType: hidden,
    ourPosition: hidden,
    subjectLitigationName: hidden,
    executiondate: date('履行/执行日期'),
    executiontype: code('履行/执行类型', 'la_zxlx'),
    executionway: code('履行/执行方式', 'la_zxfs'),
    executionstatus: reworked(code('履行/执行状态', 'la_zxzt'), {
      entries: (states) => states.map((state, place) => ({ ...state, unoffered: place >= CHOSEN_HERE })),
    }),
    servicedate: date('法律文书送达时间'),
    judge: '法官',
    phone: '联系方式',
    executerequest: long('履行/执行请求'),
    limithigh: whether('是否限高'),
    untrustworthy: whether('是否失信'),
    rulingmoney: fixed(amount('裁决金额')),
    implementedmoney: fixed(amount('已履行/执行金额')),
    executionmoney: amount('本次履行/执行金额'),
    executionfee: amount('履行/执行费'),
    cash: amount('现金'),
    penaltyinterest: amount('其中:冲抵利息及违约金等'),
    repaymentofdebt: amount('以物抵债'),
    penaltyinterestywdz: amount('其中:冲抵利息及违约金等'),
    cashBackPrincipal: amount('履行款-冲抵本金'),
    cashBackOther: amount('履行款-冲抵利息及违约金等'),
    attachment: files('附件'),
    attachment1: files('其他附件（一）'),
    attachment2: files('其他附件（二）'),
  },
  list: {
    ...recordList,
    fields: { crimeType, ourPosition },
    smartNames: ['caseName', 'cash', 'createUser', 'createTime', 'subjectLitigationName'],
    filterTypes: { createTime: 20 },
    card: [['caseNo', 'executiondate'], 'caseName', ['executiontype', 'executionmoney']],
  },
  form: {
    returned: true,
    dated: false,
    start(record) {
      record.executionfee = record.cash = record.repaymentofdebt = '0'
      record.penaltyinterest = record.penaltyinterestywdz = '0'
    },
    sections: { '履行/执行信息': 'executiondate', '履行/执行金额': 'rulingmoney' },
    required: [
      'caseName',
      'executiondate',
      'executiontype',
      'executionway',
      'executionstatus',
      'cash',
      'repaymentofdebt',
      'cashBackPrincipal',
      'cashBackOther',
    ],
    rules: { servicedate: { required: ({ executionstatus }) => executionstatus !== '1' } },
  },
})
