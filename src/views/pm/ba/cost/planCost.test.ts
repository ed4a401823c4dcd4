import { afterEach, beforeAll, expect, it } from 'vitest'
import { get, put } from '@/api/client'
import type { BillRecord } from '@/api/types'
import { closeForms, openForm, signIn, stored } from '@/bill/testForm'
import { useClient } from '../../../../../tests/client'
import { accountsOf, planCost } from './planCost'

const client = useClient()
const path = '/pm/ba/PmBaPlanCost'
beforeAll(() => signIn('wangxuemei'))
afterEach(closeForms)

interface Account {
  cost: string
  children?: Account[] | null
  level?: number
}
const cases: [string, Account[], string[]][] = [
  [
    'branches of different depth',
    [
      { cost: 'A', children: [{ cost: 'A1', children: [{ cost: 'A1a' }] }] },
      { cost: 'B', children: [{ cost: 'B1' }] },
    ],
    ['A1a 3', 'B1 2'],
  ],
  [
    'accounts without any below them',
    [{ cost: 'A' }, { cost: 'B', children: [] }, { cost: 'C', children: null }],
    ['A 1', 'B 1', 'C 1'],
  ],
]
it.each(cases)('%s', (_, tree, expected) => {
  const accounts = accountsOf(tree)
  expect(accounts.map(({ cost, level }) => `${cost} ${level}`)).toEqual(expected)
  expect(accountsOf(accounts)).toEqual(accounts)
})

it('goes into approval with its lowest accounts and the figures that the project has today', async () => {
  const api = '/pmba/PmBaPlanCost'
  const { records } = await get<{ records: (BillRecord & { projectId: string })[] }>(`${api}/getPageList`, {
    funFlag: 'new',
    size: 99,
  })
  const { id, projectId } = records.find(({ billStateId }) => billStateId === '0')!
  await put(api, { id, createUserId: (await get<{ id: string }>('/admin/user/getCurrUserInfo')).id })
  await put('/pmproject/PmProjectInfo', { id: projectId, contractAmount: '250.3', selfContractAmount: '100.1' })

  client.backend.fault({ match: 'GET /pmproject/PmProjectInfo/*', times: 1, drop: true })
  const form = await openForm(planCost('new'), path, { operateType: 'edit', id })
  expect(form.editable.value).toBe(false)
  client.sent.length = 0
  expect((await form.start()).cancel).toBe(false)
  expect(form.linesOf('accountList').map(({ cost }) => cost)).toContain('砌筑抹灰劳务')
  expect(await stored(api, id)).toMatchObject({ money: '250.3', selfContractAmount: '100.1', moneyOwnerSub: '150.20' })
  const { planCostAccountTreeList: sent } = await stored<{ planCostAccountTreeList: Account[] }>(api, id)
  expect(sent).toEqual(form.linesOf('accountList'))
  // Unchanged it goes on without another save
  expect(await form.start()).toMatchObject({ cancel: false })
  expect(client.sent.filter(({ call }) => call === `POST /api${api}/save`)).toHaveLength(1)
})
