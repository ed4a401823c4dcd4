import { getMyInformLogin } from '@/api/admin/myInform'
import { getNotes, putNotes, setNotes, type Resume } from '@/api/hr/recruitment'
import { tellUnanswered } from '@/router/tellUnanswered'
import { byKeys, useAdding } from '@/router/useAdding'
import { getCurrPsmInfo } from '@/store/who'
import { now, today } from '@/util/date'
import { sender } from '../recruitment/sender'

const [OWN, DELIVERED] = [0, 1]

export function ageOf(birthdate?: string | null, day = today()): number | '' {
  if (!birthdate) return ''
  return Number(day.slice(0, 4)) - Number(birthdate.slice(0, 4)) - (day.slice(5) < birthdate.slice(5, 10) ? 1 : 0)
}

/** What arrives when the form is open already */
type Learn = (facts: Partial<Resume>) => void

/** A first résumé begins with what the personnel files know. */
function prefilled(learn: Learn): Resume {
  const { user = '', userId, phone = '' } = getCurrPsmInfo() ?? {}
  getMyInformLogin().then(
    (known) =>
      known &&
      learn({ sex: known.gender ?? '', age: ageOf(known.birthdate), dateEmployment: known.professionDate ?? '' }),
    tellUnanswered,
  )
  const owner = { ...sender(), userId, create_user_id: userId }
  return {
    ...owner,
    id: '',
    dataType: OWN,
    mainId: '',
    userName: user,
    phone,
    sex: '',
    age: '',
    workplace: '',
    dateEmployment: '',
    reasonsJobHunting: '',
    fastestDepartureTime: '',
    visibleContent: '',
    personalJobDescription: '',
    attachment: '',
  }
}

async function resumesOf(which: object): Promise<Resume[]> {
  const userId = getCurrPsmInfo()?.userId
  return (await getNotes({ userId, create_user_id: userId, ...which })).records
}

/** "view": the copy that went to the posting. "add": a new copy for it. Else the user's own, whatever posting is named. */
export async function readResume(
  operateType?: string,
  postingId?: string,
  learn: Learn = () => {},
): Promise<Resume | undefined> {
  const first = async (which: object) => (await resumesOf(which))[0]
  if (operateType === 'view' && postingId) return first({ dataType: DELIVERED, mainId: postingId })
  const own = (await first({ dataType: OWN })) ?? prefilled(learn)
  return operateType === 'add' && postingId
    ? { ...own, id: '', createTime: now(), dataType: DELIVERED, mainId: postingId }
    : { ...own, dataType: OWN, mainId: '' }
}

/** Stores the résumé of a form, a new one once only. */
export function useResumeStoring() {
  let rows: Resume[] = []
  const add = useAdding<Resume>({
    add: setNotes,
    newest: async ({ dataType, mainId }) => (rows = await resumesOf(mainId ? { dataType, mainId } : { dataType })),
    read: async (id) => rows.find((row) => String(row.id) === id) ?? null,
    differing: byKeys('userName', 'phone', 'workplace', 'personalJobDescription', 'attachment'),
    amend: (changes, stored) => putNotes({ ...stored, ...changes }),
  })
  return (resume: Resume) => (resume.id ? putNotes(resume) : add(resume))
}
