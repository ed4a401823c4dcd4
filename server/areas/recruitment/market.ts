/*
 * Serves searches and single reads over postings and talents, and records stars, deliveries and
 * resumes. Both kinds of read pass stored rows through `seen`, which adds columns that depend on
 * the caller, and a search then filters, sorts and pages the result. The writing routes change the
 * collections and invitations from which `seen` works out those columns, so their effect shows at
 * the next read.
 */
import type { Context } from '../../core/context'
import { list, record, rowsOf, text, type Call, type Row } from '../../core/http'
import { page } from '../../core/query'
import { now } from '../../core/store'
import { postingBase, talentBase } from './listings'

const collections = '/hr/HrPersonalJobIntentionDetail'
const invitations = '/hr/HrInvitationRecord'
const resumes = '/hr/HrResumeContent'

/**
 * Without ranges any value passes; otherwise one matching range is enough. Both ends count, so 35
 * lies in 30 to 35. A bound that is undefined becomes NaN, and its range then matches nothing.
 */
const inRanges = (value: unknown, ranges: unknown): boolean =>
  !rowsOf(ranges).length ||
  rowsOf(ranges).some(
    ({ startValue, endValue }) => Number(value) >= Number(startValue) && Number(value) <= Number(endValue),
  )

/**
 * Joins the conditions with "and". It expects a row that has been through `seen`, since
 * `collectState` and `inviteId` come from there.
 */
function fits(row: Row, asked: Row): boolean {
  // Matches part of a text, which also finds one id inside the comma-joined `destinationAreaId`.
  // An empty search text is contained in any string and so filters nothing.
  const holds = (column: string, key = column) => text(row[column]).includes(text(asked[key]))
  const departures = list(asked.fastestDepartureTimeList)
  const date = text(row.issueDate)
  // Dates are compared as text, which works because year, month and day stand in that order. An
  // empty end date falls back to the row's own date and so holds. `dataType` narrows to starred
  // rows only as the number 0.
  return (
    ['sign', 'sex', 'ogn', 'desiredPosition'].every((column) => holds(column)) &&
    holds('destinationAreaId', 'destinationAreaIdLike') &&
    ['age', 'seniority', 'salaryExpectation'].every((column) => inRanges(row[column], asked[`${column}List`])) &&
    (!departures.length || list(row.fastestDepartureTime).some((code) => departures.includes(code))) &&
    date >= text(asked.issueDateStart) &&
    date <= (text(asked.issueDateEnd) || date) &&
    (asked.dataType !== 0 || row.collectState === 1) &&
    (!(asked.deliverData || asked.inviteData) || Boolean(row.inviteId))
  )
}

/** Board and pool, as the asking user sees them: with his stars, his invitations and his deliveries. */
export function installMarket({ route, table }: Context): void {
  // Takes the call and the main id first and returns a test on rows, so that the same condition
  // serves `find` and `filter`.
  const his =
    ({ user }: Call, mainId: unknown) =>
    (row: Row) =>
      row.mainId === mainId && row.createUserId === user?.userId

  function seen(row: Row, call: Call): Row {
    // An invitation in state 2 is passed over, and the row then looks as if there were none.
    const invitation = table(invitations).find((one) => his(call, row.id)(one) && text(one.inviteState) !== '2')
    // Works on a copy, so one user's view does not get into the stored row. `collectState`
    // concerns the caller alone, while `collectNumber` counts the stars of all users.
    return {
      ...row,
      collectState: table(collections).find(his(call, row.id)) ? 1 : 0,
      collectNumber: table(collections).rows.filter(({ mainId }) => mainId === row.id).length,
      inviteId: invitation?.id ?? null,
      imGroupId: invitation?.imGroupId ?? null,
    }
  }
  const search = (base: string) => (call: Call) => {
    const asked = record(call.body)
    // Sorts by salary if `orderByParam` is set, else by creation time. A truthy `sortParam` turns
    // the order round: 12000 against 15000 gives -3000, times -1 is 3000, and 15000 comes first.
    const keyOf = (row: Row) => (asked.orderByParam ? Number(row.salaryExpectation) : Date.parse(text(row.createTime)))
    const rows = table(base)
      .rows.map((row) => seen(row, call))
      .filter((row) => fits(row, asked))
      .sort((a, b) => (keyOf(a) - keyOf(b)) * (asked.sortParam ? -1 : 1))
    return page(rows, { current: text(asked.current), size: text(asked.size) })
  }
  const read = (base: string) => (call: Call) => {
    // The id comes from the path where the route has one, else from the query.
    const row = table(base).get(call.params.id ?? text(call.query.id))
    return row && seen(row, call)
  }

  route('POST /hr/HrPlanRecruit/getRecruitmentList', search(postingBase))
  route('GET /hr/HrPlanRecruit/getByRecruitmentListId', read(postingBase))
  route(`POST ${talentBase}/getPage`, search(talentBase))
  route(`GET ${talentBase}/talentsHighSeas/:id`, read(talentBase))

  route(`GET ${collections}/cancelCollection`, (call) => {
    // `filter` yields a separate array, so removing rows does not disturb the loop. The answer is
    // true even if there was no star.
    for (const { id } of table(collections).rows.filter(his(call, call.query.mainId))) table(collections).remove(id)
    return true
  })

  // A delivery opens the record on which applicant and poster keep their chat
  route(`POST ${resumes}`, (call) => {
    const resume = record(call.body)
    const { mainId } = resume
    // A second delivery by the same user for the same `mainId` adds a resume but no second record.
    if (mainId && !table(invitations).find(his(call, mainId)))
      table(invitations).add({ mainId, inviteState: 0, createUserId: call.user?.userId })
    // `id` and `createTime` stand after the spread, so values sent in the body do not count.
    return table(resumes).add({ ...resume, id: '', createTime: now() })
  })

  route('GET /admin/SysEnterprise/getSysEnterpriseByTenantId/:tenantId', ({ params }) => {
    // Several nodes can carry one tenant's id; the one with parent '0' is the top, and just its
    // name is handed out.
    const firm = table('/admin/org').find((node) => node.tenantId === params.tenantId && node.parentId === '0')
    return firm && { name: firm.name }
  })
}
