/** The type of an acceptance says which items are checked. */
import { labelOf } from '@/api/admin/dict'
import { acceptanceCheck, type CheckLine } from '@/api/pmsafe/equipment'
import type { Verdict } from '@/bill/define'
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

/** The lines become the items of the type. One that was there before keeps what was found. */
async function takeItems(record: Acceptance, asked: Awaited<ReturnType<typeof askedOf>>): Promise<void> {
  const inspectId = asked?.inspectId ? String(asked.inspectId) : record.inspectId
  const former = [...(await reconcluded(record.details, record.inspectId, inspectId))]
  record.details = (asked?.details ?? []).map((item) => {
    const place = former.findIndex((line) => itemOf(line) === itemOf(item))
    return place < 0 ? item : former.splice(place, 1)[0]!
  })
  if (inspectId) record.inspectId = inspectId
}

/** A type whose items cannot be had is given up again, lest it stand over those of another. */
export async function followType(record: Acceptance): Promise<void> {
  if (!record.acceptanceType) return
  try {
    await takeItems(record, await askedOf(record))
  } catch (error) {
    tellUnanswered(error)
    record.acceptanceType = ''
  }
}

/** Items that a draft lacks altogether are brought in, so that the refusal shows what is to be concluded. */
export async function hasItems(record: Acceptance): Promise<Verdict> {
  const asked = await askedOf(record)
  if (record.details.length || !asked?.details?.length) return true
  await takeItems(record, asked)
  return MISSING
}
