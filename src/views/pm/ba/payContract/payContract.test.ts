/*
 * Opens contract documents of all four kinds and checks what stops them, what only asks and what
 * gets stored. A case usually copies an existing record as a draft, drives its form through start,
 * submit or advance, and compares the dialogs, marks and PUT bodies that follow. Only chosen paths
 * get made-up answers; other calls go to the back end. Such an answer must be set before the form
 * asks for it, which for allowance and bounds is already on opening. Rules for single lines are
 * also run directly, without a form.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { columnsOf } from '@/bill/columns'
import type { AnyBill } from '@/bill/define'
import { findErrors } from '@/bill/form/findErrors'
import { answer, closeForms, signIn, stored } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import visa from '@/views/pmproject/PmSubVisa/bill'
import purchase from '../PmBaMacontract/bill'
import purchaseChange from '../PmBaMacontractAdjust/bill'
import other from '../PmBaOthercontract/bill'
import otherChange from '../PmBaOthercontractAdjust/bill'
import otherLedger from '../PmBaOthercontractFinal/bill'
import lease from '../PmBaRentcontract/bill'
import leaseChange from '../PmBaRentcontractAdjust/bill'
import leaseLedger from '../PmBaRentcontractFinal/bill'
import subcontract from '../PmBaSubcontract/bill'
import subcontractChange from '../PmBaSubcontractAdjust/bill'
import { useDrafts } from './testDrafts'

const { client, open, puts, says: serverSays } = useDrafts()
/**
 * The eight documents that can be edited. Ledgers have a case of their own, since they can be
 * neither changed nor submitted.
 */
const kinds = { subcontract, other, purchase, lease, subcontractChange, purchaseChange, leaseChange, otherChange }
const allow = (allowance: object) => serverSays('/getSubContractAmount', allowance)

beforeEach(async () => {
  // With an empty answer the allowance neither asks nor refuses. It is set anew each time because
  // useDrafts clears its answers after each case. The sign-in must precede any draft, which is
  // made in that user's name.
  allow({})
  await signIn('admin')
})
afterEach(closeForms)

describe('what the plan cost allows', () => {
  // One cent decides: 100.00 stays within the contractAmount of 100, 100.01 exceeds it. Principle
  // '1' lets the user go on after a question, '2' refuses.
  const warns = { state: '2', planCostPrinciple: '1', contractAmount: '100' }
  const stops = { ...warns, planCostPrinciple: '2' }
  // The other way round: a contract of 100 falls below the 100.01 already settled and is refused,
  // while 100.01 itself passes.
  const settled = { state: '1', grandSettleAmount: '100.01' }
  const excess = '合同金额100.01大于合同隶属成本科目可发包金额100'
  const below = '合同金额100小于合同预结金额100.01，请重新录入.'

  // The fourth column is the dialog expected, undefined for none; the fifth is whether the flow
  // goes on once it is confirmed. A new purchase is held to the settled sum only if a
  // contractAmount came along, its change even without one, a lease in neither case.
  it.each<[keyof typeof kinds, string, object, string | undefined, boolean]>([
    ['subcontract', '100.00', warns, undefined, true],
    ['subcontract', '100.01', warns, `${excess}，是否继续发起流转?`, true],
    ['subcontract', '100.01', stops, `${excess}.`, false],
    ['subcontract', '100.01', { ...stops, state: 2, planCostPrinciple: 2 }, `${excess}.`, false],
    ['subcontract', '100.01', { ...warns, contractAmount: null }, undefined, true],
    ['subcontract', '100.01', { ...warns, state: '1' }, undefined, true],
    ['subcontract', '100', { state: '3' }, '当前项目不存在已完成的计划成本,是否继续流转?', true],
    ['subcontract', '100', settled, below, false],
    ['subcontract', '100.01', settled, undefined, true],
    ['other', '100', settled, below, false],
    ['purchase', '100', settled, undefined, true],
    ['purchase', '100', { ...settled, contractAmount: '500' }, below, false],
    ['lease', '100', { ...settled, contractAmount: '500' }, undefined, true],
    ['purchaseChange', '100', settled, below, false],
    ['leaseChange', '100', settled, undefined, true],
  ])('%s over %s, where the answer is %o', async (kind, money, allows, says, goesOn) => {
    allow(allows)
    const form = await open(kinds[kind], { money })
    // Not awaited yet: start waits for the dialog, which is answered on the next line. Awaiting
    // here would hang every case that has one.
    const started = form.start()
    if (says) expect(await answer(true)).toBe(says)
    expect((await started).cancel).toBe(!goesOn)
    // open has already stored the amount and emptied the list of calls, so an unedited form must
    // send nothing.
    expect(puts()).toEqual([])
  })

  it('stays a question: whoever declines keeps his draft, and an approver is told when he opens it', async () => {
    allow(warns)
    const form = await open(subcontract, { money: '100.01' })
    expect([form.isMarked('money'), overlays.modals.length]).toEqual([true, 0])
    const submitted = form.submitHandle()
    await answer(true)
    expect(await answer(false)).toBe(`${excess}，是否继续发起提交?`)
    expect([await submitted, form.dataForm.value.billStateId, puts()]).toEqual(['refused', '0', []])

    const task = await open(subcontract, { money: '100.01', billStateId: '1' }, { nodeKey: 'userTask2', taskId: '1' })
    expect(await answer(true)).toBe(excess)
    const advanced = task.advance()
    expect(await answer(false)).toBe(`${excess}，是否继续发起流转?`)
    expect([(await advanced).cancel, puts()]).toEqual([true, []])
  })

  it('does not keep a draft from being saved, whose amount cannot be changed here', async () => {
    allow(stops)
    const form = await open(subcontract, { money: '100.01' })
    form.setValue('discount', '由供方承担')
    expect([form.isReadOnly('money'), await form.saveData(true), puts().length]).toEqual([true, 'saved', 1])
  })

  // Other's ledger has its beside switched off, so the same excess leaves no mark there.
  it.each([
    ['lease', leaseLedger, true],
    ['other', otherLedger, false],
  ])('is marked or not in the %s ledger, which nobody edits', async (_, ledger, marked) => {
    allow(warns)
    const form = await open(ledger, { money: '100.01' })
    expect(form.isMarked('money')).toBe(marked)
    expect([form.canChange.value, form.submits.value, form.approves.value]).toEqual([false, false, false])
  })
})

// The first pair of states stops subcontractChange and lease but not otherChange; the second stops
// both changes. Their two texts differ only in the closing mark, because subcontract brings its
// own wording.
it.each<[keyof typeof kinds, string, string, string | undefined]>([
  ['subcontractChange', '0', '1', '当前项目成本已锁定，请重新选择!'],
  ['lease', '0', '1', '当前项目成本已锁定，请重新选择!'],
  ['otherChange', '0', '1', undefined],
  ['subcontractChange', '1', '0', '当前项目已封账，请重新选择!'],
  ['otherChange', '1', '0', '当前项目已封账，请重新选择！'],
])('%s of a project with finance state %s and business state %s', async (kind, financeState, businessState, says) => {
  const form = await open(kinds[kind])
  // Can be set only now, since the path ends in the project's id, known once the draft is open. It
  // still counts because start asks afresh.
  serverSays(`/${form.dataForm.value.projectId}`, { financeState, businessState })
  expect((await form.start()).cancel).toBe(Boolean(says))
  if (says) expect(overlays.toast).toBe(says)
})

it('asks for the signed text on paper only', async () => {
  const form = await open(subcontract, { attachmentActual: '', signTypeId: '0' })
  expect((await form.start()).cancel).toBe(true)
  expect(form.missed.value).toEqual(['attachmentActual'])
  form.setValue('signTypeId', '1')
  expect((await form.start()).cancel).toBe(false)
  expect(await stored(subcontract.api, form.dataForm.value.id)).toMatchObject({ signTypeId: '1' })
})

it.each(Object.entries({ ...kinds, visa }))('a %s that was sent back is corrected by its author', async (_, bill) => {
  const returned = { billStateId: '1' }
  // At userTask1 the author may correct supplierManager but not money; at userTask2
  // supplierManager is locked too.
  const form = await open(bill, returned, { nodeKey: 'userTask1', taskId: '1' })
  expect([form.isReadOnly('supplierManager'), form.isReadOnly('money')]).toEqual([false, true])
  form.setValue('supplierManager', '周工')
  expect((await form.advance()).cancel).toBe(false)
  expect(puts()).toMatchObject([{ supplierManager: '周工' }])
  expect((await open(bill, returned, { nodeKey: 'userTask2', taskId: '1' })).isReadOnly('supplierManager')).toBe(true)
})

describe('lines', () => {
  const line = { workId: '1', materialId: '1', aspect: '', number: '5', price: '2', priceNotTax: '1' }
  const without = (key: keyof typeof line, rest: object = {}) => ({ ...line, [key]: '', ...rest })

  /** The refused cells of a contract with these lines, by line and key. */
  function refused(bill: AnyBill, record: object, details: object[]): string[] {
    // isRequired is false throughout, so that a cell can be refused only by the bill's own rules
    // for lines.
    const rules = { isVisible: () => true, isReadOnly: () => true, isRequired: () => false }
    const errors = findErrors({ ...record, details } as never, columnsOf(bill.objOpt), bill.form!, rules, {
      page: {},
    } as never)
    return Object.keys(errors).map((key) => key.replace('details.', ''))
  }
  // Type '2' points to the third switch, isMpDetailed, whose '1' means priced; valuation '1' is
  // with tax. Type '3' reads isElDetailed, which is not set here, so no price is asked for.
  const priced = { contractTypeId: '2', isMpDetailed: '1', valuationTypeId: '1' }

  // The change swaps the two price rules, so with tax it is priceNotTax that is missed. In the
  // last case, id and feature joined would give 12A twice; compared separately, '1' with '2A' and
  // '12' with 'A' differ.
  it.each<[string, AnyBill, object, object[], string[]]>([
    ['prices with tax', purchase, priced, [without('price'), without('priceNotTax')], ['0.price']],
    ['prices without tax', purchase, { ...priced, valuationTypeId: '0' }, [without('priceNotTax')], ['0.priceNotTax']],
    ['the other type’s switch', purchase, { ...priced, contractTypeId: '3' }, [without('price')], []],
    [
      'a change of prices with tax',
      purchaseChange,
      priced,
      [without('price'), without('priceNotTax')],
      ['1.priceNotTax'],
    ],
    ['a work’s own maximum', subcontractChange, {}, [line, { ...line, maxNumber: '9' }], ['1.number']],
    ['no quantities', purchase, { ...priced, isMpDetailed: '2' }, [without('number')], []],
    ['quantities', subcontract, { contractTypeId: '0' }, [without('number')], ['0.number']],
    ['a rent', lease, { contractTypeId: '4', isElcDetailed: '1' }, [without('price')], ['0.price']],
    [
      'one feature twice',
      subcontract,
      {},
      [
        { ...line, aspect: 'A' },
        { ...line, aspect: 'A' },
      ],
      ['1.aspect'],
    ],
    ['no feature twice', subcontract, {}, [line, line, { ...line, aspect: null }], []],
    [
      'ids that only look alike',
      lease,
      {},
      [
        { ...line, aspect: '2A' },
        { ...line, materialId: '12', aspect: 'A' },
      ],
      [],
    ],
  ])('with %s', (_, bill, record, details, expected) => {
    expect(refused(bill, record, details)).toEqual(expected)
  })

  /** One material in as many lines as there are quantities. */
  const buying = (...numbers: string[]) => ({
    details: numbers.map((number, i) => ({ ...line, material: '钢筋', number, aspect: `${i}` })),
  })

  // The sum over the lines of one material counts. 5 + 5 meets a maximum of 10 and passes; with 9
  // the second line is blamed, where the total crosses the limit. 3 + 4 falls short of 8, so the
  // error sits on details as a whole. 0.1 + 0.2 must count as exactly 0.3, which plain
  // floating-point addition would miss.
  it.each<[string[], string | null, string | null, object]>([
    [['5', '5'], '10', '8', {}],
    [['0.1', '0.2'], '0.3', '0.3', {}],
    [['5', '5'], null, null, {}],
    [['-5'], null, null, {}],
    [['5', '5'], '9', '8', { 'details.1.number': '合计不得大于9\n此处不能修改，请在网页端修改' }],
    [['3', '4'], '10', '8', { details: '钢筋合计不得小于已结算的8\n此处不能修改，请在网页端修改' }],
  ])('of a change, %j, between the plan’s %s and the settled %s', async (numbers, number, minNumber, errors) => {
    serverSays('/connectMaContractMiPlan', { number })
    serverSays('/grandSettleDetail', { minNumber })
    const form = await open(purchaseChange, buying(...numbers))
    await form.dataFormValid()
    expect(form.errors.value).toEqual(errors)
  })

  it('of a change go out with their bounds; one that cannot be asked stays the line’s own', async () => {
    client.backend.fault({ match: 'GET */connectMaContractMiPlan', status: 500 })
    serverSays('/grandSettleDetail', { minNumber: '2', minAmount: '4' })
    // The failed plan query leaves the 7 already on the line in force, and the settled bounds are
    // filled in beside it.
    const form = await open(purchaseChange, { details: [{ ...line, maxNumber: '7' }] })
    expect((await form.start()).cancel).toBe(false)
    expect(puts()).toMatchObject([{ details: [{ maxNumber: '7', minNumber: '2', minAmount: '4' }] }])
  })

  it('are asked for once more before anything goes out, when no answer has come', async () => {
    client.backend.fault({ match: 'GET */connectMaContractMiPlan', drop: true })
    const form = await open(purchase, buying('5', '5.001'))
    // start asks again for the answer lost on opening: 5 + 5.001 is 10.001, above 10, so the flow
    // is cancelled.
    client.backend.clearFaults()
    serverSays('/connectMaContractMiPlan', { number: '10' })
    expect([(await form.start()).cancel, form.missed.value]).toEqual([true, ['details.1.number']])
  })

  it('of a new contract take the plan’s maximum along, which by itself is no change', async () => {
    serverSays('/connectMaContractMiPlan', { number: '10' })
    const beyond = await open(purchase, buying('5', '5.001'))
    expect([await beyond.dataFormValid(), beyond.missed.value]).toEqual([false, ['details.1.number']])

    const form = await open(purchase, buying('5', '5'))
    // Exactly 10 is allowed, and fetching the maximum alone must not cause a PUT. Once discount is
    // edited, the PUT carries maxNumber on both lines.
    expect([(await form.start()).cancel, puts()]).toEqual([false, []])
    form.setValue('discount', '由供方承担')
    await form.start()
    expect(puts()).toMatchObject([{ details: [{ maxNumber: '10' }, { maxNumber: '10' }] }])
  })
})
