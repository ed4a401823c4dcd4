import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { get, put } from '@/api/client'
import type { BillRecord, PageResult } from '@/api/types'
import { columnsOf } from '@/bill/columns'
import type { AnyBill } from '@/bill/define'
import { findErrors } from '@/bill/findErrors'
import { answer, closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { overlays } from '@/platform/dialog'
import { useClient } from '../../../../../tests/client'
import lease from '../PmBaRentcontract/bill'
import other from '../PmBaOthercontract/bill'
import purchase from '../PmBaMacontract/bill'
import subcontract from '../PmBaSubcontract/bill'

const client = useClient()
const kinds = { subcontract, other, purchase, lease }
const puts = () => client.sent.filter(({ call }) => call.startsWith('PUT'))

/** What the plan cost allows; everything else comes from the back end. */
const allowance = vi.hoisted(() => ({ now: {} }))
vi.mock('@/api/client', async (original) => {
  const real = await original<typeof import('@/api/client')>()
  const ask: typeof real.get = (url, query) =>
    url.endsWith('/getSubContractAmount') ? Promise.resolve(allowance.now as never) : real.get(url, query)
  return { ...real, get: ask }
})

/** A draft of the signed-in user. */
async function draftOf({ api }: AnyBill, changes: object): Promise<BillRecord> {
  const { records } = await get<PageResult<BillRecord>>(`${api}/page`, { size: 20 })
  const own = records.find(({ createUser }) => createUser === '林远航')
  return put<BillRecord>(api, { ...own, billStateId: '0', ...changes })
}
const open = async (bill: AnyBill, changes: object, query: Record<string, string> = {}) => {
  const { id } = await draftOf(bill, changes)
  client.sent.length = 0
  return openForm(bill, bill.api.replace('/pmba', '/pm/ba'), { id, ...query })
}

beforeEach(() => signIn('admin'))
afterEach(closeForms)

describe('what the plan cost allows', () => {
  const warns = { state: '2', planCostPrinciple: '1', contractAmount: '100' }
  const stops = { ...warns, planCostPrinciple: '2' }
  const settled = { state: '1', grandSettleAmount: '100.01' }
  const excess = '合同金额100.01大于合同隶属成本科目可发包金额100'
  const below = '合同金额100小于合同预结金额100.01，请重新录入.'

  it.each<[keyof typeof kinds, string, object, string | undefined, boolean]>([
    ['subcontract', '100.00', warns, undefined, true],
    ['subcontract', '100.01', warns, `${excess}，是否继续发起流转?`, true],
    ['subcontract', '100.01', stops, `${excess}.`, false],
    ['subcontract', '100.01', { ...warns, contractAmount: null }, undefined, true],
    ['subcontract', '100.01', { ...warns, state: '1' }, undefined, true],
    ['subcontract', '100', { state: '3' }, '当前项目不存在已完成的计划成本,是否继续流转?', true],
    ['subcontract', '100', settled, below, false],
    ['subcontract', '100.01', settled, undefined, true],
    ['other', '100', settled, below, false],
    ['purchase', '100', settled, undefined, true],
    ['purchase', '100', { ...settled, contractAmount: '500' }, below, false],
    ['lease', '100', { ...settled, contractAmount: '500' }, undefined, true],
  ])('%s over %s, where the answer is %o', async (kind, money, allows, says, goesOn) => {
    allowance.now = allows
    const form = await open(kinds[kind], { money })
    const started = form.start()
    if (says) expect(await answer(true)).toBe(says)
    expect((await started).cancel).toBe(!goesOn)
    expect(puts()).toEqual([])
  })

  it('stays a question: whoever declines keeps his draft, and an approver is told when he opens it', async () => {
    allowance.now = warns
    const form = await open(subcontract, { money: '100.01' })
    expect([form.isMarked('money'), overlays.modals.length]).toEqual([true, 0])
    const submitted = form.submitHandle()
    await answer(true)
    expect(await answer(false)).toBe(`${excess}，是否继续发起提交?`)
    expect([await submitted, form.dataForm.value.billStateId, puts()]).toEqual(['refused', '0', []])

    const task = await open(subcontract, { money: '100.01', billStateId: '1' }, { nodeKey: 'userTask2' })
    expect(await answer(true)).toBe(excess)
    const advanced = task.advance()
    expect(await answer(false)).toBe(`${excess}，是否继续发起流转?`)
    expect([(await advanced).cancel, puts()]).toEqual([true, []])
  })
})

it('asks for the signed text on paper only', async () => {
  allowance.now = {}
  const form = await open(subcontract, { attachmentActual: '', signTypeId: '0' })
  expect((await form.start()).cancel).toBe(true)
  expect(form.missed.value).toEqual(['attachmentActual'])
  form.setValue('signTypeId', '1')
  expect((await form.start()).cancel).toBe(false)
  expect(await stored(subcontract.api, form.dataForm.value.id)).toMatchObject({ signTypeId: '1' })
})

describe('lines', () => {
  const line = { workId: '1', materialId: '1', aspect: '', number: '5', price: '2', priceNotTax: '1' }
  const without = (key: keyof typeof line, rest: object = {}) => ({ ...line, [key]: '', ...rest })

  /** The refused cells of a contract with these lines, by line and key. */
  function refused(bill: AnyBill, record: object, details: object[]): string[] {
    const rules = { isVisible: () => true, isReadOnly: () => true, isRequired: () => false }
    const errors = findErrors({ ...record, details } as never, columnsOf(bill.objOpt), bill.form!, rules, {} as never)
    return Object.keys(errors).map((key) => key.replace('details.', ''))
  }
  const priced = { contractTypeId: '2', isMpDetailed: '1', valuationTypeId: '1' }

  it.each<[string, AnyBill, object, object[], string[]]>([
    ['prices with tax', purchase, priced, [without('price'), without('priceNotTax')], ['0.price']],
    ['prices without tax', purchase, { ...priced, valuationTypeId: '0' }, [without('priceNotTax')], ['0.priceNotTax']],
    ['the other type’s switch', purchase, { ...priced, contractTypeId: '3' }, [without('price')], []],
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

  it('stay within the material plan together', async () => {
    allowance.now = {}
    const form = await open(purchase, {})
    const { id, projectId } = form.dataForm.value
    const [line] = form.linesOf('details')
    const query = { projectId, materialId: line!.materialId, id }
    const { number: most } = await get<{ number: string }>('/pmba/PmBaPayContract/connectMaContractMiPlan', query)
    const buy = (...numbers: string[]) =>
      form.changeLines(
        'details',
        numbers.map((number) => ({ ...line, number, aspect: number })),
      )
    const rest = String(Number(most) - 1)
    buy(rest, '0.7', '0.3')
    expect([await form.dataFormValid(), form.errors.value]).toEqual([true, {}])
    buy(rest, '0.7', '0.301')
    expect(await form.dataFormValid()).toBe(false)
    expect(form.errors.value).toEqual({ 'details.0.number': `该物资合计不得大于材料计划的${most}` })
  })
})
