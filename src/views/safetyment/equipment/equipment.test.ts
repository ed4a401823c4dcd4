/*
 * Takes the documents about devices through their real bill definitions: a form is opened from an
 * address query, filled, started or submitted, and the outcome is read back through the API. A
 * test names only a kind, the part of the folder name after seEquipment, which leads to both the
 * bill and its address. Starting records are picked by state from what the backend lists, so the
 * tests lean on its sample data. Where the samples lack a case, a fault set on the client's
 * backend answers the matching requests instead.
 */
import { afterEach, beforeAll, expect, it } from 'vitest'
import { get, post, put } from '@/api/client'
import type { PageResult } from '@/api/types'
import type { AnyBill, Query } from '@/bill/define'
import { answer, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import type { BillForm } from '@/bill/form/useBillForm'
import { overlays } from '@/platform/dialog'
import { today } from '@/util/date'
import { MISSING } from '@/util/prompt'
import { useClient } from '../../../../tests/client'

const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

/**
 * The glob keys are the relative paths as written here, so billOf has to build exactly the same
 * string. A misspelt kind gives undefined and fails only where the bill is first used.
 */
const bills = import.meta.glob<AnyBill>('../seEquipment*/bill.ts', { eager: true, import: 'default' })
const billOf = (kind: string) => bills[`../seEquipment${kind}/bill.ts`]!
const open = (kind: string, query: Record<string, string>) =>
  openForm(billOf(kind), `/safetyment/seEquipment${kind}`, query)

type Row = Query & { id: string; deviceMobilizationId: string; details: Query[] }
/**
 * 'page' lists documents, 'checkpage' lists devices with the state of their document. At most 99
 * rows are asked for, so a record beyond them would not be found.
 */
const rows = async (kind: string, query: Query = {}, call = 'page') =>
  (await get<PageResult<Row>>(`${billOf(kind).api}/${call}`, { size: 99, ...query })).records
const sampleIn = async (kind: string, state: string) => (await rows(kind)).find((row) => row.billStateId === state)!

/** A new document for a device that has none of this kind. */
async function begin(kind: string): Promise<BillForm> {
  // The state is a string, so a draft's '0' is truthy and its device is passed over; only an empty
  // state counts as having no document.
  const { deviceMobilizationId } = (await rows(kind, {}, 'checkpage')).find(({ billStateId }) => !billStateId)!
  // With deviceMobilizationId and neither id nor dataId, the form counts as new and asks the
  // server to prepare the document.
  return open(kind, { operateType: 'add', deviceMobilizationId })
}
async function fill(form: BillForm, values: Query): Promise<void> {
  // Values are set in the order of the keys, and settled() then waits for what they set off, such
  // as the items that an acceptance type loads.
  for (const [key, value] of Object.entries(values)) form.setValue(key, value)
  await form.settled()
}
/**
 * `more` is spread last, so it can replace the conclusion '1' as well as add fields.
 */
const conclude = (form: BillForm, more: Query = {}) =>
  form.changeLines(
    'details',
    form.linesOf('details').map((line) => ({ ...line, inspectConclusion: '1', ...more })),
  )
/**
 * Validating first makes a failure name the fields at fault, not just an outcome other than
 * 'saved'. The submission and the answer to its question run side by side, since awaiting the
 * submission first would leave the question open.
 */
async function complete(form: BillForm): Promise<void> {
  await form.dataFormValid()
  expect(form.errors.value).toEqual({})
  const [outcome] = await Promise.all([form.submitHandle(), answer(true)])
  expect(outcome).toBe('saved')
}

const work = { constructionOgn: '腾飞', constructionUser: '马建军', startDate: '2030-01-02', endDate: '2030-01-04' }
const operator = { workType: '司机', name: '罗大勇', idcard: '330100198604120035', sex: '男', workCode: 'A1' }
const accepted = { ...work, acceptanceUser: '周敏', acceptanceContent: '整机' }
/**
 * A complete EnableRequest. The refusal cases below change one field of it and expect errors for
 * that change alone, so a gap here would break them.
 */
const enabled = {
  ...work,
  applicationReasons: '1',
  installDate: '2030-01-04',
  installCheckDate: '2030-01-05',
  checkConclusion: '0',
  testDate: '2030-01-06',
  testReportCode: 'J1',
  registrationCode: 'D1',
  details: [operator],
}
const ON_THE_WEB = '此处不能填写，请在网页端补填'
const ordered = { ...work, taskContent: '安装', description: '设警戒区' }

// The steps build on each other for one device, so their order matters; the longer timeout covers
// the many forms opened in turn.
it('follows a crane from its filing to its exit', { timeout: 30_000 }, async () => {
  const arrival = await sampleIn('Mobilization', '0')
  // The id of the line in the arrival document is the deviceMobilizationId by which all later
  // documents find the device.
  const deviceMobilizationId = String(arrival.details[0]!.id)
  // The flag is that of the tabs in the device list: false for devices on site, true for all of
  // them.
  const listed = async (flag: boolean) => (await rows('Inspection', { flag, deviceMobilizationId }, 'checkpage'))[0]
  // There is no filing until the arrival is completed; right afterwards one is expected, and its
  // first row is opened.
  expect(await rows('Filing', { deviceMobilizationId })).toEqual([])
  await complete(await open('Mobilization', { operateType: 'edit', id: arrival.id }))

  const filing = await open('Filing', {
    operateType: 'edit',
    id: (await rows('Filing', { deviceMobilizationId }))[0]!.id,
  })
  expect(await filing.submitHandle()).toBe('refused')
  await fill(filing, { filingDate: '2030-01-01', filingOgn: '安监站' })
  await complete(filing)

  // Each step gives the kind, what is typed, what must be stored without typing, and the device's
  // state afterwards. Stopwork leaves its date empty and gets today's, moving the device from '2'
  // to '4'. Rework types nothing yet must carry the same stopworkDate, so it has to come after a
  // Stopwork; it brings the device back to '2'.
  const steps: [kind: string, typed: Query, byItself: Query, deviceState: string][] = [
    [
      'ConstructionApplication',
      { ...ordered, applicationItems: '0', releaseDate: '2030-01-01' },
      { applicationDate: today(), billDate: today() },
      '1',
    ],
    ['ConstructionMission', { ...ordered, applicationItems: '0' }, { billDate: today() }, '3'],
    ['AcceptanceCheck', { ...accepted, acceptanceType: '0' }, { checkDate: today(), billDate: '' }, '2'],
    ['EnableRequest', enabled, {}, '2'],
    ['Inspection', {}, { billDate: '' }, '2'],
    ['Stopwork', { inspResults: '0', stopworkReasons: '大风', stopworkDate: '' }, { stopworkDate: today() }, '4'],
    ['Rework', {}, { stopworkDate: today(), reworkDate: today() }, '2'],
    [
      'SafetyDisclosure',
      { ...ordered, disclosureType: '3', disclosure: '周敏', disclosureDate: '2030-06-01', safetyDisclosure: '班组' },
      { billDate: today() },
      '2',
    ],
  ]
  for (const [kind, typed, byItself, deviceState] of steps) {
    const form = await open(kind, { operateType: 'add', deviceMobilizationId })
    await fill(form, typed)
    // Only lines that are check items get conclusions; the operators of an EnableRequest have no
    // inspectName and stay as typed. This follows the filling because the acceptance type brings
    // the items.
    if (form.linesOf('details')[0]?.inspectName) conclude(form, { inspectDescribe: '完好' })
    await complete(form)
    // Matching against an array also checks its length, so exactly one document of the kind may
    // exist for the device.
    expect(await rows(kind, { deviceMobilizationId }), kind).toMatchObject([{ ...byItself, billStateId: '4' }])
    expect(await listed(false), kind).toMatchObject({ deviceState })
  }

  const { id } = await sampleIn('Exit', '0')
  // The draft exit is pointed at this device and its date emptied, so that today's date can be
  // seen to be filled in on completion.
  await put(billOf('Exit').api, {
    id,
    mobilizationDate: '',
    details: [{ deviceMobilizationId, deviceKind: '塔式起重机' }],
  })
  await complete(await open('Exit', { operateType: 'edit', id }))
  expect(await stored(billOf('Exit').api, id)).toMatchObject({ mobilizationDate: today(), billStateId: '4' })
  // After its exit the device is gone from the list of those on site, but the list of all still
  // has it, in state '5'.
  expect([await listed(false), (await listed(true))?.deviceState]).toEqual([undefined, '5'])
})

it('inspects a device once at a time, and a task opens the stored document', async () => {
  const form = await begin('Inspection')
  const deviceMobilizationId = String(form.dataForm.value.deviceMobilizationId)
  expect([form.editable.value, form.dataForm.value.id]).toEqual([true, undefined])

  expect((await form.start()).cancel).toBe(true)
  // Both fields of each line are reported, line by line: details.0.inspectDescribe,
  // details.0.inspectConclusion, then details.1 and so on.
  expect(form.missed.value).toEqual(
    form.linesOf('details').flatMap((_, i) => [`details.${i}.inspectDescribe`, `details.${i}.inspectConclusion`]),
  )
  conclude(form, { inspectDescribe: '完好' })
  const { cancel, data } = await form.start()
  expect(cancel).toBe(false)
  expect(await stored(form.bill.api, data!.id)).toMatchObject({ deviceMobilizationId, createUser: '林远航' })
  // Read again, it is the stored document, not another new one
  await form.loadData()
  expect(form.dataForm.value).toMatchObject({ id: data!.id, billStateId: '0' })

  // The draft just stored is unfinished, so the server prepares nothing, loading fails with the
  // refusal, and saving is refused too.
  const refused = await open('Inspection', { operateType: 'add', deviceMobilizationId })
  expect([refused.status.value, refused.failure.value]).toEqual(['failed', '当前设备存在未完成的单据，无法新建申请'])
  expect(await refused.saveData(false)).toBe('refused')
  // A task's address carries dataId instead of the device, so the same draft is read by its id.
  const done = await open('Inspection', { dataId: data!.id })
  expect(done.dataForm.value.id).toBe(data!.id)
})

// The errors must match as a whole, so an additional one fails the case too. missionCode is
// demanded for applicationReasons '0', while the crane above passes with '1' and no code. The
// title shows the case's index because kinds repeat.
it.each<[string, Query, Query]>([
  ['EnableRequest', { ...enabled, applicationReasons: '0' }, { missionCode: '任务单编号必须填写' }],
  ['EnableRequest', { ...enabled, details: [] }, { details: '操作人员不能为空' }],
  ['EnableRequest', { ...enabled, details: [{ ...operator, sex: '' }] }, { 'details.0.sex': '性别不能为空' }],
  [
    'ConstructionApplication',
    { ...work, applicationItems: '0', releaseDate: '2030-01-01' },
    { taskContent: '任务内容不能为空' },
  ],
  [
    'SafetyDisclosure',
    { ...ordered, disclosure: '周敏', disclosureDate: '2030-01-01', safetyDisclosure: '班组' },
    { disclosureType: '交底类型必须填写', missionCode: '任务单编号必须填写' },
  ],
  [
    'Stopwork',
    { inspResults: '0', stopworkReasons: '大风', details: [] },
    { details: `检查项目不能为空\n${ON_THE_WEB}` },
  ],
  ['Rework', { details: [] }, { stopworkDate: '停工日期必须填写', details: '请至少添加一条明细' }],
])('a new %s does not go into approval: %#', async (kind, typed, errors) => {
  const form = await begin(kind)
  await fill(form, typed)
  expect([await form.start(), form.errors.value]).toEqual([{ cancel: true }, errors])
})

it.each([
  ['ConstructionMission', 'constructionOgn', '有必填字段未填写'],
  ['EnableRequest', 'constructionOgn', MISSING],
])('a stored %s without %s says "%s", a new one the common sentence', async (kind, key, said) => {
  // Opened for a device, a document says the common sentence; opened by id, it says the one its
  // kind defines.
  await (await begin(kind)).start()
  expect(overlays.toast).toBe(MISSING)
  const form = await open(kind, { operateType: 'edit', id: (await sampleIn(kind, '0')).id })
  await fill(form, { [key]: '' })
  expect([await form.start(), overlays.toast]).toEqual([{ cancel: true }, said])
})

it.each<[string, Query]>([
  ['Stopwork', { details: [] }],
  ['ConstructionMission', { applicationItems: null }],
  ['Inspection', { mobilizationMonth: null }],
  ['EnableRequest', { testDate: null, testReportCode: null, registrationCode: null }],
  ['AcceptanceCheck', { acceptanceUser: null, acceptanceType: null, acceptanceContent: null }],
  ['AcceptanceCheck', { acceptanceType: '0', details: [{ inspectName: '基础' }] }],
  ['AcceptanceCheck', { acceptanceType: '0', details: [] }],
])('a %s with %j stops its author, and no approver', async (kind, gaps) => {
  const { api } = billOf(kind)
  const stopped = async (billStateId: string, query: Record<string, string>) => {
    // An approved sample is stored again with the gaps. The empty id comes after the spread, so
    // that the post makes a new document rather than naming the sample.
    const { id } = await post<Row>(api, { ...(await sampleIn(kind, '4')), ...gaps, id: '', billStateId })
    return (await (await open(kind, { dataId: id, ...query })).start()).cancel
  }
  // State '0' is opened as the author's draft and must stop; state '1' with a node and a task is
  // opened for approval and must pass despite the same gaps.
  expect([await stopped('0', {}), await stopped('1', { nodeKey: 'userTask2', taskId: '1' })]).toEqual([true, false])
})

// Stopwork enters today's date by itself on opening, and that must not count as a change.
it.each(['Stopwork', 'ConstructionMission'])('a new %s that is left untouched is not stored', async (kind) => {
  expect(await (await begin(kind)).saveData(true)).toBe('unchanged')
})

it.each(['', null])(
  'a document that is prepared with an id, the date %j and no state is stored as it shows',
  async (date) => {
    const { id, deviceMobilizationId } = await sampleIn('Stopwork', '0')
    const data = await put<Row>(billOf('Stopwork').api, { id, stopworkDate: date })
    // The prepared answer carries the id of a stored draft but no state, which the form has to
    // treat as still being edited.
    client.backend.fault({ match: 'GET */mobilization/*', code: 0, data: { ...data, billStateId: null } })
    const form = await open('Stopwork', { operateType: 'add', deviceMobilizationId })
    expect(form.dataForm.value.stopworkDate).toBe(today())
    // With false the document is stored although nobody typed anything, so the date on screen
    // reaches the server.
    await form.saveData(false)
    expect(await stored(form.bill.api, id)).toMatchObject({ stopworkDate: today() })
  },
)

it('the type of an acceptance brings its items, and all of them need a conclusion', async () => {
  const form = await begin('AcceptanceCheck')
  const refused = async () => (await form.start()).cancel
  await fill(form, { ...accepted, acceptanceType: '0' })
  conclude(form)
  const lines = form.linesOf('details')
  // Choosing the same type again must not load the items afresh, which would lose the conclusions.
  await fill(form, { acceptanceType: '0' })
  expect(form.linesOf('details')).toEqual(lines)

  form.changeLines('details', [lines[0]!, { ...lines[1], inspectConclusion: '' }])
  expect([await refused(), overlays.toast, form.errors.value]).toEqual([
    true,
    MISSING,
    { 'details.1.inspectConclusion': '检查结论不能为空' },
  ])
  // Removing the lines does not get round the check: the errors name every item of the type again.
  form.changeLines('details', [])
  expect([await refused(), overlays.toast]).toEqual([true, MISSING])
  expect(Object.keys(form.errors.value)).toEqual(lines.map((_, i) => `details.${i}.inspectConclusion`))

  form.changeLines('details', lines)
  // While the items of the type cannot be fetched, even complete lines are refused; the same lines
  // pass once the fault is gone.
  client.backend.fault({ match: 'GET */acceptancetype', code: 1 })
  expect(await refused()).toBe(true)
  client.backend.clearFaults()
  expect(await refused()).toBe(false)

  // This type has no items in the samples, so a document without lines may start.
  await fill(form, { acceptanceType: '1' })
  expect([form.linesOf('details'), await refused()]).toEqual([[], false])
})

it('another type of acceptance keeps what was found of the items that stay, and the former one has all of it again', async () => {
  const form = await begin('AcceptanceCheck')
  const conclusion = (mainId: string, words: string) =>
    post<Row>('/pmsafe/SeDeviceConclusion', { mainId, conclusion: words, state: '1' })
  const [passed, mended] = [await conclusion('7', '合格'), await conclusion('7', '整改后合格')]
  const passedThere = await conclusion('8', '合格')
  const choose = (acceptanceType: string, inspectId: number, names: string[]) => {
    const data = { inspectId, details: names.map((inspectName) => ({ inspectName })) }
    // The fault serves one request only, so it is set right before the type is changed.
    client.backend.fault({ match: 'GET */acceptancetype', times: 1, code: 0, data })
    return fill(form, { acceptanceType })
  }
  await choose('0', 7, ['基础', '限位', '接地'])
  conclude(form, { inspectConclusion: passed.id, remarks: '已查' })
  form.linesOf('details')[1]!.inspectConclusion = mended.id

  await choose('2', 8, ['顶升', '限位', '基础'])
  // Conclusions carry over by their words, not their ids: '合格' of check 7 becomes the id of '合格'
  // under check 8, while '整改后合格' has no counterpart there and is emptied. Remarks stay, and the
  // new item comes blank.
  const kept = [
    { inspectName: '顶升' },
    { inspectName: '限位', inspectConclusion: '', remarks: '已查' },
    { inspectName: '基础', inspectConclusion: passedThere.id, remarks: '已查' },
  ]
  expect(form.linesOf('details')).toEqual(kept)

  client.backend.fault({ match: 'GET */acceptancetype', code: 1 })
  await fill(form, { acceptanceType: '0' })
  // When the items cannot be loaded, the type is emptied and the lines stay as they were.
  expect(form.dataForm.value).toMatchObject({ acceptanceType: '', details: kept })
  client.backend.clearFaults()

  for (const line of form.linesOf('details')) line.remarks = '复查'
  await choose('1', 7, ['限位', '基础'])
  await choose('0', 7, ['基础', '限位', '接地'])
  // Back at the first type, '限位' has its old conclusion again though it was empty in between, and
  // its newer remark. '接地' was absent meanwhile and returns with both as they were.
  expect(form.linesOf('details')).toEqual([
    { inspectName: '基础', inspectConclusion: passed.id, remarks: '复查' },
    { inspectName: '限位', inspectConclusion: mended.id, remarks: '复查' },
    { inspectName: '接地', inspectConclusion: passed.id, remarks: '已查' },
  ])
})

// A zero is a value; only an empty string and null count as missing.
it.each<[Query, string[]]>([
  [{ attachTracks: 0 }, []],
  [{ attachTracks: '', capacity: null }, ['details.1.attachTracks', 'details.1.capacity']],
])('a mobilization whose second device has %o is refused at %j', async (gap, places) => {
  const { id, details } = await sampleIn('Mobilization', '1')
  // The second line is a copy of the first with an empty id, so the gap is the only difference and
  // its places start with details.1.
  await put(billOf('Mobilization').api, { id, details: [details[0], { ...details[0], id: '', ...gap }] })
  const form = await open('Mobilization', { dataId: id, nodeKey: 'userTask2', taskId: '1' })
  expect([(await form.advance()).cancel, form.missed.value]).toEqual([places.length > 0, places])
})
