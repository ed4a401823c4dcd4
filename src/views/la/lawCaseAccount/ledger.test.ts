import { afterEach, beforeAll, expect, it, vi } from 'vitest'
import { closeForms, inPage, signIn } from '@/bill/testForm'
import { useUserStore } from '@/store/user'
import { getCurrPsmInfo } from '@/store/who'
import { useClient } from '../../../../tests/client'
import ledger from './bill'
import { timeLines } from './timeLines'
import { useCaseLedger } from './useCaseLedger'

const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

async function open() {
  const page = inPage('/views/la/lawCaseAccount/index', {}, () => useCaseLedger(ledger))
  await vi.waitUntil(() => page.ticks.every(({ options }) => options().length), { timeout: 10_000 })
  return page
}
const asked = (call: string) =>
  client.sent
    .filter((one) => one.call.includes(call))
    .map((one) => Object.fromEntries(new URLSearchParams(one.call.split('?')[1])))
const nth = (n: number) => vi.waitUntil(() => asked('caseAccount')[n], { timeout: 10_000 })

it('sends what was ticked with the next request, and resets to how it opened', async () => {
  const { ticks, okHolder, refresh, treeConfirm } = await open()
  const opening = await nth(0)
  expect(opening).toMatchObject({
    ognFullId: getCurrPsmInfo()!.ognId,
    type: 'page',
    sf: '1',
    attachmentStatus: '',
    conclude: '',
  })

  const [final, preserved] = [ticks[0]!, ticks[5]!]
  final.tick([])
  preserved.tick(['2', '1'])
  treeConfirm([{ id: '7', name: '法务风控部' }])
  okHolder()
  expect(await nth(1)).toEqual({ ...opening, sf: '', attachmentStatus: '1,2', ognFullId: '7' })
  refresh()
  expect(await nth(2)).toEqual(opening)
})

it.for([
  [false, -51, 50, 2000, true],
  [false, -51, 52, 100, false],
  [false, -50, 0, 100, false],
  [false, -200, 0, 2001, false],
  [true, 50, 0, 100, true],
  [true, 51, 0, 100, false],
] as const)('drawer open: %s; after a swipe by %i, %i px in %i ms: %s', async ([before, x, y, ms, after]) => {
  const { drawer, touchStart, touchEnd } = await open()
  const touch = (clientX: number, clientY: number, timeStamp: number) =>
    ({ changedTouches: [{ clientX, clientY }], timeStamp }) as unknown as TouchEvent
  drawer.value = before
  touchStart(touch(300, 400, 10))
  touchEnd(touch(300 + x, 400 + y, 10 + ms))
  expect(drawer.value).toBe(after)
})

it.for([
  ['审理业务:一审重审', 'LaRemandRetrial'],
  ['开庭 审理业务:一审', 'LaFirstInstance'],
  ['审理业务:再审一审', 'LaFirstRehear'],
  ['审理业务:再审二审', 'LaTwoRehear'],
  ['二审立案', undefined],
])('the entry "%s" leads to %s', ([content, entity]) => {
  expect(timeLines[0]!.stepOf({ content, caseId: '7' }).leads?.form.split('/')[3]).toBe(entity)
})

it('asks for no cases without a post', async () => {
  useUserStore().userInfo.psmList = []
  const { rows } = await open()
  await vi.waitUntil(() => rows.list.empty.value, { timeout: 10_000 })
  expect(asked('caseAccount')).toEqual([])
})
