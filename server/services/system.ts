/*
 * Seeds the platform's small tables (settings, base data, roles, user groups, division items, app
 * releases) and registers the routes that read and change them. The seeds use ids made from names,
 * so that an entry can be found again under the same id. Most routes filter a table and answer its
 * rows; base data is also built into a tree, with '-1' as the parent of top entries. Logs, signing
 * flows and the state of base data are written back to the tables, where the reading routes for
 * flows and base data find them.
 */
import type { Context } from '../core/context'
import { Failure, list, record, text, type Call, type Row } from '../core/http'
import { page, selectRows } from '../core/query'
import { day, groupBy, idOf } from '../core/store'

/**
 * Serves both as the name of the table and as the start of the route for matching.
 */
const baseData = '/admin/basedatainfodetail'

/** Who has each role, by a part of his department or post. */
const holders: Record<string, string> = {
  系统管理员: '信息管理员',
  项目经理: '项目经理',
  材料员: '材料员',
  安全员: '安全员',
  财务人员: '财务资金部',
  合约成本人员: '合约成本部',
  行政人员: '综合办公室',
  印章管理员: '行政专员',
  普通员工: '',
}

/** Base data, settings and the other small services of the platform. */
export function installSystem({ route, table, seed }: Context): void {
  seed('/admin/SysBusinessConfig', [
    {
      amountRule: '2',
      numberRule: '3',
      totalRule: '1',
      isRevisePrice: '1',
      isSendSupplierData: '0',
      isAcceptSupplierData: '0',
      maContractRelationInStock: '0',
      matterBindingContract: '2',
      isSupplierEvaluate: '1',
      businessClosureDate: '25,28,31',
    },
  ])
  // All settings lie in one row, so the first row is the whole answer.
  route('GET /admin/SysBusinessConfig/getByTenant', () => table('/admin/SysBusinessConfig').rows[0])

  seed(baseData, () => [
    ...[13, 9, 6, 3, 1, 0].map((rate, i) => ({
      id: idOf(`rate ${rate}`),
      businessType: 'BA_RATE_TAX',
      name: String(rate),
      value: String(rate),
      state: '1',
      sort: i + 1,
      parentId: '-1',
    })),
    ...baseTree('MK_AREA', '地区字典', {
      江州市: ['滨江新区', '城北区', '城西区', '南湖区', '高新区'],
      云州市: ['云溪区', '临江区'],
      湖阳市: ['湖东区', '湖西区'],
    }),
    ...baseTree('MK_LINE_PRODUCT', '产品线字典', {
      房屋建筑: ['医疗建筑', '工业建筑', '住宅建筑', '教育建筑'],
      基础设施: ['隧道工程', '桥梁工程', '市政道路', '水务工程'],
      专业工程: ['装饰装修', '机电安装', '园林绿化'],
    }),
    ...baseTree('OA_REFERENCE', '发文字字典', { 通知: [], 请示: [], 报告: [], 函: [] }),
  ])
  // The name matches by any part of it, the other criteria exactly and compared as texts; empty
  // criteria are ignored.
  route(`POST ${baseData}/match`, ({ body }) => {
    const { name, ...criteria } = record(body)
    // `parentId` does not filter: the rows are found over all levels and `treeOf` puts them in
    // their places.
    const wanted = Object.entries(criteria).filter(([key, value]) => key !== 'parentId' && text(value))
    const rows = table(baseData).rows.filter(
      (row) => wanted.every(([key, value]) => text(row[key]) === text(value)) && text(row.name).includes(text(name)),
    )
    return treeOf(rows)
  })

  // The names come from the keys of `holders`, so each seeded role can be looked up there when a
  // user's own roles are worked out.
  seed('/admin/role', () =>
    Object.keys(holders).map((roleName, i) => ({
      id: idOf(`role ${roleName}`),
      roleId: idOf(`role ${roleName}`),
      roleName,
      roleCode: `ROLE_${i + 1}`,
      state: '1',
      createTime: `${day(-800 + i)} 09:00:00`,
    })),
  )
  // Shared by both paged role lists. The app's `keyword` is turned into a search over `roleName`,
  // while the page itself is cut by the original query.
  const roles = ({ query }: Call, rows = table('/admin/role').rows) => {
    const { keyword, ...rest } = query
    return page(selectRows(rows, { ...rest, smartVal: text(keyword), smartNames: 'roleName' }), query)
  }
  route('GET /admin/role/getRoleListByCurrUserId', (call) => {
    // Department and post are joined into one text, so a single fragment can match either: 合约成本部
    // finds everybody in that department, 材料员 a post. A call without a user has no posts and so no
    // roles.
    const posts = call.user?.psmList.map(({ dpt, pos }) => `${dpt}/${pos}`) ?? []
    const own = table('/admin/role').rows.filter(({ roleName }) =>
      posts.some((post) => post.includes(holders[text(roleName)])),
    )
    return roles(call, own)
  })
  // Unlike the route above, this one pages through all roles, whoever asks.
  route('GET /admin/role/getPageListByCondition', (call) => roles(call))
  route('GET /admin/role/roleList', () => table('/admin/role').rows)
  seed('/admin/sysusergroup', () =>
    ['项目经理群组', '材料管理群组', '安全管理群组', '财务审批群组'].map((groupName, i) => ({
      id: idOf(`group ${groupName}`),
      groupName,
      groupCode: `QZ${String(i + 1).padStart(3, '0')}`,
      state: '1',
      createTime: `${day(-600 + i)} 09:00:00`,
    })),
  )

  const divisions = '/pmcommon/DivisionItemClassificationDict'
  seed(divisions, () =>
    [
      '地基与基础',
      '主体结构',
      '建筑装饰装修',
      '屋面',
      '建筑给水排水及供暖',
      '通风与空调',
      '建筑电气',
      '智能建筑',
      '建筑节能',
    ].map((partitionedProject, i) => ({
      id: idOf(`division ${partitionedProject}`),
      partitionedProject,
      parentId: '-1',
      state: '1',
      sort: i + 1,
    })),
  )
  route(`GET ${divisions}/treeList`, ({ query }) => {
    // `lazy` only says how the app wants to load the tree, so it is kept out of the criteria for
    // rows. The answer is a flat list, in which each seeded entry is a top one.
    const { lazy: _, ...rest } = query
    return selectRows(table(divisions).rows, rest)
  })

  // The third value is the age in days, so the releases keep their distance from today.
  seed('/customer/AppVersionManagement', () =>
    [
      ['1.0.0', '材料、合同、审批与消息全部搬到手机上。', 4],
      ['0.9.2', '审批流程图可以放大查看；附件支持多选上传。', 38],
      ['0.9.0', '新增数据看板与考勤打卡。', 96],
    ].map(([versionNumber, content, age]) => ({
      id: idOf(`version ${versionNumber}`),
      versionNumber,
      content: `<p>${content}</p>`,
      upgradePrompt: text(content),
      upgradeType: '1',
      detail: '',
      accessory: '',
      state: '1',
      appId: 'korvane',
      createTime: `${day(-Number(age))} 18:00:00`,
      updateTime: `${day(-Number(age))} 18:00:00`,
    })),
  )
  // Sorted by version from the highest down, the first row is the newest. `client` plays no part
  // in the choice.
  route('GET /customer/AppVersionManagement/getNewData/:client/:appId', ({ params }) => {
    const releases = table('/customer/AppVersionManagement').rows.filter((row) => row.appId === params.appId.trim())
    return selectRows(releases, { orderBy: 'versionNumber:desc' })[0]
  })

  route('POST /admin/log/logs', ({ body, user }) => {
    // A body that is not an array logs nothing and still gets true.
    const entries: unknown[] = Array.isArray(body) ? body : []
    // The user's name is set after the entry is spread, so an entry cannot name another author.
    for (const entry of entries) table('/admin/log').add({ ...record(entry), createUser: user?.name })
    return true
  })
  route('GET /admin/WxMsg/getMsgTaskInfo', () => null)
  route('GET /weixin/SysWeixinConfig/get', () => null)

  route('GET /jimu/jimuBusinessAttachment/getQRCodeData/:dataId/:menuId', ({ params }) => {
    // The id alone does not tell which kind of document it belongs to, so the tables are tried in
    // this order and the first hit counts.
    const document = ['/pmba/PmBaJobcontractFinal', '/pmba/PmBaMacontractFinal', '/pmproject/PmProjectInfo']
      .map((base) => table(base).get(params.dataId))
      .find(Boolean)
    if (!document) return []
    const labels = {
      billCode: '单据编号',
      contractName: '合同名称',
      projectName: '项目名称',
      supplier: '供方单位',
      owner: '业主单位',
      money: '合同金额（元）',
      billDate: '单据日期',
      createUser: '填报人',
    }
    // Answers in the order of `labels` and leaves out fields that the document lacks, so one set
    // of labels serves contracts and projects alike.
    return Object.entries(labels).flatMap(([key, name]) => (document[key] ? [{ name, value: document[key] }] : []))
  })

  // Shared by the two reading routes. Before anything is signed there is no flow, and the download
  // route answers an empty list of files.
  const flowOf = ({ query }: Call) => table('/esign/EsignSignFlow').find((flow) => flow.bizNum === text(query.bizNum))
  route('GET /esign/EsignSignFlow/getByBizNum', flowOf)
  route('GET /esign/EsignSignFlow/getFileDownloadUrl', (call) => ({ files: flowOf(call)?.files ?? [] }))
  route('POST /esign/EsignSignFlow/sign', ({ body }) => {
    const { bizNum } = record(body)
    // A flow can be found again only by its `bizNum`, so none is stored without one.
    if (!text(bizNum)) throw new Failure('缺少签署单据')
    const files = table('/admin/sys-file')
      .rows.filter((file) => file.type === 'pdf')
      .map(({ original, url }) => ({ fileName: original, downloadUrl: url }))
    return table('/esign/EsignSignFlow').add({ bizNum: text(bizNum), signFlowStatus: '2', files })
  })
  route('PUT /admin/basedatainfodetail/state', ({ query }) => {
    for (const id of list(query.ids)) {
      const row = table(baseData).get(id)
      // Stores a changed copy of the row. Ids that are not in the table are passed over, and the
      // answer is true all the same.
      if (row) table(baseData).put({ ...row, state: text(query.state) })
    }
    return true
  })
}

/**
 * Builds two levels, with `sort` counting from 1 under each parent. Ids come from the business
 * type and the name, so a name may recur in another tree but not within the same one.
 */
function baseTree(businessType: string, tableType: string, tree: Record<string, string[]>): Row[] {
  const entry = (name: string, parentId: string, sort: number) => ({
    id: idOf(`${businessType} ${name}`),
    name,
    businessType,
    tableType,
    state: '1',
    sort,
    mainId: '',
    parentId,
  })
  return Object.entries(tree).flatMap(([name, below], i) => {
    const top = entry(name, '-1', i + 1)
    return [top, ...below.map((child, j) => entry(child, top.id, j + 1))]
  })
}

/**
 * Nests rows by `parentId`. The rows are copied on the way, so the stored ones never get
 * `children`.
 */
function treeOf(rows: Row[]): Row[] {
  const ids = new Set(rows.map((row) => row.id))
  // A row whose parent is not among the rows moves to the top: a search that finds only 城北区 shows
  // it without its city instead of losing it.
  const children = groupBy(rows, (row) => (ids.has(row.parentId) ? text(row.parentId) : '-1'))
  const below = (id: string): Row[] =>
    (children.get(id) ?? []).map((row) => ({ ...row, children: below(text(row.id)) }))
  return below('-1')
}
