import { defineBill } from '@/bill/define'
import { date, lines, long, nameWithId, shown } from '@/bill/kinds'
import { contractCode, contractType, person, termOfContract } from '../employment/fields'
import { employmentList } from '../employment/list'

export default defineBill({
  api: '/hr/HrContractBorrow',
  objOpt: {
    billDate: date('单据日期'),
    applyPerson: nameWithId('申请人', 'applyPersonId'),
    applyDept: shown('申请单位'),
    contact: nameWithId('联系人', 'contactId'),
    contactPhone: '联系人电话',
    returnDate: date('拟归还日期'),
    borrowReason: long('借用原由'),
    hrContractBorrowDetailList: lines('合同信息', { person, contractCode, contractType, termOfContract }),
  },
  list: employmentList({ card: ['applyPerson', 'applyDept'], smartNames: ['applyPerson', 'applyDept'] }),
  form: {
    returned: true,
    required: ['applyPerson', 'contact', 'returnDate', 'borrowReason', 'hrContractBorrowDetailList'],
  },
})
