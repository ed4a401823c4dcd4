/*
 * Provides the archive records and certificates the office keeps, and the requests to borrow them.
 * An archive request copies its fields from a row of the archive table, whereas a certificate
 * request rebuilds the id from the certificate's name, using the same text as the seed. The
 * inStore state decides which certificates the selection page offers.
 */
import type { Context } from '../../core/context'
import { text } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { day, idOf } from '../../core/store'
import { CLERK, lacking, staffOf, turn } from './staff'

const ARCHIVES = '/oa/OaDataArchiving'
const CERTIFICATES = '/oa/OaCertificatesRegister'
const LENT = '2'

/** Category, name, title, department. */
const archives = [
  ['0', '桩基工程验收资料', '桩基检测报告及分部验收记录', '工程管理部'],
  ['1', '施工总承包合同', '合同正本及补充协议', '合约成本部'],
  ['0', '图纸会审&设计变更', '图纸会审记录与设计变更通知单', '技术中心'],
  ['3', '工程款结算凭证', '进度款审批表及收款凭证', '财务资金部'],
]
/** Name, kind, number, issuer. */
const certificates = [
  ['营业执照（副本）', '经营证照', '91330100MA2H7Q4C8R', '江州市市场监督管理局'],
  ['建筑工程施工总承包一级资质证书', '资质证书', 'D133052816', '住房和城乡建设部'],
  ['市政公用工程施工总承包一级资质证书', '资质证书', 'D133052817', '住房和城乡建设部'],
  ['安全生产许可证', '许可证书', 'JZ安许证字019358', '省住房和城乡建设厅'],
  ['质量管理体系认证证书', '体系认证', '00223Q24518R2M', '江州质量认证中心'],
]

/** What the office keeps and lends: archives and the firm's certificates. */
export function installArchives(context: Context): void {
  const { route, table, seed, refine } = context
  const staff = staffOf(context)

  refine(ARCHIVES, (record, i) => {
    const [archiveType, archiveName, title, archiveDept] = turn(archives, i)
    // Counts down as i grows and pads to four digits: i = 0 ends in 0140, i = 7 in 0133. The year
    // is that of the record's billDate.
    const no = `YY-${text(record.billDate).slice(0, 4)}-${String(140 - i).padStart(4, '0')}`
    return { archiveType, archiveName, title, archiveDept, no }
  })
  refine('/oa/OaArchivingBorrowApply', (record, i) => {
    // Walks back from the end of the table and starts over after four: i = 0 and i = 4 both take
    // the last row. At least four archives must exist.
    const { id, archiveName, archiveType, no, title, project } = table(ARCHIVES).rows.at(-1 - (i % 4))!
    const { dptId, dpt, personId, user } = staff.authorOf(record)
    // What lacking returns is spread after archiving and can override it; the fields below it
    // cannot be overridden that way.
    return {
      applyPersonId: personId,
      applyPerson: user,
      applyOrgId: dptId,
      applyOrg: dpt,
      archivingId: id,
      archiving: archiveName,
      ...lacking(record, i, 'archiving'),
      archiveType,
      no,
      title,
      projectName: project,
      usePurpose: turn(['配合结算审计', '申报优质工程', '编制投标业绩材料'], i),
    }
  })

  seed(CERTIFICATES, () =>
    certificates.map(([name, kind, code, issuingAuthority], i) => {
      const { dpt, user } = staff.named(CLERK)
      // Only the fourth certificate is out on loan, and the choice goes by position, so reordering
      // the list lends a different one.
      const borrower = i === 3 ? staff.named('zhaoyiming') : undefined
      // Each certificate is 70 days older than the one before, yet all are valid for 1825 days:
      // the fourth runs from day -710 to day 1115.
      return {
        id: idOf(`certificate ${name}`),
        name,
        kind,
        code,
        issuingAuthority,
        inStore: borrower ? LENT : '0',
        org: dpt,
        person: user,
        issuingDate: day(-500 - i * 70),
        validUntil: day(1325 - i * 70),
        annualReview: day(230 - i * 40),
        remark: null,
        borrowOrg: borrower?.dpt,
        borrowPerson: borrower?.user,
        borrowPersonPhone: borrower?.phone,
        borrowDate: borrower && day(-3),
        returnDate: borrower && day(4),
        createUser: user,
        createTime: `${day(-480 - i * 70)} 10:00:00`,
      }
    }),
  )
  // Lent certificates are dropped before filtering and paging, so pages are cut from what is in
  // store.
  route(`GET ${CERTIFICATES}/pageSelect`, ({ query }) =>
    page(
      selectRows(
        table(CERTIFICATES).rows.filter(({ inStore }) => inStore !== LENT),
        query,
      ),
      query,
    ),
  )
  refine('/oa/OaCertificatesBorrow', (record, i) => {
    const { dptId, dpt, personId, user, phone } = staff.authorOf(record)
    return {
      personId,
      person: user,
      deptId: dptId,
      dept: dpt,
      contactPersonId: personId,
      contactPerson: user,
      ...lacking(record, i, 'contactPerson'),
      contactPersonPhone: phone,
      certificatesOpinion: '原件及加盖公章的复印件',
      borrowReason: turn(['投标资格审查', '办理施工许可', '建设单位核验资质'], i),
      oaCertificatesBorrowDetailList: [i, i + 1].map((nth) => {
        // Two neighbours are borrowed per request, wrapping at the end: i = 4 takes the fifth and
        // the first.
        const [name] = turn(certificates, nth)
        // Later requests fall due earlier: i = 0 in 7 days, i = 2 already 5 days ago.
        const returnDate = day(7 - i * 6)
        return {
          certificatesId: idOf(`certificate ${name}`),
          certificatesName: name,
          useType: String(nth % 2),
          returnDate,
        }
      }),
    }
  })
}
