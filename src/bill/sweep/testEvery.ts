/** For tests: what holds for every document is tried on the form of every definition. */
import { beforeAll, describe, expect, it } from 'vitest'
import { getPage } from '@/api/client'
import { goBack, topPage } from '@/platform/pages'
import { getUserInfo } from '@/store/who'
import { useClient } from '../../../tests/client'
import { isPlainNumber } from '@/util/money'
import type { AnyBill, Query } from '../define'
import { copyOf, jsonOf, type Rec } from '../form/draft'
import type { BillForm } from '../form/useBillForm'
import { beginForm, closeForms, inPage, openForm, signIn } from '../testForm'
import { useAt } from '../useAt'
import { tapWalk, walk } from './walk'

interface Document {
  /** as "/oa/OaUmbrella" */
  folder: string
  bill: AnyBill
  /** one of its records */
  id: string
  /** the same as its list shows it */
  row: Rec & Record<string, string>
  /** tenders are found by the notice that they belong to */
  bidIssueId: string
}

type Answer = 'held' | 'refused' | 'null'
/** What becomes of answers on their way to the form. */
interface Line {
  /** its own record, as it arrives */
  own: Answer | ((record: Query) => Query)
  /** whatever else it reads */
  beside?: Answer
  /** the approval switch of a draft, and the approval past of a completed document, may be waited for */
  known?: boolean
}
let line: Line = { own: (record) => record }
/** requests that will be answered */
let underway = 0

const APPROVAL = /getMenuProcessFunctionFlag|getIsProcessByBusinessId/

function tapLine(): void {
  const { fetch } = globalThis
  const json = (body: object) => new Response(JSON.stringify(body), { headers: { 'Content-Type': 'application/json' } })
  async function play(answer: Answer, body: object): Promise<Response> {
    if (answer === 'null') return json({ ...body, data: null })
    if (answer === 'refused') return json({ code: 1, msg: '没有权限' })
    underway--
    return new Promise(() => {})
  }
  globalThis.fetch = async (url, init) => {
    underway++
    try {
      const answer = await fetch(url, init)
      const { own, beside, known = true } = line
      const goesThrough = init?.method !== 'GET' || (known && APPROVAL.test(String(url)))
      if (goesThrough || !answer.headers.get('content-type')?.includes('json')) return answer
      const body = (await answer.json()) as { data?: Query | null }
      const isOwn = body.data instanceof Object && (body.data.id === id || 'billStateId' in body.data)
      if (isOwn) return await (typeof own === 'string' ? play(own, body) : json({ ...body, data: own(body.data!) }))
      return await (beside ? play(beside, body) : json(body))
    } finally {
      underway--
    }
  }
}
/** that of the record on the form */
let id = ''

const inState =
  (state: string, author: Query) =>
  (record: Query): Query => ({
    ...record,
    ...author,
    billStateId: state,
    ...('supplierBillStateId' in record && { supplierBillStateId: state }),
  })
const mine = (): Query => ({ createUserId: getUserInfo().id, createUser: getUserInfo().name })
const others = { createUserId: '1', createUser: '别人' }
const task = { taskId: '7', nodeKey: 'userTask2', nodeName: '审核' }
/** The two who work on a document. */
const writers = (): [who: string, record: (record: Query) => Query, query: Record<string, string>][] => [
  ['its author', inState('0', mine()), {}],
  ['an approver', inState('1', others), task],
]

function open(document: Document, own: Line['own'], query: Record<string, string> = {}): Promise<BillForm> {
  line = { own }
  return openForm(document.bill, document.folder, {
    operateType: 'edit',
    id: document.id,
    bidIssueId: document.bidIssueId,
    ...query,
  })
}
const begin = ({ folder, bill, id, bidIssueId }: Document, query: Record<string, string> = {}): BillForm =>
  beginForm(bill, folder, { operateType: 'edit', id, bidIssueId, ...query })

/** Ids and codes as numbers, null for an empty text or list. */
function otherwise(value: unknown, key = ''): unknown {
  if (value === '' || (Array.isArray(value) && !value.length)) return null
  if (Array.isArray(value)) return value.map((one) => otherwise(one))
  if (typeof value === 'object' && value !== null)
    return Object.fromEntries(Object.entries(value).map(([name, one]) => [name, otherwise(one, name)]))
  const isNumber = typeof value === 'string' && /^(0|[1-9]\d{0,14})$/.test(value)
  return isNumber && /(Id|Type|State|Flag)$|^is[A-Z]/.test(key) ? Number(value) : value
}

const drawn = (form: BillForm) => form.columns.filter(({ key, kind }) => kind.is !== 'hidden' && form.isVisible(key))
const tick = () => new Promise((done) => setTimeout(done))
/** Loads until nothing is underway but what is held. */
async function settled({ status }: BillForm): Promise<BillForm['status']['value']> {
  for (let calm = 0; calm < 5 && status.value === 'loading'; calm = underway ? 0 : calm + 1) await tick()
  return status.value
}

async function shapeOf(form: BillForm): Promise<string> {
  await form.dataFormValid()
  const fields = drawn(form).map(
    ({ key }) => `${key}${form.isReadOnly(key) ? '' : ' open'}${form.isRequired(key) ? ' required' : ''}`,
  )
  const { status, submits, errors } = form
  return [
    status.value,
    submits.value && 'completes',
    ...fields,
    ...Object.keys(errors.value).map((key) => `${key} refused`),
  ].join()
}

/** Each answers what is wrong with a document. */
const rules = {
  async 'can be left while it loads, and when it could not be loaded'(document: Document) {
    const faults: string[] = []
    for (const own of ['held', 'refused'] as const) {
      line = { own }
      const form = begin(document)
      await settled(form)
      const page = topPage()
      await goBack().catch(() => {})
      if (topPage() === page) faults.push(`is held while ${form.status.value}`)
      closeForms()
    }
    return faults
  },

  async 'takes what is typed and taken back for no change'(document: Document) {
    const form = await open(document, inState('0', mine()))
    const faults: string[] = []
    for (const { key, kind } of drawn(form)) {
      if (form.isReadOnly(key)) continue
      const before = copyOf(form.dataForm.value)
      const figure = 'format' in kind && String(before[key] ?? '')
      if (figure !== false && isPlainNumber(figure || '0')) {
        // Its field answers 5 where the server has said 5.00
        for (const typed of ['7', figure && String(Number(figure))]) {
          form.setValue(key, typed)
          await form.settled()
        }
        if (form.outgoing(form.dataForm.value)[key] !== form.outgoing(before)[key]) faults.push(`${key} is stored anew`)
        Object.assign(form.dataForm.value, before)
      }
      if (!['text', 'long'].includes(kind.is)) continue
      for (const text of [`${before[key] ?? ''}新`, before[key]]) {
        form.setValue(key, text)
        await form.settled()
      }
      const behind = [`${key}Id`, key.replace(/Name$/, 'Id')].find((name) => name !== key && before[name])
      if (before[key] && behind && !NAMES_ITSELF.test(`${document.folder} ${key}`))
        faults.push(`${key} is typed over its ${behind}`)
      const changed = Object.keys(before).filter((name) => jsonOf(before[name]) !== jsonOf(form.dataForm.value[name]))
      if (changed.length) faults.push(`${key} changes ${changed.join(', ')}`)
      Object.assign(form.dataForm.value, before)
    }
    return faults
  },

  async 'is closed to whoever neither wrote it nor holds its task'(document: Document) {
    const faults: string[] = []
    for (const state of ['0', '1', '3', '4']) {
      const form = await open(document, inState(state, others))
      if (form.canChange.value) faults.push(`can be changed in state ${state}`)
      if (form.submits.value) faults.push(`can be completed in state ${state}`)
      closeForms()
    }
    return faults
  },

  async 'opens the same with numbers and null'(document: Document) {
    const faults: string[] = []
    for (const [who, record, query] of writers()) {
      const usual = await shapeOf(await open(document, record, query))
      const other = await shapeOf(await open(document, (row) => otherwise(record(row)) as Query, query))
      if (!usual.startsWith('ready') || usual !== other) faults.push(`to ${who}: ${usual} | ${other}`)
      closeForms()
    }
    return faults
  },

  async 'lets its author do from its list what he may do'(document: Document) {
    const { bill, folder, row } = document
    const address = bill.list?.open
    const draft = inState('0', mine())
    const own =
      typeof address === 'function' && address(draft(row) as Document['row'], inPage(folder, {}, () => useAt())())
    const operateType = own && own.operateType
    if (!operateType || operateType === 'edit') return []
    const usual = await shapeOf(await open(document, draft))
    closeForms()
    const listed = await shapeOf(await open(document, draft, { operateType: String(operateType) }))
    return usual === listed ? [] : [`${usual} | ${listed}`]
  },

  async 'waits for no read beside its record'(document: Document) {
    const faults: string[] = []
    if (document.bill.list?.add)
      for (const beside of ['held', 'refused', 'null'] as const) {
        line = { own: (record) => record, beside }
        const status = await settled(beginForm(document.bill, document.folder, { operateType: 'add' }))
        if (status !== 'ready') faults.push(`is ${status} when it is begun and the rest is ${beside}`)
        closeForms()
      }
    const waiting: ReturnType<typeof writers>[number] = ['its author in approval', inState('1', mine()), {}]
    for (const [who, own, query] of [...writers(), waiting])
      for (const beside of ['held', 'refused', 'null'] as const) {
        line = { own, beside, known: !query.taskId }
        const status = await settled(begin(document, query))
        if (status !== 'ready') faults.push(`is ${status} to ${who} when the rest is ${beside}`)
        closeForms()
      }
    return faults
  },
}
type Rule = keyof typeof rules

/** No record of theirs opens by its id: they show a row that was handed over, a list, or a page of their own. */
const WITHOUT_RECORD = new Set([
  '/financialcapital/FiPaymentBook',
  '/financialcapital/Fiassets',
  '/hr/HrCycleprojectPersonStandbook',
  '/oa/OaPayRegistration',
  '/oa/OaknowledgeQuery',
  '/safetyment/seEquipmentparameter',
  '/supplier/ContractAccount',
  '/supplier/OutputValue',
  '/supplier/PmConstructionTaskLedger',
  '/supplier/SupplierApproval',
  '/technicalment/technologyProjectIndex',
])

/** A contract is called as its record says, and so is the project that a start order founds. */
const NAMES_ITSELF = /contractName|startOrder projectName/

const closed = 'is closed to whoever neither wrote it nor holds its task'
const undelayed = 'waits for no read beside its record'
const UNANSWERABLE = 'an evaluation says nothing without the choices of its rows'
const HIS_SIDE = 'the firm writes a settlement, and its supplier completes his side'
/** Why a document departs from a rule. */
const exceptions: Record<string, Partial<Record<Rule, string>>> = {
  '/demo2/HrOfficialBusinessApplication': { [closed]: 'whoever sees a draft may fill it in' },
  '/pm/ba/PmBaBidInfoPublic': { [closed]: 'a result is published by whoever runs the tender' },
  '/pm/ba/PmBaSubcontractorAuth': { [closed]: 'the firm completes what its supplier wrote' },
  '/pm/market/PmMarketOwnerRegLedger': { [closed]: 'an owner is registered by whoever looks after him' },
  '/pmproject/PmRectificationNotice': { [closed]: 'whoever has put the matter right completes the notice' },
  '/safetyment/seEquipmentFiling': { [closed]: 'a device is filed by whoever holds its papers' },
  '/hr/HrContractRenewal': { [undelayed]: UNANSWERABLE },
  '/hr/HrPersonDeparture': { [undelayed]: UNANSWERABLE },
  '/hr/HrProbationAssessment': { [undelayed]: UNANSWERABLE },
  '/supplier/PmBaMacontractSettle': { [closed]: HIS_SIDE },
  '/supplier/PmBaOthercontractSettle': { [closed]: HIS_SIDE },
  '/supplier/PmBaRentcontractSettle': { [closed]: HIS_SIDE },
  '/supplier/PmBaSubcontractSettle': { [closed]: HIS_SIDE },
}

const firstStored = async ({ api }: AnyBill): Promise<Query | undefined> =>
  (await getPage<Query>(`${api}/page`, { current: 1, size: 1 })).records[0]

const SEED = Number(process.env.SEED ?? 1)

/** `first` finds a record of each document. */
export function tryEvery(
  files: Record<string, () => Promise<unknown>>,
  { user = 'admin', first = firstStored } = {},
): void {
  useClient()
  const documents: Document[] = []

  beforeAll(async () => {
    await signIn(user)
    for (const [file, load] of Object.entries(files)) {
      const { default: bill } = (await load()) as { default: AnyBill }
      const folder = file.slice('/src/views'.length, -'/bill.ts'.length)
      if (WITHOUT_RECORD.has(folder)) continue
      const record = await first(bill)
      if (!record) throw new Error(`${folder} has no records`)
      documents.push({
        folder,
        bill,
        row: record as Document['row'],
        id: String(record.id),
        bidIssueId: String(record.bidIssueId ?? ''),
      })
    }
    tapLine()
  })

  describe('every document', () => {
    it.each(Object.entries(rules))('%s', async (rule, faultsOf) => {
      const found: string[] = []
      for (const document of documents) {
        if (exceptions[document.folder]?.[rule as Rule]) continue
        id = document.id
        const faults = await faultsOf(document).catch((error: Error) => [error.message])
        found.push(...faults.map((fault) => `${document.folder} ${fault}`))
      }
      expect(found).toEqual([])
    })

    it('keeps what its author and others have stored, whatever gets lost on the way', async () => {
      line = { own: (record) => record }
      tapWalk()
      const faults: string[] = []
      for (const [index, { bill, folder, id }] of documents.entries()) {
        // The portal writes nothing but what it begins
        const isWritten = bill.form?.saveOrUpdate !== false && (user === 'admin' || bill.list?.add)
        if (!isWritten || id === 'null') continue
        const fault = await walk(bill, folder, id, SEED + index).catch((error: Error) => `${folder}: ${error.stack}`)
        if (fault) faults.push(fault)
      }
      expect(faults.join('\n')).toBe('')
    })
  })
}
