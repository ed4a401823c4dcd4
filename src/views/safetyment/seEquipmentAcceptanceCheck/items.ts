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

/** Each kind of check has conclusions of its own: those of the lines are found again by their words. */
async function reconcluded(lines: CheckLine[], from?: string, to?: string): Promise<CheckLine[]> {
  if (from === to || !lines.some((line) => line.inspectConclusion)) return lines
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

/** the lines that each kind of check has left behind since a record came, the latest first */
const left = new WeakMap<At['came'], Record<string, CheckLine[]>>()

/** The lines become the items of the type. One that was there before, or under this type, keeps what was found. */
async function takeItems(record: Acceptance, asked: Awaited<ReturnType<typeof askedOf>>, { came }: At): Promise<void> {
  const { inspectId: from = '', details } = record
  const inspectId = asked?.inspectId ? String(asked.inspectId) : from
  const present = await reconcluded(details, from, inspectId)
  const before = left.get(came) ?? {}
  const earlier = [...(before[inspectId] ?? [])]
  const former = present.map((line, place) => {
    const old = takeOut(earlier, line)
    // One that was concluded anew, in words that only the type before has, is open again
    return details[place]!.inspectConclusion || !old ? line : { ...old, remarks: line.remarks || old.remarks }
  })
  former.push(...earlier)
  left.set(came, { ...before, [from]: [...details.map((line) => ({ ...line })), ...(before[from] ?? [])] })
  record.details = (asked?.details ?? []).map((item) => takeOut(former, item) ?? item)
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
