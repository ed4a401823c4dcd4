/** The type of an acceptance says which items are checked. */
import { labelOf } from '@/api/admin/dict'
import { acceptanceCheck, type CheckLine } from '@/api/pmsafe/equipment'
import type { At, Verdict } from '@/bill/define'
import { tellUnanswered } from '@/router/tellUnanswered'
import { MISSING } from '@/util/prompt'
import { conclusionsOf } from '../equipment/checks'

interface Acceptance {
  deviceMobilizationId: string
  acceptanceType: string
  inspectId?: string
  details: CheckLine[]
}

const askedOf = ({ deviceMobilizationId, acceptanceType }: Acceptance) =>
  acceptanceCheck.getChild({ deviceMobilizationId, acceptanceType })

type Found = Pick<Acceptance, 'inspectId' | 'details'>

/** Each kind of check has conclusions of its own: those of the lines are found again by their words. */
async function reconcluded({ inspectId: from, details: lines }: Found, to?: string): Promise<CheckLine[]> {
  if (from === to || !lines.some((line) => line.inspectConclusion)) return [...lines]
  const [former, present] = await Promise.all([conclusionsOf(from), conclusionsOf(to)])
  return lines.map((line) => {
    const words = labelOf(former, line.inspectConclusion)
    return { ...line, inspectConclusion: present.find(({ label }) => label === words)?.value ?? '' }
  })
}

const itemOf = ({ inspectName, inspectContent }: CheckLine): string => [inspectName, inspectContent].join('\n')
function takeOut(lines: CheckLine[], item: CheckLine): CheckLine | undefined {
  const place = lines.findIndex((line) => itemOf(line) === itemOf(item))
  return place < 0 ? undefined : lines.splice(place, 1)[0]
}

/** The type that a record's lines follow, the lines as it brought them, and what the types before it have left behind */
interface Course {
  type: string
  brought: string[]
  left: Record<string, Found>
}
const courses = new WeakMap<At['came'], Course>()

/** What was left behind, but for the items that the user has filled in since. */
function stillLeft({ brought, left }: Course, details: CheckLine[]): Course['left'] {
  const filled = new Set(details.filter((line) => !brought.includes(JSON.stringify(line))).map(itemOf))
  const rest = ({ details, ...found }: Found) => ({
    ...found,
    details: details.filter((line) => !filled.has(itemOf(line))),
  })
  return Object.fromEntries(Object.entries(left).map(([type, found]) => [type, rest(found)]))
}

/** The lines become the items of the type. One that was there before, or under this type, keeps what was found. */
async function takeItems(record: Acceptance, asked: Awaited<ReturnType<typeof askedOf>>, { came }: At): Promise<void> {
  const { acceptanceType, details } = record
  const inspectId = asked?.inspectId ? String(asked.inspectId) : record.inspectId
  const course = courses.get(came) ?? { type: String(came.acceptanceType), brought: [], left: {} }
  const left = stillLeft(course, details)
  const [present, past] = await Promise.all([
    reconcluded(record, inspectId),
    reconcluded(left[acceptanceType] ?? { details: [] }, inspectId),
  ])
  record.details = (asked?.details ?? []).map((item) => {
    const [now, before] = [takeOut(present, item), takeOut(past, item)]
    return before ?? now ?? item
  })
  courses.set(came, {
    type: acceptanceType,
    brought: record.details.map((line) => JSON.stringify(line)),
    left: { ...left, [course.type]: { inspectId: record.inspectId, details } },
  })
  if (inspectId) record.inspectId = inspectId
}

/** A type whose items cannot be had is given up again, lest it stand over those of another. */
export async function followType(record: Acceptance, at: At): Promise<void> {
  if (!record.acceptanceType) return
  try {
    await takeItems(record, await askedOf(record), at)
  } catch (error) {
    tellUnanswered(error)
    record.acceptanceType = ''
  }
}

/** Items that a draft lacks altogether are brought in, so that the refusal shows what is to be concluded. */
export async function hasItems(record: Acceptance, at: At): Promise<Verdict> {
  const asked = await askedOf(record)
  if (record.details.length || !asked?.details?.length) return true
  await takeItems(record, asked, at)
  return MISSING
}
