import { tryEvery } from './testEvery'

tryEvery(import.meta.glob(['/src/views/**/bill.ts', '!/src/views/supplier/**']))
