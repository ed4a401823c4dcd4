import { defineBill } from '@/bill/define'
import { code, date, lines, long, org, person, record } from '@/bill/kinds'

const certificate = record<{ id: string; name: string; code: string }>('name', {
  api: '/oa/OaCertificatesRegister/pageSelect',
  note: { code: '证书编号' },
})

export default defineBill({
  api: '/oa/OaCertificatesBorrow',
  processDefKey: 'PmStartReport',
  objOpt: {
    billDate: date('单据日期'),
    person: person('申请人', { personId: 'id' }),
    dept: org('申请人部门', { deptId: 'orgId' }),
    contactPerson: person('我方联系人', { contactPersonId: 'id' }),
    contactPersonPhone: '联系电话',
    certificatesOpinion: long('证书描述'),
    borrowReason: long('借用原因'),
    remark: long('备注'),
    oaCertificatesBorrowDetailList: lines('借用证书', {
      certificatesName: certificate('证书名称', { certificatesId: 'id' }),
      useType: code('使用方式', 'certificates_borrow_usage_mode'),
      returnDate: date('拟归还日期'),
    }),
  },
  list: {
    pageSize: 10,
    smartNames: ['person', 'dept', 'createUser', 'createTime'],
    card: [
      ['dept', 'createTime'],
      ['person', 'createUser'],
    ],
  },
  form: {
    returned: true,
    required: ['personId', 'contactPersonId', 'borrowReason', 'oaCertificatesBorrowDetailList'],
    changes: { contactPerson: { clears: ['contactPersonPhone'] } },
    lines: { oaCertificatesBorrowDetailList: { add: true } },
  },
})
