// @vitest-environment node
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { columnsOf } from '../../../src/bill/columns'
import type { Fields } from '../../../src/bill/define'
import { amount, code, lines, long, supplier } from '../../../src/bill/kinds'
import { isRecord, list, record, rowsOf, type Row } from '../../core/http'
import { startBackend } from '../../index'
import { billsIn, loadDefinitions } from './definitions'
import { thin } from './sparse'
import { entriesOf } from './values'

/**
 * Starts a backend for the calling test alone and has vitest close it when that test ends, passed
 * or failed. The login goes through the password grant over real HTTP, so the tests meet the same
 * checks as the app.
 */
async function signedIn() {
  const backend = await startBackend()
  onTestFinished(backend.close)
  const login = await fetch(`${backend.url}/api/auth/oauth/token?grant_type=password`, {
    method: 'POST',
    headers: { Authorization: `Basic ${btoa('korvane-app:korvane-dev')}` },
    body: new URLSearchParams({ username: 'admin', password: 'admin' }),
  })
  const headers = { Authorization: `Bearer ${(await login.json()).access_token}` }
  // `init` is spread after the headers, so an `init` with headers of its own would drop the token;
  // the PUT below passes only a method and a body.
  const ask = async (path: string, init?: RequestInit) =>
    record((await (await fetch(`${backend.url}/api${path}`, { headers, ...init })).json()).data)
  return { backend, ask }
}

/**
 * Walks a row by its columns, going down into lists and nested groups, and returns one message for
 * each value that its dictionary does not offer.
 */
function foreignCodes(row: Row, fields: Fields): string[] {
  return columnsOf(fields).flatMap(({ key, kind }) => {
    const value = row[key]
    if (kind.is === 'lines') return rowsOf(value).flatMap((line) => foreignCodes(line, kind.columns))
    if (kind.is === 'within' && isRecord(value)) return foreignCodes(value, kind.fields)
    // Kinds without a code end here, and so do coded fields marked `orStored`, which may hold
    // values from outside the dictionary.
    if (kind.is !== 'code' || kind.orStored) return []
    const known = entriesOf(kind).map((entry) => entry.value)
    return list(value).flatMap((one) => (known.includes(one) ? [] : `${key} "${one}" is not in ${kind.dictionary}`))
  })
}

test('samples hold codes in coded fields, and on their way all that their form requires', async () => {
  const { ask } = await signedIn()
  // A set, because many rows of one list tend to repeat the same fault.
  const faults = new Set<string>()
  for (const [folder, main] of await loadDefinitions()) {
    for (const [, { api, objOpt, form }] of billsIn(main)) {
      for (const row of rowsOf((await ask(`${api}/page?size=30`)).records)) {
        for (const fault of foreignCodes(row, objOpt)) faults.add(`${folder}: ${fault}`)
        // Required fields are checked only for rows in state '1', and not at all where the form
        // cannot be saved.
        if (row.billStateId !== '1' || form?.saveOrUpdate === false) continue
        // An empty text and an empty array both turn into '' here and count as empty; null turns
        // into 'null' and passes. Keys with a `visible` rule are let off.
        for (const key of form?.required ?? [])
          if (String(row[key]) === '' && !form?.rules?.[key]?.visible) faults.add(`${folder}: ${key} is empty`)
      }
    }
  }
  expect([...faults]).toEqual([])
})

test('a sparse record keeps what is required, with numbers for amounts and posts', () => {
  const fields = {
    supplier: supplier('供方单位', { supplierId: 'id' }),
    size: code('尺寸', 'size', 'sizeName'),
    money: amount('金额'),
    tax: amount('税额'),
    details: lines('明细', { price: amount('单价'), note: long('说明') }),
  }
  const named = { id: '1', supplier: '鑫源', supplierId: '7' }
  const texts = { createPsmId: '12', size: '0', sizeName: '大', money: '1.50', tax: '0.20', remark: '急' }
  const row = { ...named, ...texts, details: [{ price: '3', note: '湿' }], others: [] }
  // `supplierId` survives because it comes along with the required supplier. `money` is the first
  // amount and stays as 1.5, while `tax`, the second, goes. In the lines `price` is the first
  // amount again.
  expect(thin(row, fields, { required: ['supplier', 'details'] })).toEqual({
    ...named,
    createPsmId: 12,
    size: null,
    sizeName: null,
    money: 1.5,
    tax: null,
    remark: null,
    details: [{ price: 3, note: null }],
    others: null,
  })
})

test('the sparse sample is sparse in list and form, until it is stored', async () => {
  const { backend, ask } = await signedIn()
  const api = '/pmproject/PmStartReport'
  const id = backend.sparseOf('/pmproject/PmStartReport/index')
  const sparse = rowsOf((await ask(`${api}/page?size=30`)).records).filter(({ remark }) => remark === null)
  // Comparing the whole filtered list shows two things at once: exactly one record has a null
  // remark, and list and form give the same answer for it.
  expect(sparse).toEqual([await ask(`${api}/${id}`)])

  // The PUT replaces the stored row, which ends the thinning. `manage` stays null because the
  // thinned record was sent back and stored as it was.
  await ask(api, { method: 'PUT', body: JSON.stringify({ ...sparse[0], remark: '补充' }) })
  expect(await ask(`${api}/${id}`)).toMatchObject({ remark: '补充', manage: null })
})

test('definitions follow their files, and one that throws is named', async () => {
  const root = mkdtempSync(join(tmpdir(), 'korvane-'))
  onTestFinished(() => rmSync(root, { recursive: true }))
  const write = (name: string, content: string) => {
    mkdirSync(join(root, 'src/views', name), { recursive: true })
    writeFileSync(join(root, 'src/views', name, 'bill.ts'), content)
  }
  write('a', "export default { api: '/x/A' }")
  // Valid syntax that fails only when the module is evaluated, so the error comes from running the
  // definition.
  write('b', "export default { api: JSON.parse('{') }")
  await expect(loadDefinitions(root)).rejects.toThrow('/src/views/b/bill.ts throws')

  rmSync(join(root, 'src/views/b'), { recursive: true })
  const found = [['/a', { api: '/x/A' }]]
  // Loading twice at once, right after a failed load, shows that neither the failure nor a
  // parallel call spoils the result.
  expect(await Promise.all([loadDefinitions(root), loadDefinitions(root)])).toEqual([found, found])
})
