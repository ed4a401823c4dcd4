import { defineBill } from '@/bill/define'
import { allFixed, amount, code, date, lines, long, several, shown } from '@/bill/kinds'
import { freezing, holder, period } from '../lawsuit/frozenAccount'
import { legal } from '../lawsuit/case'
import { caseRefWithoutAmount, preservationList } from '../lawsuit/preservation'

const { bankAccount, frozenAmount, freezeDate } = freezing

export default defineBill({
  ...legal('LaAttachmentSubstitution'),
  objOpt: {
    billCode: shown('单据编号'),
    billDate: date('置换日期'),
    replacementTypeId: several(code('冻结资产置换类型', 'la_bqzclx', 'replacementType')),
    replacementDescription: long('置换说明'),
    ...allFixed({
      frozenAccount: bankAccount,
      ...holder,
      freezeDate,
      replacementBalance: amount('实冻金额', '19-2'),
      replacementAmount: amount('账户实冻金额', '19-2'),
      amount: amount('置换冻结金额', '19-2'),
    }),
    depositstartDate: period.startDate,
    depositendDate: period.endDate,
    details: lines('冻结账户', { bankAccount, ...holder, frozenAmount, freezeDate, ...period }),
    detailsBank: lines('置换银行账户', {
      bankAccount: '置换银行账号',
      ...holder,
      replacementAmount: amount('置换金额', '19-2'),
    }),
    detailsReal: lines('置换不动产', {
      name: '资产名称',
      ownershipUnit: '权属单位',
      estateCertificate: '不动产权证号',
      assetValue: amount('资产价值', '19-2'),
      replacementAmount: amount('冻结价值', '19-2'),
    }),
    ...caseRefWithoutAmount,
  },
  list: preservationList,
  form: {
    returned: true,
    datedLate: true,
    sections: { 被置换账户: 'frozenAccount', 案件信息: 'caseName' },
    required: ['caseName', 'frozenAccount', 'replacementType'],
    rules: { details: { visible: ({ details }) => details.length > 0 } },
  },
})
