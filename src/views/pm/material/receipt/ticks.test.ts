import { expect, it } from 'vitest'
import { useOrderTicks } from './ticks'

const line = (id: string, addDeliveryNumber = '0', aspect = '') => ({
  id,
  material: id,
  materialId: id,
  spec: '',
  unit: '',
  aspect,
  addDeliveryNumber,
})
const held = (id: string) => ({ ...line(id), orderDetailId: id })

function start(ids: string[] = []) {
  const told: string[] = []
  const ticks = useOrderTicks(ids.map(held), (text) => told.push(text))
  return { ...ticks, told, ids: () => ticks.chosen().map(({ id, taken }) => (taken ? id : `${id} held`)) }
}

it('keeps ticks that a search hides, and lines that no order offers any more', () => {
  const ticks = start(['gone', 'b'])
  ticks.see([line('a'), line('b'), line('c')])
  ticks.tapLine(line('c'))
  ticks.see([line('a')])
  ticks.tapLine(line('a'))
  expect(ticks.ids()).toEqual(['gone held', 'a', 'b held', 'c'])
})

it('gives a line back its own values when it is ticked again, unless the order names other goods now', () => {
  const ticks = start(['a', 'b'])
  ticks.see([line('a'), line('b', '0', '抗震')])
  ticks.tapLine(line('a'))
  ticks.tapLine(line('a'))
  expect(ticks.ids()).toEqual(['a held', 'b'])
})

it('ticks a whole order but for what lies on delivery notes', () => {
  const ticks = start()
  const order = [line('a', '5'), line('b')]
  ticks.see(order)
  ticks.tapOrder(order)
  expect([ticks.ids(), ticks.isWhole(order)]).toEqual([['b'], false])
  ticks.tapLine(order[0]!)
  expect(ticks.told).toEqual(['物资已生成送货单，请从送货单中选择', '该物资已生成送货单，请从送货单中选择'])
  ticks.tapOrder([order[1]!])
  expect([ticks.ids(), ticks.isWhole([])]).toEqual([[], false])
})
