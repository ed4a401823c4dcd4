/*
 * Fills a new hub with groups, chats and channel cards whose ages count back from the moment of
 * the start. The helpers only collect lines at first, in whatever order the topics come; groups,
 * however, are created at once. The lines are then sorted by time and handed to hub.seed, which
 * appends them. settle runs last, since it sets read marks on states that the seeding has created
 * and quotes messages that must already have a uid.
 */
import { ConversationKind, MemberKind, type ConversationKey, type Payload } from '../../../src/wfc/proto/protocol'
import { warnings } from '../approval/data'
import { demoAccounts } from '../accounts/data'
import { day, idOf } from '../../core/store'
import {
  articles,
  call,
  channelOf,
  composite,
  file,
  image,
  link,
  place,
  quote,
  richNotification,
  text,
  userCard,
  video,
  voice,
  type Notice,
} from './contents'
import { createGroup } from './groups'
import type { ChatHub } from './hub'
import { sample } from './media'
import { siteTalk } from './siteTalk'

const minute = 60_000
const hour = 60 * minute
const dayLong = 24 * hour

/**
 * The line is part of the key of a thread, so the chats and the later settings in settle find each
 * other only because all three helpers use 0.
 */
const single = (target: string): ConversationKey => ({ type: ConversationKind.single, target, line: 0 })
const inGroup = (target: string): ConversationKey => ({ type: ConversationKind.group, target, line: 0 })
const inChannel = (target: string): ConversationKey => ({ type: ConversationKind.channel, target, line: 0 })

/** A line of a chat: how long ago, who, what. */
type Line = [ago: number, from: string, said: string | Payload]

/** The people whose chats are filled, and how colleagues address them. */
const addressed: Record<string, string> = { chenzhiyuan: '陈经理', admin: '林工' }

/**
 * The size shown on the card is the byte length of the sample itself.
 */
const mediaFile = (name: string): Payload => {
  const { url, data } = sample(name)
  return file(url, name, data.length)
}
const thumbnail = (name: string): string => sample(name).data.toString('base64')
/**
 * Needs two samples for each name: the full picture, and a smaller one with -small in its name
 * that travels inside the message as base64.
 */
const picture = (name: string): Payload => image(sample(`${name}.jpg`).url, thumbnail(`${name}-small.jpg`))

export type ApprovalSource = (imOpenId: string) => Notice[]

/** What has happened before the server started: everybody's conversations, seen from today. */
export function seedChats(hub: ChatHub, size: 'normal' | 'large', approvals: ApprovalSource): void {
  // Read once, so that all ages refer to the same moment however long the filling takes.
  const start = Date.now()
  const lines: { time: number; from: string; conversation: ConversationKey; payload: Payload; owner: string }[] = []

  /** A single chat is kept from the side of its owner. */
  const tell = (conversation: ConversationKey, said: Line[], owner?: string): void => {
    // An age of 5 hours becomes start minus 18,000,000 milliseconds. Without an owner the author's
    // side is taken, which is enough for groups, as their thread is the same for everyone.
    for (const [ago, from, what] of said)
      lines.push({
        time: start - ago,
        from,
        conversation,
        payload: typeof what === 'string' ? text(what) : what,
        owner: owner ?? from,
      })
  }

  const remind = (me: string, notices: [ago: number, notice: Notice][]): void => {
    for (const [ago, notice] of notices) {
      const channel = channelOf(notice.title)
      // The channel is the author here, so the reader has to be given as owner; otherwise the
      // thread would belong to the channel itself.
      tell(inChannel(channel), [[ago, channel, richNotification(notice)]], me)
    }
  }

  // The first member becomes the owner. The group exists when this returns, which hub.seed relies
  // on: it asks the group for the members whose states it creates.
  const found = (id: string, name: string, members: string[], extra = ''): ConversationKey => {
    const [owner = ''] = members
    createGroup(hub, owner, { id, type: 2, name, portrait: '', extra, members, memberExtra: '' })
    return inGroup(id)
  }

  groups(hub, found, tell)
  for (const [me, name] of Object.entries(addressed)) {
    // The owner is passed for both directions of the chat. A line written by the other person also
    // has that person as target, and would otherwise land in a chat with oneself.
    singles(me, name, (target, said) => tell(single(target), said, me))
    channels((notices) => remind(me, notices))
  }
  for (const { username } of demoAccounts) {
    // At most six cards for each account, 47 minutes apart: the first is 12 minutes old, the
    // second 59, the sixth 247.
    const waiting = approvals(username).slice(0, 6)
    remind(
      username,
      waiting.map((notice, i) => [(i * 47 + 12) * minute, notice]),
    )
  }
  if (size === 'large') multitude(hub, found, tell)

  // hub.seed appends, and the lines of one conversation may come from several calls in any order,
  // so they must be sorted before the loop. Lines of equal time keep the order in which they were
  // told.
  lines.sort((a, b) => a.time - b.time)
  for (const { from, conversation, payload, time, owner } of lines) hub.seed(from, conversation, payload, time, owner)
  settle(hub, start)
}

/**
 * Group lines are told without an owner. In every list of members the order matters for the first
 * name only, which becomes the owner.
 */
function groups(
  hub: ChatHub,
  found: (id: string, name: string, members: string[], extra?: string) => ConversationKey,
  tell: (conversation: ConversationKey, said: Line[]) => void,
): void {
  // The first name owns the group; settle later adds a manager and a former member to it.
  const site = found('grp_binjiang_hospital', '滨江三院迁建项目部', [
    'liguodong',
    'chenzhiyuan',
    'admin',
    'zhoumin',
    'caowenbo',
    'shilei',
    'macheng',
  ])
  // Two calls feed the same conversation; the sorting in seedChats weaves them together.
  tell(site, siteTalk())
  tell(site, [
    [5 * hour, 'shilei', picture('塔吊')],
    [4.5 * hour, 'caowenbo', mediaFile('五层梁板浇筑方案.pdf')],
    [4 * hour, 'shilei', video(sample('现场巡检.webm').url, thumbnail('塔吊-small.jpg'), 4)],
    [40 * minute, 'caowenbo', '浇筑前请再核对一遍预埋件位置。'],
    [22 * minute, 'zhoumin', '商混已预约，明早六点到场。'],
    [
      15 * minute,
      'liguodong',
      text('@陈志远 @林远航 五层梁板钢筋今天下午三点验收，请到现场。', ['chenzhiyuan', 'admin']),
    ],
  ])

  const material = found('grp_material', '材料采购协调群', [
    'macheng',
    'chenzhiyuan',
    'admin',
    'zhoumin',
    'dingwei',
    'baixue',
  ])
  tell(material, [
    [28 * hour, 'dingwei', '本周钢材价格比上周每吨涨了 40 元。'],
    [
      27 * hour,
      'dingwei',
      link('十二月建筑钢材行情', '华东地区螺纹钢价格走势与后市判断', 'https://example.com/steel/12'),
    ],
    [26 * hour, 'chenzhiyuan', '先按合同价锁定两百吨。'],
    [25 * hour, 'macheng', place('江州北站货场 3 号门', thumbnail('塔吊-small.jpg'), 30.28, 120.16)],
    [3 * hour, 'baixue', '商混站问明天几点开始供料？'],
    [1.9 * hour, 'macheng', '商混站说明早六点可以供料'],
  ])

  const safety = found('grp_safety', '安全生产工作组', [
    'zhaoyiming',
    'chenzhiyuan',
    'admin',
    'leiming',
    'shilei',
    'houzhiyong',
  ])
  tell(safety, [
    [30 * hour, 'leiming', picture('临边防护')],
    [29 * hour, 'zhaoyiming', '临边防护整改已经完成，请复查'],
  ])

  const announcements = found('grp_announcement', '公司通报', [
    'hejing',
    'chenzhiyuan',
    'admin',
    'liguodong',
    'zhoumin',
    'macheng',
  ])
  // Mutes the group as a whole: its owner may still write, normal members may not. The line below
  // arrives regardless, because seeding does not check who may speak.
  hub.group('grp_announcement').info.mute = 1
  tell(announcements, [[6 * dayLong, 'hejing', '请各项目部于月底前完成消防器材检查，本群仅发布通报。']])

  // Sessions of the customer-service desk: served, watched and asked by the two demo users in turn.
  const kefu = (waiterId: string, adminId: string[], visitorId: string): string =>
    JSON.stringify({ type: '1', kefu: { waiterId, adminId, visitorId } })
  // Each row holds id, name, waiter, watcher, visitor and question, in the order in which the loop
  // below takes them apart.
  const desk = [
    ['grp_kefu_1', '鑫源钢铁-何志平', 'admin', 'chenzhiyuan', 'hezhiping', '你好，上个月的结算款什么时候能支付？'],
    ['grp_kefu_2', '供应商咨询-资质更新', 'shenjiayi', 'admin', 'hezhiping', '资质证书更新后需要重新审核吗？'],
    ['grp_kefu_3', '信息平台咨询', 'xiayuqing', 'shenjiayi', 'admin', '请问如何批量导入供应商？'],
  ] as const
  // The waiter comes first in the members and so owns the group. The questions are 10, 15 and 20
  // hours old, and each answer follows four minutes after its question.
  for (const [i, [id, name, waiter, watcher, visitor, question]] of desk.entries())
    tell(found(id, name, [waiter, watcher, visitor], kefu(waiter, [watcher], visitor)), [
      [(i + 2) * 5 * hour, visitor, question],
      [(i + 2) * 5 * hour - 4 * minute, waiter, '您好，我马上为您核实，请稍等。'],
    ])

  // Chats with candidates, opened by the human-resources department.
  const hr = (board: string, name: string): string =>
    JSON.stringify({ type: '1', [board]: { imOpenId: 'fengyaqin', name } })
  tell(
    found('grp_talent_1', '应聘沟通-蒋欣然', ['fengyaqin', 'chenzhiyuan', 'admin', 'jiangxinran'], hr('zxb', '招贤榜')),
    [
      [2 * dayLong, 'fengyaqin', '您好，关于项目总工岗位，方便周四下午面谈吗？'],
      [1.9 * dayLong, 'jiangxinran', '可以的，周四下午三点我准时到。'],
    ],
  )
  tell(
    found(
      'grp_talent_2',
      '人才沟通-范冰洁',
      ['fengyaqin', 'chenzhiyuan', 'admin', 'fanbingjie'],
      hr('rcgh', '人才公海'),
    ),
    [[8 * dayLong, 'fengyaqin', '您的一级建造师证书注册在本公司吗？']],
  )
  // Written by another system: its mark cannot be read.
  tell(found('grp_party', '羽毛球活动群', ['dengkai', 'chenzhiyuan', 'admin', 'qinlang'], '{"type":'), [
    [9 * dayLong, 'dengkai', '周六下午两点老地方，差一位双打。'],
  ])
}

/**
 * Runs once for each of the addressed users, with `me` as the other side of every chat and the
 * name worked into what colleagues say. The ages are the same for both.
 */
function singles(me: string, name: string, tell: (target: string, said: Line[]) => void): void {
  const task = idOf('task 复核 Φ16 钢筋过磅数量')
  tell('zhoumin', [
    [3 * dayLong, 'zhoumin', '锦华苑的水泥复检报告出来了，全部合格。'],
    [3 * dayLong - 5 * minute, me, '好，报告归档后通知监理。'],
    [74 * minute, 'zhoumin', `${name}，三院工地的钢筋上午到场了，75 吨，过磅单和质保书都齐。`],
    [
      73 * minute,
      'zhoumin',
      richNotification({
        title: '审批事项',
        desc: '周敏提交的材料入库单等待您审批，金额 286,400.00 元。',
        exName: '前往审批',
        exUrl: '/activiti/waitTask',
      }),
    ],
    [70 * minute, me, '收到，下午两点前处理。Φ16 的数量再核一下，比订单多了 3 吨。'],
    [
      56 * minute,
      'zhoumin',
      richNotification({
        title: '待办任务',
        exName: '查看任务',
        extra: {
          id: task,
          taskType: '工作任务',
          projectName: '滨江三院迁建工程',
          submitUserName: '周敏',
          taskLevel: '一般',
          content: '复核 Φ16 钢筋过磅数量',
          demand: '核对过磅单与订单差异',
          pbDate: day(0),
          pfDate: day(2),
        },
      }),
    ],
    [38 * minute, 'zhoumin', '钢筋到场了，入库单已经提交，麻烦您今天审批一下。'],
  ])
  // The contact card comes two minutes before the sentence that refers to it, and the sorting by
  // time keeps them in this order.
  tell('liguodong', [
    [26 * hour, 'liguodong', '塔吊附着的检测单位已经联系好，后天进场。'],
    [25.8 * hour, me, '好，检测期间塔吊停用，提前通知各班组。'],
    [62 * minute, 'liguodong', userCard('shilei', '石磊', 'liguodong')],
    [60 * minute, 'liguodong', '检测的事以后直接找石磊。'],
  ])
  tell('wangxuemei', [
    [27 * hour, me, '三标段的分包结算做到哪一步了？'],
    [26.5 * hour, 'wangxuemei', mediaFile('三标段分包结算汇总.xlsx')],
  ])
  tell('liujianhua', [
    [3 * dayLong, 'liujianhua', '云栖路隧道的监测数据我放到群里了。'],
    [2.9 * dayLong, 'liujianhua', voice(sample('语音.wav').url, 4)],
    [2.8 * dayLong, me, call(`call-${me}`, ['liujianhua'], 96, Date.now() - 2.8 * dayLong)],
  ])
  tell('sunqian', [
    [4 * dayLong, me, '月度资金计划周五前给你。'],
    [3.9 * dayLong, 'sunqian', `好的，谢谢${name}`],
  ])
  tell('lvzhengping', [
    [
      5 * dayLong,
      'lvzhengping',
      articles('深基坑监测技术要点（2025 修订）', ['高支模方案专家论证流程', '大体积混凝土测温记录模板']),
    ],
  ])
  tell('wfc_file_transfer', [[5.5 * dayLong, me, picture('塔吊')]])
}

/**
 * The title of a notice chooses its channel through channelOf, so a changed title may move the
 * card to another conversation.
 */
function channels(remind: (notices: [ago: number, notice: Notice][]) => void): void {
  // Takes the fourth warning, skipping its second column; the table needs at least four rows, or
  // this throws.
  const [levelCode, , risk] = warnings[3]
  remind([
    [
      7 * dayLong,
      { title: '系统通知', desc: '系统将于<b>本周六 22:00</b> 进行升级，预计持续两小时，届时请提前保存单据。' },
    ],
    [
      4.2 * dayLong,
      {
        title: '通知公告',
        desc: '元旦放假安排',
        exName: '查看公告',
        extra: {
          id: idOf('notice 元旦放假安排'),
          type: '2',
          sourceId: idOf('announced 元旦放假安排'),
          title: '元旦放假安排',
        },
      },
    ],
    [
      2.2 * dayLong,
      {
        title: '风险预警',
        desc: risk,
        exName: '派发任务',
        extra: { id: idOf(`warning ${risk}`), levelCode },
      },
    ],
    [
      1.2 * dayLong,
      {
        title: '待办任务',
        desc: '整改基坑北侧临边防护',
        exName: '查看任务',
        extra: {
          id: idOf('task 整改基坑北侧临边防护'),
          taskType: '项目问题整改',
          projectName: '科创园一期标准厂房及配套用房工程',
          submitUserName: '赵一鸣',
          taskLevel: '紧急',
          content: '基坑北侧临边防护缺失约 12 米',
          demand: '当日完成并上传照片',
          pbDate: day(-1),
          pfDate: day(0),
        },
      },
    ],
  ])
}

/** Pins, drafts, what is read, friends: the traces that people have left. */
function settle(hub: ChatHub, start: number): void {
  // Only the first sixty people of the directory are treated; hub.account creates an account for
  // those who have none yet.
  for (const id of hub.directory
    .all()
    .map(({ uid }) => uid)
    .slice(0, 60)) {
    // Both are live objects of the account, so setting their fields here changes the hub directly.
    const { states, lastSeen } = hub.account(id)
    // A time other than 0 makes onlineState report these people as offline since then, instead of
    // giving no state at all.
    lastSeen.time = start - 20 * minute
    // First everything counts as read; the loop over `unreadSince` then moves single marks back,
    // so it has to come later.
    for (const state of states.values()) state.readTime = start
  }
  // The read mark goes this far back, and what is younger is unread. At 50 minutes the single chat
  // keeps its line of 38 minutes ago unread, while the card of 56 minutes ago is read; at 2 hours
  // the material group has one unread line, of 1.9 hours ago.
  const unreadSince: [ConversationKey, number][] = [
    [inChannel('actChannel'), 6 * hour],
    [inGroup('grp_binjiang_hospital'), 45 * minute],
    [inGroup('grp_material'), 2 * hour],
    [single('zhoumin'), 50 * minute],
  ]
  for (const me of Object.keys(addressed)) {
    for (const [conversation, ago] of unreadSince) hub.state(me, conversation).readTime = start - ago
    // Asking for a state creates it when the conversation has no message yet, so these settings do
    // not depend on the seeded lines.
    hub.state(me, inChannel('actChannel')).top = 1
    hub.state(me, inGroup('grp_binjiang_hospital')).top = 1
    hub.state(me, inGroup('grp_material')).silent = true
    hub.state(me, single('liguodong')).draft = '塔吊附着的检测报告'
    const { personal } = hub.account(me)
    personal.friends = ['zhoumin', 'liguodong', 'wangxuemei', 'liujianhua', 'sunqian', 'macheng', 'zhaoyiming']
    personal.favouriteUsers = ['zhoumin', 'liguodong']
    personal.savedGroups = ['grp_binjiang_hospital', 'grp_material']
    // The ages turn into timestamps in the map below, which also adds the fields that both
    // requests share.
    personal.requests = [
      { target: 'tanjianjun', reason: '我是云栖路隧道项目部谭建军', ago: 3 * hour, readStatus: 0 },
      { target: 'shixiaofeng', reason: '会展中心项目对接', ago: 30 * hour, readStatus: 1 },
    ].map(({ ago, ...request }) => ({ ...request, direction: 1, extra: '', status: 0, timestamp: start - ago }))
    // Friendship is entered on both sides. Neither addressed user is in the list above, so
    // assigning it in the second round does not wipe out an entry pushed in the first.
    for (const friend of personal.friends) hub.account(friend).personal.friends.push(me)
  }
  const site = hub.group('grp_binjiang_hospital')
  // createGroup gives out only the types owner and normal, so a manager has to be set afterwards
  // on the record itself.
  const caowenbo = site.members.find(({ memberId }) => memberId === 'caowenbo')
  if (caowenbo) Object.assign(caowenbo, { type: MemberKind.manager, alias: '曹总工' })
  // Built from a copy of the first member's record with another id, so the live member stays
  // unchanged.
  site.former = [{ ...site.members[0], memberId: 'leiming' }]
  bundle(hub, start)
}

/** Contents that speak of earlier messages. */
function bundle(hub: ChatHub, start: number): void {
  const group = inGroup('grp_binjiang_hospital')
  // Takes the newest sixty messages of type 1 and from the last six the first three: of ten
  // messages numbered 0 to 9 these are 4, 5 and 6.
  const earlier = hub.history('liguodong', group, '', 60, [1]).slice(-6, -3)
  const report = earlier.at(-1)
  // With three messages or fewer the slice is empty and nothing is left to quote.
  if (!report) return
  const { uid, from, payload } = report
  // Falls back to the id if the directory does not know the author.
  const name = hub.directory.get(from)?.displayName ?? from
  for (const me of Object.keys(addressed)) {
    // These two go straight to the hub, past the sorting, so the older must be seeded first. No
    // other line is told in this chat, so they meet no younger message there.
    hub.seed('macheng', single(me), composite('群的聊天记录', earlier), start - 31 * hour)
    const answer = quote('这份日报我看过了，照此执行。', uid, from, name, payload.searchableContent ?? '')
    hub.seed('macheng', single(me), answer, start - 30.5 * hour)
    // This state comes into being with the seeding just above, after settle has marked the others
    // as read, so it needs its own mark.
    hub.state(me, single('macheng')).readTime = start
  }
}

/** A thousand conversations, one of them with ten thousand messages. */
function multitude(
  hub: ChatHub,
  found: (id: string, name: string, members: string[]) => ConversationKey,
  tell: (conversation: ConversationKey, said: Line[]) => void,
): void {
  const staff = hub.directory.all().map(({ uid }) => uid)
  const log = found('grp_large_log', '施工日志汇总', ['liguodong', 'chenzhiyuan', 'admin', 'zhoumin', 'shilei'])
  tell(
    log,
    Array.from({ length: 10_000 }, (_, i) => [
      9 * dayLong + (10_000 - i) * 10 * minute,
      ['liguodong', 'zhoumin', 'shilei'][i % 3],
      `施工日志 ${i + 1}：混凝土浇筑 ${(i * 7) % 300} 立方米`,
    ]),
  )
  // Makes 979 groups, which with the log group above comes to 980.
  for (let i = 1; i < 980; i++) {
    // The remainder keeps the index within the staff while the factors spread the choice: with 100
    // people, group 10 takes numbers 30 and 95. The same person can be drawn twice or be one of
    // the two fixed members, hence the set in the next line.
    const members = [staff[(i * 13) % staff.length], 'chenzhiyuan', 'admin', staff[(i * 29 + 5) % staff.length]]
    const group = found(`grp_large_${i}`, `第 ${i} 施工班组`, [...new Set(members)])
    // Each group speaks once, through its owner, and 11 minutes earlier than the group before, so
    // no two of these conversations share a time. The attendance runs from 8 to 27.
    tell(group, [[10 * dayLong + i * 11 * minute, members[0], `${i} 班组今日出勤 ${8 + (i % 20)} 人`]])
  }
}
