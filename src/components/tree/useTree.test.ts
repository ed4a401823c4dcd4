/*
 * Checks useTree through its results: the visible rows, the marks and the state of a record. The
 * cases share one small firm of departments and posts, and treeOf lays the settings of a test over
 * common defaults. Tests that load levels pass `childrenOf: undefined` to take the default away,
 * so that children come from `load`.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { shallowRef } from 'vue'
import { useTree, type TreeSettings } from './useTree'

interface Unit {
  id: string
  children?: Unit[]
}
const unit = (id: string, ...children: Unit[]): Unit => ({ id, children })
const firm = [
  unit('公司', unit('工程部', unit('经理'), unit('专员'), unit('资料员')), unit('财务部', unit('会计'))),
  unit('分公司', unit('项目部')),
]
const treeOf = (settings: Partial<TreeSettings<Unit>> = {}) =>
  useTree<Unit>({ data: () => firm, keyOf: ({ id }) => id, childrenOf: ({ children }) => children, ...settings })

/**
 * Searches depth first. An unknown id yields undefined in spite of the "!", so the ids in the
 * tests have to exist in the firm.
 */
const find = (id: string, among: Unit[] = firm): Unit =>
  among.flatMap((one) => (one.id === id ? [one] : one.children?.length ? [find(id, one.children)] : [])).find(Boolean)!
const seen = (tree: ReturnType<typeof treeOf>) => tree.rows.value.map(({ key }) => key)

// Marks are told by their topmost records: three marked posts make up 工程部, and with 会计, the only
// post of 财务部, the whole 公司. Taking 专员 out of a marked 公司 splits it into 经理, 资料员 and 财务部. A tap on
// 工程部 while only 经理 is marked clears the branch instead of filling it.
test.each([
  { taps: ['工程部'], topmost: ['工程部'], company: 'part' },
  { taps: ['经理', '专员'], topmost: ['经理', '专员'], company: 'part' },
  { taps: ['经理', '专员', '资料员'], topmost: ['工程部'], company: 'part' },
  { taps: ['工程部', '会计'], topmost: ['公司'], company: 'on' },
  { taps: ['公司', '专员'], topmost: ['经理', '资料员', '财务部'], company: 'part' },
  { taps: ['经理', '工程部'], topmost: [], company: 'off' },
  { taps: ['公司', '公司'], topmost: [], company: 'off' },
])('taps on $taps choose $topmost', ({ taps, topmost, company }) => {
  const tree = treeOf()
  for (const id of taps) tree.check(find(id))
  expect(tree.topmost().map(({ id }) => id)).toEqual(topmost)
  expect(tree.stateOf('公司')).toBe(company)
})

test('a strict mark stays with its record, a single one is the only one', () => {
  const strict = treeOf({ checkStrictly: true })
  strict.check(find('工程部'))
  strict.check(find('经理'))
  expect(strict.marked.value.map(({ id }) => id)).toEqual(['工程部', '经理'])
  expect(strict.stateOf('公司')).toBe('off')

  const single = treeOf({ single: true })
  // The second tap on 经理 does not take the mark away, unlike a repeated tap in the cases above.
  for (const id of ['工程部', '经理', '经理']) single.check(find(id))
  expect(single.marked.value.map(({ id }) => id)).toEqual(['经理'])
})

test('in an accordion one record of a level is open, and what was open inside it shows again', async () => {
  const tree = treeOf({ accordion: true })
  for (const id of ['公司', '工程部', '分公司']) await tree.toggle(find(id))
  expect(seen(tree)).toEqual(['公司', '分公司', '项目部'])
  // 工程部 was not tapped again, so its posts can only show because its open state outlived the
  // closing of 公司.
  await tree.toggle(find('公司'))
  expect(seen(tree)).toEqual(['公司', '工程部', '经理', '专员', '资料员', '财务部', '分公司'])
})

test('a search replaces the tree and keeps the marks; a late answer of the old tree is dropped', async () => {
  const data = shallowRef([unit('甲'), unit('乙')])
  // Keeps each answer back until the test gives it, so that the data can change while a level is
  // still loading.
  const answers: ((units: Unit[]) => void)[] = []
  const load = () => new Promise<Unit[]>((answer) => answers.push(answer))
  const tree = treeOf({ data: () => data.value, childrenOf: undefined, load, checkStrictly: true })

  tree.check(data.value[1]!)
  const opening = tree.toggle(data.value[0]!)
  data.value = [unit('甲'), unit('丙')]
  // The answer belongs to the old 甲. The new tree has a record with the same id, and 旧 must not
  // turn up under it.
  answers[0]!([unit('旧')])
  await opening
  await flushPromises()
  expect(seen(tree)).toEqual(['甲', '丙'])
  // 乙 is no longer among the rows, yet stays marked.
  expect(tree.marked.value.map(({ id }) => id)).toEqual(['乙'])
})

test('a level that could not be loaded stays closed and is asked for again', async () => {
  let fails = true
  const load = async () => {
    if (fails) throw new Error('no answer')
    return [unit('下级')]
  }
  const tree = treeOf({ data: () => firm, childrenOf: undefined, load })
  // The failed load must not reject here, or the await would end the test.
  await tree.toggle(firm[0]!)
  expect(seen(tree)).toEqual(['公司', '分公司'])
  fails = false
  await tree.toggle(firm[0]!)
  expect(seen(tree)).toEqual(['公司', '下级', '分公司'])
})
