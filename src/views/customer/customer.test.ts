/*
 * Runs the customer bills against a test backend. `draftOf` posts a draft and opens it for
 * editing, `rowsOf` loads a list, and `writes` picks the PUT requests out of the client's log.
 * That log is shared by the tests, so `draftOf` empties it and the indexes into `writes()` count
 * from the draft that was opened last. The user is signed in once for the whole run, and forms are
 * closed after each test.
 */
import { afterEach, beforeAll, describe, expect, test } from 'vitest'
import { get, post } from '@/api/client'
import { removeObj } from '@/api/customer/CustomerOpenpool'
import type { BillRecord, PageResult } from '@/api/types'
import type { AnyBill, Query } from '@/bill/define'
import { answer, closeForms, inPage, openForm, signIn, stored } from '@/bill/testForm'
import { useBillList } from '@/bill/list/useBillList'
import { overlays } from '@/platform/dialog'
import { getUserInfo } from '@/store/who'
import { useClient } from '../../../tests/client'
import book from './CustomerBook/bill'
import pool from './CustomerOpenpool/bill'
import follow from './CustomerOpenpoolConnectDetail/bill'
import positive from './CustomerPositive/bill'
import release from './CustomerRelease/bill'

const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

async function draftOf(bill: AnyBill, record: Query) {
  const { id } = await post<BillRecord>(bill.api, { billStateId: '0', ...record })
  // Emptied in place, after the POST, so that neither the making of the draft nor an earlier
  // test's requests are counted.
  client.sent.length = 0
  return openForm(bill, bill.api, { operateType: 'edit', id })
}
const writes = () => client.sent.filter(({ call }) => call.startsWith('PUT'))
async function rowsOf(bill: AnyBill) {
  const { list } = inPage('/views/customer/index', {}, () => useBillList(bill))
  // The list loads by itself, and its rows mean nothing before that is over. A failed load ends
  // the wait as well.
  await expect.poll(() => list.state.value).not.toBe('loading')
  return list.rows.value
}

/**
 * State 4, version 9 and the old creation time differ from those of a fresh draft, so a test sees
 * at once when they leak into the document.
 */
const customerOpenpool = {
  id: '7',
  name: '张伟民',
  attachment: '8',
  businessLicenseNumber: 'OLD',
  billStateId: '4',
  version: '9',
  createUserId: '1',
  createTime: '2020-01-01 08:00:00',
}

test('pool, ledger and follow-up each list their own customers', async () => {
  // One foreign row would add a second value, and an empty list would give none, so the comparison
  // also proves that there were rows.
  const valuesOf = async (bill: AnyBill, key: string) => [...new Set((await rowsOf(bill)).map((row) => row[key]))]
  expect(await valuesOf(pool, 'isIn')).toEqual([0])
  expect(await valuesOf(book, 'isIn')).toEqual([1])
  expect(await valuesOf(follow, 'belonger')).toEqual([getUserInfo().id])
})

test('a release shows its customer, keeps its own bookkeeping and goes back without the pool record', async () => {
  const form = await draftOf(release, { name: '旧名', intoWhy: '没有预算', attachment: '9', customerOpenpool })
  const { id, createTime } = await stored<BillRecord>(release.api, form.dataForm.value.id)
  // The name is the customer's and not the stored 旧名; the rest is the document's, such as
  // attachment 9 where the customer has 8.
  const own = {
    id,
    createTime,
    name: '张伟民',
    attachment: '9',
    billStateId: '0',
    version: '1',
    createUserId: getUserInfo().id,
  }
  expect((await rowsOf(release)).find((row) => row.id === id)).toMatchObject(own)

  await form.saveData(false)
  // The pool record has to go out as an explicit null; leaving the key out would fail here.
  expect(JSON.parse(writes()[0]!.body!)).toMatchObject({ ...own, customerOpenpool: null })
})

test('a release can be sent on again when its save has not told of the customer', async () => {
  const form = await draftOf(release, { intoWhy: '没有预算', customerOpenpool })
  const data = { id: form.dataForm.value.id, name: null, customerOpenpool: null }
  // Just the first save is answered like this, with an empty name and no customer. The second
  // start therefore shows whether the form kept the name it had.
  client.backend.fault({ match: `PUT ${release.api}`, code: 0, data, times: 1 })
  await form.start()
  expect(await form.start()).toMatchObject({ cancel: false, data: { name: '张伟民' } })
})

describe('formalisation', () => {
  const tenant = {
    tenantName: '宏远建设',
    tenantShortName: '宏远',
    tenantType: '0',
    tenantNumber: 'T1',
    startTime: '2025-01-01',
    endTime: '2026-01-01',
    adminNumber: 'hy',
    customerOpenpool,
  }

  // A number of the document's own wins, and null falls back to the customer's.
  test.for([
    ['NEW', 'NEW'],
    [null, 'OLD'],
  ])('its licence number %s is shown as %s', async ([businessLicenseNumber, shown]) => {
    const { dataForm } = await draftOf(positive, { ...tenant, businessLicenseNumber })
    expect(dataForm.value.businessLicenseNumber).toBe(shown)
    expect(dataForm.value.createTime).not.toBe(customerOpenpool.createTime)
  })

  test('completes after its own question, once for each licence', async () => {
    // The ampersand tests the query of the check: unencoded, it would cut the number down to A.
    const form = await draftOf(positive, { ...tenant, businessLicenseNumber: 'A&1' })
    // The delay keeps the check pending long enough for the loading mask to be seen below.
    client.backend.fault({ match: 'GET /customer/CustomerPositive/check*', delay: 50, times: 1 })
    // Not awaited yet, since it settles only once the question has been answered further down.
    const declined = form.submitHandle()
    await expect.poll(() => client.sent.some(({ call }) => call.includes('checkBusinessLicenseNumber'))).toBe(true)
    // The number that is checked is the one that is stored
    expect(overlays.loading).toMatchObject([{ masks: true }])
    expect(await answer(false)).toBe('此操作将为宏远建设，创建正式租户到生产环境, 是否继续?')
    expect(await declined).toBe('refused')
    // Refusing must leave no trace: a plain save afterwards carries no completion time.
    await form.saveData(false)
    expect(JSON.parse(writes()[0]!.body!)).not.toHaveProperty('tempProp')
    expect(form.beside.value).toEqual({ creditCode: 'OLD' })

    const done = form.submitHandle()
    await answer(true)
    await done
    expect(JSON.parse(writes()[1]!.body!)).toMatchObject({
      billStateId: '4',
      tempProp: expect.stringMatching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d[+-]\d\d:\d\d$/),
    })

    // The same licence was completed just above, so the check turns this one down: the submission
    // fails with no question asked and nothing written.
    const second = await draftOf(positive, { ...tenant, businessLicenseNumber: 'A&1' })
    expect(await second.submitHandle()).toBe('failed')
    expect([overlays.modals, writes()]).toEqual([[], []])
  })
})

test('a follow-up is stored whole by its own service, and only when it was changed', async () => {
  const form = await draftOf(follow, { name: '王丽娟', customerPositive: null })
  // The draft has null for `customerPositive`, yet an object is sent below. Filling that in must
  // not count as a change by the user.
  expect(await form.saveData(false)).toBe('unchanged')
  form.setValue('area', '云州市')
  await form.saveData(false)
  expect(writes().map(({ call }) => call)).toEqual(['PUT /api/customer/CustomerOpenpoolConnectDetail/follow'])
  expect(JSON.parse(writes()[0]!.body!)).toMatchObject({
    area: '云州市',
    customerPositive: { tenantName: '' },
    customerTestAccount: { id: '', num: '' },
  })
})

test.for([pool, book])('a customer needs a contact and nothing else to be completed: %#', async (bill) => {
  expect(await (await draftOf(bill, {})).dataFormValid()).toBe(false)
  // One line with a person is enough; even the customer's name may be missing.
  expect(await (await draftOf(bill, { details: [{ person: '汪洋' }] })).dataFormValid()).toBe(true)
})

test('a name cannot change which customers are handed over', async () => {
  const { records } = await get<PageResult<BillRecord>>(`${pool.api}/page`, { isIn: 0, size: 3 })
  const [first, second, third] = records.map(({ id }) => id)
  // Put into a query unencoded, this would add the third id to those handed over.
  const name = `汪洋&ids=${third}`
  // Despite its name, the call gives the listed customers to a new holder, here the one with id 5.
  await removeObj([first!, second!], '5', name)
  const holders = records.map(async ({ id }) => (await stored<Query>(pool.api, id)).belongerName)
  // The first two carry the whole name, `&ids=` included, and the third still has no holder.
  // `Promise.all` keeps the order of the records.
  expect(await Promise.all(holders)).toEqual([name, name, ''])
})
