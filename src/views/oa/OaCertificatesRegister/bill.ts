/*
 * Describes a certificate record whose form does not save. The borrowing section starts at
 * `borrowOrg` and appears once either the borrowing unit or the borrower is filled in, so a
 * certificate that was not lent out shows none of it.
 */
import { defineBill } from '@/bill/define'
import { code, date, hidden, long } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/oa/OaCertificatesRegister',
  processDefKey: false,
  objOpt: {
    code: '证书编号',
    name: '证书名称',
    inStore: code('证书状态', 'hr_certificate_state'),
    kind: '证书类型',
    org: '证书保管部门',
    person: '证书管理员',
    issuingAuthority: '颁布机关',
    issuingDate: date('颁布日期'),
    validUntil: date('有效期至'),
    annualReview: date('下次年审时间'),
    remark: long('备注'),
    borrowOrg: '借用单位',
    borrowPerson: '借用人',
    borrowPersonPhone: '联系电话',
    borrowDate: date('借出日期'),
    returnDate: date('拟归还日期'),
    attachment: hidden,
  },
  list: {
    pageSize: 10,
    smartNames: ['name', 'org', 'remark'],
    filterTypes: filteredBy('inStore'),
    card: ['name', 'org'],
    tags: ['kind', 'inStore'],
    stamp: false,
    // The callback ignores the row, so a row opens for viewing whatever its state, in line with
    // `saveOrUpdate: false` below.
    open: () => ({ operateType: 'view' }),
  },
  form: {
    saveOrUpdate: false,
    sections: {
      借用信息: { from: 'borrowOrg', visible: ({ borrowOrg, borrowPerson }) => Boolean(borrowOrg || borrowPerson) },
    },
  },
})
