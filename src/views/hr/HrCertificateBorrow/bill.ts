import { defineBill } from '@/bill/define'
import { code, date, hidden, lines, long, nameWithId, pmcommon, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/hr/HrCertificateBorrow',
  objOpt: {
    applyPerson: nameWithId('申请人', 'applyPersonId'),
    applyDeptName: shown('申请人部门'),
    applyDeptId: hidden,
    ourContact: nameWithId('我方联系人', 'ourContactId'),
    billDate: date('单据日期'),
    applyDate: date('申请日期'),
    borrowMold: code('个人证照借用目的', 'borrow_mold'),
    contactTel: '联系方式',
    borrowReason: long('借用原由'),
    hrCertificateBorrowDetailList: lines('证书信息', {
      certificatePersonName: '证书所有人',
      certificateType: '证书类型',
      certificateName: '证书名称',
      certificateCode: '证书编号',
      registeredMajor: '注册专业',
      borrowType: pmcommon(code('人员借用类别', 'borrow_type')),
      returnDate: date('拟归还日期'),
    }),
  },
  list: {
    pageSize: 10,
    smartNames: ['applyPerson', 'applyDeptName', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'borrowMold'),
    card: [
      ['applyPerson', 'createTime'],
      ['applyDeptName', 'createUser'],
    ],
    tags: ['borrowMold'],
  },
  form: {
    returned: true,
    dated: ['billDate', 'applyDate'],
    required: ['applyPerson', 'borrowMold', 'ourContact', 'borrowReason', 'hrCertificateBorrowDetailList'],
  },
})
