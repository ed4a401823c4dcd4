/*
 * Fills in project documents from the project records and contract ledgers, so that parties, names
 * and amounts agree between tables. The documents build on each other: owner visas look up an
 * owner order, and subcontract visas settle orders that were themselves derived from contracts.
 * Cost positions break a project down by its contracts and add the lines up again. Figures that
 * should vary between rows yet stay the same for one row come from a hash of an id.
 */
import { Big } from 'big.js'
import dayjs from 'dayjs'
import { decimal, money, sum } from '../core/amounts'
import { payContracts, projectBase, projectOf } from '../services/masterData/index'
import type { Context } from '../core/context'
import { pick, text, type Row } from '../core/http'
import { selectRows } from '../core/query'
import { hash } from '../services/samples/scene'
import { groupBy, idOf } from '../core/store'

/** The parts of the larger projects with their share of the whole. */
const parts: Record<string, [name: string, share: number, content: string][]> = {
  滨江三院迁建工程: [
    ['门诊医技楼', 0.42, '地上六层框架结构，含手术部、影像科及中心供应室的土建、机电与净化装修'],
    ['住院楼', 0.39, '地上十六层框架剪力墙结构，病房标准层精装修及医用气体'],
    ['地下车库', 0.19, '两层地下室，含人防区、污水处理站与室外管网接驳'],
  ],
  科创园一期标准厂房及配套用房工程: [
    ['1 号厂房', 0.36, '四层框架结构标准厂房，含货梯及动力配电'],
    ['2 号厂房', 0.36, '四层框架结构标准厂房，含屋面光伏预留'],
    ['配套用房', 0.28, '员工宿舍、食堂及园区道路绿化'],
  ],
  锦华苑保障房三标段: [
    ['5 至 8 号楼', 0.71, '四幢十八层装配式住宅，预制率 40%'],
    ['地下车库及配套', 0.29, '单层地下车库、社区用房与室外工程'],
  ],
}

/** What the owner contracts of the firm have in common. */
const terms = {
  payTypeLimitId: '0',
  payTypeLimit: '28天',
  stageClosed: '按分部工程办理',
  stageClosedTypeId: '1',
  stageClosedType: '节点',
  limitCompleted: '收到结算资料后 60 天',
  completedReplyDate: '14',
  progressJointRatio: '',
  jointPayDate: '',
  advanceChargeTypeRaio: 10,
  advanceReturnTypeId: '0',
  advanceReturnType: '按比例扣回',
  appointmentTypeId: '0',
  appointmentType: '银行保函',
  appointmentLimit: '合同价的 10%',
  periodBreach: '每延误一天按合同价的万分之三计',
  periodBreachRatio: '1',
  whetherPeriodBreachLimit: '0',
  periodBreachLimitRatio: '1',
  argueTypeId: '1',
  argueType: '仲裁',
  argueAddress: '江州仲裁委员会',
  abandon: '1',
}

/** Project records, what is reported about projects, and their costs. */
export default function installProjects({ route, table, refine, sample }: Context): void {
  // The shares of a project add up to 1, so its parts make up the whole contract amount apart from
  // rounding. Projects without an entry in `parts` get an empty list. Part codes append a number
  // to the project's, such as -01 for the first.
  refine(projectBase, (project) => ({
    ...terms,
    details: (parts[text(project.projectAbbreviation)] ?? []).map(([name, share, projectContent], i) => ({
      id: idOf(`${text(project.projectAbbreviation)} ${name}`),
      projectAbbreviation: name,
      projectCode: `${text(project.projectCode)}-0${i + 1}`,
      projectDepartment: project.projectDepartment,
      contractAmount: money(decimal(project.contractAmount).times(share)),
      selfContractAmount: money(decimal(project.selfContractAmount).times(share)),
      projectContent,
    })),
  }))

  // Fields that a start order keeps; they must not be overwritten with those of the project.
  const own = new Set('id version billCode billStateId billState billDate attachment remark createTime'.split(' '))
  refine('/pmproject/pmprojectstart', (order, i) => {
    const projects = table(projectBase).rows
    const project = projects[i % projects.length]
    // The order's own keys serve as the list of what to copy from the project, leaving out the
    // kept fields and whatever begins with `create`.
    const shared = Object.keys(order).filter((key) => !own.has(key) && !key.startsWith('create'))
    return { ...pick(project, shared), projectId: project.id, details: project.details }
  })

  sample(['/pmproject/PmStartReport', '/pmproject/PmRevokeReport'], { oncePerProject: true })
  refine('/pmproject/PmStartReport', (report) => {
    const { startDate, endDate } = projectOf(table, report)
    const start = dayjs(text(startDate))
    // The licence dates from 9 to 28 days before the start: a remainder of 5 gives 14 days. Its
    // number contains the same date, so both must come from this value.
    const licensed = start.subtract(9 + (hash(report.id) % 20), 'day')
    // The contract time is the difference between the dates, without counting the last day: 1 to
    // 31 March gives 30.
    return {
      startDate,
      contractTime: String(dayjs(text(endDate)).diff(start, 'day')),
      licenseDate: licensed.format('YYYY-MM-DD'),
      licenseNo: `330108${licensed.format('YYYYMMDD')}0101`,
    }
  })

  /** Subcontractors are on the site of every project for which they have a contract. */
  route('GET /pmba/pmbasubcontractorinto/list', ({ query }) => {
    // Contracts are turned into entries for each request and not stored. The fixed states let them
    // pass filters on those fields.
    const contracts = table('/pmba/PmBaSubcontractFinal').rows.map((contract) => ({
      ...pick(contract, ['id', 'projectId', 'projectName', 'supplierId', 'supplier', 'creditCode', 'supplierManager']),
      billStateId: '4',
      state: '1',
    }))
    // Joined before selection, so that the query applies to registered entries and contracts
    // alike.
    return selectRows([...table('/pmba/pmbasubcontractorinto').rows, ...contracts], query)
  })

  // Takes the first ledger contract of the project. Without one the empty object adds nothing to
  // the document.
  const ownerContractOf = ({ projectId }: Row): Row => {
    const contract = table('/pmba/PmBaJobcontractFinal').find((row) => row.projectId === projectId)
    return contract ? { ...pick(contract, ['contractName', 'contractId']), contractType: contract.contractTypeId } : {}
  }
  refine('/pmproject/PmOwnerOrder', ownerContractOf)
  refine('/pmproject/PmOwnerAdjust', ownerContractOf)
  refine('/pmproject/PmOwnerVisa', (visa) => {
    const order = table('/pmproject/PmOwnerOrder').find((row) => row.projectId === visa.projectId)
    // A claim between 20,000 and 919,990 in steps of ten, of which 92% is approved: 20,000 gives
    // 18,400.
    const claimed = new Big(2000 + (hash(visa.id) % 90_000)).times(10)
    // The visa refers to the project's first order. If there is none, or its theme is empty, the
    // name is made from the project's name.
    return {
      ownerBillName: text(order?.theme) || `${text(visa.projectName)}设计变更单`,
      ownerBillId: order?.id ?? '',
      approveOwner: '0',
      money: money(claimed),
      approveMoney: money(claimed.times(0.92)),
    }
  })

  /** Orders and notices go to the subcontractors of the site. */
  const toSubcontractor = (order: Row, i: number): Row => {
    const contracts = table('/pmba/PmBaSubcontractFinal').rows
    const contract = contracts[i % contracts.length]
    // Shared by orders and shutdown notices: work content and cost type are added only to
    // documents that have a workContent field.
    return {
      ...pick(contract, ['projectId', 'parentProjectId', 'projectName', 'creditCode', 'supplierManager']),
      creditCodeName: contract.supplier,
      address: projectOf(table, contract).address,
      ...('workContent' in order && {
        workContent: `合同外增加的${text(contract.substance)}`,
        costType: contract.contractTypeId,
      }),
    }
  }
  refine('/pmproject/PmSubOrder', toSubcontractor)
  refine('/pmproject/PmSubcontractShutdownNotice', toSubcontractor)

  refine('/pmproject/PmSubVisa', (visa, i) => {
    // Orders grouped by project and subcontractor, since a visa settles with one subcontractor on
    // one project.
    const sites = [
      ...groupBy(
        table('/pmproject/PmSubOrder').rows,
        (row) => `${text(row.projectId)} ${text(row.creditCode)}`,
      ).values(),
    ]
    const orders = sites[i % sites.length]
    // Without orders there are no groups, `i % 0` is NaN and the lookup finds nothing, so the visa
    // is left as it is.
    if (!orders) return undefined
    // A line for each order in the group, settled at 96% of its amount: 10,000 becomes 9,600.
    const details = orders.map((order) => ({
      id: idOf(`${visa.id} ${order.id}`),
      ...pick(order, ['billCode', 'costType', 'signPerson', 'billDate']),
      orderMoney: order.money,
      visaContent: order.workContent,
      money: money(decimal(order.money).times(0.96)),
      settleExplain: '按现场签认的工程量结算',
    }))
    // Any order of the group could supply the project and credit code, because the grouping makes
    // them equal.
    const [first] = orders
    // The settlement runs from the earliest order date, found by sorting the dates as text, to the
    // visa's own. Its amount is the sum of the lines, so the two agree.
    return {
      ...pick(first, ['projectId', 'parentProjectId', 'projectName', 'creditCode', 'creditCodeName']),
      supplierManager: table('/pmba/pmbasupplierreg').find((row) => row.creditCode === first.creditCode)
        ?.supplierManager,
      settleStartDate: orders.map((order) => text(order.billDate)).sort()[0],
      settleEndDate: visa.billDate,
      details,
      money: money(sum(details, 'money')),
    }
  })

  refine('/pmba/PmBaProjectSealingAccountRegister', (register) => {
    const project = projectOf(table, register)
    return { company: project.ognName, projectState: project.state }
  })

  for (const entity of ['PmBaCostLock', 'PmBaCostUnlock', 'PmBaCostPredict']) {
    refine(`/pmba/${entity}`, (position) => {
      const project = projectOf(table, position)
      const contracts = payContracts(table).filter(({ projectId }) => projectId === position.projectId)
      const directDetails = contracts.map((contract) => {
        // The part already incurred, from 0.30 to 0.89. It depends on the contract's id alone, so
        // a lock, an unlock and a prediction show the same progress for a contract.
        const incurred = 0.3 + (hash(contract.id) % 60) / 100
        // Incurred and remaining costs together make the locked 102%. For a contract of 100,000
        // with half incurred, that is 102,000 locked, 50,000 complete and 52,000 to control.
        const amounts = { contract: 1, lock: 1.02, complete: incurred, control: 1.02 - incurred }
        // A hash divisible by four gives ownerFlag '0', which the totals below treat as the
        // owner's share. More than 80% incurred gives settleFlag '0'.
        return {
          id: idOf(`${position.id} ${contract.id}`),
          ...pick(contract, ['contractCode', 'contractTypeId', 'contractName', 'supplier']),
          contractId: contract.id,
          ownerFlag: hash(contract.id) % 4 ? '1' : '0',
          settleFlag: incurred > 0.8 ? '0' : '1',
          ...Object.fromEntries(
            Object.entries(amounts).flatMap(([key, share]) => {
              const amount = decimal(contract.money).times(share)
              // Divisor that takes the tax out of an amount: at 9 percent it is 1.09, so 109,000
              // becomes 100,000.
              const rate = decimal(contract.rateTax).div(100).plus(1)
              return [
                [`${key}Amount`, money(amount)],
                [`${key}AmountNotTax`, money(amount.div(rate))],
              ]
            }),
          ),
        }
      })
      const designated = directDetails.filter(({ ownerFlag }) => ownerFlag === '0')
      // Each total comes in three forms: all contracts, those with ownerFlag '0', and the
      // difference. Taking the last by subtraction makes the two parts add up to the whole. Locked
      // amounts get no total.
      const totals = Object.entries({ Contract: 'contract', Complete: 'complete', Control: 'control' }).flatMap(
        ([name, key]) => {
          const all = sum(directDetails, `${key}Amount`)
          const owner = sum(designated, `${key}Amount`)
          return [
            [`direct${name}Amount`, money(all)],
            [`owner${name}Amount`, money(owner)],
            [`self${name}Amount`, money(all.minus(owner))],
          ]
        },
      )
      return {
        contractAmount: project.contractAmount,
        selfAmount: project.selfContractAmount,
        ownerAmount: money(decimal(project.contractAmount).minus(decimal(project.selfContractAmount))),
        directDetails,
        ...Object.fromEntries(totals),
      }
    })
  }
}
