/*
 * Sets up the seal register and the paperwork around it: engraving, requisition, borrowing and
 * use. The register is seeded from the fixed seal list, while the other documents are filled in by
 * refine callbacks that pick a seal or an engraving by row index. Completed engravings feed both
 * the selection route and the requisitions. Register rows and applications meet through idOf
 * applied to the seal's name, so a renamed seal changes its id on both sides.
 */
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { pick, text, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { day, idOf } from '../../core/store'
import { CLERK, FIRM, lacking, staffOf, turn, whenDone } from './staff'

const REGISTER = '/oa/OaSealRegister'
const ENGRAVINGS = '/oa/OaSealEngrave'
const PROJECT_SEAL = '1'

/** Name, kind, who keeps it, what it is put on. */
const seals: [string, string, string, string][] = [
  [`${FIRM}公章`, '0', CLERK, '投标文件及法定代表人授权书'],
  [`${FIRM}合同专用章`, '2', 'wangxuemei', '钢材采购合同，一式四份'],
  [`${FIRM}财务专用章`, '3', 'sunqian', '银行履约保函申请书'],
  ['欧阳思远法人章', '4', CLERK, '施工许可证申请表'],
  ['滨江三院项目部章', PROJECT_SEAL, 'liguodong', '工程联系单及进度款申请'],
]
/**
 * Indexed by seal kind, so the order must follow the kind codes: kind '3' picks 财务专用章.
 */
const sealNames = ['公章', '项目部章', '合同专用章', '财务专用章', '法人章']

/** The register of seals, and the documents that ask for one. */
export function installSeals(context: Context): void {
  const { route, table, seed, refine } = context
  const staff = staffOf(context)

  seed(REGISTER, () =>
    seals.map(([name, kindId, keeper], i) => {
      const { dptId, dpt, dptFullId, user } = staff.named(keeper)
      // The second seal, 合同专用章, is the one out on loan; for the others borrower stays undefined,
      // and so do the borrow fields.
      const borrower = i === 1 ? staff.named('macheng') : undefined
      return {
        id: idOf(`seal ${name}`),
        name,
        kindId,
        orgId: dptId,
        org: dpt,
        fullDeptId: dptFullId,
        projectName: kindId === PROJECT_SEAL ? '滨江三院' : null,
        inStore: borrower ? '1' : '0',
        borrowOrg: borrower?.dpt,
        borrowPerson: borrower?.user,
        borrowPersonPhone: borrower?.phone,
        borrowDate: borrower && day(-1),
        returnDate: borrower && day(2),
        remark: '专柜存放，用印须登记',
        createUser: user,
        createTime: `${day(-400 - i)} 09:00:00`,
      }
    }),
  )
  // A company answers for the seals of its departments
  route(`GET ${REGISTER}/callOaSealType`, ({ query }) => [
    ...new Set(
      selectRows(table(REGISTER).rows, { fullDeptId: query.orgId, filterTypes: '{"fullDeptId":40}' }).map(
        ({ kindId }) => kindId,
      ),
    ),
  ])

  const applicant = (record: Row) => {
    const { ognId, ogn, personId, user } = staff.authorOf(record)
    return { orgId: ognId, org: ogn, personId, person: user }
  }

  refine(ENGRAVINGS, (record, i) => {
    const ofProject = i % 3 !== 2
    // Rows 2, 5, 8 and 11 get the kinds '3', '2', '0' and '4', because i runs through the four
    // kinds in steps of three.
    const kind = ofProject ? PROJECT_SEAL : turn(['0', '2', '3', '4'], i)
    return {
      ...applicant(record),
      kind,
      ...(!ofProject && { project: '', projectId: '' }),
      engraveName: `${ofProject ? text(record.project) : FIRM}${sealNames[Number(kind)]}`,
      engraveReason: ofProject ? '项目部成立，用于工程资料和往来函件' : '原章磨损，印迹不清，申请以旧换新',
      invoiceName: FIRM,
      invoiceShape: kind === '4' ? '方形' : '圆形',
      invoiceSize: kind === '4' ? '20 × 20 毫米' : '直径 40 毫米',
    }
  })
  const engraved = () => table(ENGRAVINGS).rows.filter(isCompleted)
  route(`GET ${ENGRAVINGS}/pageSelect`, ({ query }) => page(selectRows(engraved(), query), query))

  refine('/oa/OaSealRequisition', (record, i) => {
    // At least one completed engraving must exist: turn gives undefined for an empty list, and
    // seal.id could not be read.
    const seal = turn(engraved(), i)
    const { dptId, dpt, psmId, user } = staff.authorOf(record)
    return {
      ...pick(seal, ['orgId', 'org', 'personId', 'person', 'invoiceMaterial', 'invoiceShape', 'invoiceSize']),
      sealEngraveId: seal.id,
      sealEngrave: seal.engraveName,
      sealType: seal.kind,
      manageDeptId: dptId,
      manageDept: dpt,
      ...lacking(record, i, 'manageDept'),
      requisitionPersonId: isCompleted(record) ? psmId : null,
      requisitionPerson: isCompleted(record) ? user : null,
    }
  })

  // lacking comes last so that its nulls replace the org and person that applicant has just filled
  // in; the matching orgId and personId stay.
  const request = (record: Row, i: number) => {
    const [sealRegister, sealType] = turn(seals, i)
    return {
      ...applicant(record),
      sealRegisterId: idOf(`seal ${sealRegister}`),
      sealRegister,
      sealType,
      ...lacking(record, i, 'org', 'person'),
    }
  }
  // Takes the same turn as request, so the admin named is the keeper of the very seal applied for.
  const keeper = (i: number) => staff.named(turn(seals, i)[2]).user
  refine('/oa/OaSealBorrowApply', (record, i) => ({
    ...request(record, i),
    sealPlace: turn(['江州市公共资源交易中心', '江州市政务服务中心', '建设单位办公室'], i),
    sealContent: turn(seals, i)[3],
    ...whenDone(record, { sealLendDate: record.billDate, admin: keeper(i) }),
  }))
  refine('/oa/OaSealUseApply', (record, i) => ({
    ...request(record, i),
    quantity: String(2 + (i % 5)),
    reason: turn(seals, i)[3],
    ...whenDone(record, { useDate: record.billDate, sealExplain: '已核对原件，加盖骑缝章', admin: keeper(i) }),
  }))
}
