import { decimal, money } from '../../core/amounts'
import type { Context } from '../../core/context'
import { dayOf, isCompleted } from '../../core/documents'
import { isOpenTo } from '../../core/entities'
import { Failure, pick, rowsOf, text, type Call, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { day, daysAfter, idOf } from '../../core/store'
import { completed } from '../../services/masterData/completed'
import { supplierBase } from '../../services/masterData/index'

const notices = '/pmba/PmBaBidInfoIssue'
const changes = '/pmba/PmBaBidInfoIssueAdjust'
const effective = '/pmba/PmBaBidInfoIssueFinal'
const publications = '/pmba/PmBaBidInfoPublic'
export const enrolments = '/supplier/PmBaBidInfoEnroll'

/** The first bidder is in the supplier register. */
type Tender = [name: string, content: string, category: string, yuan: number, number: number, bidders: string[]]

const steel = ['江州鑫源钢铁贸易有限公司', '云州华钢物资有限公司', '湖阳中联金属材料有限公司']
const tenders: Tender[] = [
  ['热轧带肋钢筋采购', 'HRB400E 钢筋 Φ12 至 Φ32，按月计划分批送至现场，含运输及卸车。', '2', 4_860_000, 1260, steel],
  [
    '防水工程专业分包',
    '地下室底板、外墙及屋面防水，包工包料，含闭水试验。',
    '1',
    1_730_000,
    1,
    ['江州精筑防水工程有限公司', '云州固盾防水工程有限公司'],
  ],
  ['型钢及钢板采购', 'Q355B H 型钢及中厚板，定尺供货，随车附质量证明书。', '2', 2_940_000, 680, steel],
  [
    '塔式起重机租赁',
    'QTZ80 塔式起重机，含进出场、安拆、顶升及操作人员。',
    '4',
    1_270_000,
    3,
    ['江州腾飞起重设备租赁有限公司', '湖阳力通机械租赁有限公司'],
  ],
  [
    '二次结构劳务分包',
    '砌体、构造柱、圈梁及内墙抹灰，含辅材和小型机具。',
    '0',
    3_560_000,
    1,
    ['江州恒信建筑劳务有限公司', '云州众诚建筑劳务有限公司'],
  ],
]
/** So many of the latest notices still take enrolments. */
const OPEN = 7

const ofNotice = `projectId parentProjectId projectName province modelLine floorage makeDate makeUser makeUserId makeOgn
  makeOgnId bidIssueId bidName bidContent bidCategory purchaseType checkAmount currencyId currency payDeposit
  depositAmount bidType offerAsk bidManager bidManagerPhone startDate endDate openDate bidNumber publictyAttachment
  listAttachment explainAttachment`.split(/\s+/)
const ofBidder = ['bidOgn', 'creditCode', 'supplierManager', 'supplierManagerPhone']
const ofAuthor = ['createUser', 'createUserId', 'createDpt', 'createDptId', 'createPsmFullId', 'createPsmFullName']
const rivals = [
  ['杜文斌', '13958410276'],
  ['邵丽华', '15868273940'],
]

const file = (name: string) => idOf(`file ${name}.txt`)

export function installTenders({ route, table, seed, refine }: Context): void {
  const issued = () => table(notices).rows.filter(isCompleted)
  const isOver = ({ endDate }: Row) => text(endDate) < day()
  const filesOf = (...ids: unknown[]) =>
    text(ids.join(','))
      .split(',')
      .flatMap((id) => table('/admin/sys-file').get(id) ?? [])
      .map((one) => pick(one, ['id', 'url', 'original']))

  refine(notices, (row, i) => {
    const [bidName, bidContent, bidCategory, yuan, number] = tenders[i % tenders.length]
    const makeDate = dayOf(row)
    const endDate = i < OPEN ? day(14 - i) : daysAfter(makeDate, 10)
    const deposit = yuan > 2_000_000
    return {
      bidIssueId: idOf(`tender ${row.id}`),
      bidName: text(row.projectName) + bidName,
      bidContent,
      bidCategory,
      bidNumber: String(number),
      checkAmount: money(yuan + (i % 3) * 120_000),
      payDeposit: deposit ? '0' : '1',
      depositAmount: money(deposit ? 50_000 : 0),
      purchaseType: '0',
      bidType: '0',
      currencyId: '0',
      currency: '人民币',
      makeDate,
      makeUser: row.createUser,
      makeUserId: row.createUserId,
      makeOgn: row.createOgn,
      makeOgnId: row.createOgnId,
      bidManager: '王雪梅',
      bidManagerPhone: '13805712046',
      startDate: daysAfter(makeDate, 1),
      endDate,
      openDate: daysAfter(endDate, 5),
      state: isCompleted(row) ? '0' : row.billStateId === '3' ? '1' : '2',
      publictyAttachment: file('招标公告'),
      listAttachment: file('招标清单'),
      explainAttachment: file('投标须知'),
    }
  })

  /** A change gives three days more to the latest notice that had gone out before it. */
  refine(changes, ({ createTime }) => {
    const notice: Row = issued().find((one) => text(one.createTime) < text(createTime)) ?? issued().at(-1) ?? {}
    return {
      ...pick(notice, [...ofNotice, 'state']),
      endDate: daysAfter(notice.endDate, 3),
      bidContent: `${text(notice.bidContent)}\n因招标清单调整，报名时间顺延三天。`,
    }
  })

  function effectiveOf(notice: Row): Row {
    const adjusts = table(changes).rows.filter((one) => one.bidIssueId === notice.bidIssueId && isCompleted(one))
    const current = { ...notice, ...pick(adjusts[0] ?? {}, adjusts.length ? ofNotice : []) }
    const publicState = !isCompleted(notice) ? '0' : isOver(current) ? '3' : '2'
    return { ...current, adjusts, publicState, acEndDate: current.endDate }
  }
  function noticeAt({ query }: Call): Row {
    const notice = table(notices).find(({ bidIssueId }) => bidIssueId === query.bidIssueId)
    if (!notice) throw new Failure('招标公告不存在或已被删除')
    return effectiveOf(notice)
  }
  // Effective notices are worked out at every call
  seed(effective, [])

  /** The registered bidder has yet to enrol for the latest notice, and has left the fourth. */
  seed(enrolments, () =>
    issued().flatMap((notice, nth) => {
      const bidders = tenders.find(([name]) => text(notice.bidName).endsWith(name))?.[5] ?? []
      return bidders.flatMap((bidOgn, i) => {
        if (!nth && !i) return []
        const registered = table(supplierBase).find(({ name }) => name === bidOgn)
        const [supplierManager, supplierManagerPhone] = rivals[(i + 1) % 2]
        const enrollDate = text(notice.startDate)
        const left = nth === 3 && i === 0
        const contact = { creditCode: `91330200MA2${idOf(bidOgn).slice(-7)}`, supplierManager, supplierManagerPhone }
        const bidder = registered ? pick(registered, Object.keys(contact)) : contact
        return {
          ...completed(`enrolment ${notice.id} ${i}`, `BM${nth + 1}0${i + 1}`, {}, enrollDate),
          ...pick(notice, ofNotice),
          ...bidder,
          bidOgn,
          createUser: bidder.supplierManager,
          enrollDate,
          enrollExplain: '我单位具备相应资质和同类业绩，自愿参加本次投标。',
          qualifedAttachment: file('营业执照及资质证书'),
          achievementAttachment: file('近三年业绩表'),
          state: left ? '1' : !isOver(notice) ? '0' : i === (nth === 3 ? 1 : 0) ? '3' : '4',
          ...(left && {
            stopDate: enrollDate,
            stopUser: bidder.supplierManager,
            stopReason: '同期订单已满，无法保证工期',
          }),
        }
      })
    }),
  )
  const enrolledFor = (bidIssueId: unknown) => table(enrolments).rows.filter((one) => one.bidIssueId === bidIssueId)

  /** A publication as the server prepares it, without id, state and author. */
  function resultOf(notice: Row): Row {
    const details = enrolledFor(notice.bidIssueId)
      .filter(({ state }) => state !== '1')
      .map((bidder, i) => ({
        ...pick(bidder, ofBidder),
        id: idOf(`bid ${bidder.id}`),
        bidAmount: money(decimal(notice.checkAmount).times(0.9437 + i * 0.0213)),
        bidRemark: i ? `第${'一二三'[i]}中标候选人` : '综合评分第一，确定为中标单位',
        fileDetails: filesOf(bidder.achievementAttachment),
      }))
    return { ...pick(effectiveOf(notice), ofNotice), id: null, billStateId: null, publicState: '3', details }
  }

  /** Nobody has begun to publish the latest result; the one before lies with whoever has the drafts. */
  seed(publications, () => {
    const clerk = table(notices).find(({ billStateId }) => billStateId === '0') ?? {}
    return issued()
      .filter(isOver)
      .slice(1)
      .map((notice, nth) => {
        const publicDate = text(notice.openDate)
        return {
          ...resultOf(notice),
          ...completed(`result ${notice.id}`, `ZBGS0${nth + 1}`, pick(nth ? notice : clerk, ofAuthor), publicDate),
          ...(!nth && { billStateId: '0', billState: '编辑中' }),
          publicDate,
          publicContent: '经评标小组评审，现将中标结果予以公示，公示期三天。如有异议，请在公示期内书面提出。',
        }
      })
  })
  function results(): Row[] {
    const { rows } = table(publications)
    const isWaiting = (notice: Row) => isOver(notice) && !rows.some((one) => one.bidIssueId === notice.bidIssueId)
    return [...issued().filter(isWaiting).map(resultOf), ...rows]
  }

  /** Whoever is no supplier tries the pages as the first one. */
  const bidderOf = ({ user }: Call): Row =>
    table(supplierBase).find(({ creditCode }) => creditCode === user?.creditCode) ?? table(supplierBase).rows[0]
  const ownEnrolment = (call: Call, bidIssueId: unknown) =>
    enrolledFor(bidIssueId).find(({ creditCode }) => creditCode === bidderOf(call).creditCode)
  const paged = (rows: Row[], { query }: Call) => page(selectRows(rows, query), query)

  route('GET /admin/SysEnterprise/getMyEnterprise', (call) => [pick(bidderOf(call), ['id', 'name', 'creditCode'])])
  route(`GET ${effective}/getBidInfoByBidIssueId`, (call) => ({
    ...noticeAt(call),
    state: ownEnrolment(call, call.query.bidIssueId)?.state ?? '2',
  }))
  route(`GET ${effective}/getPmBaBidInfoEnrollPage`, (call) =>
    paged(
      enrolledFor(call.query.bidIssueId).map((one) => ({
        ...pick(one, ['id', 'enrollDate', 'state', 'createTime', ...ofBidder]),
        fileDetails: filesOf(one.qualifedAttachment, one.achievementAttachment),
      })),
      call,
    ),
  )
  route(`GET ${effective}/getPmBaBidInfoPublicDetailPage`, (call) =>
    paged(rowsOf(results().find(({ bidIssueId }) => bidIssueId === call.query.bidIssueId)?.details), call),
  )

  route(`GET ${publications}/page`, (call) =>
    paged(
      results().filter(({ billStateId }) => call.query.defaultFlag !== 'true' || billStateId !== '4'),
      call,
    ),
  )
  route(`GET ${publications}/getByBidIssueIdOrId`, ({ query: { id, bidIssueId } }) =>
    results().find((one) => (id ? one.id === id : one.bidIssueId === bidIssueId)),
  )

  /** With a day, the tenders that are still open on it. */
  route(`GET ${enrolments}/page`, (call) =>
    paged(
      issued()
        .map((notice) => {
          const own = ownEnrolment(call, notice.bidIssueId)
          return {
            ...pick(effectiveOf(notice), [...ofNotice, 'publicState']),
            issueCreateTime: notice.createTime,
            id: own?.id ?? null,
            state: own?.state ?? '2',
            billStateId: own?.billStateId ?? '0',
            sign: true,
          }
        })
        .filter((tender: Row) => text(tender.endDate) >= text(call.query.endDate)),
      { ...call, query: { ...call.query, endDate: '' } },
    ),
  )
  route(
    `GET ${enrolments}/getByBidIssueIdOrId`,
    (call) =>
      table(enrolments).find((one) => one.id === call.query.id && isOpenTo(call.user)(one)) ??
      ownEnrolment(call, call.query.bidIssueId) ?? { ...pick(noticeAt(call), ofNotice), billStateId: '0', state: '2' },
  )
}
