import { defineBill } from '@/bill/define'
import { amount, code, date, files, long, whether, YES } from '@/bill/kinds'
import { emptiedByNo, filteredBy, unlessNo } from '@/bill/rules'
import { caseNames, claimed, concerned, ofCase, recordList } from '../lawsuit/caseRecord'
import { legal } from '../lawsuit/case'

const ruled = [
  'rulingprincipal',
  'rulinginterest',
  'rulingloss',
  'rulinglawyerfee',
  'litigationandpreservation',
  'rulingother',
] as const

export default defineBill({
  ...legal('LaCaseClosingRegistration'),
  objOpt: {
    ...ofCase,
    ...claimed,
    date: date('审结日期'),
    type: code('结案方式', 'la_jafs'),
    isimplement: whether('是否需要履行'),
    expiryDate: date('期限截止日期'),
    servicedate: date('法律文书送达时间'),
    deadline: date('上诉期截止日期'),
    result: long('裁决结果'),
    rulingmoney: amount('裁决金额'),
    rulingprincipal: amount('本金'),
    rulinginterest: amount('利息'),
    rulingloss: amount('违约金'),
    rulinglawyerfee: amount('诉请律师费'),
    litigationandpreservation: amount('诉讼费和保全费'),
    rulingother: amount('其他'),
    attachment: files('附件'),
    attachment1: files('其他附件'),
  },
  list: {
    ...recordList,
    smartNames: [...caseNames, 'crimeDate', ...concerned, 'caseOfficerName', 'createUser', 'createTime'],
    filterTypes: filteredBy('type', 'isimplement', 'billStateId'),
    card: [['caseNo', 'date'], 'caseName', ['type', 'rulingmoney']],
  },
  form: {
    returned: true,
    dated: false,
    start(record) {
      for (const key of ['rulingmoney', ...ruled] as const) record[key] = '0'
    },
    sections: { 诉讼请求: 'amount', 结案信息: 'date', 裁决金额: 'rulingmoney' },
    required: ['caseName', 'date', 'type', 'isimplement', ...ruled],
    rules: { expiryDate: { ...unlessNo('isimplement'), required: ({ isimplement }) => isimplement === YES } },
    prepare: emptiedByNo({ isimplement: ['expiryDate'] }),
  },
})
