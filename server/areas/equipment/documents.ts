/*
 * Provides the sample documents written over a device's life, from the application to install it
 * to its return to work after a stop, and the routes that serve them. One table of steps, `life`,
 * drives the loop that refines the samples and adds the routes for each kind. Rows with the same
 * index in different kinds belong to one device and one occasion, so a later step can quote an
 * earlier one. The conclusions are seeded under the same ids that the checked items refer to.
 */
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { text, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { day, daysAfter, idOf } from '../../core/store'
import { baseOf, states, writtenOn, type Devices } from './devices'
import { conclusions, installer, kinds } from './kinds'

/** So many devices have samples: two of every kind, from their installation and from their last jacking. */
const FOLLOWED = 7
/**
 * A document in this state counts as closed even when it is not completed, so its device can get a
 * new one.
 */
const TERMINATED = '3'
/** The acceptance of an anchoring has no list of items. */
const WITHOUT_ITEMS = '1'

/**
 * Picked by round: index 0 is the recent jacking, index 1 the installation 90 days before it.
 * Neither has the acceptanceType WITHOUT_ITEMS, so a sampled acceptance can carry a list of items.
 */
const jobs = [
  {
    items: '1',
    acceptanceType: '2',
    taskContent: '顶升加节六节，同步加装一道附着',
    description: '风力四级以上停止顶升，作业半径内设警戒区并派专人监护',
  },
  {
    items: '0',
    acceptanceType: '0',
    taskContent: '整机安装至初始高度，调试各限位装置',
    description: '汽车吊支腿处铺设路基板，高处作业人员全程系挂安全带',
  },
]
const operators = [
  { workType: '司机', name: '罗大勇', idcard: '330100198604120035', sex: '男', workCode: '江A042019003116' },
  { workType: '信号司索工', name: '何秀兰', idcard: '330100199009230048', sex: '女', workCode: '江A032021000872' },
]

/** The items to check on a device, with what was found unless they are still `blank`. */
function checked({ deviceKind }: Row, blank: boolean, note = 'remarks'): Row {
  // A kind that `kinds` does not know yields an empty list. The conclusion is an id made from the
  // same text as in the seed of SeDeviceConclusion, so the two must change together. A found text
  // containing 已更换 gives 整改后合格, any other gives 合格.
  const kind = text(deviceKind)
  return {
    details: (kinds[kind]?.items ?? []).map(([inspectName, inspectContent, found]) => ({
      inspectName,
      inspectContent,
      [note]: blank ? '' : found,
      inspectConclusion: blank ? '' : idOf(`conclusion ${kind} ${/已更换/.test(found) ? '整改后合格' : '合格'}`),
    })),
  }
}

/** Only an inspection says which conclusions are its own. */
const inspected = (device: Row, blank: boolean): Row => ({
  ...checked(device, blank, 'inspectDescribe'),
  inspectId: idOf(`inspection ${text(device.deviceKind)}`),
})

interface Occasion {
  device: Row
  date: string
  job: (typeof jobs)[number]
  /** the sample of another kind from the same occasion */
  of: (kind: string) => Row
}
interface Step {
  /** the device's state when the sample was written */
  state: string
  sample(occasion: Occasion): Row
  /** what a new document starts with */
  prepared?(device: Row): Row
}

/** The documents that follow a device. It has one unfinished document of a kind at a time. */
export function installDocuments({ route, table, refine, seed }: Context, { sampled, listed, documentsOf }: Devices) {
  const work = ({ date, job }: Occasion): Row => ({
    ...installer,
    startDate: daysAfter(date, 1),
    endDate: daysAfter(date, 3),
    taskContent: job.taskContent,
  })
  // Takes the first completed row in the order documentsOf gives. Without one, the empty row
  // leaves the quoted field undefined instead of failing.
  const latest = (kind: string, device: Row): Row =>
    documentsOf(baseOf(kind), device.deviceMobilizationId).find(isCompleted) ?? {}

  /** In the order of a device's life. */
  const life: Record<string, Step> = {
    ConstructionApplication: {
      state: states.unaccepted,
      sample: (on) => ({
        ...work(on),
        applicationDate: on.date,
        releaseDate: on.date,
        applicationItems: on.job.items,
        details: operators,
      }),
      prepared: () => ({ applicationDate: '' }),
    },
    ConstructionMission: {
      state: states.unaccepted,
      sample: (on) => ({ ...work(on), applicationItems: on.job.items, description: on.job.description }),
    },
    SafetyDisclosure: {
      state: states.working,
      sample: (on) => ({
        ...work(on),
        stopworkDate: '',
        acceptanceType: on.job.acceptanceType,
        disclosureType: on.job.items,
        missionCode: on.of('ConstructionMission').billCode,
        disclosureDate: on.date,
        description: on.job.description,
        safetyDisclosure: '安拆班组全体、司机及信号司索工',
      }),
      prepared: (device) => ({ missionCode: latest('ConstructionMission', device).billCode }),
    },
    AcceptanceCheck: {
      state: states.working,
      // The disclosure with the same index lies four days earlier and its work ends three days
      // after it, so this check falls on the day after the work's end.
      sample: ({ device, date, job, of }) => ({
        ...installer,
        ...checked(device, false),
        acceptanceType: job.acceptanceType,
        checkDate: date,
        startDate: of('SafetyDisclosure').startDate,
        endDate: of('SafetyDisclosure').endDate,
        acceptanceContent: job.taskContent,
      }),
      prepared: () => ({ checkDate: '' }),
    },
    EnableRequest: {
      state: states.working,
      sample: ({ date, of }) => ({
        ...installer,
        stopworkDate: '',
        applicationReasons: '0',
        missionCode: of('ConstructionMission').billCode,
        installDate: of('AcceptanceCheck').endDate,
        installCheckDate: of('AcceptanceCheck').checkDate,
        checkConclusion: '0',
        testDate: daysAfter(date, -1),
        details: operators,
      }),
      // Spread after the common fields, so this date replaces their empty billDate.
      prepared: () => ({ billDate: day() }),
    },
    Inspection: {
      state: states.enabled,
      sample: ({ device, date }) => ({ ...inspected(device, false), mobilizationMonth: date.slice(0, 7) }),
      prepared: (device) => ({ ...inspected(device, true), mobilizationMonth: day().slice(0, 7) }),
    },
    Stopwork: {
      state: states.enabled,
      sample: ({ device, date }) => ({
        ...checked(device, false),
        stopworkDate: date,
        inspResults: '0',
        stopworkReasons: '大风预警，设备停用并切断电源',
      }),
      prepared: (device) => ({ ...checked(device, true), stopworkDate: '' }),
    },
    Rework: {
      state: states.stopped,
      // The fixed 4 天 matches the four days that the loop puts between Stopwork and Rework; change
      // them together.
      sample: ({ device, date, of }) => ({
        ...checked(device, false),
        stopworkDate: of('Stopwork').stopworkDate,
        reworkDate: date,
        stopworkDuration: '4 天',
      }),
      prepared: (device) => ({
        ...checked(device, true),
        stopworkDate: latest('Stopwork', device).stopworkDate,
        reworkDate: '',
      }),
    },
  }

  const deviceOf = (id: unknown) => listed('true').find(({ deviceMobilizationId }) => deviceMobilizationId === id)

  // The position in `life` sets the date, so a step put in between moves the later ones by four
  // days. Samples quote only kinds that stand above their own.
  for (const [nth, [kind, step]] of Object.entries(life).entries()) {
    const base = baseOf(kind)
    refine(base, (row, i) => {
      // Index 9 is round 1 and device 2; its Inspection, step 5, gets the offset 20 - 30 - 2 - 90
      // = -102. `jobs` has two entries, so only indexes 0 to 13 have a job.
      const round = Math.floor(i / FOLLOWED)
      const device = sampled()[i % FOLLOWED]
      // Four days lie between one step and the next
      const date = day(nth * 4 - 30 - (i % FOLLOWED) - round * 90)
      const of = (other: string) => table(baseOf(other)).rows[i]
      // The step's own fields come last and win over those of the device and of writtenOn.
      return {
        ...device,
        deviceState: step.state,
        ...writtenOn(row, date),
        ...step.sample({ device, date, job: jobs[round], of }),
      }
    })

    route(`GET ${base}/checkpage`, ({ query: { flag, ...query } }) => {
      const rows = listed(flag).map((device) => ({
        ...device,
        billStateId: documentsOf(base, device.deviceMobilizationId)[0]?.billStateId ?? '',
      }))
      return page(selectRows(rows, query), query)
    })
    route(`GET ${base}/mobilization/:id`, ({ params }) => {
      const device = deviceOf(params.id)
      // Completed and terminated documents leave the way free; one in another state makes the
      // answer null, as an unknown device does.
      const isOpen = documentsOf(base, params.id).some((row) => !isCompleted(row) && row.billStateId !== TERMINATED)
      if (!device || isOpen) return null
      return {
        ...device,
        billStateId: '0',
        billState: '编辑中',
        billDate: '',
        attachment: '',
        ...step.prepared?.(device),
      }
    })
    // The state 0 that a device's list sends asks for its documents in every state
    route(`GET ${base}/page`, ({ query }) => {
      const billStateId = query.billStateId === '0' ? '' : query.billStateId
      return page(selectRows(table(base).rows, { ...query, billStateId }), query)
    })
  }

  route(`GET ${baseOf('AcceptanceCheck')}/acceptancetype`, ({ query }) =>
    query.acceptanceType === WITHOUT_ITEMS
      ? { details: [] }
      : checked(deviceOf(query.deviceMobilizationId) ?? {}, true),
  )
  // Two kinds with four conclusions each give eight rows. mainId is built from the same text as
  // the inspectId in `inspected`, which ties the conclusions to their kind.
  seed('/pmsafe/SeDeviceConclusion', () =>
    Object.keys(kinds).flatMap((kind) =>
      conclusions.map((conclusion) => ({
        id: idOf(`conclusion ${kind} ${conclusion}`),
        mainId: idOf(`inspection ${kind}`),
        conclusion,
        state: '1',
      })),
    ),
  )
}
