/*
 * Fills the tables for projects, suppliers, supplier admissions and contracts, and answers the
 * project and supplier queries from them. Admissions and contracts are built from supplier and
 * project rows, so those rows must be readable when the later seed callbacks run. Every query
 * handler reads the tables anew, applies its own conditions, and leaves the rest of the query to
 * selectRows before page cuts the result. Supplier routes take the same path but first narrow the
 * projects to those of the user's own contracts.
 */
import type { Context } from '../../core/context'
import { contractEntities, contractFamilies, contracts, projects, suppliers } from './data'
import { supplierCreditCode } from '../organisation/data'
import { list, text, type Call, type QueryValue, type Row } from '../../core/http'
import { readOrganisation } from '../organisation/index'
import { page, selectRows } from '../../core/query'
import { day, idOf, type Stored } from '../../core/store'
import { authorOf, completed } from './completed'
import { contractRow, manyContracts, ownerContractRow } from './contracts'
import { manyProjects, projectRow } from './projects'

/**
 * Used as table keys here and by importers. The project and supplier routes below spell the same
 * paths out as literals, so a change here does not carry over to them.
 */
export const projectBase = '/pmproject/PmProjectInfo'
export const supplierBase = '/pmba/pmbasupplierreg'
export const entryBase = '/pmba/pmbasubcontractorinto'

/** The project that a record names; an empty one where it names none. */
export const projectOf = (table: Context['table'], { projectId }: Row): Row =>
  table(projectBase).get(text(projectId)) ?? {}

/** The expenditure contracts of all four ledgers. */
export const payContracts = (table: Context['table']): Stored[] =>
  contractFamilies.flatMap((entity) => table(`/pmba/${entity}Final`).rows)

export function installMasterData(context: Context): void {
  const { route, table, seed, size } = context
  const organisation = readOrganisation(context)

  seed(projectBase, () => {
    // Keyed by name over all nodes, posts and people included; where names are equal the last node
    // wins. A department that is not found reaches projectRow as undefined.
    const units = new Map(organisation.all().map((node) => [node.name, node]))
    const author = authorOf(context, 'xuhaitao')
    // The fixed projects come first, so their index, and with it their project code, is the same
    // in both sizes.
    return [...projects, ...(size === 'large' ? manyProjects(organisation.all()) : [])].map((project, i) =>
      projectRow(project, i, units.get(project.department), organisation.nodeOf, author),
    )
  })

  seed(supplierBase, () =>
    suppliers.map(([name, person, phone, kinds, business], i) => {
      // The first supplier gets the credit code that the organisation data exports. The others get
      // an 11-character prefix and the last seven characters of an id made from the name, 18 in
      // all, so the code stays the same on every start.
      const creditCode = i === 0 ? supplierCreditCode : `91330100MA2${idOf(name).slice(-7)}`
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
    const author = authorOf(context, 'wangxuemei')
    // Crosses each fixed project with each admitted supplier, even in the large size. The second
    // project and the third supplier give number FBJC23.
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

  // Returns the seed callback for one ledger. The index i counts over the whole contract list, not
  // within the ledger, so a contract keeps its position wherever it lands. In the large size
  // manyContracts runs once per ledger, so the split holds only if it returns the same list each
  // time.
  const family = (entity: string) => () => {
    const author = authorOf(context, 'wangxuemei')
    const seeds = size === 'large' ? [...contracts, ...manyContracts(table(projectBase).rows)] : contracts
    return seeds.flatMap((contract, i) =>
      contractEntities[contract.kind] === entity
        ? [contractRow(contract, i, table(projectBase).rows, table(supplierBase).rows, author)]
        : [],
    )
  }
  for (const entity of contractFamilies) seed(`/pmba/${entity}Final`, family(entity))
  seed('/pmba/PmBaJobcontractFinal', () =>
    table(projectBase).rows.map((project, i) => ownerContractRow(project, i, authorOf(context, 'guozhenyu'))),
  )

  /** "Under construction" covers its stages, so every picker offers the projects that people work on. */
  const statesOf = (value: QueryValue | undefined) =>
    list(value).flatMap((state) => (state === '2' ? ['2', '6', '7'] : state))
  // Takes the conditions handled here out of the query, so selectRows sees only the others. An
  // empty list or an empty orgId restricts nothing. orgId is looked for inside the department's
  // full id, so a company also finds the projects of the departments below it.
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
    return selectRows(rows, rest)
  }
  route('GET /pmproject/PmProjectInfo/alertProjectInfo', (call) => page(findProjects(call), call.query))
  route('GET /pmproject/PmProjectInfo/page', (call) => page(findProjects(call), call.query))

  /** A supplier sees the projects for which he has a contract. */
  const supplied = (call: Call) => {
    // The set merges several contracts for one project into a single entry. Owner contracts do not
    // count, because payContracts reads only the expenditure ledgers.
    const ids = new Set(
      payContracts(table)
        .filter((contract) => contract.creditCode === call.user?.creditCode)
        .map((contract) => contract.projectId),
    )
    return findProjects(call).filter((project) => ids.has(project.id))
  }
  route('GET /supplier/PmProjectInfo/page', (call) => page(supplied(call), call.query))
  route('GET /supplier/PmProjectInfo/projectAuthPageOnSupplier/page', (call) => page(supplied(call), call.query))
  // Searches only the supplied projects, so an id without a contract of this supplier gives
  // undefined, just like an unknown id.
  route('GET /supplier/PmProjectInfo/:id', (call) => supplied(call).find(({ id }) => id === call.params.id))

  // A supplier's type can list several kinds, while the query's type is taken as one: '1' finds a
  // supplier with '0,1'.
  function findSuppliers({ query }: Call): Row[] {
    const { inSupplierId, type, ...rest } = query
    const ids = list(inSupplierId)
    const rows = table(supplierBase).rows.filter(
      (supplier) =>
        (!ids.length || ids.includes(supplier.id)) && (!text(type) || list(supplier.type).includes(text(type))),
    )
    return selectRows(rows, rest)
  }
  for (const name of ['page', 'pageListData']) {
    route(`GET /pmba/pmbasupplierreg/${name}`, (call) => page(findSuppliers(call), call.query))
  }
  route('GET /pmba/pmbasupplierreg/list', findSuppliers)
}
