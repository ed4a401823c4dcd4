import { defineBill } from '@/bill/define'
import { date, lines, long } from '@/bill/kinds'
import { asOfToday } from '@/bill/rules'
import { billDate, contractCode, contractType, person, termOfContract } from '../employment/fields'
import { employmentList } from '../employment/list'
import { onlyGaps } from '../employment/onlyGaps'

export default onlyGaps(
  defineBill({
    api: '/hr/HrContractBorrow',
    objOpt: {
      billDate,
      applyPerson: '申请人',
      applyDept: '申请单位',
      contact: '联系人',
      contactPhone: '联系人电话',
      returnDate: date('拟归还日期'),
      borrowReason: long('借用原由'),
      hrContractBorrowDetailList: lines('合同信息', { person, contractCode, contractType, termOfContract }),
    },
    list: employmentList({ card: ['applyPerson', 'applyDept'], smartNames: ['applyPerson', 'applyDept'] }),
    form: {
      defaults: asOfToday('billDate'),
      required: ['applyPerson', 'contact', 'returnDate', 'borrowReason', 'hrContractBorrowDetailList'],
    },
  }),
)
