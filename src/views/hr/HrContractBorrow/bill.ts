import { defineBill } from '@/bill/define'
import { date, lines, long, shown } from '@/bill/kinds'
import { asOfToday, typedWithout } from '@/bill/rules'
import { billDate, contractCode, contractType, person, termOfContract } from '../employment/fields'
import { employmentList } from '../employment/list'

export default defineBill({
  api: '/hr/HrContractBorrow',
  objOpt: {
    billDate,
    applyPerson: shown('申请人'),
    applyDept: shown('申请单位'),
    contact: shown('联系人'),
    contactPhone: '联系人电话',
    returnDate: date('拟归还日期'),
    borrowReason: long('借用原由'),
    hrContractBorrowDetailList: lines('合同信息', { person, contractCode, contractType, termOfContract }),
  },
  list: employmentList({ card: ['applyPerson', 'applyDept'], smartNames: ['applyPerson', 'applyDept'] }),
  form: {
    defaults: asOfToday('billDate'),
    required: ['applyPerson', 'contact', 'returnDate', 'borrowReason', 'hrContractBorrowDetailList'],
    rules: { applyPerson: typedWithout('applyPersonId'), contact: typedWithout('contactId') },
  },
})
