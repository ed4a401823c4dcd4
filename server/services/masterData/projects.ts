/*
 * Turns short project seeds into complete project rows, and makes more seeds for the large data
 * set. Those generated seeds have the same shape as the fixed ones, so projectRow handles both
 * alike. Apart from the index i, the department and the author, a row depends only on its seed:
 * ids come from names and dates are day offsets around the seed's start.
 */
import { money } from '../../core/amounts'
import { projects, type ProjectSeed } from './data'
import { labelOf } from '../dictionaries/data'
import type { Row } from '../../core/http'
import type { OrgNode } from '../organisation/index'
import { day, idOf } from '../../core/store'
import { completed } from './completed'

export function projectRow(
  project: ProjectSeed,
  i: number,
  department: OrgNode | undefined,
  nodeOf: (id: string) => OrgNode | undefined,
  author: Row,
): Row {
  let company = department
  // Climbs from the department to the nearest node of type '1'. The climb ends with undefined when
  // a parent is not found or there is no department; the company fields are then undefined, and
  // the row is still made.
  while (company && company.orgType !== '1') company = nodeOf(company.parentId)
  // The year comes from the start date and the number from the position in the whole list, not
  // within the year: index 4 with a start in 2024 gives YY-2024-005.
  const code = `YY-${day(project.start).slice(0, 4)}-${String(i + 1).padStart(3, '0')}`
  // Decides settleState alone; the finance and business states follow the seed's sealed flag
  // instead.
  const now = project.state === '4'
  return {
    ...completed(`project ${project.name}`, code, author, day(project.start - 45)),
    projectCode: code,
    projectName: project.fullName,
    projectAbbreviation: project.name,
    mainId: idOf(`main project ${project.name}`),
    details: [],
    ognId: company?.id,
    ognName: company?.name,
    manageId: company?.id,
    manage: company?.name,
    projectDepartmentId: department?.id,
    projectDepartment: department?.name,
    projectDepartmentFullId: department?.fullId,
    ownerId: idOf(`owner ${project.owner}`),
    owner: project.owner,
    ownerPerson: project.ownerPerson,
    superviseId: idOf('supervision'),
    supervise: '江州诚信工程监理有限公司',
    supervisePerson: '翁国强',
    designId: idOf('design'),
    design: '江州市建筑设计研究院有限公司',
    tenderee: '1',
    tenderer: '1',
    moreOwners: '1',
    projectTypeId: project.type,
    projectType: labelOf('programme_type', project.type),
    modelAppId: '0',
    modelApp: '施工总承包',
    modelLineId: idOf(`line ${project.line}`),
    modelLine: project.line,
    qualificationId: '0',
    qualification: labelOf('pm_contract_qualification', '0'),
    structureTypeId: project.structure,
    structureType: labelOf('structure_type', project.structure),
    floorage: project.area,
    floorageUnit: project.unit,
    state: project.state,
    areaId: idOf('area 江州市'),
    area: '江州市',
    provinceId: idOf('area 江州市'),
    province: '江州市',
    address: project.address,
    itemDate: day(project.start - 60),
    planEnterDate: day(project.start - 15),
    enterDate: day(project.start - 12),
    planStartDate: day(project.start),
    planEndDate: day(project.end),
    startDate: day(project.start),
    endDate: day(project.end),
    contractAmount: money(project.amount),
    selfContractAmount: money(project.amount * 0.72),
    taxTypeId: '0',
    taxType: labelOf('pm_contract_tax_type', '0'),
    contractTypeId: '0',
    contractType: labelOf('job_contract_method', '0'),
    valuationTypeId: '1',
    valuationType: labelOf('valuation_type', '1'),
    advanceCharge: '0',
    advanceChargeRatio: 10,
    advanceChargeTypeId: '0',
    advanceChargeType: labelOf('pm_advance_guarantee_type', '0'),
    progressTypeId: '0',
    progressType: labelOf('pm_payment_paytype', '0'),
    progressMonthRatio: 80,
    completedPayRatio: 90,
    closedPayRatio: 97,
    depositTypeId: '0',
    depositType: labelOf('pm_warranty_reservation_type', '0'),
    depositRatio: 3,
    financeState: project.sealed ? '1' : '0',
    businessState: project.sealed ? '1' : '0',
    settleState: now ? '2' : '0',
    ident: '1',
  }
}

export function manyProjects(units: OrgNode[]): ProjectSeed[] {
  // At least one unit must have such a name, as createFirm gives the departments it generates for
  // the large firm. With none, the lookup by i % sites.length finds nothing and reading its name
  // throws.
  const sites = units.filter(({ name }) => /^第\d+项目部$/.test(name))
  // Fills up to 300 projects together with the fixed ones.
  return Array.from({ length: 300 - projects.length }, (_, i) => {
    const model = projects[i % projects.length]
    // Copies the model and replaces what must differ; the number i + 1 keeps the names apart, and
    // ids are made from names. Amounts run from 20 million to below 620 million, and starts from
    // 30 to 929 days ago. For i = 100 the amount is 20,000,000 + 191,900,000 = 211,900,000 and the
    // start is -30 - 100 = -130.
    return {
      ...model,
      name: `${model.line}项目 ${i + 1} 号地块`,
      fullName: `江州市${model.line}项目 ${i + 1} 号地块施工总承包`,
      department: sites[i % sites.length].name,
      amount: 20_000_000 + ((i * 7_919_000) % 600_000_000),
      start: -30 - ((i * 37) % 900),
    }
  })
}
