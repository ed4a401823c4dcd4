import { defineBill } from '@/bill/define'
import { amount, code, date, files, fixed, long, reworked } from '@/bill/kinds'
import { ofCase, recordList } from '../caseRecord'
import { legal } from '../lawsuit'

const { caseName, caseCode, caseNo, caseTier, crimeType, ourPosition, subjectLitigationName } = ofCase
/** Rows of the list have these; the record itself does not. */
const listed = { caseNo, caseTier, crimeType, ourPosition, subjectLitigationName }

export default defineBill({
  ...legal('LaCaseExecutionRegistration'),
  objOpt: {
    caseName,
    caseCode,
    ...listed,
    executiondate: date('履行/执行日期'),
    executiontype: code('履行/执行类型', 'la_zxlx'),
    executionway: code('履行/执行方式', 'la_zxfs'),
    executionstatus: reworked(code('履行/执行状态', 'la_zxzt'), { entries: (states) => states.slice(0, 4) }),
    servicedate: date('法律文书送达时间'),
    judge: '法官',
    phone: '联系方式',
    executerequest: long('履行/执行请求'),
    limithigh: code('是否限高', 't_or_f'),
    untrustworthy: code('是否失信', 't_or_f'),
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
    attachment: fixed(files('附件')),
    attachment1: fixed(files('其他附件（一）')),
    attachment2: fixed(files('其他附件（二）')),
  },
  list: {
    ...recordList,
    smartNames: ['caseName', 'cash', 'createUser', 'createTime', 'subjectLitigationName'],
    filterTypes: { createTime: 20 },
    card: [['caseNo', 'executiondate'], 'caseName', ['executiontype', 'executionmoney']],
  },
  form: {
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
    rules: {
      ...Object.fromEntries(Object.keys(listed).map((key) => [key, { visible: false }])),
      servicedate: { required: ({ executionstatus }) => executionstatus !== '1' },
    },
  },
})
