import { defineBill } from '@/bill/define'
import { date, lines, long, shown } from '@/bill/kinds'
import { freezing } from '../lawsuit/frozenAccount'
import { legal } from '../lawsuit/case'
import { caseRef, preservationList } from '../lawsuit/preservation'

export default defineBill({
  ...legal('LaAttachmentRenewal'),
  objOpt: {
    billCode: shown('单据编号'),
    billDate: date('申请日期'),
    remarks: long('申请理由'),
    specificInformation: long('保全信息'),
    landstartDate: date('土地、房屋等不动产保全开始日期'),
    landendDate: date('土地、房屋等不动产保全截止日期'),
    depositstartDate: date('银行存款保全开始日期'),
    depositendDate: date('银行存款保全截止日期'),
    details: lines('冻结账户', {
      ...freezing,
      endDate: date('变更前裁定书确定保全截止日期'),
      afendDate: date('变更后裁定书确定保全截止日期'),
    }),
    ...caseRef,
  },
  list: preservationList,
  form: { returned: true, sections: { 案件信息: 'caseName' }, lines: { details: { required: ['afendDate'] } } },
})
