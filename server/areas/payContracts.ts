/*
 * Fills in contracts awaiting signature, works out how much may still be contracted, and builds
 * the monthly settlements of subcontracts. Each contract family takes model contracts of its own
 * kinds, resizes them to the row's project and passes them to contractTerms; completed electronic
 * ones then get a sign flow. Settlements read the signed subcontracts, in the ledger ending in
 * Final, and repeat a fixed portion of their work month by month. The check routes read signed
 * contracts, plans and settlements to answer how much is agreed or left.
 */
import { Big } from 'big.js'
import dayjs from 'dayjs'
import { decimal, money, sum } from '../core/amounts'
import { contractTerms } from '../services/masterData/contracts'
import { projectBase, supplierBase } from '../services/masterData/index'
import type { Context } from '../core/context'
import { contractEntities, contractFamilies, contracts, type ContractSeed } from '../services/masterData/data'
import { pick, rowsOf, text, type Call, type Row } from '../core/http'
import { page, selectRows } from '../core/query'
import { hash } from '../services/samples/scene'
import { idOf } from '../core/store'

const checks = '/pmba/PmBaPayContract'
const settlements = '/pmba/PmBaSubcontractSettle'
const subcontracts = '/pmba/PmBaSubcontractFinal'

/** What contracts with subcontractors, sellers and lessors usually agree on. */
const usualTerms = {
  discount: '无',
  labourCostsAdjust: '1',
  mainMaterialAdjust: '1',
  advanceChargeTypeId: '4',
  advanceChargeType: '无需担保',
  advanceChargeTypeRatio: '0',
  appointmentRatio: '0',
  depositTypeId: '0',
  depositRatio: '3',
  depositReturn: '2',
  periodBreach: '每延误一天，按合同金额的万分之五支付违约金',
  otherBreach: '质量不合格的部分无偿返工，并承担由此造成的损失',
  argueType: '协商，协商不成向工程所在地人民法院提起诉讼',
  priceAdjust: '1',
  priceForm: '含操作人员工资、保险及日常维修',
  limitRent: '按实际使用月数',
  limitStart: '安装验收合格次日起',
  limitFree: '春节停工期间 15 天',
  valuationCompleted: '按月结算，不足一月按天折算',
  turnType: '运至现场指定地点',
  returnType: '现场清点后由出租方运回',
  freightType: '进退场运费由出租方承担',
}

const visa = new Big(12600)
/** What a settlement repeats of its contract. */
const ofContract =
  'projectId projectName parentProjectId contractName contractCode contractTypeId contractNatureId signCompany supplierId supplier creditCode supplierManager supplierManagerPhone rateTax taxTypeId valuationTypeId billTypeId'.split(
    ' ',
  )

/** The part of a project's amount that may go into contracts of each type. */
const shares: Record<string, number> = { 0: 0.16, 1: 0.24, 2: 0.36, 3: 0.06, 4: 0.03, 5: 0.02, 6: 0.01 }

/** Contracts on their way to the signature, what they may cost, and what is settled under them. */
export default function installPayContracts({ route, table, refine, seed }: Context): void {
  const projectOf = (id: unknown): Row | undefined => table(projectBase).get(text(id))

  /** The same work on another site, in its size. */
  function adapted(model: ContractSeed, project: Row, signed: number): ContractSeed {
    const original = table(projectBase).find((row) => row.projectAbbreviation === model.project)
    // Ratio of the two projects' contract amounts. At 0.5, a lump sum (quantity 1) of 253,400
    // becomes 127,000, rounded to thousands, while a quantity of 7 becomes 4 at the same unit
    // price; no scaled quantity falls below 1.
    const size = Number(project.contractAmount) / Number(original?.contractAmount)
    return {
      ...model,
      project: text(project.projectAbbreviation),
      signed,
      lines: model.lines.map(([name, spec, unit, aspect, number, price]) =>
        number === 1
          ? [name, spec, unit, aspect, 1, Math.round((price * size) / 1000) * 1000]
          : [name, spec, unit, aspect, Math.max(1, Math.round(number * size)), price],
      ),
    }
  }

  for (const entity of contractFamilies) {
    const models = contracts.filter(({ kind }) => contractEntities[kind] === entity)
    refine(`/pmba/${entity}`, (row, i) => {
      const signed = dayjs(text(row.createTime)).diff(dayjs(), 'day')
      const model = adapted(models[i % models.length], projectOf(row.projectId) ?? {}, signed)
      const contract = contractTerms(model, row.id, table(projectBase).rows, table(supplierBase).rows)
      const isElectronic = i % 4 === 3
      // usualTerms follows the contract and wins where both have a key. attachmentActual stays
      // empty for electronic contracts, whose signed file comes from the sign flow once they are
      // completed.
      return {
        ...contract,
        ...usualTerms,
        billDate: text(row.createTime).slice(0, 10),
        totalPeriod: String(dayjs(text(contract.endDate)).diff(text(contract.startDate), 'day')),
        contractCode: `HT${text(row.billCode).replace(/\D/g, '')}`,
        contractTempId: idOf(`template ${model.kind}`),
        signTypeId: isElectronic ? '1' : '0',
        signType: isElectronic ? '电子签约' : '纸质签约',
        attachment: idOf('file 合同文本.pdf'),
        attachmentActual: isElectronic ? '' : idOf('file 合同文本.pdf'),
      }
    })
  }
  seed('/esign/EsignSignFlow', () => {
    const file = table('/admin/sys-file').get(idOf('file 合同文本.pdf'))
    // Relies on signTypeId as set by the refinement above. bizNum is the contract's id; the
    // entries share one stored file and differ in the name shown.
    return contractFamilies.flatMap((entity) =>
      table(`/pmba/${entity}`)
        .rows.filter(({ signTypeId, billStateId }) => signTypeId === '1' && billStateId === '4')
        .map(({ id, contractName }) => ({
          bizNum: id,
          signFlowStatus: '2',
          files: [{ fileName: `${text(contractName)}（已签署）.pdf`, downloadUrl: file?.url }],
        })),
    )
  })

  const signedFor = ({ projectId, contractType }: Row) =>
    table(`/pmba/${contractEntities[text(contractType)]}Final`).rows.filter(
      (row) => row.projectId === projectId && row.contractTypeId === contractType,
    )
  const isPlanned = (projectId: unknown) =>
    Boolean(table('/pmba/PmBaPlanCost').find((row) => row.projectId === projectId && row.billStateId === '4'))

  route(`GET ${checks}/getSubContractAmount`, ({ query }) => {
    const { projectId, contractType } = query
    // Without a completed cost plan there is no basis for a limit, so the answer carries a state
    // and no amount.
    if (!isPlanned(projectId)) return { state: '3', planCostPrinciple: '' }
    const project = projectOf(projectId)
    // For a project of 100,000,000 and type '1', 24,000,000 is planned; with 20,000,000 signed,
    // 4,000,000 is left, or 200,000 when the project is ending. An unlisted type has a share of 0.
    const planned = decimal(project?.contractAmount).times(shares[text(contractType)] ?? 0)
    const left = planned.minus(sum(signedFor(query), 'money'))
    // In its last months a project has next to nothing left to give out
    const isEnding = dayjs(text(project?.endDate)).diff(dayjs(), 'day') < 125
    return {
      state: '2',
      planCostPrinciple: hash(text(projectId)) % 3 ? '1' : '2',
      contractAmount: money(left.times(isEnding ? 0.05 : 1)),
    }
  })
  /** Projects plan a tenth more than their contracts want to buy. */
  route(`GET ${checks}/connectMaContractMiPlan`, ({ query }) => {
    const wanted = table('/pmba/PmBaMacontract')
      .rows.filter(({ projectId }) => projectId === query.projectId)
      .flatMap((contract) => rowsOf(contract.details).filter(({ materialId }) => materialId === query.materialId))
    // Wanting 25 gives 27.5, rounded to 28; null means that no contract of the project wants the
    // material.
    return { number: wanted.length ? sum(wanted, 'number').times(1.1).round(0).toString() : null }
  })

  // ---- settlements of subcontracts

  const contractOf = (id: unknown) => table(subcontracts).get(text(id))

  /** The sums of a settlement by the end of their keys: "amount" itself, "amountContract", … */
  function sumsOf(work: Big, visa: Big, rateTax: unknown, prefix: string): Row {
    const total = work.plus(visa)
    const rate = decimal(rateTax).div(100)
    // The total includes tax, so the tax is total × rate / (1 + rate): at 9%, 109,000 contains
    // 9,000.
    const parts = { '': total, Contract: work, Visa: visa, Tax: total.times(rate).div(rate.plus(1)) }
    const others = ['Other', 'Adjust', 'Deduct', 'Claim'].map((part) => [prefix + part, '0.00'])
    return Object.fromEntries([
      ...Object.entries(parts).map(([part, value]) => [prefix + part, money(value)]),
      ...others,
    ])
  }

  /** Month after month an eighth of each contract, the latest first; every other month there is a visa. */
  refine(settlements, (row, i) => {
    const all = table(subcontracts).rows.slice(0, 5)
    // Rows go round the contracts, then back a month. With five contracts, row 7 is the third
    // contract, one round back; as the first round covers last month, its month is two months ago.
    const nth = i % all.length
    const contract = all[nth]
    const monthsAgo = Math.floor(i / all.length)
    const month = dayjs().subtract(monthsAgo + 1, 'month')
    // Which settlement of its contract this is, counted from the oldest as 1. With 12 rows and
    // five contracts, row 7 gives ceil(10 / 5) - 1 = 1 and row 2 gives 2.
    const periods = Math.ceil((table(settlements).rows.length - nth) / all.length) - monthsAgo
    const workDetails = rowsOf(contract.details).map(({ work, unit, aspect, workId, price, number }) => {
      // Whole units: 100 / 8 = 12.5 settles as 13. The quantity does not depend on the month,
      // which is why work.times(periods) can serve as the running total.
      const done = decimal(number).div(8).round(0)
      return {
        id: idOf(`${row.id} ${text(workId)}`),
        contractId: contract.id,
        work,
        unit,
        aspect,
        workId,
        price,
        number: done.toString(),
        finishNumber: done.toString(),
        money: money(done.times(text(price))),
      }
    })
    // Odd periods carry a visa, so up to period 3 there are two, which is what Math.ceil(periods /
    // 2) counts in the running sums.
    const visaDetails =
      periods % 2
        ? [
            {
              id: idOf(`visa ${row.id}`),
              billCode: `QZ${month.format('YYYYMM')}01`,
              billDate: month.format('YYYY-MM-18'),
              money: money(visa),
              remark: '现场零星用工',
            },
          ]
        : []
    const work = sum(workDetails, 'money')
    const isCompleted = row.billStateId === '4'
    // The amountPrev sums include the present month: in period 3 they hold three times the month's
    // work and 25,200 of visas.
    return {
      ...pick(contract, ofContract),
      contractId: contract.id,
      provinceName: projectOf(contract.projectId)?.province,
      billDate: text(row.createTime).slice(0, 10),
      accountingPeriod: month.format('YYYY-MM'),
      year: month.format('YYYY'),
      month: month.format('MM'),
      settleDate: month.format('YYYY-MM-25'),
      supplierBillStateId: isCompleted ? '4' : '0',
      supplierBillState: isCompleted ? '已完成' : '编辑中',
      ...sumsOf(work, sum(visaDetails, 'money'), contract.rateTax, 'amount'),
      ...sumsOf(work.times(periods), visa.times(Math.ceil(periods / 2)), contract.rateTax, 'amountPrev'),
      workDetails,
      visaDetails,
      adjustDetails: [],
      deductDetails: [],
      claimDetails: [],
    }
  })

  route('GET /supplier/PmBaSubcontractSettle/pageOnSupplier', ({ query, user }: Call) => {
    // creditCode reaches the settlement through ofContract; dropped from that list, it could no
    // longer match a supplier to his settlements.
    const own = table(settlements).rows.filter(({ creditCode }) => creditCode === user?.creditCode)
    return page(selectRows(own, query), query)
  })
  route(`GET ${checks}/settleValid`, ({ query }) => {
    const ledger = contractEntities[text(query.contractType)]
    return { money: (ledger && table(`/pmba/${ledger}Final`).get(text(query.contractId))?.money) ?? null }
  })
  /** What the contract has of a work, less what other settlements have used up. */
  route(`GET ${checks}/grandSubSettleDetail`, ({ query }) => {
    const isWork = ({ workId }: Row) => workId === query.workId
    const agreed = rowsOf(contractOf(query.contractId)?.details).filter(isWork)
    // Completed settlements alone use up the agreed quantity: 100 agreed less three settlements of
    // 13 leaves 61.
    const settled = table(settlements)
      .rows.filter(({ contractId, billStateId }) => contractId === query.contractId && billStateId === '4')
      .flatMap((settlement) => rowsOf(settlement.workDetails).filter(isWork))
    // null marks a work that the contract does not contain, as distinct from one that is used up,
    // which gives 0.
    return { maxNumber: agreed.length ? sum(agreed, 'number').minus(sum(settled, 'number')).toString() : null }
  })
}
