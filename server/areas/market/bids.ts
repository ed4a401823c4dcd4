/*
 * Fills the bidding registers as a chain. Each lead in `Info` gets a building project, a matching
 * owner and a price that follows from the floor area. The steps `Start`, `Result` and `Disclose`
 * each pick a completed lead by their index, repeat its fields and add proposed staff. The owners
 * must be in their table, and some lead must be completed, before these rows can be worked out.
 */
import { decimal, money } from '../../core/amounts'
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { pick, record, text, type Row } from '../../core/http'
import { daysAfter, idOf } from '../../core/store'
import { labelOf } from '../../services/dictionaries/data'
import { readOrganisation } from '../../services/organisation/index'
import { ownerBase } from './owners'

const base = (step: string) => `/market/PmMarketBidding${step}`
/**
 * The ids are the positions as text. Leads alternate between the first two modes; the third is
 * only offered by the route.
 */
const modes = ['施工总承包', '工程总承包', '专业承包'].map((name, i) => ({ id: String(i), name, state: '1' }))

/** Name, owner's field, product line, district, and size in square metres. */
const leads: [string, RegExp, string, string, number][] = [
  ['妇幼保健院新院区', /卫生|医/, '医疗建筑', '滨江新区', 86000],
  ['科创园二期厂房', /科创/, '工业建筑', '高新区', 124000],
  ['南湖实验小学', /教育/, '教育建筑', '南湖区', 38500],
  ['城西净水厂扩建', /水务/, '水务工程', '城西区', 21000],
  ['锦华苑四标段', /置业|地产/, '住宅建筑', '城北区', 152000],
  ['北环快速路跨河桥', /交通|市政/, '桥梁工程', '城北区', 46000],
  ['会展中心二期精装修', /会展/, '装饰装修', '滨江新区', 57000],
  ['公共卫生中心实验楼', /卫生|医/, '医疗建筑', '南湖区', 29800],
  ['轨交五号线车站机电', /轨道/, '机电安装', '高新区', 64000],
  ['城北高级中学迁建', /教育/, '教育建筑', '城北区', 92000],
  ['云栖路南延道路', /交通|市政/, '市政道路', '城西区', 73000],
  ['滨江雨水泵站', /水务/, '水务工程', '滨江新区', 8600],
  ['科创园人才公寓', /科创/, '住宅建筑', '高新区', 68000],
  ['南湖湿地公园二期', /园林|城市/, '园林绿化', '南湖区', 110000],
]

/**
 * Shared by `Start` and `Disclose`. Each key is a field of the row, and its list holds the values
 * that the samples may show.
 */
const terms = {
  materialAdjustment: ['钢材、混凝土信息价波动超过 5% 的部分予以调整。', '人工费按政策文件调整，措施费包干。'],
  changeConfirm: ['发生后 14 天内报送，业主 28 天内确认。'],
  appointSubpackage: ['电梯、变配电', '无'],
  completedReplyDate: ['7-14', '28'],
  limitCompleted: ['6 个月', '90 天'],
  advanceChargeRatio: ['10', '15'],
  completedPayRatio: ['85', '90'],
  closedPayRatio: ['97'],
  progressType: ['0', '1'],
  progressMonthRatio: ['80', '70'],
  progressJointRatio: ['', '80'],
  jointPayDate: ['', '3 个月'],
  nocashpayPart: ['1', '0'],
  nocashpayType: ['', '0'],
  nocashpayRatio: ['', '20'],
  abandon: ['1'],
  abandonReason: [''],
  depositType: ['0', '1'],
  depositRatio: ['3'],
  depositReturn: ['土建2年，防水5年', '2'],
  whetherPeriodBreachLimit: ['0'],
  qualityPenalty: ['未达到约定质量标准，按合同价的 1% 处罚。'],
  safePenalty: ['未获市级标化工地，处罚 20 万元。'],
  notinplacePenalty: ['项目经理每月到岗不足 22 天，每天处罚 2000 元。'],
  otherPenalty: ['无'],
  argueAddress: ['江州市'],
  advanceChargeType: ['0'],
  advanceChargeTypeRaio: ['10', '15'],
  appointmentType: ['0', '2'],
  appointmentTypeRaio: ['5'],
  nostopWork: ['1', '0'],
  contractTerms: ['', '争议期间不得停工，业主逾期付款超过 56 天的除外。'],
}
/**
 * Field to post. `proposed` makes two fields of each entry, so `projectManager` also brings
 * `projectManagerId`.
 */
const staff = {
  projectManager: '项目经理',
  siteManager: '施工员',
  businessManager: '成本专员',
  technicalDirector: '项目总工',
}
const managerCertificate = ['一级建造师（建筑工程）', '一级建造师（市政公用工程）']

/**
 * Fields that a step takes over under the same name; those whose name differs are mapped in
 * `follow`.
 */
const repeated =
  'projectName owner modelApp modelLine province area address tenderee tendereeCompany tenderer tendererCompany projectScale projectScaleUnitId'.split(
    ' ',
  )
const tracking = ['contractAmount', 'ognName', 'ownerPerson', 'contact']
/**
 * Both sums are shares of the contract amount: 326,800,000 gives a bid of 313,728,000 and own
 * costs of 235,296,000. The planned dates count from the creation of the row passed in, which for
 * the later steps is the lead.
 */
const won = ({ contractAmount, createTime }: Row) => ({
  planSignTime: daysAfter(createTime, 30),
  planEnterDate: daysAfter(createTime, 45),
  bidAmount: money(decimal(contractAmount).times(0.96)),
  selfAmount: money(decimal(contractAmount).times(0.72)),
})

/** Start, result and disclosure of a bid repeat a completed lead. */
export function installBids({ sample, refine, route, table }: Context): void {
  route('POST /pmproject/pmperformancemodedict/match', () => modes, { unlessTaken: true })

  // The index wraps round, so a few holders serve many rows. At least one member must hold the
  // post: with none, the result is undefined and the callers fail when they take it apart.
  const holder = (post: string, i: number) => {
    const { members, postOf } = readOrganisation({ table })
    const holders = members()
      .map(postOf)
      .filter(({ pos }) => pos === post)
    return holders[i % holders.length]
  }
  const proposed = (posts: Record<string, string>, i: number): Row =>
    Object.assign(
      {},
      ...Object.entries(posts).map(([key, post]) => {
        const { user, userId } = holder(post, i)
        return { [key]: user, [`${key}Id`]: userId }
      }),
    )

  refine(base('Info'), (row, i) => {
    const [projectName, field, modelLine, district, size] = leads[i % leads.length]
    const owners = table(ownerBase).rows
    // The first owner whose name fits the pattern wins. If none fits, the owners are taken in
    // turn, so a lead has an owner as long as the table is not empty.
    const owner = owners.find(({ name }) => field.test(text(name))) ?? owners[i % owners.length]
    // The code is read from the nested record because the owner's own `insdustryType` already
    // holds the label.
    const insdustryId = text(record(owner.pmbaQichacha).insdustryType)
    const contractAmount = money(size * 3800)
    // The new contract amount must come after the row's fields, or the bid would be worked out
    // from the old one.
    const { bidAmount: bidMoney, selfAmount } = won({ ...row, contractAmount })
    // Also serves as the list of bid fields: a lead that is not completed gets the same keys with
    // empty text.
    const bid = {
      startDate: daysAfter(row.createTime, 1),
      bidDate: `${daysAfter(row.createTime, 2)} 09:00:00`,
      openDate: `${daysAfter(row.createTime, 2)} 14:00:00`,
      bidForm: '0',
      bidResult: '0',
      bidMoney,
      selfAmount,
    }
    const { dpt, dptId, user, userId } = holder('投标专员', i)
    const isBid = isCompleted(row)
    // Drafts show what a hardly filled form looks like. The first row is exempt and stays full
    // whatever its state.
    const isSparse = i > 0 && row.billStateId === '0'
    // The first row writes its size with the unit, 8.6万平方米 for 86,000, while the others give the
    // bare number. The sparse fields are spread last, because they must replace the province set
    // further up.
    return {
      projectName,
      projectId: undefined,
      parentProjectId: undefined,
      ownerId: owner.id,
      owner: owner.name,
      ownerKind: owner.ownerKind,
      insdustryId,
      insdustryType: labelOf('market_industry_type', insdustryId),
      modelAppId: modes[i % 2].id,
      modelApp: modes[i % 2].name,
      modelLineId: idOf(`MK_LINE_PRODUCT ${modelLine}`),
      modelLine,
      areaId: idOf('MK_AREA 江州市'),
      area: '江州市',
      provinceId: idOf(`MK_AREA ${district}`),
      province: district,
      address: `${district}规划 ${i + 3} 号地块`,
      tenderee: '1',
      tendereeCompany: '',
      tendereeCompanyId: '',
      tenderer: '1',
      tendererCompany: '',
      tendererCompanyId: '',
      projectScale: i ? String(size) : `${size / 10_000}万平方米`,
      projectScaleUnitId: '0',
      projectScaleUnit: labelOf('market_metering_segment', '0'),
      contractAmount,
      ognName: dpt,
      ognId: dptId,
      ownerPerson: user,
      ownerPersonId: userId,
      isLaunchStart: isBid ? '1' : '0',
      ...(isBid ? bid : Object.fromEntries(Object.keys(bid).map((key) => [key, '']))),
      terminationPeopleName: '',
      terminationTraceTime: '',
      terminationReason: '',
      ...(isSparse && { provinceId: null, qualificationId: null }),
    }
  })

  // `more` comes last in the row, so a step can override both what it repeats and the renamed
  // fields.
  const follow = (
    step: string,
    values: Record<string, string[]>,
    posts: Record<string, string>,
    more: (lead: Row) => Row,
  ) => {
    sample(base(step), { values })
    refine(base(step), (_, i) => {
      // Only completed leads carry bid dates and a result. With fewer leads than rows the index
      // wraps round, and several rows then repeat one lead.
      const completed = table(base('Info')).rows.filter(isCompleted)
      const lead = completed[i % completed.length]
      const renamed = { projectId: lead.id, unitNature: lead.ownerKind, insdustry: lead.insdustryType }
      return { ...pick(lead, repeated), ...renamed, parentProjectId: undefined, ...proposed(posts, i), ...more(lead) }
    })
  }
  const bidYield = ['6.5', '8.2', '5.8']
  follow('Start', { ...terms, managerCertificate }, staff, (lead) =>
    pick(lead, [...tracking, 'qualification', 'qualificationId']),
  )
  // The result has its own names for the lead's bid form, outcome and dates, so these are mapped
  // one by one. Here `qualification` takes the id, whereas the disclosure below takes the lead's
  // `qualification` as it is.
  follow('Result', { managerCertificate, bidYield }, staff, (lead) => ({
    ...pick(lead, [...tracking, 'initDate']),
    ...won(lead),
    qualification: lead.qualificationId,
    bidFormType: lead.bidForm,
    results: lead.bidResult,
    biddingTime: lead.bidDate,
    bidOpeningTime: lead.openDate,
    attachment: undefined,
  }))
  // Only the project manager is proposed here, and the unit field gets the id of the unit, not its
  // label.
  follow('Disclose', { ...terms, bidYield }, { projectManager: staff.projectManager }, (lead) => ({
    ...won(lead),
    qualification: lead.qualification,
    projectScaleUnit: lead.projectScaleUnitId,
  }))
}
