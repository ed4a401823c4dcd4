/*
 * Declares the list and form with which a user lends roles and menus to an agent for a period. A
 * new record takes its client from the user's main post. The pickers propose lines, and newItems
 * drops those whose id is lent already. A change to either time runs through endOfPeriod, and once
 * the approval is completed the creator can end the delegation through stopAgent.
 */
import { stopAgent } from '@/api/admin/agent'
import type { OrgNode } from '@/api/types'
import { defineBill } from '@/bill/define'
import { code, date, files, fixed, hidden, lines, options, picker, shown, time } from '@/bill/kinds'
import { filteredBy, isCreator } from '@/bill/rules'
import { pick } from '@/components/picker/pick'
import { toast, whileStoring } from '@/platform/dialog'
import { getMainPosPsmInfo } from '@/store/who'
import { timeFormatter } from '@/util/date'
import { unique } from '@/util/list'
import { COMPLETED } from '@/util/states'

/**
 * These codes are stored in the lines as businessType.
 */
const [ROLE, MENU] = ['1', '2']
const businessTypeOptions = [
  { value: ROLE, label: '角色' },
  { value: MENU, label: '菜单' },
]
const IN_FORCE = '1'

interface Lending {
  detailList: { businessId: unknown; businessType: string }[]
}

/**
 * The ids of one type, as texts, which the pickers receive as what is selected already.
 */
const lentIds = ({ detailList }: Lending, type: string): string[] =>
  detailList.filter(({ businessType }) => businessType === type).map(({ businessId }) => String(businessId))

/** What is lent already keeps its place and its type. */
const newItems = ({ detailList }: Lending, businessType: string, chosen: [id: string, name: string][] = []) =>
  unique(
    chosen.map(([businessId, businessName]) => ({ businessId, businessName, businessType })),
    'businessId',
  ).filter(({ businessId }) => !detailList.some((lent) => String(lent.businessId) === String(businessId)))

/**
 * The picker is given the client's id, and the orgId of the chosen node fills agentPsmId.
 */
const agent = picker<OrgNode>(
  async (_, { clientPsmId }) => pick(() => import('./SelectAgent.vue'), { clientPsmId: String(clientPsmId) }),
  'name',
)

/**
 * Both times get the same check, and the one just changed is the one emptied, so the other keeps
 * its value.
 */
const endOfPeriod = (key: 'startTime' | 'endTime') => ({
  after(record: { startTime: string; endTime: string }) {
    // Brought to the full form first, because the times are compared as texts: '2026-05-02'
    // becomes '2026-05-02 00:00:00'.
    record[key] = timeFormatter(record[key])
    // Equal times pass, and so does an empty start, since an empty text sorts before the others.
    if (!record.endTime || record.startTime <= record.endTime) return
    // With an end at 12:00:00, a start picked at 18:00:00 on the same day is emptied here.
    record[key] = ''
    toast('结束时间不能早于开始时间')
  },
})

export default defineBill({
  api: '/admin/SysAgent',
  objOpt: {
    clientPsmId: hidden,
    clientPsmName: shown('委托人'),
    agentPsmName: agent('代理人', { agentPsmId: 'orgId' }),
    startTime: time('开始时间'),
    endTime: time('结束时间'),
    state: fixed(code('委托状态', 'agent_state')),
    stopTime: fixed(date('停用日期')),
    detailList: lines('委托内容', {
      businessName: '名称',
      businessType: options('类型', async () => businessTypeOptions),
      businessId: hidden,
    }),
    attachment: files('附件'),
  },
  list: {
    fetchList: '/admin/SysAgent/getPageList',
    pageSize: 10,
    smartNames: ['state', 'stopTime'],
    filterTypes: filteredBy('state'),
    choices: {
      label: '查询范围',
      of: { 有效代理: { entityExt: { state: [1] } }, 查询全部: { entityExt: { state: [1, 2] } } },
    },
    card: [(_, show) => `委托人 : ${show('clientPsmName')}`, (_, show) => `代理人 : ${show('agentPsmName')}`],
    tags: ['state', 'stopTime'],
    add: true,
  },
  form: {
    // Uses the main post even while the user works in another one. Without a main post both client
    // fields are empty texts.
    start(record) {
      const { psmId = '', psm = '' } = getMainPosPsmInfo() ?? {}
      record.clientPsmId = psmId
      record.clientPsmName = psm
      record.state = IN_FORCE
    },
    returned: true,
    remove: 'delObjs',
    inUse: true,
    required: ['agentPsmId', 'startTime', 'endTime', 'detailList'],
    rules: { stopTime: { visible: ({ stopTime }) => Boolean(stopTime) } },
    periods: [['startTime', 'endTime']],
    changes: { startTime: endOfPeriod('startTime'), endTime: endOfPeriod('endTime') },
    lines: {
      detailList: {
        add: {
          async 角色(record) {
            const chosen = await pick(() => import('@/components/picker/SelectRoles.vue'), {
              selectedData: lentIds(record, ROLE),
            })
            // An undefined choice falls to the empty default of newItems, so no line is added.
            return newItems(
              record,
              ROLE,
              chosen?.map(({ roleId, roleName }) => [roleId, roleName]),
            )
          },
          async 功能(record) {
            const chosen = await pick(() => import('@/components/picker/SelectMenus.vue'), {
              selectedData: lentIds(record, MENU),
            })
            // Menus carry their id as menuId and their label as name; the rest goes as for roles.
            return newItems(
              record,
              MENU,
              chosen?.map(({ menuId, name }) => [menuId, name]),
            )
          },
        },
      },
    },
    actions: {
      停用代理: {
        // billStateId tells how far the approval is, state whether the delegation is in force.
        // Both are needed, since a stopped delegation is still completed.
        visible: (record, at) => isCreator(record, at) && record.billStateId === COMPLETED && record.state === IN_FORCE,
        async run({ id }, at) {
          if (!(await at.ask('确定停用这项代理吗？'))) return
          const { data, msg } = await whileStoring('正在停用...', stopAgent([id]))
          // The page is left only when the answer holds data. Otherwise it stays open and shows
          // the server's message, or a general one when that is empty.
          if (data) at.leave()
          else toast(msg || '代理没有停用，请稍后重试')
        },
      },
    },
  },
})
