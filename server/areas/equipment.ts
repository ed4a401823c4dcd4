/*
 * Seeds the lifting equipment on project sites and serves the lists and drafts of the documents
 * that follow each device, here the monthly inspections. The kinds table drives everything:
 * devices take their model and parameters from it, inspections their items, and the conclusion
 * list its keys. A device's id is repeated as deviceMobilizationId, the key by which its documents
 * are found. Follow() registers the routes for one kind of document, with a callback that fills in
 * a new one.
 */
import dayjs from 'dayjs'
import { projectBase } from '../services/masterData/index'
import type { Context } from '../core/context'
import { text, type Row } from '../core/http'
import { page, selectRows } from '../core/query'
import { day, idOf } from '../core/store'

const devices = '/pmsafe/SeDevice'
const inspections = '/pmsafe/SeEquipmentInspection'
/**
 * The first two are values of billStateId, the third of deviceState. The scales differ: '3' is a
 * terminated document, but also the state given to a device still on site.
 */
const [COMPLETED, TERMINATED, LEFT_SITE] = ['4', '3', '5']

interface Kind {
  model: string
  structureType: string
  manufacturer: string
  parameters: Row
  /** What is inspected every month, what is asked of it, and what is usually found. */
  items: [name: string, content: string, found: string][]
}

/**
 * The keys are stored as deviceKind and go into the ids of devices, inspections and conclusions,
 * so renaming one breaks these links unless the rows are made anew. Their order matters too: the
 * first kind gets two devices per project, the second one.
 */
const kinds: Record<string, Kind> = {
  塔式起重机: {
    model: 'QTZ80（6010）',
    structureType: '0',
    manufacturer: '江州重机制造有限公司',
    parameters: {
      firstInstallHight: '40.5 m',
      armLength: '60 m',
      height: '162 m',
      extent: '60 m',
      moment: '800 kN·m',
      maxLiftingCapacity: '6 t',
      balanceLiftingCapacity: '14.6 t',
      armLiftingCapacity: '1.0 t',
      liftingHeight: '140 m',
      attachDistance: '18 m',
      attachTracks: '4',
    },
    items: [
      ['基础与附着', '基础无积水、无沉降；附着装置连接牢固，间距符合说明书', '基础干燥，第四道附着螺栓已复紧'],
      ['标准节连接', '连接螺栓齐全并按规定扭矩预紧，焊缝无裂纹', '抽查 24 颗，扭矩符合要求'],
      ['起升与变幅机构', '钢丝绳无断丝超标，制动器灵敏，滑轮防脱装置完好', '起升绳润滑良好，断丝数在允许范围内'],
      ['安全限位装置', '力矩、起重量、高度、幅度、回转限位动作可靠', '逐项试验，动作可靠'],
      ['电气与接地', '漏电保护有效，接地电阻不大于 4 Ω，电缆无破损', '接地电阻 2.6 Ω'],
    ],
  },
  施工升降机: {
    model: 'SC200/200',
    structureType: '2',
    manufacturer: '江州恒升电梯机械有限公司',
    parameters: {
      height: '96 m',
      liftingHeight: '90 m',
      attachDistance: '9 m',
      attachTracks: '10',
      capacity: '2 × 2000 kg',
    },
    items: [
      ['防坠安全器', '在检定有效期内，每三个月做一次坠落试验', '坠落试验合格，记录已归档'],
      ['吊笼与围栏门', '机电联锁可靠，门关闭后方可启动', '联锁有效'],
      ['导轨架与附墙', '垂直度偏差符合标准，附墙架连接牢固', '垂直度偏差 38 mm，符合要求'],
      ['楼层防护门', '常闭，只能由司机侧开启', '十二层防护门插销变形，已更换'],
    ],
  },
}

/**
 * The sampled inspections build conclusion ids from 合格 and 整改后合格, so both must stay in this list
 * word for word.
 */
const conclusions = ['合格', '整改后合格', '不合格', '本项不适用']

/** Devices on the sites, and the documents that follow each of them. */
export default function installEquipment({ route, table, refine, seed }: Context): void {
  seed(devices, () =>
    table(projectBase)
      .rows.slice(0, 40)
      .flatMap((project, i) =>
        Object.entries(kinds).flatMap(([deviceKind, { model, structureType, manufacturer, parameters }], k) =>
          [1, 2].slice(0, 2 - k).map((number) => {
            const id = idOf(`device ${project.id} ${deviceKind} ${number}`)
            // Arrivals are staggered from the project's start: the cranes come after 42 and 54
            // days, the hoist after 102.
            const arrived = dayjs(text(project.enterDate)).add(30 + k * 60 + number * 12, 'day')
            // A project in state '4' has sent its devices away. Property numbers step by 7 per
            // project and by 1, 2 and 4 within it, so they don't collide: 1201, 1202 and 1204,
            // then 1208.
            return {
              id,
              deviceMobilizationId: id,
              projectId: project.id,
              projectName: project.projectAbbreviation,
              parentProjectId: project.mainId,
              deviceKind,
              deviceModel: model,
              structureType,
              positionNumber: `${number}#`,
              deviceState: project.state === '4' ? LEFT_SITE : '3',
              leaseOgn: '江州腾飞起重设备租赁有限公司',
              mobilizationDate: arrived.format('YYYY-MM-DD'),
              propertyNumber: `江 A${deviceKind[0]}-${String(1200 + i * 7 + k * 3 + number)}`,
              manufacturer,
              productionNumber: `TS2410${String(100 + k * 17)}-2027`,
              manufactureDate: arrived.subtract(900 + i * 31, 'day').format('YYYY-MM-DD'),
              manufactureNumber: `${arrived.year() - 3}${String(k + 1)}0${String(37 + i * 4 + number)}`,
              createTime: arrived.format('YYYY-MM-DD 10:20:00'),
              ...parameters,
            }
          }),
        ),
      ),
  )
  // The mainId equals the inspectId of an inspection of that kind, which ties the choices to the
  // form.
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

  // The device's id and creation time are dropped so that they don't replace those of the document
  // the facts are spread into.
  const factsOf = (device: Row): Row => {
    const { id: _, createTime: __, ...facts } = device
    return facts
  }
  // An unknown kind yields no items, and so an inspection without lines.
  const itemsOf = (kind: unknown) => kinds[text(kind)]?.items ?? []

  /** The lists and the new documents of one kind. A device has one unfinished document at a time. */
  function follow(base: string, prepare: (device: Row) => Row): void {
    // Newest first, so that the first element is the current document. Filter makes a new array,
    // and sorting it leaves the table's order alone.
    const documentsOf = (id: unknown) =>
      table(base)
        .rows.filter(({ deviceMobilizationId }) => deviceMobilizationId === id)
        .sort((a, b) => text(b.createTime).localeCompare(text(a.createTime)))

    route(`GET ${base}/checkpage`, ({ query: { flag, ...query } }) => {
      // Devices that have left appear just with flag 'true'. Each row shows the state of its
      // latest document, or '' if it has none; the flag is taken out of the query before the rows
      // are selected by it.
      const rows = table(devices)
        .rows.filter(({ deviceState }) => flag === 'true' || deviceState !== LEFT_SITE)
        .map((device) => ({ ...device, billStateId: documentsOf(device.id)[0]?.billStateId ?? '' }))
      return page(selectRows(rows, query), query)
    })
    route(`GET ${base}/mobilization/:id`, ({ params }) => {
      const device = table(devices).get(params.id)
      // Any state but completed or terminated counts as open, including a draft.
      const isOpen = documentsOf(params.id).some(
        ({ billStateId }) => ![COMPLETED, TERMINATED].includes(text(billStateId)),
      )
      // Null stands both for an unknown device and for one whose document is still open, so a
      // second one can't be started.
      if (!device || isOpen) return null
      return { ...factsOf(device), billStateId: '0', billState: '编辑中', ...prepare(device) }
    })
    // The state 0 that a device's list sends asks for its documents in every state
    route(`GET ${base}/page`, ({ query }) => {
      const billStateId = query.billStateId === '0' ? '' : query.billStateId
      return page(selectRows(table(base).rows, { ...query, billStateId }), query)
    })
  }

  // A new inspection is for the current month, with the items laid out and the findings left
  // blank.
  follow(inspections, ({ deviceKind }) => ({
    mobilizationMonth: day().slice(0, 7),
    inspectId: idOf(`inspection ${text(deviceKind)}`),
    attachment: '',
    details: itemsOf(deviceKind).map(([inspectName, inspectContent]) => ({
      inspectName,
      inspectContent,
      inspectDescribe: '',
      inspectConclusion: '',
    })),
  }))
  /** Month after month the same devices; the latest inspection of the first one has just begun. */
  refine(inspections, (row, i) => {
    const all = table(devices).rows.slice(0, 7)
    // Seven devices take turns, and each full round goes one month back: row 9 is device 2,
    // inspected last month. There must be at least one device, or factsOf() would get undefined.
    const device = all[i % all.length]
    // A draft has its first two lines filled in and the rest empty, as if the inspector were
    // partway through. Elsewhere a finding that mentions 已更换 is concluded as 整改后合格, the others as
    // 合格.
    const isNew = row.billStateId === '0'
    return {
      ...factsOf(device),
      mobilizationMonth: dayjs()
        .subtract(Math.floor(i / all.length), 'month')
        .format('YYYY-MM'),
      inspectId: idOf(`inspection ${text(device.deviceKind)}`),
      details: itemsOf(device.deviceKind).map(([inspectName, inspectContent, found], line) => ({
        id: idOf(`${row.id} ${line}`),
        inspectName,
        inspectContent,
        inspectDescribe: isNew && line > 1 ? '' : found,
        inspectConclusion:
          isNew && line > 1
            ? ''
            : idOf(`conclusion ${text(device.deviceKind)} ${/已更换/.test(found) ? '整改后合格' : '合格'}`),
      })),
    }
  })
}
