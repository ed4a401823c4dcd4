/** An entry of the action menu: it reports its key, and the page acts on it. */
export interface MenuEntry {
  key: string
  text: string
  icon: string
}

/** The entries that pages switch on by name: text, icon and, where it is not the name, the key that they report. */
const table = {
  addBtn: ['新增', 'plus'],
  editBtn: ['编辑', 'edit'],
  delBtn: ['删除', 'trash'],
  taskEditBtn: ['编辑任务', 'edit'],
  splitBtn: ['拆分任务', 'split'],
  allotBtn: ['分发', 'transfer'],
  forwardBtn: ['转发任务', 'advance'],
  dailyBtn: ['填写日报', 'report'],
  handleBtn: ['处理任务', 'check'],
  disclosure: ['新增安全交底', 'plus'],
  disclosureRecord: ['安全交底记录', 'doc'],
  taskAdd: ['新增施工任务', 'plus'],
  taskRecord: ['施工任务记录', 'doc'],
  checkAdd: ['新增验收', 'plus'],
  checkRecord: ['验收记录', 'doc'],
  startAdd: ['新增启用申请', 'plus'],
  startRecord: ['启用记录', 'doc'],
  applyAdd: ['新增施工申请', 'plus'],
  applyRecord: ['施工申请记录', 'doc'],
  shutAdd: ['新增停工', 'plus'],
  shutRecord: ['停工记录', 'doc'],
  restartAdd: ['新增申请', 'plus'],
  restartRecord: ['申请记录', 'doc'],
  paymentAdd: ['新增付款', 'plus'],
  paymentRecord: ['付款记录', 'doc'],
  examineAdd: ['新增检查', 'plus'],
  examineRecord: ['检查记录', 'doc'],
  reportAdd: ['新增工作汇报', 'plus'],
  ruleBtn: ['打卡规则', 'clock', 'cardRule'],
  statisticsBtn: ['打卡统计', 'calendar', 'statistics'],
}

type Switch = keyof typeof table

/** A property for each entry, off by default. */
export const switches = Object.fromEntries(Object.keys(table).map((name) => [name, Boolean])) as Record<
  Switch,
  BooleanConstructor
>

export const switchedOn = (on: Partial<Record<string, unknown>>): MenuEntry[] =>
  Object.entries(table)
    .filter(([name]) => on[name])
    .map(([name, [text = '', icon = '', key = name]]) => ({ key, text, icon }))
