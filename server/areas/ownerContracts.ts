/*
 * Fills in the contracts with project owners and the documents that follow: adjustments, stops,
 * progress reports, income, benefits, claims and final settlements. The starting point is the
 * ledger row found by projectId; additional derives smaller contracts from it, and factsOf copies
 * the shared fields into later documents. Varying amounts come from a hash of the document id
 * rather than from chance, so a report's value can be worked out again when later reports add up
 * earlier ones. ownersOf then splits sums among the owners. One route totals the replies of
 * completed reports.
 */
import { Big } from 'big.js'
import dayjs from 'dayjs'
import { decimal, money, sum } from '../core/amounts'
import { dayOf, isCompleted } from '../core/documents'
import { projectOf } from '../services/masterData/index'
import type { Context } from '../core/context'
import { pick, text, type Row } from '../core/http'
import { attached } from '../services/samples/values'
import { hash } from '../services/samples/scene'
import { daysAfter, idOf, type Stored } from '../core/store'

const ledger = '/pmba/PmBaJobcontractFinal'
const reports = '/pmba/PmBaJobcontractSettle'

/**
 * Tax contained in a gross amount at 9%: of 1,090,000 the net part is 1,000,000 and the tax
 * 90,000.
 */
const taxOf = (value: Big) => value.minus(value.div(1.09))

/** What contracts with an owner usually agree on. */
const usualTerms = {
  labourCostsAdjust: '0',
  mainMaterialAdjust: '0',
  nocashpayPart: '1',
  nocashpayType: '',
  nocashpayRatio: '',
  tendereeCompany: '',
  tendererCompany: '',
  advanceChargeTypeId: '0',
  advanceChargeType: '银行保函',
  advanceChargeTypeRatio: '10',
  appointmentTypeId: '0',
  appointmentType: '银行保函',
  appointmentRatio: '10',
  limitCompleted: '收到结算资料后 90 天',
  limitAudit: '0',
  abandon: '1',
  depositReturn: '缺陷责任期满后 28 天内',
  whetherPeriodBreachLimit: '0',
  periodBreachLimitRatio: '5',
  qualityBreachLimitRatio: '1',
  periodBreach: '每延误一天，按合同总金额的万分之二支付违约金',
  otherBreach: '按双方签订的廉政、安全生产协议执行',
  argueType: '协商，协商不成向工程所在地人民法院提起诉讼',
  valuationTypeId: '1',
}

/** Smaller works that owners contract separately, with their share of the main contract. */
const works: [name: string, share: number][] = [
  ['室外配套工程', 0.06],
  ['景观绿化工程', 0.04],
  ['幕墙工程', 0.09],
  ['智能化工程', 0.05],
  ['标识标牌工程', 0.01],
  ['电梯安装工程', 0.03],
]

/** Contracts with the owners of projects, and what follows from them until they are settled. */
export default function installOwnerContracts({ route, table, refine }: Context): void {
  const contractOf = ({ projectId }: Row): Row => table(ledger).find((row) => row.projectId === projectId) ?? {}

  refine(ledger, ({ id, startDate, endDate }) => ({
    ...usualTerms,
    totalPeriod: `${dayjs(text(endDate)).diff(text(startDate), 'day')} 天`,
    versionNumber: 'V1.0',
    changeNumber: '0',
    attachment: attached(`contract ${id} 1`) || attached('contract'),
    attachmentActual: attached(`signed ${id}`) || attached('signed'),
  }))

  /** A contract on one of the smaller works. */
  function additional(contract: Row, i: number): Row {
    const [name, share] = works[i % works.length]
    const total = decimal(contract.money).times(share)
    // The main contract's end date is kept and the start set 180 days before it, so the dates
    // agree with totalPeriod. contractId is derived from the same text as contractCode, so the
    // same contract and i lead to the same id.
    return {
      ...contract,
      contractId: idOf(`${text(contract.contractCode)}-${i + 1}`),
      contractName: `${text(contract.projectName)}${name}施工合同`,
      contractCode: `${text(contract.contractCode)}-${i + 1}`,
      substance: `施工图范围内的${name}`,
      money: money(total),
      amountOwnerSub: money(0),
      amountTax: money(taxOf(total)),
      startDate: dayjs(text(contract.endDate)).subtract(180, 'day').format('YYYY-MM-DD'),
      totalPeriod: '180 天',
    }
  }

  // Keys that belong to the ledger row itself. Copying them would overwrite the identity, state
  // and dates of the document that termsOf is filling in.
  const common = new Set('id version billCode billStateId billState billDate remark createTime updateTime'.split(' '))
  const termsOf = (contract: Row): Row =>
    Object.fromEntries(Object.entries(contract).filter(([key]) => !common.has(key) && !key.startsWith('create')))

  refine('/pmba/PmBaJobcontract', (document, i) => {
    const main = contractOf(document)
    // The first completed document of a project stands for the main contract; its other documents
    // become smaller works. Without a completed one, completed?.id is undefined and they all do.
    const completed = table('/pmba/PmBaJobcontract').find(
      ({ projectId, billStateId }) => projectId === document.projectId && billStateId === '4',
    )
    return { ...termsOf(completed?.id === document.id ? main : additional(main, i)), billDate: main.billDate }
  })

  refine('/pmba/PmBaJobcontractAdjust', (change) => {
    const contract = contractOf(change)
    const before = decimal(contract.money)
    const less = change.changeTypeId === '1'
    // Increases run in thousandths of the price, reductions in half that and with a minus sign.
    // With a remainder of 9, a contract of 100,000,000 grows by 1,000,000 or shrinks by 500,000.
    const difference = before.times(1 + (hash(change.id) % 30)).div(less ? -2000 : 1000)
    return {
      ...termsOf(contract),
      mainContractId: contract.contractId,
      billDate: dayOf(change),
      changeNumber: '1',
      versionNumber: 'V2.0',
      changeResaon: less ? '取消部分甲供区域的施工内容' : '根据设计变更联系单增加工程量',
      moneyBefore: money(before),
      moneyAdjust: money(difference),
      money: money(before.plus(difference)),
    }
  })

  refine('/pmba/PmBaJobcontractStop', (stop, i) => {
    const contract = additional(contractOf(stop), i)
    const shared = ['billDate', 'contractName', 'contractCode', 'contractTypeId', 'contractType', 'jobTypeId', 'owner']
    return {
      ...pick(contract, shared),
      org: projectOf(table, stop).ognName,
      stopReason: ['业主调整建设计划，双方协商解除合同', '场地长期无法移交，双方同意终止'][i % 2],
    }
  })

  /** What every document about a contract repeats of it; each has its own choice of keys. */
  function factsOf(document: Row, contract = contractOf(document)): Row {
    const project = projectOf(table, document)
    const facts: Row = {
      ...contract,
      floorage: project.floorage,
      floorageUnit: project.floorageUnit,
      pcDate: contract.endDate,
      contractTotalAmount: contract.money,
      ownerPerson: project.ownerPerson,
    }
    const keys =
      'contractName contractCode contractTypeId jobTypeId taxTypeId paymentTypeId rateTax money startDate endDate owner floorage floorageUnit pcDate contractTotalAmount ownerPerson'.split(
        ' ',
      )
    // A fact is filled in if the document already has its key; contractId and billDate are written
    // regardless.
    return {
      contractId: contract.contractId,
      billDate: contract.billDate,
      ...pick(
        facts,
        keys.filter((key) => key in document),
      ),
    }
  }
  function periodOf({ createTime }: Row): Row {
    // A document reports on the month before its creation, so one created in January falls into
    // December of the previous year.
    const month = dayjs(text(createTime)).subtract(1, 'month')
    return {
      accountingPeriod: month.format('YYYY-MM'),
      year: month.format('YYYY'),
      month: month.format('M'),
      settleDate: month.format('YYYY-MM-25'),
    }
  }
  /** On some projects the owner shares the costs with the district; then each has figures of his own. */
  function ownersOf(document: Stored, figures: Row): Row[] {
    const owner = text(contractOf(document).owner)
    // The hash is taken from the project, not the document, so a project's documents agree on who
    // its owners are. A split turns 1,000,000 into 700,000 and 300,000.
    const shares: [string, number][] =
      hash(text(document.projectId)) % 2
        ? [[owner, 1]]
        : [
            [owner, 0.7],
            ['江州市滨江新区财政局', 0.3],
          ]
    return shares.map(([name, share]) => ({
      owner: name,
      ...Object.fromEntries(Object.entries(figures).map(([key, value]) => [key, money(decimal(value).times(share))])),
    }))
  }

  /** The share of a contract's total that one report is about. */
  const reported = (report: Stored): Big =>
    decimal(contractOf(report).money)
      .times(20 + (hash(report.id) % 40))
      .div(1000)
      .round(-3)
  const periodFigures = (work: Big): Record<string, Big> => {
    // Of 1,000,000 reported, 960,000 becomes Reply and the other 40,000 appears as Adjust; the
    // deposit is 3% of the reply, 28,800.
    const reply = work.times(0.96)
    return {
      Report: work,
      Reply: reply,
      Tax: taxOf(reply),
      Deposit: reply.times(0.03),
      Adjust: work.times(0.04),
      Claim: work.times(0.01),
      ProgressIncome: work,
    }
  }

  refine(reports, (report, i) => {
    // Takes the rows further down the list as the earlier ones, so the table must be ordered
    // latest first and i must be the row's place in it.
    const earlier = table(reports)
      .rows.slice(i + 1)
      .filter(({ projectId, billStateId }) => projectId === report.projectId && billStateId === '4')
    // Earlier work is worked out again by reported, not read from amountReport, so it does not
    // matter whether those rows have been filled in yet. The figures are fixed shares, so running
    // them once on the total equals adding them up per report.
    const before = periodFigures(earlier.reduce((sum, row) => sum.plus(reported(row)), new Big(0)))
    const figures: Row = {}
    for (const [name, value] of Object.entries(periodFigures(reported(report)))) {
      figures[`amount${name}`] = money(value)
      // amountPrev includes the present report, amountLast stops before it: after 3,000,000 of
      // earlier work, a report of 1,000,000 shows 4,000,000 and 3,000,000.
      figures[`amountPrev${name}`] = money(value.plus(before[name]))
      figures[`amountLast${name === 'Deposit' ? 'Depposit' : name}`] = money(before[name])
    }
    const own = ['Report', 'Reply', 'Tax'].flatMap((name) => [`amount${name}`, `amountPrev${name}`])
    return {
      ...factsOf(report),
      ...periodOf(report),
      ...figures,
      batchReason: '按现场监理签认的形象进度计量',
      details: ownersOf(report, pick(figures, own)),
      adjustDetails: [],
      claimDetails: [],
    }
  })
  // amountReply holds one period's value, not a running total, so adding up the completed reports
  // counts no period twice.
  route(`GET ${reports}/totalSettleAmount`, ({ query }) => ({
    totalSettleAmount: Number(
      sum(
        table(reports).rows.filter(
          ({ contractId, billStateId }) => contractId === query.contractId && billStateId === '4',
        ),
        'amountReply',
      ),
    ),
  }))

  // The main works still go on; what is settled are smaller ones.
  refine('/pmba/PmBaJobcontractFinsettle', (settlement, i) => {
    const created = dayjs(text(settlement.createTime))
    // From 230 to 50 days before creation is 180 days, matching the totalPeriod set by additional.
    const contract: Row = {
      ...additional(contractOf(settlement), i),
      startDate: created.subtract(230, 'day').format('YYYY-MM-DD'),
      endDate: created.subtract(50, 'day').format('YYYY-MM-DD'),
    }
    const within = decimal(contract.money)
    const reward = new Big(10_000 * (hash(settlement.id) % 4))
    // The settled sum is the contract price plus 2% and the reward: 6,000,000 with a reward of
    // 20,000 gives 6,140,000, of which 6,120,000 is amountContractSettle.
    const settled = within.times(1.02).plus(reward).round(0)
    const figures = { amountIncome: settled.times(0.9), amountSettle: settled, amountTax: taxOf(settled) }
    // The derived contract has to be passed in; without it factsOf would fall back to the main
    // contract.
    return {
      ...factsOf(settlement, contract),
      ...periodOf(settlement),
      settleType: '1',
      settleExplain: '竣工资料齐全，工程量已与业主及审计单位核对一致',
      amountSettle: money(settled),
      amountContractSettle: money(settled.minus(reward)),
      amountProjectReward: money(reward),
      amountDeduct: money(0),
      finadvanceRatio: '3',
      amountFinadvance: money(settled.times(0.03)),
      amountIncome: money(figures.amountIncome),
      details: ownersOf(settlement, Object.fromEntries(Object.entries(figures).map(([key, sum]) => [key, money(sum)]))),
    }
  })

  refine('/pmba/PmBaJobcontractIncome', (income) => {
    const work = reported(income)
    const earlier = work.times(1 + (hash(income.id) % 5))
    const due = work.times(0.8)
    const history = earlier.times(0.8)
    const received = history.times(0.95)
    // With work of 1,000,000 and earlier work of 3,000,000, 800,000 is due now and 2,400,000 was
    // due before; 95% of the latter, 2,280,000, has come in, which leaves 920,000 as
    // amountIncomePower.
    const figures = {
      amountSettleContract: earlier.plus(work),
      amountIncomeContract: history.plus(due),
      amountIncome: received,
      amountIncomePower: history.plus(due).minus(received),
      amountSettleIncome: due,
      amountSettleIncomeHistory: history,
    }
    const texts = Object.fromEntries(Object.entries(figures).map(([key, sum]) => [key, money(sum)]))
    return {
      ...factsOf(income),
      ...periodOf(income),
      ...texts,
      amountReport: money(work),
      amountProjectReward: money(0),
      amountRateAdvance: money(0),
      amountDeduct: money(0),
      income: '按合同约定，月度进度款支付至已批复工程量的 80%',
      details: ownersOf(income, { ...texts, currentIncome: money(due) }),
    }
  })

  refine('/pmba/PmBaJobcontractBenefit', (benefit) => ({
    ...factsOf(benefit),
    benefitMoney: money(10_000 * (1 + (hash(benefit.id) % 40))),
  }))

  refine('/pmba/PmBaJobcontractClaim', (claim) => {
    const applied = new Big(20_000 + 1_000 * (hash(claim.id) % 600))
    const answered = isCompleted(claim)
    // Reply fields stay blank until the claim is completed. isSettle is '0' only for an answered
    // claim with an odd hash, and '1' otherwise, unanswered claims included.
    return {
      ...factsOf(claim),
      ownerId: contractOf(claim).ownerId,
      amountApply: money(applied),
      isSettle: answered && hash(claim.id) % 2 ? '0' : '1',
      replayResult: answered ? '2' : '0',
      replyDate: answered ? daysAfter(claim.createTime, 21) : '',
      amountReply: answered ? money(applied.times(0.7).round(0)) : '',
      replyOpinion: answered ? '窝工人工按 70% 计取，机械停滞费不予认可' : '',
      replyAttachment: answered ? attached(`reply ${claim.id}`) : '',
    }
  })
}
