/*
 * Turns a table of field options into a sample record whose values agree with each other, drawn
 * from one scene: its project, contract, people, day and sum. Lists are filled first, since their
 * total becomes the sum of the document; then come the other columns in their order, and last the
 * fields that picks and codes bring along. Choices hang on hashes of the scene's key, often with
 * the label, so the same scene gives the same choices. Filling changes the scene's `day` and
 * `amount`, so whoever needs it unchanged passes a copy. Filling up what a form requires is a
 * separate pass over a finished record.
 */
import dayjs, { type Dayjs } from 'dayjs'
import { columnsIn, columnsOf, common, type Column } from '../../../src/bill/columns'
import type { AnyForm, Entry, Fields, Kind } from '../../../src/bill/define'
import { money } from '../../core/amounts'
import { served } from '../dictionaries/data'
import { rowsOf, text, type Row } from '../../core/http'
import { idOf } from '../../core/store'
import { choose, hash, type Scene } from './scene'
import { sentence, words } from './words'

const files = ['施工现场照片.png', '材料堆场照片.png', '会议签到表.txt', '钢筋质量证明书.pdf'].map((name) =>
  idOf(`file ${name}`),
)
/** The ids of some files, or none. */
export const attached = (seed: string) => (hash(seed) % 3 ? files.slice(hash(seed) % 4).join(',') : '')
/** Kinds that are no part of the record. */
const drawnOnly: Kind['is'][] = ['composed', 'signed', 'own']
const day = (date: Dayjs) => date.format('YYYY-MM-DD')
/**
 * A number from 0 to `below` - 1, the same for the same scene and label.
 */
const offset = (scene: Scene, label: string, below: number) => hash(scene.key + label) % below

/** Periods run forward: what ends comes after what was named before it. */
function date(label: string, scene: Scene): Dayjs {
  if (/出生/.test(label)) return dayjs(text(scene.person.birthdate))
  // Events that lie before the document: 40 to 539 days before it was written. They leave the
  // running day alone.
  if (/出厂|入职|取得|发证|颁发|授予|获奖|立项|签约|签订|上期|首次/.test(label)) {
    return scene.created.subtract(40 + offset(scene, label, 500), 'day')
  }
  // Ends are tested before starts, because a label such as 预计完成日期 matches both and has to count as
  // an end. Each end moves the running day on by 2 to 31 days, so a later end in the same scene
  // falls after an earlier one.
  if (/结束|截止|截至|终止|竣工|完工|完成|到期|复工|归还|返还|退|有效|销假|至$/.test(label)) {
    return (scene.day = scene.day.add(2 + offset(scene, label, 30), 'day'))
  }
  if (/开始|起始|开工|进场|计划|预计|拟|约定/.test(label)) {
    // Reckoned from the day of writing, not from the running day: a second start begins a new
    // period and sets the running day back to it.
    return (scene.day = scene.created.add(1 + offset(scene, label, 6), 'day'))
  }
  return scene.created
}

/**
 * The first pattern that fits decides, so the order matters: 不含税单价 is taken as a unit price before
 * 不含税 is looked at.
 */
function amount(label: string, { amount, contract, project, key }: Scene): string {
  if (/单价/.test(label)) return money(5 + (hash(key + label) % 400))
  // The scene's amount includes tax: 1130 at a rate of 13 gives 1000 net and 130 tax.
  const net = amount / (1 + Number(contract.rateTax) / 100)
  if (/税额|税金$|增值税$/.test(label)) return money(amount - net)
  if (/不含税/.test(label)) return money(net)
  // None, one or two hundredths of the sum: 900 gives 0, 9 or 18.
  if (/罚|扣|违约|利息|优惠|让利|奖/.test(label)) return money(Math.round(amount / 100) * (hash(key + label) % 3))
  if (/业主合同|合同总价|中标|概算|自施/.test(label)) return money(Number(project.contractAmount))
  if (/合同.*(金额|价|额)/.test(label)) return text(contract.money)
  // Two to four times the sum. The label is left out of the hash, so all running totals of one
  // document use the same factor.
  if (/累计|截止|截至|历史|开累/.test(label)) return money(amount * (2 + (hash(key) % 3)))
  return money(amount)
}

/** A bare text may hold a sum or a day, as its label tells. */
function plain(label: string, scene: Scene): string {
  if (/(日期|时间)(\(.*\)|（.*）)?$/.test(label)) return day(date(label, scene))
  const sum =
    /(金额|费|费用|额|价|价款|价值|款|产值|成本|收入|收益|余额|合计|总计|应收|应付|批量|利息|债务|薪酬|奖励|本金)(\(.*\)|（.*）)?$/
  // Labels such as 是否产生费用 end like a sum but ask for something else; these go on to `words`.
  if (sum.test(label) && !/编号|用途|是否|有无/.test(label)) return amount(label, scene)
  return words(label, scene)
}

/** What a coded field offers. */
export function entriesOf({ service, dictionary, entries }: Extract<Kind, { is: 'code' }>): Entry[] {
  // Without a service the dictionary is looked up under /admin; an unknown one offers nothing.
  const all = served[service ?? '/admin'].get(dictionary) ?? []
  // The callback gets a copy, so it may change the entries without touching the served dictionary.
  // If it returns nothing, the full list holds.
  return entries?.(structuredClone(all)) ?? all
}

/** Rows that a picker would offer, the fitting one first. */
function picked(
  { picker }: Extract<Kind, { is: 'pick' }>,
  { project, supplier, contract, person, author }: Scene,
): Row {
  // The keys are the names of pickers. `user` is the scene's person under the field names of an
  // account, and `org` is the author's department, so that it fits whoever wrote the document.
  const rows: Record<string, Row> = {
    project,
    supplier,
    contract: { ...contract, inStockMoney: contract.money },
    person,
    user: { ...person, id: person.userId, phone: person.phoneMobile },
    org: {
      id: author.dptId,
      orgId: author.dptId,
      name: author.dpt,
      fullId: author.dptFullId,
      fullName: author.dptFullName,
    },
  }
  // A picker that is not a name, or not one of these, gives an empty row, and the callers fall
  // back on values made up from the label.
  return (typeof picker === 'string' && rows[picker]) || {}
}

function value({ label, kind }: Column, scene: Scene): unknown {
  const seed = scene.key + label
  switch (kind.is) {
    case 'date':
      return day(date(label, scene))
    case 'time':
      return `${day(date(label, scene))} ${choose(['08:30', '09:00', '14:00', '17:30'], seed)}:00`
    case 'month':
      return scene.created.format('YYYY-MM')
    case 'year':
      return String(scene.created.year())
    case 'amount':
    case 'price':
      return amount(label, scene)
    case 'quantity':
      return String(5 + (hash(seed) % 120))
    case 'number':
      if (kind.unit === '元') return amount(label, scene)
      // A number that `words` knows for the label wins, if it is all digits; otherwise 1 to 30.
      return /^\d+$/.exec(words(label, scene))?.[0] ?? String(1 + (hash(seed) % 30))
    case 'percent':
      return choose(['30', '60', '80', '97'], seed)
    case 'rate':
      return text(scene.contract.rateTax)
    case 'yesNo':
      return choose(['0', '1'], seed)
    case 'code':
      // With no entries `choose` finds nothing, and the field stays empty.
      return choose(entriesOf(kind), seed)?.value ?? ''
    case 'files':
      return attached(seed)
    case 'rich':
      return `<p>${sentence(label, scene)}</p>`
    case 'long':
      return sentence(label, scene)
    case 'within':
      // The group shares the scene itself, so its dates and sums carry on from the outer fields
      // and affect those after it.
      return fill(kind.fields, scene)
    case 'options':
    case 'hidden':
      return ''
    case 'pick':
      return text(picked(kind, scene)[kind.name]) || words(label, scene)
    default:
      return plain(label, scene)
  }
}

/** The lines of a list: an area's own, the contract's goods where the columns ask for goods, else a few made up. */
function lineRows(list: string, columns: Fields, scene: Scene): Row[] {
  const given = scene.lines?.[list]
  const labels = columnsOf(columns).map(({ label }) => label)
  if (!given && labels.some((label) => /物资|材料|规格|单价|工程量/.test(label))) return goodsRows(list, columns, scene)
  const first = hash(scene.key + list)
  // Two or three lines, but no more than there are given rows, so none of them is used twice.
  const count = Math.min(2 + (first % 2), given?.length ?? Infinity)
  return Array.from({ length: count }, (_, i) => {
    const key = `${scene.key} ${list} ${i}`
    const person = scene.people[(first + i) % scene.people.length]
    // Shares fall from line to line: 900 becomes 600 and 300, or 450, 300 and 150. Rounding may
    // shift the total slightly, which `fill` evens out by taking the sum of the lines.
    const amount = Math.round((scene.amount * (count - i) * 2) / (count * (count + 1)))
    // A copy of the scene for each line keeps its dates from moving the document's day. Given
    // fields win over made-up ones, and the id comes last so that no given id replaces it.
    return {
      ...fill(columns, { ...scene, key, person, amount }),
      ...given?.[(first + i) % given.length],
      id: idOf(key),
    }
  })
}

/** Number times price is their amount. */
function goodsRows(list: string, columns: Fields, scene: Scene): Row[] {
  const goods = rowsOf(scene.contract.details)
  const rate = 1 + Number(scene.contract.rateTax) / 100
  return goods.map((item, i) => {
    // A document moves 3 to 11 percent of the contract's number, in whole units and at least one:
    // 120 gives 4 to 13.
    const number = Math.max(1, Math.round(Number(item.number) * (0.03 + (hash(scene.key + i) % 9) / 100)))
    const price = Number(item.price)
    const total = number * price
    // The first match counts, so narrow patterns stand before wide ones: 不含税单价 before 单价, and both
    // before 不含税 and 金额.
    const own: [RegExp, unknown][] = [
      [/规格|型号/, item.spec],
      [/^(计量)?单位$/, item.unit],
      [/特征/, item.aspect],
      [/不含税单价/, money(price / rate)],
      [/单价/, money(price)],
      [/税额/, money(total - total / rate)],
      [/不含税/, money(total / rate)],
      [/金额|合价|总价|合计|价款/, money(total)],
      [/(数量|工程量|量)$/, String(number)],
      [/(物资|材料|设备|货物|清单|工作|商品|项目特征)?(名称|物资|材料)$/, item.material],
      [/税率/, text(scene.contract.rateTax)],
      [/备注/, ''],
    ]
    const line = fill(columns, { ...scene, key: `${scene.key} ${i}`, amount: total })
    for (const { key, label, kind } of columnsOf(columns)) {
      const known = own.find(([pattern]) => pattern.test(label))
      // Codes, picks, files and nested kinds keep what `fill` chose, since a bare text from the
      // goods would not be a valid value for them.
      if (known && !['code', 'options', 'pick', 'lines', 'within', 'files', 'yesNo', ...drawnOnly].includes(kind.is))
        line[key] = known[1]
    }
    return { ...line, id: idOf(`${scene.key} ${list} ${i}`), materialId: item.materialId }
  })
}

const facts: Kind['is'][] = ['text', 'code', 'rate', 'date', 'yesNo', 'amount', 'quantity', 'number', 'percent']
/** What a document says for itself, though its project or contract has a field of that name. */
const ownKeys = new Set(
  'id version billCode billStateId billState billDate attachment remark details state money amountTax address projectName'.split(
    ' ',
  ),
)

/** What the project or the contract that a document names already says under the same key. */
function known(key: string, kind: Kind, fields: Fields, { project, contract }: Scene): unknown {
  if (ownKeys.has(key) || !facts.includes(kind.is)) return undefined
  // The contract goes before the project, and each counts only if the form names it.
  const found =
    ('contractName' in fields ? contract[key] : undefined) ?? ('projectName' in fields ? project[key] : undefined)
  // A code that this field's own dictionary does not offer is dropped, and `value` then draws one
  // that it does.
  return kind.is === 'code' && !entriesOf(kind).some(({ value }) => value === found) ? undefined : found
}

/** The fields of an option table, told as one story. */
export function fill(fields: Fields, scene: Scene): Row {
  const row: Row = {}
  const entries = columnsOf(fields).filter(({ kind }) => !drawnOnly.includes(kind.is))
  // Lists go first: the amounts below have to see the total of the lines, not the scene's first
  // guess.
  for (const { key, label, kind } of entries.filter(({ kind }) => kind.is === 'lines')) {
    const lines = lineRows(key, kind.is === 'lines' ? kind.columns : {}, scene)
    row[key] = lines
    const total = lines.reduce((sum, line) => sum + (Number(line[amountColumn(kind)]) || 0), 0)
    // With several labelled lists the last one that has a total sets the sum. A list without an
    // amount column adds up to 0 and leaves it as it was.
    if (total && label) scene.amount = total
  }
  // `??=` keeps the lists made above. The order of the columns matters here, as start and end
  // dates pass on the running day.
  for (const { key, label, kind } of entries)
    row[key] ??= known(key, kind, fields, scene) ?? value({ key, label, kind }, scene)
  if ('projectName' in fields)
    Object.assign(row, { projectId: scene.project.id, parentProjectId: scene.project.mainId })
  if ('contractName' in fields) row.contractId = scene.contract.id
  // What was picked brings its own fields along, over anything made up for them.
  for (const { key: name, kind } of entries) {
    if (kind.is === 'code' && kind.name)
      row[kind.name] = entriesOf(kind).find(({ value }) => value === row[name])?.label
    // The id is made from the text, so the same name gets the same id in different documents.
    if (kind.is === 'text') for (const key of kind.behind ?? []) row[key] = idOf(text(row[name]))
    if (kind.is !== 'pick') continue
    const source = picked(kind, scene)
    // What the picked row lacks keeps its value from above; if that is empty too, an id is made
    // from the picked name.
    for (const [key, from] of Object.entries(kind.copy))
      row[key] = source[from] ?? (row[key] || (/id$/i.test(from) ? idOf(text(row[name])) : ''))
  }
  return row
}

/** The column that adds up to the document's sum. */
function amountColumn(kind: Kind): string {
  // Skips columns without tax or for the tax itself, since the scene's amount includes it.
  return columnsIn(kind).find(({ label }) => /金额|合价|总价/.test(label) && !/不含税|税额/.test(label))?.key ?? ''
}

export type Demands = Pick<AnyForm, 'required' | 'rules' | 'lines'>

/** Fills what a form may ask for and the story has left empty: nobody could send such a document on. */
export function complete(row: Row, fields: Fields, { required = [], rules = {}, lines = {} }: Demands = {}): Row {
  // Attachment and remark count even where the form does not list them; a form's own version of
  // either replaces the common one.
  const filled = columnsOf({ attachment: common.attachment, remark: common.remark, ...fields }).flatMap(
    ({ key, kind }) => {
      if (kind.is === 'lines' && row[key])
        return [[key, rowsOf(row[key]).map((line) => complete(line, kind.columns, lines[key]))]]
      // Only an empty text is filled; null or a missing key stays as it is.
      if (row[key] !== '' || !(required.includes(key) || rules[key]?.required)) return []
      if (kind.is === 'files') return [[key, files[0]]]
      return ['text', 'long', 'pick'].includes(kind.is) ? [[key, '详见附件']] : []
    },
  )
  // Returns a new row and leaves the given one untouched.
  return { ...row, ...Object.fromEntries(filled) }
}
