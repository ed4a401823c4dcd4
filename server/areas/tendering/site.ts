/*
 * Completes the records of subcontractors on site: entries, exits, letters and authorisations.
 * Entries are the source for the rest: exits and letters take their firm from an admitted entry of
 * the same project, and authorisations do so where no contract of the demo account is set.
 * `supplierOf` then leads from the entry to the register for names and credit codes. Draft entries
 * are added through `afterwards` and carry a state that keeps them out of this choice.
 */
import type { Context } from '../../core/context'
import { pick, text, type Row } from '../../core/http'
import { day, daysAfter, idOf, now } from '../../core/store'
import { authorOf } from '../../services/masterData/completed'
import { entryBase, projectOf, supplierBase } from '../../services/masterData/index'
import { portalOf } from '../supplierPortal/supplier'

const prepared = {
  sigingOfSubcontract: '分包合同及安全协议已签订',
  laborContactSubcontract: '花名册已报备，劳动合同全部签订',
  famousPeasantWorkers: '已缴存，凭证已交财务',
  subontractorUserShchedule: '施工方案及进度计划已审批',
  demandFacilties: '宿舍 6 间，库房 1 间',
  certificatePersonnel: '电工 2 人、焊工 3 人，证书均在有效期内',
  materials: '小型机具自带，清单已报物资部门',
}

/**
 * The first item names the field of the project that holds the receiver, the second is the code
 * for the kind of receiver.
 */
const letters = [
  ['owner', '0', '关于确认外墙材料样板的函', '外墙材料样板已送样两周，请于本周内确认，以免影响排产。'],
  ['supplier', '1', '关于增加作业人员的函', '现场作业人员少于合同约定，进度滞后五天，请三日内补足。'],
  ['supervise', '2', '关于组织分部工程验收的函', '地基与基础分部已自检合格，请安排验收。'],
  ['design', '3', '关于管线标高冲突的函', '地下室风管与消防主管标高冲突，请复核并出具处理意见。'],
]

/** Subcontractors on building sites, and the letters that go to them and to the project's other parties. */
export function installSite(context: Context): void {
  const { route, table, refine, sample, afterwards } = context
  const { hisContracts, writtenByHim } = portalOf(context)
  // Only entries in state 1 on the row's project count, and `i` wraps round among them. With three
  // entries, row 4 takes the second. A project without any gives an empty row, so callers read
  // undefined fields instead of failing.
  const entryAt = ({ projectId }: Row, i: number): Row => {
    const there = table(entryBase).rows.filter((entry) => entry.projectId === projectId && entry.state === '1')
    return there[i % there.length] ?? {}
  }
  // Also gives an empty row when the supplier is not in the register.
  const supplierOf = ({ supplierId }: Row): Row => table(supplierBase).get(text(supplierId)) ?? {}

  refine(entryBase, () => prepared)
  /** Two firms wait for their admission. */
  afterwards(entryBase, (entries) => {
    const author = authorOf(context, 'admin')
    // The first existing entry serves as a pattern. Whatever is not replaced below, such as its
    // project, is carried over.
    const [model] = entries.rows
    // Takes the eighth and ninth suppliers of the register. `i` starts at 0, so the bills are
    // FBJC901 and FBJC902, with entry planned in 5 and 6 days.
    for (const [i, supplier] of table(supplierBase).rows.slice(7, 9).entries())
      entries.add({
        ...model,
        ...author,
        id: idOf(`entry draft ${i}`),
        billCode: `FBJC90${i + 1}`,
        billStateId: '0',
        billState: '编辑中',
        billDate: day(),
        createTime: now(),
        supplierId: supplier.id,
        supplier: supplier.name,
        supplierManager: supplier.supplierManager,
        contact: supplier.supplierManagerPhone,
        endIntoDate: day(5 + i),
        state: '0',
      })
  })

  const exits = '/pmba/pmbasubcontractorexit'
  sample(exits, {
    values: {
      projectComplection: ['合同范围内的工作已全部完成'],
      qualityComplection: ['验收合格，遗留问题已整改'],
      salaryComplection: ['退场 28 人，工资已足额发放', '退场 46 人，工资已由专户代发'],
      planExitMaterial: ['配电箱 4 只、安全帽 30 顶，已退库'],
      argeementComplection: ['已完成，结算资料已提交'],
    },
  })
  // The leaving firm is one that was admitted to the same project, and it leaves five days after
  // the bill's date.
  refine(exits, (row, i) => ({
    ...pick(entryAt(row, i), ['supplierId', 'supplier', 'supplierManager', 'post', 'contact']),
    endDate: daysAfter(row.billDate, 5),
  }))

  refine('/pmba/PmBaLiaison', (row, i) => {
    const [party, acceptOgnType, matter, overview] = letters[i % letters.length]
    const { name, creditCode } = supplierOf(entryAt(row, i))
    // The supplier's name and credit code are laid over the project's fields, so that
    // `units[party]` works for all four receivers. `supplierId` holds the credit code here,
    // because it is read below as the receiver's code.
    const units: Row = { ...projectOf(table, row), supplier: name, supplierId: creditCode }
    return {
      sendOgn: units.projectDepartment,
      acceptOgnType,
      acceptOgn: units[party],
      acceptOgnCreditCode: units[`${party}Id`],
      matter,
      overview,
    }
  })

  refine('/pmba/PmBaSubcontractorAuth', (row, i) => {
    // The latest and the oldest are those of the portal's demo account
    const contract = { 0: hisContracts()[0], 13: hisContracts().find(({ contractTypeId }) => contractTypeId === '5') }[
      i
    ]
    // The signing firm comes from the contract if there is one, otherwise from the row's entry.
    // The authorised firm is taken from the next entry.
    const [signing, authorised] = [contract ?? entryAt(row, i), entryAt(row, i + 1)].map(supplierOf)
    // The order counts: with a contract, the row moves to that contract's project, and the demo
    // account replaces the signing firm's manager as author. Its credit code then lets the portal
    // recognise the row as his.
    return {
      ...pick(contract ?? {}, ['projectId', 'projectName']),
      ...pick(projectOf(table, contract ?? row), ['projectCode', 'province', 'manage', 'projectType', 'projectTypeId']),
      creditCode: signing.creditCode,
      createUser: signing.operName,
      createUserId: idOf(`user ${text(signing.operName)}`),
      ...(contract && writtenByHim()),
      signOgn: signing.name,
      signManager: signing.operName,
      signManagerPost: '法定代表人',
      signManagerPhone: signing.supplierManagerPhone,
      authOgn: authorised.name,
      authOgnCreditCode: authorised.creditCode,
      authManager: authorised.supplierManager,
      authManagerPhone: authorised.supplierManagerPhone,
      authMatter: '代为办理本项目的现场管理、工程量确认及结算资料签收。',
    }
  })
  route('GET /admin/SysEnterprise/getEnterpriseList', () =>
    table(supplierBase).rows.map((supplier) => pick(supplier, ['id', 'name', 'creditCode'])),
  )
}
