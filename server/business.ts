/*
 * Builds the projects, suppliers, site entries and contracts that the other data hangs on, and
 * serves the project and supplier lists. Short seed records are expanded into full rows, and later
 * tables read earlier ones: entries need the suppliers, contracts need projects and suppliers,
 * owner contracts need projects. Records are tied together by ids derived from names, so a changed
 * name also changes the id. Both list searches handle their special parameters first and leave the
 * remaining query to selectRows.
 */
import type { Context } from './context'
import { contractEntities, contracts, projects, suppliers, type ContractSeed, type ProjectSeed } from './data/business'
import { dictionaries } from './data/dictionaries'
import { supplierCreditCode } from './data/organisation'
import { list, text, type Call, type QueryValue, type Row } from './http'
import { readOrganisation, type OrgNode } from './organisation'
import { page, selectRows } from './query'
import { day, idOf } from './store'

export const projectBase = '/pmproject/PmProjectInfo'
export const supplierBase = '/pmba/pmbasupplierreg'
const entryBase = '/pmba/pmbasubcontractorinto'

/**
 * An unknown dictionary or value gives an empty label, not an error. Values are compared as
 * strings.
 */
const label = (dictionary: string, value: string) =>
  dictionaries.get(dictionary)?.find((item) => item.value === value)?.label ?? ''
/**
 * Amounts are stored as strings with two decimals, so code that calculates with a stored one has
 * to convert it back first.
 */
const money = (value: number) => value.toFixed(2)

/** A completed document as its author left it. */
function completed(name: string, code: string, author: Row, date: string): Row {
  // The minutes are the last two digits of the id, which varies the times but keeps them
  // repeatable. A first digit of 6 to 9 becomes 3 to stay below 60: 87 turns into 37, while 45
  // stays.
  const time = `${date} 10:${text(idOf(name))
    .slice(-2)
    .replace(/[6-9](?=.)/, '3')}:00`
  // The author's fields come last and can override the defaults above them. Callers spread this
  // row first, so their own fields win in turn.
  return {
    id: idOf(name),
    version: '1',
    billCode: code,
    billStateId: '4',
    billState: '已完成',
    billDate: date,
    attachment: '',
    remark: '',
    createTime: time,
    updateTime: time,
    ...author,
  }
}

export function installBusiness(context: Context): void {
  const { route, table, seed, size } = context
  const organisation = readOrganisation(context)

  // For an unknown user name the result is empty, and the document is then seeded without its
  // author fields.
  function authorOf(username: string): Row {
    const member = organisation.members().find((node) => node.username === username)
    if (!member) return {}
    const post = organisation.postOf(member)
    return {
      createUser: post.user,
      createUserId: post.userId,
      createPsmId: post.psmId,
      createPsmFullId: post.psmFullId,
      createPsmFullName: post.psmFullName,
      createDptId: post.dptId,
      createDpt: post.dpt,
    }
  }

  seed(projectBase, () => {
    // Seeds name their department, so this map finds the node by name. If two nodes share a name,
    // the later one wins.
    const units = new Map(organisation.all().map((node) => [node.name, node]))
    const author = authorOf('xuhaitao')
    // The index runs on through the generated projects, so their codes continue after the fixed
    // ones.
    return [...projects, ...(size === 'large' ? manyProjects(organisation.all()) : [])].map((project, i) =>
      projectRow(project, i, units.get(project.department), organisation.nodeOf, author),
    )
  })

  seed(supplierBase, () =>
    suppliers.map(([name, person, phone, kinds, business], i) => {
      // The first supplier takes the credit code from the organisation data, which lets a
      // supplier's login be matched with his contracts. The others get a fixed prefix and the last
      // seven characters of their id.
      const creditCode = i === 0 ? supplierCreditCode : `91330100MA2${idOf(name).slice(-7)}`
      // Registration dates lie nine days apart: index 0 is at day -700, index 10 at day -610. The
      // short name loses a leading 江州 and a closing 有限公司. Indexes 3, 7 and so on are graded B.
      return {
        ...completed(`supplier ${name}`, `GYS${String(i + 1).padStart(4, '0')}`, {}, day(-700 + i * 9)),
        supplierId: idOf(`supplier ${name}`),
        name,
        shortName: name.replace(/^江州|有限公司$/g, ''),
        creditCode,
        operName: person,
        supplierManager: person,
        supplierManagerPhone: phone,
        type: kinds,
        contractTypeId: kinds,
        scope: business,
        grade: i % 4 === 3 ? 'B' : 'A',
        province: '江州省',
        provinceName: '江州省',
        insdustryType: '建筑业',
        address: `江州市工业园区 ${i * 12 + 8} 号`,
      }
    }),
  )

  /** Every site has admitted the firms for labour and special works. */
  seed(entryBase, () => {
    const admitted = table(supplierBase).rows.filter(({ type }) => ['0', '1'].includes(text(type)))
    const author = authorOf('wangxuemei')
    // This goes through the fixed seeds, not the project table, so generated projects get no
    // entries. Three projects and four admitted firms would give twelve rows. The projectId is
    // built from the same text that projectRow passes to completed; change one and the entries
    // lose their project.
    return projects.flatMap((project, i) =>
      admitted.map(({ id, name, supplierManager, supplierManagerPhone }, j) => ({
        ...completed(`entry ${project.name} ${text(name)}`, `FBJC${i + 1}${j + 1}`, author, day(project.start - 10)),
        projectId: idOf(`project ${project.name}`),
        projectName: project.name,
        supplierId: id,
        supplier: name,
        supplierManager,
        contact: supplierManagerPhone,
        post: '现场负责人',
        endIntoDate: day(project.start),
        state: '1',
      })),
    )
  })
  route(`GET ${entryBase}/list`, ({ query }) => selectRows(table(entryBase).rows, query))

  // Returns the seed callback for one entity. The index is counted over all contracts before those
  // of other entities are dropped, so code numbers are not repeated between tables: if the first
  // and third contract belong here, they end in 001 and 003.
  const family = (entity: string) => () => {
    const author = authorOf('wangxuemei')
    // Generated contracts are attached to rows of the project table, so that table has to be
    // filled first.
    const seeds = size === 'large' ? [...contracts, ...manyContracts(table(projectBase).rows)] : contracts
    return seeds.flatMap((contract, i) =>
      contractEntities[contract.kind] === entity
        ? [contractRow(contract, i, table(projectBase).rows, table(supplierBase).rows, author)]
        : [],
    )
  }
  // Several contract kinds can share an entity; the set keeps its table from being seeded more
  // than once.
  for (const entity of new Set(Object.values(contractEntities))) seed(`/pmba/${entity}Final`, family(entity))
  seed('/pmba/PmBaJobcontractFinal', () =>
    table(projectBase).rows.map((project, i) => ownerContractRow(project, i, authorOf('guozhenyu'))),
  )

  /** "Under construction" covers its stages, so every picker offers the projects that people work on. */
  const statesOf = (value: QueryValue | undefined) =>
    list(value).flatMap((state) => (state === '2' ? ['2', '6', '7'] : state))
  // An empty list of wanted ids, codes or states sets no limit, while the "not in" lists always
  // exclude. A state of '2' also finds '6' and '7'. The orgId is looked up inside the department's
  // full id, so a unit finds the projects of the departments below it as well.
  function findProjects({ query }: Call): Row[] {
    const { inProjectIds, notInProjectIds, inProjectCodes, notInProjectCodes, orgId, state, ...rest } = query
    const wanted = { ids: list(inProjectIds), codes: list(inProjectCodes), states: statesOf(state) }
    const rows = table(projectBase).rows.filter(
      (project) =>
        (!wanted.ids.length || wanted.ids.includes(project.id)) &&
        (!wanted.codes.length || wanted.codes.includes(text(project.projectCode))) &&
        (!wanted.states.length || wanted.states.includes(text(project.state))) &&
        !list(notInProjectIds).includes(project.id) &&
        !list(notInProjectCodes).includes(text(project.projectCode)) &&
        text(project.projectDepartmentFullId).includes(text(orgId)),
    )
    // Only the parameters not handled above are passed on, so they are not applied a second time
    // in another sense.
    return selectRows(rows, rest)
  }
  route('GET /pmproject/PmProjectInfo/alertProjectInfo', (call) => page(findProjects(call), call.query))
  route('GET /pmproject/PmProjectInfo/page', (call) => page(findProjects(call), call.query))

  /** A supplier sees the projects for which he has a contract. */
  const supplied = (call: Call) => {
    // The contracts of all entity tables are gathered by the credit code of the user. The set
    // holds a project once, even if he has several contracts for it.
    const ids = new Set(
      [...new Set(Object.values(contractEntities))]
        .flatMap((entity) => table(`/pmba/${entity}Final`).rows)
        .filter((contract) => contract.creditCode === call.user?.creditCode)
        .map((contract) => contract.projectId),
    )
    // The usual search runs first, so a supplier can filter with the same parameters and the
    // result is then narrowed to his projects.
    return findProjects(call).filter((project) => ids.has(project.id))
  }
  route('GET /supplier/PmProjectInfo/page', (call) => page(supplied(call), call.query))
  route('GET /supplier/PmProjectInfo/projectAuthPageOnSupplier/page', (call) => page(supplied(call), call.query))
  route('GET /supplier/PmProjectInfo/:id', ({ params }) => table(projectBase).get(params.id))

  // A supplier may hold several kinds and is found under each of them. Without inSupplierId or
  // type, that condition lets every supplier through.
  function findSuppliers({ query }: Call): Row[] {
    const { inSupplierId, type, ...rest } = query
    const ids = list(inSupplierId)
    const rows = table(supplierBase).rows.filter(
      (supplier) =>
        (!ids.length || ids.includes(supplier.id)) && (!text(type) || list(supplier.type).includes(text(type))),
    )
    return selectRows(rows, rest)
  }
  for (const name of ['page', 'pageListData', 'quailfiedPage']) {
    route(`GET /pmba/pmbasupplierreg/${name}`, (call) => page(findSuppliers(call), call.query))
  }
  // The handler's rows go out directly here, without the paging of the routes above.
  route('GET /pmba/pmbasupplierreg/list', findSuppliers)
}

function projectRow(
  project: ProjectSeed,
  i: number,
  department: OrgNode | undefined,
  nodeOf: (id: string) => OrgNode | undefined,
  author: Row,
): Row {
  // Climbs from the department through its parents to the nearest node with orgType '1'. If the
  // department is unknown or the chain ends earlier, company is undefined and the fields taken
  // from it stay undefined.
  let company = department
  while (company && company.orgType !== '1') company = nodeOf(company.parentId)
  // The year is that of the start date and the number is the index plus one: the third project,
  // begun in 2024, gets YY-2024-003.
  const code = `YY-${day(project.start).slice(0, 4)}-${String(i + 1).padStart(3, '0')}`
  // Holds whether the project is in state '4'; settleState is the only field that depends on it.
  const now = project.state === '4'
  // The dates are offsets from the start and must keep their order. A project with start -30 has
  // its itemDate at day -90, its document at -75, the planned entry at -45 and the actual one at
  // -42.
  return {
    ...completed(`project ${project.name}`, code, author, day(project.start - 45)),
    projectCode: code,
    projectName: project.fullName,
    projectAbbreviation: project.name,
    mainId: '',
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
    projectType: label('programme_type', project.type),
    modelAppId: '0',
    modelApp: '施工总承包',
    modelLineId: idOf(`line ${project.line}`),
    modelLine: project.line,
    qualificationId: '0',
    qualification: label('pm_contract_qualification', '0'),
    structureTypeId: project.structure,
    structureType: label('structure_type', project.structure),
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
    taxType: label('pm_contract_tax_type', '0'),
    contractTypeId: '0',
    contractType: label('job_contract_method', '0'),
    valuationTypeId: '1',
    valuationType: label('valuation_type', '1'),
    advanceCharge: '0',
    advanceChargeRatio: 10,
    advanceChargeTypeId: '0',
    advanceChargeType: label('pm_advance_guarantee_type', '0'),
    progressTypeId: '0',
    progressType: label('pm_payment_paytype', '0'),
    progressMonthRatio: 80,
    completedPayRatio: 90,
    closedPayRatio: 97,
    depositTypeId: '0',
    depositType: label('pm_warranty_reservation_type', '0'),
    depositRatio: 3,
    financeState: project.sealed ? '1' : '0',
    businessState: project.sealed ? '1' : '0',
    settleState: now ? '2' : '0',
    ident: '1',
  }
}

function contractRow(contract: ContractSeed, i: number, projects: Row[], suppliers: Row[], author: Row): Row {
  // The id comes from project and contract name together, so this pair must be unique. The same
  // text is handed to contractTerms, which derives the ids of the lines from it.
  const name = `contract ${contract.project} ${contract.name}`
  // The first contract, signed on 2024-03-05, gets HT20240305001. From the thousandth on the
  // number has four digits, because padStart never shortens.
  const code = `HT${day(contract.signed).replaceAll('-', '')}${String(i + 1).padStart(3, '0')}`
  return {
    ...completed(name, code, author, day(contract.signed)),
    contractId: idOf(name),
    contractCode: code,
    ...contractTerms(contract, name, projects, suppliers),
  }
}

/** What has been agreed on, with whom, and for which project. */
export function contractTerms(contract: ContractSeed, name: string, projects: Row[], suppliers: Row[]): Row {
  const { kind, rate } = contract
  // Projects are matched by their abbreviation, suppliers by their full name. Without a match the
  // empty row leaves the linked fields undefined and nothing is thrown.
  const project = projects.find((row) => row.projectAbbreviation === contract.project) ?? {}
  const supplier = suppliers.find((row) => row.name === contract.supplier) ?? {}
  // Prices include tax. Ten units at 113 with a rate of 13 make an amount of 1130.00, of which
  // 1000.00 is net and 130.00 tax; the net price is 100.00. The line number is part of the id, so
  // the same item can appear twice, while its material id depends on item and spec alone.
  const details = contract.lines.map(([item, spec, unit, aspect, number, price], line) => {
    const amount = number * price
    return {
      id: idOf(`${name} ${line}`),
      materialId: idOf(`material ${item} ${spec}`),
      material: item,
      workId: idOf(`material ${item} ${spec}`),
      work: item,
      spec,
      unit,
      aspect,
      number: String(number),
      price: String(price),
      priceNotTax: money(price / (1 + rate / 100)),
      tax: money(amount - amount / (1 + rate / 100)),
      amount: money(amount),
      amountNotTax: money(amount / (1 + rate / 100)),
      remark: '',
    }
  })
  // Sums the unrounded products, not the formatted amounts of the lines, so the total is rounded
  // only once.
  const total = contract.lines.reduce((sum, [, , , , number, price]) => sum + number * price, 0)
  // The tax is worked out from the total: 109 at a rate of 9 contains 9.00. It can therefore
  // differ by a cent from the sum of the line taxes. The term begins seven days after signing but
  // ends with the project, whose date is taken over.
  return {
    contractTypeId: kind,
    contractType: label('pm_ba_supplier', kind),
    contractName: contract.name,
    projectId: project.id,
    projectName: project.projectAbbreviation,
    projectCode: project.projectCode,
    parentProjectId: project.mainId,
    itemDate: project.itemDate,
    owner: project.owner,
    signCompanyId: project.ognId,
    signCompany: label('pm_contract_qualification', '0'),
    signTypeId: '0',
    signType: label('sign_type', '0'),
    supplierId: supplier.id,
    supplier: supplier.name,
    creditCode: supplier.creditCode,
    qualificationId: '0',
    supplierManager: supplier.supplierManager,
    supplierManagerPhone: supplier.supplierManagerPhone,
    contractNatureId: '0',
    contractNature: label('contract_nature', '0'),
    taxTypeId: rate === 3 ? '1' : '0',
    valuationTypeId: contract.net ? '0' : '1',
    valuationType: label('valuation_type', contract.net ? '0' : '1'),
    money: money(total),
    inStockMoney: money(total),
    billTypeId: '0',
    billType: label('bill_type', '0'),
    rateTax: String(rate),
    amountTax: money(total - total / (1 + rate / 100)),
    substance: contract.lines.map(([item]) => item).join('、'),
    currencyId: '0',
    currency: label('currency_type', '0'),
    paymentTypeId: '0',
    paymentType: label('payment_type', '0'),
    advanceCharge: '1',
    appointmentTypeId: '4',
    appointmentType: label('pm_advance_guarantee_type', '4'),
    argueType: '协商，协商不成向工程所在地人民法院提起诉讼',
    startDate: day(contract.signed + 7),
    endDate: project.endDate,
    isMaDetailed: '1',
    isLsDetailed: '1',
    isMpDetailed: '1',
    isElDetailed: '1',
    isElcDetailed: '1',
    isMpcDetailed: '1',
    isAllowedOutMp: '1',
    details,
  }
}

function ownerContractRow(project: Row, i: number, author: Row): Row {
  const name = `owner contract ${project.projectAbbreviation}`
  const code = `YZ${text(project.itemDate).replaceAll('-', '')}${String(i + 1).padStart(3, '0')}`
  // The project row holds its amount as a string, hence the conversion before calculating.
  const amount = Number(project.contractAmount)
  // Copies the named fields from the project under the same keys. The names are separated by
  // single spaces; a name the project lacks gives undefined.
  const own = (keys: string) => Object.fromEntries(keys.split(' ').map((key) => [key, project[key]]))
  // The rate of '9' and the divisor 1.09 belong together and have to be changed together:
  // 109,000,000 contains 9,000,000 of tax.
  return {
    ...completed(name, code, author, text(project.itemDate)),
    ...own('itemDate ownerId owner modelAppId modelApp modelLineId modelLine qualificationId areaId area address'),
    ...own(
      'manageId manage tenderee tenderer taxTypeId taxType startDate endDate depositTypeId depositType depositRatio',
    ),
    contractId: idOf(name),
    projectId: project.id,
    projectName: project.projectAbbreviation,
    projectCode: project.projectCode,
    parentProjectId: project.mainId,
    contractName: `${project.projectAbbreviation}施工总承包合同`,
    contractCode: code,
    contractTypeId: '0',
    contractType: label('job_contract_method', '0'),
    jobTypeId: '0',
    signCompanyId: project.ognId,
    signCompany: label('pm_contract_qualification', '0'),
    unitNature: '0',
    insdustryType: '0',
    qualityStandId: '0',
    qualityStand: label('quality_stand', '0'),
    money: money(amount),
    amountOwnerSub: money(amount * 0.08),
    rateTax: '9',
    amountTax: money(amount - amount / 1.09),
    substance: '施工图范围内全部工程内容',
    paymentTypeId: '0',
    paymentType: label('payment_type', '0'),
  }
}

function manyProjects(units: OrgNode[]): ProjectSeed[] {
  // At least one unit must be named like 第1项目部, otherwise the lookup of a department below fails.
  const sites = units.filter(({ name }) => /^第\d+项目部$/.test(name))
  // Fills up to 300 projects including the fixed ones, which serve as models in turn. The running
  // number keeps names, and with them ids, apart when a model comes round again.
  return Array.from({ length: 300 - projects.length }, (_, i) => {
    const model = projects[i % projects.length]
    // Fields not set here, such as end and state, stay as in the model. Amounts run from
    // 20,000,000 to below 620,000,000, with 27,919,000 at index 1. Starts lie between day -30 and
    // day -929, with -67 at index 1.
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

/**
 * The parameter holds rows of the project table and hides the imported seeds of the same name, so
 * generated projects receive contracts too. It must not be empty.
 */
function manyContracts(projects: Row[]): ContractSeed[] {
  return Array.from({ length: 2000 - contracts.length }, (_, i) => {
    const model = contracts[i % contracts.length]
    const project = text(projects[i % projects.length].projectAbbreviation)
    // The abbreviation is what contractTerms later looks for. The number in the name keeps ids
    // distinct among 2000 contracts. Signing days run from -20 to -719: index 1 gives -33, and
    // index 60 gives -100, as 780 wraps round to 80.
    return { ...model, project, name: `${model.name}（${i + 1}）`, signed: -20 - ((i * 13) % 700) }
  })
}
