/*
 * Runs the forms of settlements, claims and completions against a test backend and checks when
 * they mark a sum, tell of it, ask about it or refuse to go on. Most cases follow one path: set
 * what the service answers, open a bill with some changes, act on the form, answer its dialogs,
 * then look at the result and at the PUT requests sent. The order matters, because some limits are
 * read when the form opens and others again when it is started. Each test signs in first and
 * closes its forms afterwards.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { answer, closeForms, signIn } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import { useDrafts } from '../payContract/testDrafts'
import claim from '../PmBaContractClaim/bill'
import final from '../PmBaContractFinsettle/bill'
import ownersFinal from '../PmBaJobcontractFinsettle/bill'
import ownersReport from '../PmBaJobcontractSettle/bill'
import material from '../PmBaMacontractSettle/bill'
import other from '../PmBaOthercontractSettle/bill'
import lease from '../PmBaRentcontractSettle/bill'
import completion from '../PmBaSubcontractComplete/bill'
import subcontract from '../PmBaSubcontractSettle/bill'

/**
 * `says` sets the answer of a service path, `puts` gives the updates sent so far; an empty list
 * from it shows that nothing was stored.
 */
const { client, open, puts, says } = useDrafts()
const kinds = { subcontract, material, lease, other }
type Kind = keyof typeof kinds
/**
 * Content of the first open dialog, or undefined when none is open.
 */
const told = () => overlays.modals[0]?.content

beforeEach(() => signIn('admin'))
// Without this a dialog or form left open by one test could show up in the next, where `told`
// reads the first dialog it finds.
afterEach(closeForms)

describe('the limit of periodic settlements', () => {
  // One hundredth above the limit of 1000 that each test here starts with, so the smallest excess
  // already has to count.
  const beyond = { amountPrev: '1000.01' }
  beforeEach(() => says('/settleValid', { money: 1000 }))

  // The first node is normally the author's, who is not told there; material and other contracts
  // tell him all the same. The last row has no task, so nobody is told, though the sum is still
  // marked.
  it.each<[Kind, string, string | undefined]>([
    ['subcontract', 'userTask1', undefined],
    ['lease', 'userTask1', undefined],
    ['lease', 'userTask2', '结算金额1000.01大于合同累计预结金额1000'],
    ['material', 'userTask1', '累计对账金额1000.01大于合同累计预结金额1000'],
    ['other', 'userTask1', '累计对账金额1000.01大于合同金额1000'],
    ['other', '', undefined],
  ])('is told on the %s form at node "%s"', async (kind, nodeKey, sentence) => {
    // An empty `nodeKey` gives an empty `taskId` too, which opens the form outside a task.
    const form = await open(kinds[kind], { ...beyond, billStateId: '1' }, { nodeKey, taskId: nodeKey && '1' })
    expect([form.isMarked('amountPrev'), told()]).toEqual([true, sentence])
  })

  it.each<[Kind, string]>([
    ['subcontract', '累计预结金额1000.01大于合同累计预结金额1000'],
    ['material', '累计对账金额1000.01大于合同金额1000'],
    ['lease', '累计预结金额1000.01大于合同金额1000'],
    ['other', '累计对账金额1000.01大于合同金额1000'],
  ])('is a question on the %s form; whoever declines keeps his draft', async (kind, sentence) => {
    // These sentences differ from those told on opening: lease says 累计预结金额 here and 结算金额 there.
    const form = await open(kinds[kind], beyond)
    const submitted = form.submitHandle()
    // Two dialogs come up in turn. The first is accepted so that the second, which is about the
    // limit, is reached and declined.
    await answer(true)
    expect(await answer(false)).toBe(`${sentence}，是否继续发起提交?`)
    // Declining must leave no trace: the submit is refused, the state is still '0' and no update
    // was sent.
    expect([await submitted, form.dataForm.value.billStateId, puts()]).toEqual(['refused', '0', []])
  })

  // Saving asks the same question as submitting, and only the last word of the sentence changes,
  // from 提交 to 保存.
  it('is a question on a plain save, too', async () => {
    const form = await open(material, beyond)
    form.setValue('supplierManager', '周工')
    const saved = form.saveData(true)
    expect(await answer(false)).toBe('累计对账金额1000.01大于合同金额1000，是否继续发起保存?')
    expect([await saved, puts()]).toEqual(['refused', []])
  })

  // Three ways to have no excess: 1000.00 equals 1000 and only more than the limit counts; a null
  // limit compares with nothing; and a settlement in state '2' is neither being edited nor in
  // process, so its limit does not apply.
  it.each<[string, object, object]>([
    ['is just reached', { amountPrev: '1000.00' }, { money: 1000 }],
    ['is not known', beyond, { money: null }],
    ['belongs to a paused settlement', { ...beyond, billStateId: '2' }, { money: 1000 }],
  ])('stops nothing when it %s', async (_, changes, limit) => {
    // Has to come before the form is opened, since the mark goes by the limit read then.
    says('/settleValid', limit)
    const form = await open(subcontract, changes)
    expect([form.isMarked('amountPrev'), (await form.start()).cancel, puts()]).toEqual([false, false, []])
  })

  // Both forms open while the limit is 1000, which 900 keeps to. After it drops to 800 the lease
  // form still goes by the 1000 it remembers, while the other form asks the service again and
  // finds 900 above 800.
  it('is asked anew only under other contracts', async () => {
    const within = { amountPrev: '900' }
    // Opened before the answer changes, so that each form has the old limit in hand.
    const [kept, asked] = [await open(lease, within), await open(other, within)]
    says('/settleValid', { money: 800 })
    expect((await kept.start()).cancel).toBe(false)
    const started = asked.start()
    expect(await answer(true)).toBe('累计对账金额900大于合同金额800，是否继续发起流转?')
    expect((await started).cancel).toBe(false)
  })
})

it.each<Kind>(['subcontract', 'material', 'lease'])(
  'no %s settlement goes on before its limit is known',
  async (kind) => {
    // The star stands for whatever comes before the path, so the fault meets the request wherever
    // the service is mounted.
    const match = 'GET */settleValid'
    // Two lost answers, then a real one. The first start finds no limit and is cancelled. By the
    // second start the lost ones are used up, so 1000.01 meets the limit of 1000 and the question
    // appears.
    client.backend.fault({ match, times: 2, drop: true })
    client.backend.fault({ match, code: 0, data: { money: 1000 } })
    const form = await open(kinds[kind], { amountPrev: '1000.01' })
    expect((await form.start()).cancel).toBe(true)
    const started = form.start()
    // Accepting the excess lets the settlement go on; the limit warns but does not forbid.
    expect(await answer(true)).toContain('大于')
    expect((await started).cancel).toBe(false)
  },
)

// A lost answer may still come on another try, but a 403 is an answer: no limit can be had, so the
// settlement goes on without a question.
it('a limit that the server refuses to tell stops no settlement, also after a lost answer', async () => {
  client.backend.fault({ match: 'GET */settleValid', times: 1, drop: true })
  client.backend.fault({ match: 'GET */settleValid', status: 403 })
  const form = await open(subcontract, { amountPrev: '1000.01' })
  expect((await form.start()).cancel).toBe(false)
})

// Quantities are compared as numbers, so '10' fits into '10.00' and '10.0001' does not fit into
// '10'. Where nothing is known to be left, null counts as zero and even 1 is too much. A line
// without a quantity is not held against any limit, not even -3.
it.each<[string | null, string | null, boolean]>([
  ['10', '10.00', true],
  ['10.0001', '10', false],
  ['1', null, false],
  [null, '-3', true],
])('a work settled with %s, of which %s is left', async (number, maxNumber, goesOn) => {
  says('/grandSubSettleDetail', { maxNumber })
  // `contractId` has to be filled, as a line without it would skip the limit altogether.
  const work = { work: '模板', workId: '1', contractId: '1', number, finishNumber: '1', price: '1' }
  const form = await open(subcontract, { amountPrev: '1', workDetails: [work] })
  expect([(await form.start()).cancel, puts()]).toEqual([!goesOn, []])
})

// These fields are normally read-only, yet a required one that came empty would block its author
// for good, so it opens to him.
it.each([
  ['month', lease, '03'],
  ['rateTax', other, '6'],
  ['amountFinadvance', final, '0'],
  ['rateTax', final, '9'],
  ['rateTax', ownersFinal, '9'],
  ['rateTax', ownersReport, '9'],
])('a required %s that came empty is filled in by the author alone, and else by nobody', async (key, bill, value) => {
  const form = await open(bill, { [key]: null })
  expect([await form.dataFormValid(), form.missed.value, form.isReadOnly(key)]).toEqual([false, [key], false])
  form.setValue(key, value)
  // The field stays open once filled, so that the author can still correct what he typed.
  expect([await form.dataFormValid(), form.isReadOnly(key)]).toEqual([true, false])

  // The same gap stays closed to an approver at a later node, and a draft that came with a value
  // is closed even to its author.
  const task = await open(bill, { [key]: null, billStateId: '1' }, { nodeKey: 'userTask2', taskId: '1' })
  expect([task.isReadOnly(key), (await open(bill)).isReadOnly(key)]).toEqual([true, true])
})

// The remark is read-only in both cases; without text the whole field disappears for whoever
// decides.
it.each<Kind>(['subcontract', 'material', 'lease', 'other'])(
  'whoever decides on a %s settlement reads what its supplier remarks on it',
  async (kind) => {
    const shown = async (remark: string | null) => {
      const form = await open(kinds[kind], { remark, billStateId: '1' }, { nodeKey: 'userTask2', taskId: '1' })
      return [form.isVisible('remark'), form.isReadOnly('remark')]
    }
    expect([await shown('第3笔与磅单差0.5吨'), await shown(null)]).toEqual([
      [true, true],
      [false, true],
    ])
  },
)

// The stored period says November. Choosing month 10 makes it 2026-10, so period and month cannot
// disagree in what is saved.
it('the period of a settlement follows the month that it lacked', async () => {
  const form = await open(lease, { month: null, year: '2026', accountingPeriod: '2026-11' })
  form.setValue('month', '10')
  await form.saveData(false)
  expect(puts()).toMatchObject([{ month: '10', accountingPeriod: '2026-10' }])
})

describe('a final settlement', () => {
  // Sets which final settlements the service lists for the contract; with no arguments there are
  // none.
  const others = (...records: object[]) => says('/PmBaContractFinsettle/page', { records })
  const scored = (...scores: unknown[]) => ({
    pmBaEvaluationItemList: scores.map((evaluationScore) => ({ evaluationItem: '质量', evaluationScore })),
  })

  // Scores are needed only where the contract has no other final settlement. A null among them
  // stops the form, while 0 is a score like any other and lets it go on.
  it.each<[unknown[], object[], boolean]>([
    [[], [{ id: '1' }], true],
    [[], [], false],
    [['28', null, '19'], [], false],
    [['28', 0], [], true],
  ])('with the scores %j, where the contract also has %j', async (scores, records, goesOn) => {
    const form = await open(final, scored(...scores))
    // Set after opening, hence the `loadData` that follows: the form has to read the list again to
    // know of the change.
    others(...records)
    await form.loadData()
    expect((await form.start()).cancel).toBe(!goesOn)
  })

  // The check of the fields still goes by the other settlement loaded before and passes. Starting
  // finds that it has gone, and the empty score then cancels.
  it('needs its scores when the other one has gone meanwhile', async () => {
    const form = await open(final, scored(''))
    others({ id: '1' })
    await form.loadData()
    others()
    expect([await form.dataFormValid(), (await form.start()).cancel]).toEqual([true, true])
  })

  // 950 is above 900 and is told; 950 against 950 is not, nor is a limit of null. In no case is
  // the approver held up.
  it.each<[string | null, string | undefined]>([
    ['900', '结算金额950大于累计预结金额900'],
    ['950', undefined],
    [null, undefined],
  ])('over 950 against a settled %s goes on', async (money, sentence) => {
    says('/finSettleValid', { money })
    const form = await open(final, { money: '950', billStateId: '1' }, { nodeKey: 'userTask2', taskId: '1' })
    expect([form.isMarked('money'), told()]).toEqual([Boolean(sentence), sentence])
    expect((await form.advance()).cancel).toBe(false)
  })

  // He is told on opening and not again when he advances: one update goes out and no dialog is
  // left behind.
  it('tells its author once, who corrects what came back to him', async () => {
    says('/finSettleValid', { money: '900' })
    const returned = { ...scored('28'), money: '950', billStateId: '1' }
    const form = await open(final, returned, { nodeKey: 'userTask1', taskId: '1' })
    expect(await answer(true)).toContain('大于累计预结金额900')
    form.setValue('settleExplain', '已更正')
    expect((await form.advance()).cancel).toBe(false)
    await form.complete()
    expect([puts().length, told()]).toEqual([1, undefined])
  })
})

// The reply is hidden while the author still drafts the claim. Later it is shown to all, but only
// the node `userTask2` has to fill in its three fields.
it.each<[string, object, string, boolean, string[]]>([
  ['its author', {}, '', false, []],
  ['its author, who follows it', { billStateId: '1' }, '', true, []],
  [
    'whoever replies',
    { billStateId: '1', createUserId: '1' },
    'userTask2',
    true,
    ['replyDate', 'replayResult', 'amountReply'],
  ],
  ['a later approver', { billStateId: '1', createUserId: '1' }, 'userTask3', true, []],
])('the empty reply to a claim, as %s meets it', async (_, changes, nodeKey, shown, missed) => {
  const form = await open(claim, changes, { nodeKey, ...(nodeKey && { taskId: '1' }) })
  await form.dataFormValid()
  expect([form.isVisible('amountReply'), form.missed.value]).toEqual([shown, missed])
  // Whoever has nothing to fill in may not write either, so the field is open exactly where
  // something is missed.
  expect(form.isReadOnly('amountReply')).toBe(!missed.length)
})

// Null and the empty string both count as unanswered, and each gets its own message.
it('a completion names each penalty that is left unanswered by a question of its own', async () => {
  const form = await open(completion, { consentPenalty: null, periodDelaySubPenalty: '' })
  expect((await form.start()).cancel).toBe(true)
  expect(Object.values(form.errors.value)).toEqual(['分包是否同意质量罚款不能为空', '分包是否同意项目工期罚款不能为空'])
})
