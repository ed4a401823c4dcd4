/*
 * Keeps the devices brought to the sites and works out the state each one is in. Devices have no
 * table of their own: they are read from the lines of completed mobilizations, and their state is
 * computed on each read from completed filings, exits and the five kinds of document in between.
 * Making the mobilization samples also fills a shared set that marks the older ones, on which the
 * sampled filings and exits depend. The functions returned at the end give other code the same
 * view of the devices.
 */
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { Failure, pick, rowsOf, text, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { daysAfter, idOf } from '../../core/store'
import { projectBase } from '../../services/masterData/index'
import { installer, kinds } from './kinds'

export const baseOf = (kind: string) => `/pmsafe/SeEquipment${kind}`
/**
 * The names and the variables are matched by position, so the two lists must keep the same order.
 */
const [mobilizations, filings, exits] = ['Mobilization', 'Filing', 'Exit'].map(baseOf)

const authority = '江州市建设工程安全监督站'

export const states = { unfiled: '0', unaccepted: '1', enabled: '2', working: '3', stopped: '4', gone: '5' }
/** The state in which a completed document leaves its device. */
const leaves = {
  ConstructionMission: states.working,
  AcceptanceCheck: states.enabled,
  EnableRequest: states.enabled,
  Stopwork: states.stopped,
  Rework: states.enabled,
}

/** A sample as it would be had it been written on that day. */
export const writtenOn = ({ billCode, createTime }: Row, date: string): Row => ({
  billCode: text(billCode).replace(/\d{8}/, date.replaceAll('-', '')),
  billDate: date,
  createTime: date + text(createTime).slice(10),
  updateTime: date + text(createTime).slice(10),
})

/**
 * The line's id becomes deviceMobilizationId, under which other documents refer to the device, and
 * the result has no id of its own. Site, lessor and arrival date come from the mobilization and
 * win over the line's.
 */
const devicesIn = ({ details, projectId, projectName, parentProjectId, leaseOgn, mobilizationDate }: Row): Row[] =>
  rowsOf(details).map(({ id, ...line }) => ({
    ...line,
    deviceMobilizationId: id,
    projectId,
    projectName,
    parentProjectId,
    leaseOgn,
    mobilizationDate,
  }))

export type Devices = ReturnType<typeof installDevices>

/** A device is a line of a completed mobilization; its state follows from its other documents. */
export function installDevices({ route, table, refine, seed, sample }: Context) {
  const arrived = () => table(mobilizations).rows.filter(isCompleted).flatMap(devicesIn)
  /** Samples are made when they are first asked for, but never about a device that a user has brought since. */
  const sampled = () =>
    table(mobilizations)
      .rows.filter(({ id }) => early.has(id))
      .flatMap(devicesIn)
  // Ids of the sampled mobilizations whose devices already have documents. The refinement of
  // mobilizations adds to it, so those rows must be read before the set is consulted, as sampled()
  // does.
  const early = new Set<string>()

  /** The latest first. */
  const documentsOf = (base: string, id: unknown) =>
    table(base)
      .rows.filter(({ deviceMobilizationId }) => deviceMobilizationId === id)
      .toReversed()
      .sort((a, b) => text(b.createTime).localeCompare(text(a.createTime)))

  function stateOf(id: unknown): string {
    const takesIt = (exit: Row) => rowsOf(exit.details).some((line) => line.deviceMobilizationId === id)
    // A completed exit overrides everything else, whatever its date.
    if (table(exits).rows.filter(isCompleted).some(takesIt)) return states.gone
    // Without a completed filing the device stays unfiled, even if later documents exist.
    if (!documentsOf(filings, id).some(isCompleted)) return states.unfiled
    const steps = Object.entries(leaves).flatMap(([kind, state]) =>
      documentsOf(baseOf(kind), id)
        .filter(isCompleted)
        .map(({ createTime }) => ({ state, time: text(createTime) })),
    )
    // The latest completed document decides: an acceptance on 1 March, a stop on 5 March and a
    // rework on 9 March leave '2'. At equal times the kind listed later in leaves wins, as the
    // sort is stable. A filed device with none of them is unaccepted.
    return steps.sort((a, b) => a.time.localeCompare(b.time)).at(-1)?.state ?? states.unaccepted
  }
  // The computed state replaces any that the row carries, so a stored deviceState never shows
  // through here.
  const withState = (device: Row): Row => ({ ...device, deviceState: stateOf(device.deviceMobilizationId) })
  /** Those that stand on the sites, or with the flag all that ever did. */
  const listed = (flag: unknown) =>
    arrived()
      .map(withState)
      .filter(({ deviceState }) => flag === 'true' || deviceState !== states.gone)

  sample(mobilizations, {
    values: {
      leaseOgn: ['江州腾飞起重设备租赁有限公司'],
      contract: ['0'],
      mobilizationExplain: ['主体结构施工需要，两台塔吊与一台施工升降机进场，合格证与备案证已核验'],
    },
  })
  refine(mobilizations, (row, i) => {
    // The devices that came last have no documents yet, not even their filing
    const isEarly = isCompleted(row) && row.id !== table(mobilizations).find(isCompleted)?.id
    // Older mobilizations move back 200 days, which leaves time for the documents that follow
    // them.
    const date = daysAfter(row.createTime, isEarly ? -200 : 0)
    if (isEarly) early.add(row.id)
    const sites = table(projectBase).rows.filter(({ state }) => state !== '4')
    const site = sites[i % sites.length]
    // Counts the older mobilizations of the same site, as rows run from new to old and sites take
    // turns. With 8 rows and 3 sites, row 0 has two before it, rows 3 and 6.
    const earlier = Math.floor((table(mobilizations).rows.length - 1 - i) / sites.length)
    // Numbering goes on where the earlier deliveries stopped: after two of them the cranes are 5#
    // and 6# and the hoist is 3#, so no number repeats on a site.
    const brought = { 塔式起重机: [earlier * 2 + 1, earlier * 2 + 2], 施工升降机: [earlier + 1] }
    const details = Object.entries(brought).flatMap(([deviceKind, numbers], k) =>
      numbers.map((number) => {
        const { model, structureType, manufacturer, parameters } = kinds[deviceKind]
        const manufactureDate = daysAfter(date, -900 - i * 31)
        return {
          id: idOf(`device ${row.id} ${deviceKind} ${number}`),
          deviceKind,
          deviceModel: model,
          structureType,
          positionNumber: `${number}#`,
          propertyNumber: `江 A${deviceKind[0]}-${1200 + i * 20 + number}`,
          manufacturer,
          productionNumber: `TS2410${100 + k * 17}-2027`,
          manufactureDate,
          manufactureNumber: `${manufactureDate.slice(0, 4)}${k + 1}${137 + i * 20 + number}`,
          installOgn: installer.constructionOgn,
          ...parameters,
        }
      }),
    )
    const project = { projectId: site.id, projectName: site.projectAbbreviation, parentProjectId: site.mainId }
    // The document's number, date and times move together through writtenOn(), and the devices
    // arrive two days after that date.
    return { ...writtenOn(row, date), ...project, mobilizationDate: daysAfter(date, 2), details }
  })

  seed(`${mobilizations}/parameter`, [])
  route(`GET ${mobilizations}/parameter/page`, ({ query: { flag, ...query } }) => {
    // Each of these devices comes from a completed mobilization, hence the fixed state.
    const rows = listed(flag).map((device) => ({ ...device, billStateId: '4' }))
    return page(selectRows(rows, query), query)
  })

  /** An open filing has no state. */
  const filingsOf = (mobilization: Row) =>
    devicesIn(mobilization).map((device) => ({
      ...device,
      ...pick(mobilization, ['createUser', 'createTime', 'attachment']),
      id: idOf(`filing ${text(device.deviceMobilizationId)}`),
      ...(early.has(text(mobilization.id))
        ? { billStateId: '4', billState: '已完成', filingDate: mobilization.billDate, filingOgn: authority }
        : { filingDate: '', filingOgn: '' }),
    }))
  // One filing for each device that has arrived. Its id is derived from the device's, so repeated
  // calls describe the same filings and the list below can tell which are missing.
  const dueFilings = () => table(mobilizations).rows.filter(isCompleted).flatMap(filingsOf)
  seed(filings, dueFilings)
  route(`GET ${filings}/page`, ({ query: { flag, ...query } }) => {
    // A mobilization completed since the last read gets its filings here, before the rows are
    // taken. Those already stored are left alone, so what a user has entered survives.
    for (const due of dueFilings()) if (!table(filings).get(due.id)) table(filings).add(due)
    // With flag 'false' just the open filings are listed; any other value, or none, gives them
    // all.
    const rows = table(filings).rows.filter((row) => flag !== 'false' || !isCompleted(row))
    return page(selectRows(rows.map(withState), query), query)
  })
  // Both paths look up the filing by its own id, not the device's, and add the current state.
  for (const path of ['/equipment/:id', '/:id'])
    route(`GET ${filings}${path}`, ({ params }) => {
      const found = table(filings).get(params.id)
      if (!found) throw new Failure('数据不存在或已被删除')
      return withState(found)
    })

  sample(exits, {
    values: { mobilizationExplain: ['主体结构封顶，设备已拆卸并清点完毕', '外装完成，租期届满，设备退还租赁单位'] },
  })
  // The devices that came first leave first
  refine(exits, (row, i) => {
    // Counts from the end of the list, where the oldest devices are: with 2 exits and 9 devices,
    // exits 0 and 1 take devices 7 and 8. If there are fewer devices than exits, the first exits
    // get an empty one.
    const device = sampled().at(i - table(exits).rows.length) ?? {}
    const { projectId, projectName, parentProjectId, leaseOgn } = device
    // The line keeps its deviceMobilizationId, which is what stateOf() searches for in completed
    // exits.
    return { projectId, projectName, parentProjectId, leaseOgn, mobilizationDate: row.billDate, details: [device] }
  })

  return { sampled, listed, documentsOf }
}
