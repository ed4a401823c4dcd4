/*
 * Fills the portal tables that belong to one supplier, and adds the calls that read them. Rows
 * hang on the contracts that `portalOf` finds for the demo account, and copy their project and
 * credit code. The dates in the tuples are offsets from today, so the data keeps its age whenever
 * it is seeded. Authorisations get no rows here, since they are served from the firm's own table.
 * The schedule entry is added through `afterwards` to a table that another area owns.
 */
import type { Context } from '../../core/context'
import { isOpenTo, serveEntity } from '../../core/entities'
import { Failure, pick } from '../../core/http'
import { day, idOf } from '../../core/store'
import { completed } from '../../services/masterData/completed'
import { projectOf, supplierBase } from '../../services/masterData/index'
import { FIRM, ofContract, portalOf } from './supplier'

/**
 * The ids are derived from the file names with the prefix `file `. schemes.ts builds its
 * attachment id from the same key, so both point to the same picture.
 */
const photos = ['施工现场照片.png', '材料堆场照片.png'].map((name) => idOf(`file ${name}`))

/**
 * `begins` counts days from today and `days` is the planned length. The second task began 22 days
 * ago and lasts 34, so it is due in 12 days with 65 percent done.
 */
const tasks: [name: string, content: string, begins: number, days: number, progress: number][] = [
  ['住院楼六至十层钢筋加工', '按配料单加工梁、板、柱钢筋，分层配送', 6, 35, 0],
  ['住院楼一至五层钢筋加工', '按配料单加工梁、板、柱钢筋，分层配送', -22, 34, 65],
  ['地下室底板钢筋加工', '底板及承台钢筋下料、套丝，配送至塔吊范围', -110, 45, 100],
]
/**
 * `ago` is the age in days. It sets the dates and also decides whether the finding is already
 * settled.
 */
const findings: [name: string, found: string, required: string, ago: number][] = [
  ['成品钢筋堆放整改', '成品钢筋直接落地堆放，部分已锈蚀', '垫高 20 厘米并覆盖，锈蚀部分除锈后报验', 1],
  ['直螺纹丝头整改', '抽检 30 个丝头，4 个未戴保护帽', '全数检查，补齐保护帽', 3],
  ['加工棚用电整改', '弯曲机开关箱漏电保护器失灵', '立即更换，经电工验收后使用', 24],
]
/**
 * The order matters: the position picks the contract a letter is about, and the first letter is
 * the draft.
 */
const letters: [matter: string, overview: string, ago: number][] = [
  ['关于春节前集中供货的函', '钢厂春节停产十天，请于本月底前提交节前用量计划。', 1],
  ['关于调整卸货场地的函', '东门道路施工，挂车无法掉头，请另行指定卸货场地。', 12],
  ['关于确认上月对账单的函', '上月对账单已送项目部，请核对后签字返还。', 33],
]

/** What exists for the demo account's firm alone: its tasks on site, its letters, its diary. */
export function installOwnRecords(context: Context): void {
  const { route, table, seed, afterwards } = context
  const { hisContracts, writtenByHim } = portalOf(context)

  const ledger = '/supplier/PmConstructionTaskLedger'
  seed(ledger, () => {
    // All tasks belong to the first of his contracts, so the seed needs at least one.
    const [contract] = hisContracts()
    // Later spreads win: a completed row comes first, and unfinished tasks then put their own
    // state over it. Progress 0, 65 and 100 give `taskState` 0, 1 and 2. The task begun 22 days
    // ago has photo entries 15, 8 and 1 days ago, with two, one and no pictures. The finished task
    // ended two days before its planned end.
    return tasks.map(([taskName, jobContent, begins, days, progress]) => ({
      ...completed(`task row ${taskName}`, '', pick(contract, ['createUser']), day(begins - 10)),
      ...pick(contract, ['projectId', 'projectName', 'creditCode', 'owner', 'money', 'attachment']),
      ...(progress < 100 && { billStateId: '1', billState: '处理中' }),
      taskId: idOf(`task ${taskName}`),
      supplierCreditCode: contract.creditCode,
      contractTypeId: '1',
      jobTypeId: '0',
      taskName,
      jobContent,
      taskState: progress === 100 ? '2' : progress ? '1' : '0',
      schedule: String(progress),
      scheduledStartTime: day(begins),
      scheduledEndTime: day(begins + days),
      practicalStartTime: progress ? day(begins + 1) : '',
      practicalEndTime: progress === 100 ? day(begins + days - 2) : '',
      photologgingList: (progress ? [photos, photos.slice(1), []] : []).map((ids, week) => ({
        billDate: day(begins + 7 * (week + 1)),
        photologging: ids.join(','),
      })),
    }))
  })
  // The key is `taskId`, not the row's own `id`. Rows closed to the user are dropped before the
  // search, so a foreign task gives the same failure as an unknown one.
  route(`GET ${ledger}/getByTasKId`, ({ query, user }) => {
    const found = table(ledger)
      .rows.filter(isOpenTo(user))
      .find(({ taskId }) => taskId === query.taskId)
    if (!found) throw new Failure('任务不存在或已被删除')
    return found
  })

  seed('/supplier/SupplierTodoTask', () => {
    const [contract] = hisContracts()
    return findings.map(([taskName, nonconformities, rectificationRequirement, ago]) => {
      // Findings older than a week count as settled: those of 1 and 3 days stay open, the one of
      // 24 days is done. The limit is five days after the issue, so the open ones are due in 4 and
      // 2 days.
      const isDone = ago > 7
      return {
        ...completed(`todo ${taskName}`, '', { createUser: '赵一鸣' }, day(-ago)),
        ...ofContract(contract),
        ...(!isDone && { billStateId: '1', billState: '处理中' }),
        createEntName: FIRM,
        executeUserName: contract.supplierManager,
        state: isDone ? '1' : '0',
        taskName,
        issueTime: day(-ago),
        completeTime: '5',
        completeLimit: day(5 - ago),
        nonconformities,
        rectificationRequirement,
        result: isDone ? '复核合格' : '',
      }
    })
  })

  seed('/supplier/PmBaLiaison', () =>
    letters.map(([matter, overview, ago], i) => {
      // Letter and contract are paired by position, so he needs at least as many contracts as
      // there are letters.
      const contract = hisContracts()[i]
      // Only position 0 passes `!i` and becomes a draft. The approval list in views.ts leaves out
      // state 0, so this letter does not appear there.
      return {
        ...completed(`letter ${matter}`, `LXH${day(-ago).replaceAll('-', '')}001`, writtenByHim(), day(-ago)),
        ...(!i && { billStateId: '0', billState: '编辑中' }),
        ...pick(contract, ['projectId', 'projectName', 'projectCode']),
        sendOgn: contract.supplier,
        sendOgnCreditCode: contract.creditCode,
        acceptOgn: projectOf(table, contract).qualification,
        matter,
        overview,
      }
    }),
  )
  // A user whose credit code is not in the supplier register gets the firm's name instead of an
  // error.
  route('GET /admin/SysEnterprise/get', ({ user }) =>
    pick(table(supplierBase).find(({ creditCode }) => creditCode === user?.creditCode) ?? { name: FIRM }, [
      'name',
      'creditCode',
    ]),
  )

  // The firm reads the authorisations that its suppliers write: both sides share one table
  const authorisations = '/supplier/PmBaSubcontractorAuth'
  // This path gets no rows of its own, because the line below directs it to the table that site.ts
  // refines.
  seed(authorisations, [])
  serveEntity(context, authorisations, () => '/pmba/PmBaSubcontractorAuth')

  afterwards('/admin/sysuserschedule', (entries) => {
    // The author is looked up when the callback runs, not at installation. His fields are spread
    // first, so the entry's own id stands, and he is also its only participant.
    const author = writtenByHim()
    entries.add({
      ...author,
      id: idOf('schedule of the supplier'),
      type: '0',
      title: '到滨江三院项目部对账',
      start: `${day()} 14:00:00`,
      end: `${day()} 15:30:00`,
      details: [{ personId: author.createUserId, person: author.createUser, fullName: author.createPsmFullName }],
      remindTime: '1',
      repeatCode: '0',
      attachment: '',
    })
  })
}
