import { defineBill } from '@/bill/define'
import { date, lines, long, shown } from '@/bill/kinds'
import { frozenAccount, thawing } from '../lawsuit/frozenAccount'
import { legal } from '../lawsuit/case'
import { caseRef, preservationList } from '../lawsuit/preservation'

export default defineBill({
  ...legal('LaAttachmentUnseal'),
  objOpt: {
    billCode: shown('单据编号'),
    billDate: date('单据日期'),
    remarks: long('备注'),
    details: lines('解封账户', { ...frozenAccount, ...thawing }),
    ...caseRef,
  },
  list: preservationList,
  form: { returned: true, dated: false, sections: { 案件信息: 'caseName' }, required: ['caseName'] },
})
