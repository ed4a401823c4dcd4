import { defineBill } from '@/bill/define'
import { amount, code, date, fixed, lines, long, several, shown } from '@/bill/kinds'
import { freezing, period } from '../lawsuit/frozenAccount'
import { legal } from '../lawsuit/case'
import { caseRef, preservationList } from '../lawsuit/preservation'

export default defineBill({
  ...legal('LaAttachmentChange'),
  objOpt: {
    billCode: shown('单据编号'),
    billDate: date('申请日期'),
    bechangeAmount: fixed(amount('变更前保全金额', '19-2')),
    afchangeAmount: amount('变更后保全金额', '19-2'),
    assetTypeId: several(code('追加/减少保全资产类型', 'la_bqzclx', 'assetType')),
    specificInformation: long('追加/减少保全资产信息'),
    remarks: long('申请理由'),
    landstartDate: date('不动产裁定书确定保全开始日期'),
    landendDate: date('不动产裁定书确定保全截止日期'),
    depositstartDate: date('银行账户裁定书确定保全开始日期'),
    depositendDate: date('银行账户裁定书确定保全截止日期'),
    details: lines('冻结账户', {
      ...freezing,
      frozenAmount: amount('变更前实冻金额', '19-2'),
      // The amount after the change, whatever its name says
      befrozenAmount: amount('变更后实冻金额', '19-2'),
      ...period,
    }),
    ...caseRef,
  },
  list: preservationList,
  form: { returned: true, sections: { 案件信息: 'caseName' }, required: ['billDate', 'afchangeAmount', 'caseName'] },
})
