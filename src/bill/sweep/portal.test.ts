import { vi } from 'vitest'
import { get } from '@/api/client'
import type { PageResult } from '@/api/types'
import { SUPPLIER } from '../../../server/services/accounts/data'
import type { AnyBill, At, Query } from '../define'
import { tryEvery } from './testEvery'

vi.mock('@/config', async (original) => ({ ...(await original<object>()), platform: 'app_supplier' }))

/** A supplier gets no record but those of his lists. */
async function first({ api, list }: AnyBill): Promise<Query | undefined> {
  const ask = list?.fetchList ?? `${api}/page`
  const query = { current: 1, size: 1 }
  const page = await (typeof ask === 'string' ? get<PageResult<Query>>(ask, query) : ask(query, {} as At))
  return (page as PageResult<Query> | undefined)?.records[0]
}

tryEvery(import.meta.glob('/src/views/supplier/**/bill.ts'), { user: SUPPLIER, first })
