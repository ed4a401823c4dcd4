import { tryEvery } from './testEvery'

tryEvery(import.meta.glob('/src/views/pm/ba/**/bill.ts'))
